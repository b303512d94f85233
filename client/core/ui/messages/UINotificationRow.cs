/*
 * Shows one notice and waits for OK, Cancel or the end of its time. The owner polls KeepsShowing,
 * which also moves the countdown on, and calls Disappear once that returns false. All answers pass
 * through isAnswered, so just the first one reaches the notice's callbacks. Rows are used again,
 * so Show has to reset what the last notice left.
 */
namespace Tolvix.Core;

/// <summary>One notice with its answers and its countdown.</summary>
public sealed class UINotificationRow : UIResolver
{
    const double LastMinute = 60;

    [UIOutlet("@[Button] OK")] Button btnOK = null!;
    [UIOutlet("@[Button] Cancel")] Button btnCancel = null!;
    [UIOutlet("@[Toggle] Ignore")] Toggle toggleIgnore = null!;
    [UIOutlet("@[Group] Ignore")] SceneObject groupIgnore = null!;
    [UIOutlet("@[Text] Ignore")] Label textIgnore = null!;
    [UIOutlet("@[Text] Message")] Label textMessage = null!;
    [UIOutlet("@[Text] Timeout")] Label textTimeout = null!;
    [UIOutlet("@Transition")] UITransition transition = null!;

    Action? disappeared;
    bool isAnswered;
    double autoCloseAt;

    public UINotificationData? Data { get; private set; }

    public void Show(UINotificationData data)
    {
        Data = data;
        isAnswered = false;
        autoCloseAt = World.Current.Time.Real + data.Timeout;
        toggleIgnore.SetWithoutNotify(false);
        // Ticking the toggle may have disabled this for the last notice, and the toggle is reset
        // without notifying the handler that would enable it.
        btnOK.Interactable = true;
        textMessage.Text = data.Message;
        textIgnore.Text = data.IgnoreMessage;
        groupIgnore.SetActive(data.IgnoreMessage != "");
        transition.Appear();
    }

    /// <summary>False once it was answered; running out of time is an answer too.</summary>
    public bool KeepsShowing()
    {
        // A withdrawn notice leaves here without calling OnOk or OnCancel.
        if (isAnswered || Data!.IsWithdrawn) return false;
        // Never below zero, even if the call comes late. With 9.2 seconds left the label gets
        // 10000 milliseconds, so zero shows only when time is up.
        var left = Math.Max(0, autoCloseAt - World.Current.Time.Real);
        // Of long times nobody needs to know how long they are.
        textTimeout.Text = left > LastMinute ? "" : Utils.FormatTimeSpan((long)Math.Ceiling(left) * 1000);
        if (left <= 0) Cancel();
        return !isAnswered;
    }

    public void Disappear(Action onDisappeared)
    {
        disappeared = onDisappeared;
        transition.Disappear(() => disappeared?.Invoke());
    }

    protected override void OnCreated()
    {
        btnOK.Clicked += () =>
        {
            if (isAnswered) return;
            // Set before the callback, so that one that leads back here finds the notice answered.
            isAnswered = true;
            Data?.OnOk?.Invoke();
        };
        btnCancel.Clicked += Cancel;
        toggleIgnore.Changed += isOn => btnOK.Interactable = !isOn;
    }

    void Cancel()
    {
        if (isAnswered) return;
        isAnswered = true;
        Data?.OnCancel?.Invoke(new CancelArgs(toggleIgnore.IsOn));
    }
}
