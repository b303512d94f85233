/*
 * Shows the time left until a tournament's next step, with a caption for it. SetData takes the
 * tournament and draws at once; after that OnUpdate calls OnSecond about once a second. OnSecond
 * works out the phase anew from the trusted time, so the display moves on to the next step by
 * itself. Count then draws a running clock or a word, and ShowTourney_0000 the state with nothing
 * to count.
 */
namespace Tolvix.Game;

/// <summary>Counts to whatever comes next in a tournament, and says what that is.</summary>
public sealed class TournamentTimer : UIResolver
{
    /// <summary>98:59:59. What is longer is written out.</summary>
    const int LongestSeconds = 356_399;

    /// <summary>
    /// Seconds until the next redraw.
    /// </summary>
    float t = 1;
    /// <summary>
    /// Tells "not told yet" from "told that there is none", as tourney is null in both cases.
    /// </summary>
    bool setData;
    Tourney? tourney;

    [UIOutlet("Counting")] public SceneObject Container { get; set; } = null!;

    [UIOutlet("@[Text] Caption")] public Label TextLabel { get; set; } = null!;

    [UIOutlet("Clock")] public TournamentClock ClockVFX { get; set; } = null!;

    /// <summary>With nothing to count it shows zeros instead of hiding.</summary>
    public bool Show_0000_WhenTourneyNull { get; set; }

    /// <summary>Counts only while nobody can take part; otherwise a word says how far it is.</summary>
    public bool SimplifyClock { get; set; }

    static ILocalizationManager Texts => LocalizationManager.I!;

    static long Now => GlobalApp.Resolve<ITime>().Timestamp;

    public void SetData(Tourney? shown)
    {
        setData = true;
        tourney = shown;
        t = 1;
        OnSecond();
    }

    protected override void OnCreated()
    {
        // SetData may have come first, and what it has shown must stay.
        if (!setData) Container.SetActive(false);
    }

    protected override void OnUpdate()
    {
        t -= World.Current.Time.Delta;
        if (t > 0) return;
        // Adding one instead of setting one keeps the overshoot: from -0.02 the next wait is 0.98,
        // so the ticks don't drift.
        t++;
        OnSecond();
    }

    void OnSecond()
    {
        if (!setData) return;
        var now = Now;
        // The first match wins, so the cases must stay in the order of the times. An empty caption
        // means nothing to count, and Math.Max keeps an unset next time of 0 from counting as one.
        var (caption, target, word) = tourney switch
        {
            null => ("", 0L, ""),
            _ when now < tourney.Time_RegisterAt => ("TOURNEY_TIMER_REGISTER_IN", tourney.Time_RegisterAt, ""),
            _ when now < tourney.Time_BeginAt => ("TOURNEY_TIMER_PLAY_IN", tourney.Time_BeginAt, "TOURNEY_TIMER_TEXT_REGISTERING"),
            _ when now < tourney.Time_AcceptLastCheckInAt => ("TOURNEY_TIMER_CHECKIN", tourney.Time_AcceptLastCheckInAt, "TOURNEY_TIMER_TEXT_PLAYING"),
            _ when now < tourney.Time_EndAt => ("TOURNEY_TIMER_END_IN", tourney.Time_EndAt, "TOURNEY_TIMER_TEXT_PLAYING"),
            _ when tourney.Time_NextTourney >= Math.Max(now, 1) => ("TOURNEY_TIMER_NEXT_IN", tourney.Time_NextTourney, ""),
            _ => ("", 0, ""),
        };
        if (caption == "") ShowTourney_0000(Show_0000_WhenTourneyNull);
        else Count(caption, target - now, word);
    }

    void Count(string caption, long rest, string word)
    {
        // Before registration, and between the end and the next tournament, there is no word, so
        // even a simplified timer shows its clock then.
        var isWord = SimplifyClock && word != "";
        Container.SetActive(true);
        ClockVFX.Host.SetActive(!isWord);
        TextLabel.Text = Texts.Get(isWord ? word : caption);
        // For example 3,725,000 ms are 3,725 seconds, which gives the digits "010205".
        var seconds = rest / 1000;
        if (seconds > LongestSeconds) ClockVFX.SetText(TimeConverter.ConvertTimeSpanToString(TimeSpan.FromMilliseconds(rest)));
        else ClockVFX.SetDigits($"{seconds / 3600:00}{seconds % 3600 / 60:00}{seconds % 60:00}");
    }

    void ShowTourney_0000(bool show)
    {
        TextLabel.Text = Texts.Get("TOURNEY_TIMER_NOT_OPENED");
        ClockVFX.SetDigits("000000");
        ClockVFX.Host.SetActive(!SimplifyClock);
        Container.SetActive(show);
    }
}
