namespace Tolvix.Game;

/// <summary>The badge of a VIP level: one that its owner sets, or the signed-in user's own.</summary>
public sealed class UIVipIcon : Component
{
    const string MixedSkin = "vip-mix-skin";

    int vipId;
    bool isVipActive = true;

    /// <summary>Follows the signed-in user.</summary>
    public bool IsMeAndAuto { get; set; }

    /// <summary>Shows what the user gets next.</summary>
    public bool IsMeNextLevel { get; set; }

    /// <summary>Also wears the level's tag.</summary>
    public bool ShowTag { get; set; }

    /// <summary>Stands beside a line of the chat, where only some levels move.</summary>
    public bool IsChat { get; set; }

    /// <summary>A membership that has run out looks so.</summary>
    public bool ShowInActiveState { get; set; } = true;

    [UIOutlet("Badge")] public SkeletonGraphic AnimVip { get; set; } = null!;

    /// <summary>The levels that have a badge.</summary>
    public List<AnimConfig> Configs { get; set; } = [];

    IFeatureDataManager DataManager => field ??= GlobalApp.Resolve<IFeatureDataManager>();

    /// <summary>False when there is nothing to see of that level here.</summary>
    public bool SetData(int vipId, bool isVipActive)
    {
        (this.vipId, this.isVipActive) = (vipId, isVipActive);
        if (Configs.Find(config => config.Level == vipId) is not { } badge) return false;
        AnimVip.Initialize();
        if (AnimVip.Skeleton is not { } skeleton) return false;
        skeleton.SetSkin(ShowTag ? Mix(skeleton.Data, badge.SkinTag, badge.SkinNormal) : skeleton.Data.FindSkin(badge.SkinNormal));
        if (IsChat && !badge.ShowOnChat) return false;
        Utils.PlayAnimControl(AnimVip, IsChat ? badge.AnimChat : ShowInActiveState && !isVipActive ? badge.AnimInactive : badge.Anim, true, true, true);
        return true;
    }

    protected override void OnStarted()
    {
        if (IsMeAndAuto) DataManager.OnFeatureDataChanged += OnFeatureDataChanged;
    }

    protected override void OnActivated()
    {
        if (IsMeAndAuto && VIPData.I.VIP != null) ShowMine();
        else SetData(vipId, isVipActive);
    }

    protected override void OnDestroyed()
    {
        if (IsMeAndAuto) DataManager.OnFeatureDataChanged -= OnFeatureDataChanged;
    }

    static Skin Mix(SkeletonData data, params ReadOnlySpan<string> names)
    {
        var mixed = new Skin(MixedSkin);
        foreach (var name in names)
            if (data.FindSkin(name) is { } skin) mixed.Add(skin);
        return mixed;
    }

    void OnFeatureDataChanged(FeatureData feature)
    {
        if (feature is VIPData { VIP: not null } && Host.ActiveInTree) ShowMine();
    }

    void ShowMine()
    {
        var mine = VIPData.I;
        if (IsMeNextLevel && !mine.HasMaxVip()) SetData(mine.VIP!.configVipId + 1, isVipActive);
        else SetData(mine.VIP!.configVipId, mine.HasVipAndActive());
    }

    [Authored]
    public sealed class AnimConfig
    {
        public int Level;

        /// <summary>Whether it moves beside chat lines.</summary>
        public bool ShowOnChat;

        public string Anim = "idle", AnimChat = "idleIconChat", AnimInactive = "unactive";
        public string SkinTag = "", SkinNormal = "";
    }
}
