namespace Vostrel.Game;

/// <summary>Asks for the terms to be accepted. There is no other way on.</summary>
public sealed class TermOfServiceController : UIController
{
    [UIOutlet("@[Button] Yes")] Button btnYes = null!;

    AsyncAction? holder;

    public static AsyncAction Ask() => UIManager.I!.Show<TermOfServiceController>(UIMode.Overlay)!.DoAsk();

    public AsyncAction DoAsk() => holder = new AsyncAction();

    public override bool HandleBack() => true;

    protected override void OnStarted()
    {
        base.OnStarted();
        btnYes.Clicked += OnYes;
    }

    void OnYes()
    {
        if (holder is not { } answered) return;
        holder = null;
        HideThis();
        answered.Invoke(true, null, "User accepts the term and service.");
    }
}
