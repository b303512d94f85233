namespace Tolvix.Game;

public sealed class UIAlertAutoChoseData : UIAlertData
{
    /// <summary>Seconds until it answers by itself; never at 0 or less.</summary>
    public float Timeout { get; set; } = -1;

    public AlertButton AutoChoseOption { get; set; } = AlertButton.Unknown;
}

/// <summary>A question that doesn't wait for ever: when the time is over, the preset button counts as pressed.</summary>
public class UIAutoChoseOptions : UIAlertController
{
    double autoChoseAt = -1;
    AlertButton autoChoseOption = AlertButton.Unknown;
    int sec = -1;

    [UIOutlet("@[Text] Countdown", true)] Label? textAutoChoseCountdown = null;

    /// <summary>The text of the countdown, with a place for the seconds.</summary>
    public string LangKeyAutoChoseCountdown { get; set; } = "";

    static double Now => World.Current.Time.Real;

    /// <summary>A time that an earlier question left behind is not this one's.</summary>
    protected override void OnBeforeAppear()
    {
        base.OnBeforeAppear();
        autoChoseAt = -1;
    }

    protected override void OnAfterAppear()
    {
        base.OnAfterAppear();
        (autoChoseAt, autoChoseOption, sec) = (-1, AlertButton.Unknown, -1);
        if (DataContext is UIAlertAutoChoseData { Timeout: > 0 } data) (autoChoseAt, autoChoseOption) = (Now + data.Timeout, data.AutoChoseOption);
        UpdateCountdownText();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (autoChoseAt < 0) return;
        UpdateCountdownText();
        if (Now < autoChoseAt) return;
        HideThis();
        ResolveTask(autoChoseOption);
    }

    protected virtual void UpdateCountdownText()
    {
        var left = (int)Math.Max(0, autoChoseAt - Now);
        if (!textAutoChoseCountdown.Exists() || LangKeyAutoChoseCountdown == "" || left == sec) return;
        sec = left;
        textAutoChoseCountdown.Text = LocalizationManager.I?.Get(LangKeyAutoChoseCountdown, left) ?? "";
    }
}
