namespace Tolvix.Game;

/// <summary>The letters that the service has sent and whose gifts are still there.</summary>
public sealed class SystemMailPanel : UIResolver
{
    bool isDirty = true;

    [UIOutlet("List")] UICollection scrollView = null!;
    [UIOutlet("@[Button] ClaimAll")] Button buttonClaimAll = null!;
    [UIOutlet("Empty")] SceneObject empty = null!;

    MailController Parent => field.Exists() ? field : field = Host.GetInParent<MailController>()!;

    public void FillMails()
    {
        var mails = (Parent.UserMails?.items ?? [])
            .Where(static mail => mail is { senderId: ChatModel.SENDER_SYS } && mail.status != MailStatus.Claimed && !string.IsNullOrEmpty(mail.content) && !string.IsNullOrEmpty(mail.id))
            .Select(static mail => new UICellMailData(mail)).ToArray();
        isDirty = Parent.UserMails == null;
        empty.SetActive(!isDirty && mails.Length == 0);
        scrollView.SetData(mails);
    }

    public void OnRefresh()
    {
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
