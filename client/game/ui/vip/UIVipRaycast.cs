namespace Tolvix.Game;

/// <summary>Keeps a control closed to users below a VIP level, or without an active VIP, and tells them why.</summary>
public sealed class UIVipRaycast : Component
{
    public int UnlockVipConfigId { get; set; } = 1;

    public bool VipActiveRequired { get; set; }

    /// <summary>Text keys for the two requirements.</summary>
    public string LangVipLevel { get; set; } = "VIP_LOCK_BY_VIP_LEVEL";

    public string LangVipActive { get; set; } = "VIP_LOCK_BY_VIP_ACTIVE";

    /// <summary>Lies over the control while that is closed.</summary>
    public UIButton? BtnRaycast { get; set; }

    static IFeatureDataManager Manager => GlobalApp.Resolve<IFeatureDataManager>();

    public void CheckLock(bool showToast)
    {
        if (VIPData.I.VIP is not { } vip || !Host.ActiveInTree) return;
        var isLocked = vip.configVipId < UnlockVipConfigId || VipActiveRequired && !VIPData.I.HasVipAndActive();
        if (BtnRaycast.Exists()) BtnRaycast.Host.SetActive(isLocked);
        var key = VipActiveRequired ? LangVipActive : LangVipLevel;
        if (showToast && isLocked && key != "") UIToast.I?.Show(LocalizationManager.I!.Get(key, UnlockVipConfigId));
    }

    protected override void OnStarted()
    {
        Manager.OnFeatureDataChanged += OnFeatureDataChanged;
        BtnRaycast?.OnClick += () => CheckLock(true);
    }

    protected override void OnActivated() => CheckLock(false);

    protected override void OnDestroyed() => Manager?.OnFeatureDataChanged -= OnFeatureDataChanged;

    void OnFeatureDataChanged(FeatureData feature)
    {
        if (feature is VIPData) CheckLock(false);
    }
}
