using System.Collections;

namespace Tolvix.Core;

/// <summary>What an alert says and asks.</summary>
public class UIAlertData
{
    /// <summary>The buttons to show. One that can be pressed is always there, whatever this says.</summary>
    public AlertButton[] Commands { get; set; } = [];

    public string Title { get; set; } = "";

    public string Message { get; set; } = "";

    /// <summary>On the button <see cref="AlertButton.PositiveCustom"/>.</summary>
    public string PositiveTitle { get; set; } = "";

    /// <summary>On the button <see cref="AlertButton.NegativeCustom"/>.</summary>
    public string NegativeTitle { get; set; } = "";

    /// <summary>Who agrees loses something for good, so nobody does so by a key pressed too quickly.</summary>
    public bool IsLoss { get; set; }
}

/// <summary>
/// A screen that waits for one of its buttons and covers even the waiting overlay. Enter agrees, Escape declines.
/// </summary>
public abstract class UIAlert : UIController
{
    static readonly AlertButton[] refusals = [AlertButton.No, AlertButton.Cancel, AlertButton.NegativeCustom];

    AsyncAction<AlertButton>? task;
    bool isAsking;

    public Dictionary<AlertButton, Button> Commands { get; set; } = [];

    protected UIAlertData? Data => DataContext as UIAlertData;

    /// <summary>Only a button closes an alert. Going back is the one that declines, or the only one.</summary>
    public override bool HandleBack()
    {
        if (!isAsking) return true;
        var shown = Commands.Where(static command => command.Value.Host.ActiveSelf).Select(static command => command.Key).ToArray();
        if (shown.Length == 1) Answer(shown[0]);
        else if (shown.Intersect(refusals).ToArray() is [var refusal]) Answer(refusal);
        return true;
    }

    /// <summary>
    /// A routine that hands the pressed button to the callback; whoever waited before gets no answer. The question lasts as long as somebody
    /// wants to know: it closes when the routine is stopped, or when the callback is completed by somebody else.
    /// </summary>
    public IEnumerator WaitButton(AsyncAction<AlertButton>? callback)
    {
        ResolveTask(AlertButton.Unknown);
        var own = task = new AsyncAction<AlertButton>();
        try
        {
            yield return Wait.Until(() => own.IsDone || callback is { IsDone: true });
            callback?.Invoke(own);
        }
        finally
        {
            // At the program's end there is nothing left to close.
            if (task == own && GlobalCoroutine.I is Component { IsActiveAndEnabled: true }) Answer(AlertButton.Unknown);
        }
    }

    public void ResolveTask(AlertButton key)
    {
        var resolved = task;
        task = null;
        resolved?.Invoke(true, "UIAlert resolved.", key);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        UIManager.OnHideAllControllers += Abandon;
    }

    protected override void OnStarted()
    {
        base.OnStarted();
        foreach (var (command, button) in Commands)
            button.Clicked += () => Answer(command);
    }

    protected override void OnAfterAppear() => isAsking = true;

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        UIManager.OnHideAllControllers -= Abandon;
        Abandon();
    }

    protected override void OnDataContextChanged()
    {
        if (Data == null) return;
        var shown = Data.Commands.Where(Commands.ContainsKey).ToList();
        // Without a button nobody could ever go on.
        if (shown.Count == 0 && Commands.Count > 0) shown.Add(Commands.ContainsKey(AlertButton.Ok) ? AlertButton.Ok : Commands.Keys.First());
        foreach (var (command, button) in Commands)
        {
            button.Host.SetActive(shown.Contains(command));
            button.Get<Shortcut>()?.Enabled = !Data.IsLoss;
        }
    }

    /// <summary>Closes the alert with this answer.</summary>
    protected void Answer(AlertButton command)
    {
        isAsking = false;
        HideThis();
        ResolveTask(command);
    }

    void Abandon() => ResolveTask(AlertButton.Unknown);
}
