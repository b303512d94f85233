namespace Tolvix.Core;

/// <summary>
/// On a button: its clicks can be closed to users who are banned from what it does, and it can look on or off. In a
/// template, <c>&lt;On event="OnClick" …/&gt;</c> hears only the clicks that count.
/// </summary>
public class UIButton : UIResolver
{
    const string stateActive = "@[State] Active";
    const string stateDeactive = "@[State] Deactive";

    public event Action? OnClick;

    /// <summary>The one on the same object unless told otherwise.</summary>
    public Button? SelectButton { get => field.Exists() ? field : field = Get<Button>(); set; }

    public bool Interactable { get => SelectButton is { Interactable: true }; set => SelectButton?.Interactable = value; }

    public bool EnableBan { get; set; }

    public string UserBanKey { get; set; } = "";

    public void SetState(bool active) => State = active ? stateActive : stateDeactive;

    public void SetStateAndInteractable(bool value)
    {
        Interactable = value;
        SetState(value);
    }

    /// <summary>A click by the program. Tells whether it counted; of a ban the user learns nothing.</summary>
    public bool SimulateClickNow() => Click(false);

    protected virtual void OnButtonClicked() => Click(true);

    protected override void OnActivated()
    {
        if (SelectButton is { } button) button.Clicked += OnButtonClicked;
        else Log.Error($"[UIButton] Missing button: {Host.Path}");
    }

    protected override void OnDeactivated() => SelectButton?.Clicked -= OnButtonClicked;

    bool Click(bool tellsOfBan)
    {
        if (!Interactable || EnableBan && GlobalApp.Resolve<IUserRights>().IsBanned(UserBanKey, tellsOfBan)) return false;
        OnClick?.Invoke();
        return true;
    }
}
