namespace Tolvix.Game;

/// <summary>The player's mailbox. It is fetched anew when the account has changed since.</summary>
public sealed class MailController : UIController
{
    const int MostMails = 1000;

    [Inject] readonly GameApiServices apiServices = null!;

    [UIOutlet("@[Button] Refresh")] Button btnRefreshMail = null!;

    /// <summary>After each successful load.</summary>
    public event Action? OnRefresh;

    /// <summary>As last loaded; null before the first time.</summary>
    public UserMailResponse? UserMails { get; private set; }

    /// <param name="force">Also when nothing has changed.</param>
    public async Task Refresh(bool force)
    {
        if (!force && !AccountCounters.HasChange(this)) return;
        var call = await Busy.While(apiServices.MailsGetRequest(new() { limit = MostMails, offset = 0, sort = "createTime:desc" }));
        if (!call.TryGet(out var mails, out _) || mails == null) return;
        if (UserMails?.items?.Length != mails.items?.Length) UIManager.I?.Afterimage.Take();
        UserMails = mails;
        AccountCounters.MarkUpToDate(this);
        OnRefresh?.Invoke();
    }

    public void OnClickRefreshMail() => Refresh(true).Forget();

    /// <summary>A letter may have brought a membership.</summary>
    public override void HideThis()
    {
        base.HideThis();
        VIPData.I.Load();
    }

    /// <summary>Takes a letter's gifts and lets them fly to their counters. False when nothing came of it.</summary>
    public static async Task<bool> Claim(UserMail mail, DataEvent? tells = null)
    {
        if (mail.items is not { Length: > 0 } || mail.status == MailStatus.Claimed) return false;
        var api = GlobalApp.Resolve<GameApiServices>();
        UserMail? claimed = null;
        await Busy.While(async () =>
        {
            if (!(await api.MailClaimRequest(new() { id = mail.id })).TryGet(out claimed, out _) || claimed == null) return;
            if (tells is { } news) GlobalCoroutine.I.StartCoroutine(GlobalApp.Resolve<IFeatureDataManager>().RaiseEvent(news));
            await AccountData.I.RefreshInventory();
        });
        if (claimed == null) return false;
        MedalData.I.MarkDirty();
        VIPData.I.MarkDirty();
        if (UIManager.I?.GetOnStack<MailController>() is { } screen) screen.Refresh(true).Forget();
        VFXCollectAnyItems.Play([.. (claimed.items ?? []).Where(static item => !InventoryConst.IsFrameRank(item.GetId()))]);
        return true;
    }

    protected override void OnCreated()
    {
        GlobalApp.Inject(this);
        base.OnCreated();
    }

    protected override void OnStarted()
    {
        base.OnStarted();
        btnRefreshMail.Clicked += OnClickRefreshMail;
    }

    protected override void OnAfterAppear()
    {
        base.OnAfterAppear();
        Refresh(false).Forget();
    }
}

public static class MailStatus
{
    public const string Unread = "unread", Claimed = "claimed";
}

public static class MailSource
{
    /// <summary>The goods of a purchase.</summary>
    public const string Shop = "shop";

    /// <summary>A gift that needs no reading.</summary>
    public const string Instant = "instant";
}
