/*
 * AskForDownload is a routine that shows the question and checks isDoneAction each frame. The
 * buttons set it together with the answer, while closing or destroying the popup sets only
 * isDoneAction. The routine then passes isAccept to the callback and hides the popup. Progress
 * comes in through ReportProgress or the Progress property.
 */
using System.Collections;

namespace Tolvix.Game;

/// <summary>Asks before much is downloaded, and shows how far a download is.</summary>
public sealed class DownloadAlertController : UIController, IProgressReporter
{
    bool isDoneAction;
    bool isAccept;

    [UIOutlet("@[Text] Ask")] Label askMessage = null!;
    [UIOutlet("@[Button] Accept")] Button btnAccept = null!;
    [UIOutlet("@[Button] Cancel")] Button btnCancel = null!;
    [UIOutlet("@[Slider] Progress")] Slider barProgress = null!;
    [UIOutlet("@[Text] Percent")] Label textPct = null!;
    [UIOutlet("@[Text] Detail")] Label textItemDetail = null!;

    [NotAuthored]
    public string? Description
    {
        get;
        set
        {
            // ReportProgress writes to the same label without this wrapping, so the later of the
            // two shows.
            field = value;
            textItemDetail.Text = string.IsNullOrEmpty(value) ? "" : LocalizationManager.I!.Get("DOWNLOADING_ASSET", value);
        }
    } = "";

    [NotAuthored]
    public float Progress
    {
        get;
        set
        {
            field = value;
            // The cast cuts off, so 0.999 reads 99% and 100% appears only from 1 on.
            textPct.Text = $"{(int)(value * 100)}%";
        }
    }

    [NotAuthored] public int Completed { get; set; }

    [NotAuthored] public int Total { get; set; }

    /// <summary>A routine that waits for the answer and gives it as success. Whoever closes the popup refuses.</summary>
    public IEnumerator AskForDownload(string msg, AsyncAction callback)
    {
        State = "@[State] Ask";
        askMessage.Text = msg;
        // A previous closing leaves isDoneAction true, and without this reset the wait would end
        // at once.
        isDoneAction = isAccept = false;
        while (!isDoneAction) yield return null;
        if (isAccept)
        {
            State = "@[State] Download";
            ReportProgress(0, "");
        }
        callback.Invoke(isAccept);
        HideThis();
    }

    /// <param name="pct">From 0 to 1.</param>
    public void ReportProgress(float pct, string detail)
    {
        Progress = pct;
        textItemDetail.Text = detail;
        // Moves the bar at once. Setting Progress alone leaves it to OnUpdate to follow.
        barProgress.Value = pct;
    }

    public override void OnClosed() => isDoneAction = true;

    protected override void OnStarted()
    {
        base.OnStarted();
        btnAccept.Clicked += () => Answer(true);
        btnCancel.Clicked += () => Answer(false);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        isDoneAction = true;
    }

    /// <summary>
    /// Closes a share of the gap equal to the frame time: a gap of 0.5 and a frame of 0.1 seconds
    /// move the bar by 0.05. The clamp keeps a long frame from overshooting.
    /// </summary>
    protected override void OnUpdate() => barProgress.Value += (Progress - barProgress.Value) * Math.Clamp(World.Current.Time.Delta, 0, 1);

    void Answer(bool accepts) => (isAccept, isDoneAction) = (accepts, true);
}
