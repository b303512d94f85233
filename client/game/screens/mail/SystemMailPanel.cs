/*
 * Lists the system letters out of what the parent MailController has loaded. Each successful load
 * raises OnRefresh, which refills a visible list at once and leaves a hidden one dirty until it is
 * activated.
 */
namespace Tolvix.Game;

/// <summary>The letters that the service has sent and whose gifts are still there.</summary>
public sealed class SystemMailPanel : UIResolver
{
    bool isDirty = true;

    [UIOutlet("List")] UICollection scrollView = null!;
    [UIOutlet("@[Button] ClaimAll")] Button buttonClaimAll = null!;
    [UIOutlet("Empty")] SceneObject empty = null!;

    /// <summary>The letter box with letters in it, and without.</summary>
    public SceneObject? Full { get; set; }

    /// <inheritdoc cref="Full"/>
    public SceneObject? Bare { get; set; }

    /// <summary>
    /// Looked up on first use and kept; a parent that no longer exists is searched for again.
    /// </summary>
    MailController Parent => field.Exists() ? field : field = Host.GetInParent<MailController>()!;

    public void FillMails()
    {
        var mails = (Parent.UserMails?.items ?? [])
            .Where(static mail => mail is { senderId: ChatModel.SENDER_SYS } && mail.status != MailStatus.Claimed && !string.IsNullOrEmpty(mail.content) && !string.IsNullOrEmpty(mail.id))
            .Select(static mail => new UICellMailData(mail)).ToArray();
        // Before the first load the panel stays dirty and doesn't count as empty, so the notice
        // for an empty box waits for an answer from the server.
        isDirty = Parent.UserMails == null;
        var isEmpty = !isDirty && mails.Length == 0;
        empty.SetActive(isEmpty);
        Full?.SetActive(!isEmpty);
        Bare?.SetActive(isEmpty);
        scrollView.SetData(mails);
    }

    public void OnRefresh()
    {
        // Set before the check, so that a hidden panel still refills in OnActivated.
        isDirty = true;
        if (Host.ActiveInTree) FillMails();
    }

    public void OnClickClaimAll() => UIToast.I?.Show_LOC(LangCode.code_feature_under_development);

    protected override void OnCreated()
    {
        Parent.OnRefresh += OnRefresh;
        buttonClaimAll.Clicked += OnClickClaimAll;
    }

    protected override void OnActivated()
    {
        if (isDirty) FillMails();
    }
}

public sealed class UICellMailData(UserMail mail) : BaseCellData
{
    public UserMail Mail => mail;

    public string? MailSource => mail.source;
}
