/*
 * Shows an event with a score: the bar, the points, today's share, the time left and a cell for
 * each checkpoint. SetData stores the event and passes the checkpoints to the cells, which call it
 * again with the server's answer after a claim. The base class calls OnSeconds about once a
 * second, and that renews only the time.
 */
namespace Tolvix.Game;

/// <summary>An event with points to collect and a gift at each stall on the way.</summary>
public sealed class EventTabProgres : EventTabBase
{
    [UIOutlet("@[Slider] Progress", true)] Slider? progressBar = null;
    [UIOutlet("@[Text] Time", true)] Label? textTime = null;
    [UIOutlet("@[Text] Points", true)] Label? textCurrentPoints = null;
    [UIOutlet("@[Text] Today", true)] Label? textTodayScore = null;

    public int MaxScorePerDay { get; set; } = 10;

    /// <summary>One for each gift.</summary>
    public List<EventCheckpointCell> Cells { get; set; } = [];

    public EventResponse? Data { get; private set; }

    /// <summary>
    /// Comes from the event itself; without one it is empty, and the guide button opens no link.
    /// </summary>
    public override string GuildButtonUrl => Data?.buttonUrl ?? "";

    public override void SetData(object data)
    {
        if (data is not EventResponse shown) return;
        // Must come before the cells are filled, because they read the score from here.
        Data = shown;
        var checkpoints = shown.checkpoints ?? [];
        // Progress reads the first and last target, so an empty list must not reach it.
        if (checkpoints.Length > 0) progressBar?.SetWithoutNotify(Progress([.. checkpoints.Select(static checkpoint => checkpoint.targetScore)], shown.currentScore));
        textCurrentPoints?.Text = $"{shown.currentScore}";
        textTodayScore?.Text = shown.metadata is { } metadata ? $"{metadata.todayScore}/{MaxScorePerDay}" : "0/0";
        // Stops at the shorter list: checkpoints without a cell aren't shown, and spare cells stay
        // as they are.
        for (var i = 0; i < Math.Min(checkpoints.Length, Cells.Count); i++) Cells[i].SetData(this, checkpoints[i], i);
        UpdateTimeText();
    }

    /// <summary>How far the bar is filled. The gifts stand at equal distances, whatever they take.</summary>
    public static float Progress(long[] targets, long score)
    {
        // Below the first target the bar is empty, from the last one on it is full. A single
        // target therefore never gets to the division below, which would be by zero.
        if (score < targets[0]) return 0;
        if (score >= targets[^1]) return 1;
        // The first target above the score, so the one before it has been reached. For 20, 50,
        // 100, 150, 200 and a score of 112 this is index 3: two whole steps plus 12 of 50, divided
        // by 4 steps, gives 0.56.
        var next = Array.FindIndex(targets, target => target > score);
        return (next - 1 + (float)(score - targets[next - 1]) / (targets[next] - targets[next - 1])) / (targets.Length - 1);
    }

    protected override void OnSeconds() => UpdateTimeText();

    void UpdateTimeText()
    {
        if (Data == null || textTime == null) return;
        var texts = LocalizationManager.I!;
        var now = TrustedTime.Timestamp;
        // The start belongs to the running event and the end doesn't: at exactly toTime it has
        // ended.
        textTime.Text = now < Data.fromTime ? texts.Get("EVENT_OPEN_AFTER_TITLE", Utils.FormatTimeSpan(Data.fromTime - now, false))
            : now >= Data.toTime ? texts.Get("EVENT_ENDED_TITLE")
            : texts.Get("EVENT_END_AFTER_TITLE", Utils.FormatTimeSpan(Data.toTime - now, false));
    }
}
