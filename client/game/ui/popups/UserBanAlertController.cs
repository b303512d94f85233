using PropertyChangedEventArgs = System.ComponentModel.PropertyChangedEventArgs;

namespace Tolvix.Game;

/// <summary>How a ban is told while the program runs.</summary>
public enum ShowType
{
    /// <summary>Only noted.</summary>
    Disable,
    Alert,
    Toast,
}

/// <summary>A ban to look out for.</summary>
[Authored]
public sealed class BanAlertInfo
{
    public ShowType alertType = ShowType.Alert;

    /// <summary>A <see cref="UserBanCode"/>.</summary>
    public string key = "";

    [NotAuthored] public bool IsOnBanList;
}

/// <summary>Tells players of a ban the moment it comes, and starts again when they may no longer play at all.</summary>
public sealed class UserBanAlertController : Component
{
    const string BanPrefix = "BanInfo_";

    IAuthentication? auth;

    public static UserBanAlertController? I { get; private set; }

    public BanAlertInfo[] ManageList { get; set; } = [];

    /// <summary>Begins to look out. What is banned already is known and not told again.</summary>
    public void Initialize()
    {
        if (ManageList.Length == 0 || auth != null) return;
        auth = GlobalApp.Resolve<IAuthentication>();
        auth.OnPreLogout += Forget;
        NotificationData.I.PropertyChanged += OnChanged;
        Review();
    }

    protected override void OnCreated()
    {
        if (I.Exists()) Host.Destroy();
        else I = this;
    }

    protected override void OnDestroyed()
    {
        if (I != this) return;
        I = null;
        if (auth == null) return;
        auth.OnPreLogout -= Forget;
        NotificationData.I.PropertyChanged -= OnChanged;
    }

    static bool IsBanned(BanAlertInfo info) => NotificationData.I.IsBannedFeature(info.key, false, out _);

    static void StartAgain(bool isBanned) => LoadingScene.Load(new StartSceneLoader(), true);

    void Forget()
    {
        foreach (var info in ManageList) info.IsOnBanList = false;
    }

    void Review()
    {
        foreach (var info in ManageList) info.IsOnBanList = IsBanned(info);
    }

    void OnChanged(object? sender, PropertyChangedEventArgs change)
    {
        if (change.PropertyName == FeatureData.ALL_PROPERTIES_RELOADED) Review();
        if (change.PropertyName?.StartsWith(BanPrefix, StringComparison.Ordinal) != true) return;
        if (Array.Find(ManageList, info => info.key == change.PropertyName[BanPrefix.Length..]) is not { } changed) return;
        var wasBanned = changed.IsOnBanList;
        changed.IsOnBanList = IsBanned(changed);
        if (wasBanned || !changed.IsOnBanList || changed.alertType == ShowType.Disable) return;
        if (changed.key == UserBanCode.BAN_CHAT) AllChatController.I?.ShowChat(AllChatTypes.Global, false);
        NotificationData.I.IsBannedFeature(changed.key, true, changed.key == UserBanCode.BAN_ALL ? StartAgain : null, out _);
    }
}
