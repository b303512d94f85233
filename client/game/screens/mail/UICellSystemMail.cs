/*
 * Fills one row of the mail list and handles its button. Refresh derives age, texts, icon and
 * button state from the letter; a click then either claims through MailController or opens
 * MailDetailController, by the same IsTakenHere test that chose the button's state. Read is shared
 * with the detail screen, so both word a letter alike.
 */
using System.Globalization;

namespace Tolvix.Game;

/// <summary>One letter of the list. Goods and quick gifts are taken right here, all else is read first.</summary>
public sealed class UICellSystemMail : UICell
{
    [Inject] readonly IConfigAll configAll = null!;
    [Inject] readonly ITime trustedTime = null!;
    [Inject] readonly GameApiServices apiServices = null!;

    [UIOutlet("Icon")] UIResolver mailIcon = null!;
    [UIOutlet("@[Text] Title")] Label textTitle = null!;
    [UIOutlet("@[Text] Content")] Label textContent = null!;
    [UIOutlet("@[Text] Time")] Label textTime = null!;
    [UIOutlet("@[Button] Claim")] UIButton btnClaim = null!;

    static ILocalizationManager Texts => GlobalApp.Resolve<ILocalizationManager>();

    UserMail? Mail => (DataContext as UICellMailData)?.Mail;

    bool IsTakenHere => Mail?.source is MailSource.Shop or MailSource.Instant;

    public override void Refresh()
    {
        base.Refresh();
        if (Mail is not { } mail) return;
        // A time without an offset counts as UTC. One that can't be parsed becomes the present,
        // which gives age 0 and the text for "just now".
        var sent = DateTimeOffset.TryParse(mail.createTime, CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal, out var time) ? time.ToUnixTimeMilliseconds() : trustedTime.Timestamp;
        var age = trustedTime.Timestamp - sent;
        // In milliseconds: 59,999 is still "just now", as is a negative age from a clock that lags
        // behind; 60,000 is the first to be spelled out.
        textTime.Text = age < 60_000 ? Texts.Get("TIME_JUST_NOW") : Texts.Get("TIME_AGO", Utils.FormatTimeSpanSimple(age));
        (textTitle.Text, textContent.Text) = Read(mail, FindShopId(mail));
        // Goes by the number of entries, not their quantities: one entry of 50 Vora shows Vora,
        // while Gold together with Vora shows the box.
        mailIcon.State = mail.items switch
        {
            null or [] => "@[State] Info",
            [var only] when only.GetId() == ItemIds.Vora => "@[State] Vora",
            [var only] when only.GetId() == ItemIds.Gold => "@[State] Gold",
            [var only] when only.GetId() == ItemIds.Silver => "@[State] Tolvine",
            _ => "@[State] Box",
        };
        btnClaim.State = IsTakenHere ? "@[State] Claim" : "@[State] Details";
    }

    /// <summary>Title and text: those of the goods that were bought, or the letter's own, which may be keys.</summary>
    internal static (string Title, string Content) Read(UserMail mail, string? shopId) => mail.source == MailSource.Shop && shopId != null
        ? (Texts.Get($"MAIL_SHOP_TITLE_{shopId}"), Texts.Get($"MAIL_SHOP_CONTENT_{shopId}"))
        : (Texts.Get(mail.title ?? ""), Texts.Get(mail.content ?? ""));

    public async Task OnClickDetails()
    {
        if (Mail is not { } mail) return;
        if (IsTakenHere)
        {
            await MailController.Claim(mail, mail.source == MailSource.Shop ? DataEvent.BuyIAP : DataEvent.MailClaim);
            return;
        }
        // An unread letter opens only after the server has marked it; if that fails, the click
        // ends here. The cell may be gone after the wait, so it is checked before its parent is
        // asked to reload.
        if (mail.status == MailStatus.Unread)
        {
            var call = await Busy.While(apiServices.MailMarkAsReadRequest(new() { id = mail.id }));
            if (!call.TryGet(out var read, out _) || read == null) return;
            if (this.Exists()) Host.GetInParent<MailController>()?.Refresh(true).Forget();
        }
        UIManager.I?.Show<MailDetailController>(UIMode.Overlay, mail);
    }

    protected override void OnCreated()
    {
        GlobalApp.Inject(this);
        base.OnCreated();
        btnClaim.OnClick += () => OnClickDetails().Forget();
    }

    /// <summary>A purchase names its goods by their number in the shop, or by the store's own name for them.</summary>
    string? FindShopId(UserMail mail)
    {
        if (mail.source != MailSource.Shop) return null;
        // Content "22" gives "22" without a look at the shop's records. Other content is compared
        // with the Sku of the VND rows, and without a match the null makes Read fall back to the
        // letter's own title and text.
        if (int.TryParse(mail.content, NumberStyles.Integer, CultureInfo.InvariantCulture, out var id)) return id.ToString(CultureInfo.InvariantCulture);
        return configAll.ConfigShop.Records.FirstOrDefault(row => row.CurrencyType == PriceType.VND && row.Sku == mail.content)?.Id.ToString(CultureInfo.InvariantCulture);
    }
}
