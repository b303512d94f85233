/*
 * Shows the one letter passed as DataContext and sets its button by what the letter holds: with an
 * item of positive quantity a click claims, otherwise it just closes. That state, set before the
 * screen appears, is what the click handler goes by.
 */
namespace Tolvix.Game;

/// <summary>A letter to read. What it brings is taken with its button.</summary>
public sealed class MailDetailController : UIController
{
    const string StateClaim = "@[State] Claim";

    [UIOutlet("Rewards")] RewardRow rewards = null!;
    [UIOutlet("@[Text] Title")] Label textTitle = null!;
    [UIOutlet("@[Text] Content")] Label textContent = null!;
    [UIOutlet("@[Button] Bottom")] UIButton btnBottom = null!;

    public async Task OnClickButtonBottom()
    {
        // Without gifts the screen closes at once; with them it waits for Claim to return true, so
        // a failed claim leaves the letter open.
        if (btnBottom.State != StateClaim || DataContext is UserMail mail && await MailController.Claim(mail)) HideThis();
    }

    protected override void OnStarted()
    {
        base.OnStarted();
        btnBottom.OnClick += () => OnClickButtonBottom().Forget();
    }

    protected override void OnBeforeAppear()
    {
        base.OnBeforeAppear();
        if (DataContext is not UserMail mail) return;
        (textTitle.Text, textContent.Text) = UICellSystemMail.Read(mail, mail.title);
        var items = (mail.items ?? []).Where(static item => item.GetQuantity() > 0).ToArray();
        rewards.Host.SetActive(items.Length > 0);
        btnBottom.State = items.Length > 0 ? StateClaim : "@[State] Ok";
        rewards.Show(items);
    }
}
