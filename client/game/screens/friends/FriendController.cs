namespace Tolvix.Game;

/// <summary>The panel of friends and requests, beside the lobby.</summary>
public sealed class FriendController : UIResolver
{
    /// <summary>There is one for all scenes.</summary>
    public static FriendController? I { get; private set; }

    [UIOutlet("@Container")] public SceneObject Container { get; set; } = null!;

    /// <summary>Closes the panel by a click beside it.</summary>
    [UIOutlet("@[Raycast]")] public Button RaycastClose { get; set; } = null!;

    [UIOutlet("@[Button] Close")] public Button BtnClose { get; set; } = null!;

    [UIOutlet("@[Button] Search Friends")] public Button BtnSearchFriends { get; set; } = null!;

    IAuthentication Authentication => field ??= GlobalApp.Resolve<IAuthentication>();

    /// <param name="parentController">The screen above which it stays.</param>
    public void Show(string parentController = "")
    {
        FriendData.I.MarkDirty();
        SetOpen(true);
        UIBoardOrderTarget.TrySetParentController(Host, parentController);
    }

    public void Hide() => SetOpen(false);

    /// <summary>The player has seen the requests and closes the panel.</summary>
    public void HideByAction()
    {
        FriendData.I.MarkNoFriendRequest();
        Hide();
    }

    protected override void OnCreated()
    {
        if (I.Exists())
        {
            Host.Destroy();
            return;
        }
        I = this;
    }

    protected override void OnStarted()
    {
        BtnClose.Clicked += HideByAction;
        RaycastClose.Clicked += HideByAction;
        BtnSearchFriends.Clicked += static () => UIManager.I?.Show<SearchNewFriendController>(UIMode.Overlay);
        Get<UIBoardOrderTarget>()?.BackPressed += HideByAction;
        Authentication.OnPreLogout += Hide;
    }

    protected override void OnDestroyed()
    {
        Authentication.OnPreLogout -= Hide;
        if (I == this) I = null;
    }

    void SetOpen(bool isOpen)
    {
        Container.SetActiveSoftly(isOpen);
        RaycastClose.Host.SetActive(isOpen);
    }
}
