using System.ComponentModel;

namespace Tolvix.Game;

/// <summary>The signed-in user's own profile. Its tabs follow the account by themselves.</summary>
public class ProfileController : ProfileScreen
{
    int rankRequests;

    [UIOutlet("@[Button] Edit", true)] public Button? BtnEdit { get; set; }

    [UIOutlet("@[Button] Search Friends", true)] public Button? BtnSearchFriends { get; set; }

    /// <summary>There are clothes that the player has not looked at.</summary>
    [UIOutlet("NewSkins", true)] public SceneObject? ObjNewSkinIndicator { get; set; }

    /// <summary>The tabs by name, for those who open the screen at one of them.</summary>
    public ToggleStorage Toggles { get; set; } = [];

    /// <summary>The clothes were looked at; when the screen closes none of them is new any more.</summary>
    [NotAuthored]
    public bool OpenedInventory { get; set; }

    /// <summary>Over a table, the smaller one.</summary>
    public static void ShowProfileController()
    {
        if (Utils.IsInGame()) UIManager.I?.Show<ProfileInGameController>();
        else UIManager.I?.Show<ProfileController>();
    }

    protected override void OnStarted()
    {
        base.OnStarted();
        BtnEdit?.Clicked += static () => UIManager.I?.Show<UpdateProfileController>(UIMode.Overlay);
        BtnClothesDetail?.Clicked += static () => UIManager.I?.Show<ClothesDetail>();
        BtnSearchFriends?.Clicked += static () => UIManager.I?.Show<SearchNewFriendController>(UIMode.Overlay);
        BtnAvatarDetails?.Clicked += static () =>
        {
            var me = AccountData.I.Me;
            UIManager.I?.Show<AvatarDetailController>(UIMode.Overlay, new AvatarDetailsProps(me?.metadata.avatar, me?.metadata.avatarFrame, me?.displayName ?? ""));
        };
        AccountData.I.PropertyChanged += OnAccountChanged;
    }

    protected override void OnBeforeAppear()
    {
        base.OnBeforeAppear();
        FriendData.I.MarkDirty();
        CharacterView.Wear(InventoryData.I.GetUserEquipedSkins(false), VIPData.I.HasVipAndActive());
        Refresh();
        if (ObjNewSkinIndicator.Exists()) ObjNewSkinIndicator.SetActive(InventoryData.I.HasNewSkins());
    }

    protected override void OnAfterAppear()
    {
        base.OnAfterAppear();
        if (DataContext is string tab && Toggles.TryGetValue(tab, out var toggle)) toggle.IsOn = true;
    }

    /// <summary>Not when the clothes cover it: there one looks for what is new.</summary>
    public override void OnClosed()
    {
        base.OnClosed();
        if (OpenedInventory) InventoryData.I.MarkAllSkinsAsViewed();
        OpenedInventory = false;
    }

    protected override void OnDestroyed()
    {
        AccountData.I.PropertyChanged -= OnAccountChanged;
        base.OnDestroyed();
    }

    void OnAccountChanged(object? sender, PropertyChangedEventArgs change)
    {
        Refresh();
        if (change.PropertyName == "UserEquipedSkins") CharacterView.Wear(InventoryData.I.GetUserEquipedSkins(false), VIPData.I.HasVipAndActive());
    }

    void Refresh()
    {
        if (AccountData.I.Me is not { } me) return;
        ShowIdentity(me.displayName, me.shortId, AccountData.I.StatusOrQuestion, AccountData.I.Gold);
        RefreshRank().Forget();
    }

    /// <summary>The rank is the one that others see.</summary>
    async Task RefreshRank()
    {
        var request = ++rankRequests;
        var userId = AccountData.I.UserId;
        var search = await PublicProfileCache.FullApiUsers.TryGetAsync([userId]);
        if (this.Exists() && request == rankRequests) ShowRank(search.Result is [{ } me] && me.UserId == userId ? me.Ranked : null);
    }
}

/// <summary>The same over a table.</summary>
public sealed class ProfileInGameController : ProfileController;

/// <summary>Tabs by name.</summary>
public sealed class ToggleStorage : SerializableDictionary<string, Toggle>;
