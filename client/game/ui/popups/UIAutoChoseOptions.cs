namespace Tolvix.Game;

public sealed class UIAlertAutoChoseData : UIAlertData
{
    readonly double askedAt = World.Current.Time.Real;

    /// <summary>Seconds until it answers by itself; never at 0 or less.</summary>
    public float Timeout { get; set; } = -1;

    public AlertButton AutoChoseOption { get; set; } = AlertButton.Unknown;

    /// <summary>Seconds that are left; null when there is time without end.</summary>
    internal double? Left => Timeout > 0 ? Math.Max(0, askedAt + Timeout - World.Current.Time.Real) : null;
}

/// <summary>A question that doesn't wait for ever: when the time is over, the preset button counts as pressed.</summary>
public class UIAutoChoseOptions : UIAlertController
{
    int shown;

    [UIOutlet("@[Text] Countdown", true)] Label? textAutoChoseCountdown = null;

    /// <summary>The text of the countdown, with a place for the seconds.</summary>
    public string LangKeyAutoChoseCountdown { get; set; } = "";

    protected override void OnDataContextChanged()
    {
        base.OnDataContextChanged();
        shown = -1;
        ShowLeft();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (Data is not UIAlertAutoChoseData { Left: { } left } question) return;
        ShowLeft();
        if (left <= 0) Answer(question.AutoChoseOption);
    }

    void ShowLeft()
    {
        var left = (int)((Data as UIAlertAutoChoseData)?.Left ?? 0);
        if (!textAutoChoseCountdown.Exists() || LangKeyAutoChoseCountdown == "" || left == shown) return;
        shown = left;
        textAutoChoseCountdown.Text = LocalizationManager.I?.Get(LangKeyAutoChoseCountdown, left) ?? "";
    }
}
