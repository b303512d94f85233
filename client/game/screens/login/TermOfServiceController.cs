/*
 * Shows the terms and hands the caller an AsyncAction that completes when the player presses Yes.
 * Ask opens the screen and DoAsk creates the action; OnYes completes it once and hides the screen.
 * The button can be pressed only while all three toggles are on.
 */
namespace Tolvix.Game;

/// <summary>Asks for the terms to be accepted. There is no other way on.</summary>
public sealed class TermOfServiceController : UIController
{
    [UIOutlet("@[Button] Yes")] Button btnYes = null!;
    [UIOutlet("@[Button] Policy")] Button btnPolicy = null!;
    [UIOutlet("@[Button] Terms")] Button btnTermAndService = null!;
    [UIOutlet("@[Toggle] Policy")] Toggle togglePolicy = null!;
    [UIOutlet("@[Toggle] Terms")] Toggle toggleTermAndService = null!;
    [UIOutlet("@[Toggle] Age")] Toggle toggleAgeGate = null!;

    /// <summary>
    /// The answer somebody waits for; null before DoAsk and after Yes.
    /// </summary>
    AsyncAction? holder;

    /// <summary>Pages on the web; those that begin with a slash are the game server's own.</summary>
    public string UrlPolicy { get; set; } = "";

    public string UrlTermAndService { get; set; } = "";

    public static AsyncAction Ask() => UIManager.I!.Show<TermOfServiceController>(UIMode.Overlay)!.DoAsk();

    public AsyncAction DoAsk() => holder = new AsyncAction();

    public override bool HandleBack() => true;

    protected override void OnStarted()
    {
        base.OnStarted();
        btnYes.Clicked += OnYes;
        btnTermAndService.Clicked += () => Open(UrlTermAndService);
        btnPolicy.Clicked += () => Open(UrlPolicy);
        foreach (var toggle in new[] { togglePolicy, toggleTermAndService, toggleAgeGate }) toggle.Changed += OnToggleChanged;
    }

    protected override void OnBeforeAppear()
    {
        base.OnBeforeAppear();
        // Set silently, so the button's state has to be worked out by the call below.
        foreach (var toggle in new[] { togglePolicy, toggleTermAndService, toggleAgeGate }) toggle.SetWithoutNotify(true);
        OnToggleChanged(true);
    }

    void OnToggleChanged(bool _) => btnYes.Interactable = toggleAgeGate.IsOn && togglePolicy.IsOn && toggleTermAndService.IsOn;

    void OnYes()
    {
        // A second press finds no holder and does nothing.
        if (holder is not { } answered) return;
        // Cleared before the answer goes out, so a new DoAsk from the caller's continuation keeps
        // its own holder.
        holder = null;
        HideThis();
        answered.Invoke(true, null, "User accepts the term and service.");
    }

    static void Open(string address)
    {
        // The root loses its trailing slash, so "/terms" joins with exactly one. Without a
        // configuration the address stays as it is.
        if (address.StartsWith('/')) address = GlobalApp.Resolve<INetworkApiConfig>()?.RootUrl.TrimEnd('/') + address;
        Device.OpenLink(address);
    }
}
