namespace Tolvix.Game;

/// <summary>Asks whether somebody is old enough to play.</summary>
public sealed class AgeGate : Component
{
    [UIOutlet("Yes")] Button btnYes = null!;
    [UIOutlet("No")] Button btnNo = null!;

    AsyncAction? holder;

    /// <summary>Whoever asks meanwhile shares the answer.</summary>
    public AsyncAction Ask() => holder ??= new AsyncAction();

    protected override void OnCreated()
    {
        btnYes.Clicked += () => Answer(true, "User enough age to play the game.");
        btnNo.Clicked += () => Answer(false, "User not enough age to play the game.");
    }

    void Answer(bool isOldEnough, string text)
    {
        var answered = holder;
        holder = null;
        answered?.Invoke(isOldEnough, null, text);
    }
}
