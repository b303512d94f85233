/*
 * Show filters messages and queues them, and starts the ShowAll routine if none is running. The
 * routine takes one message after the other, shows it for its seconds, lets the box disappear and
 * ends when the queue is empty. While a message stands, the box is placed anew each frame, at the
 * table's place for messages or else at the usual one.
 */
using System.Collections;

namespace Tolvix.Core;

/// <summary>Short messages above everything, one after the other. Too many at once, and repeated ones, are dropped.</summary>
public sealed class UIToast : UIResolver
{
    public const float UsualSeconds = 3;

    const int LongestQueue = 3;
    const float Pause = 0.2f;

    readonly Queue<(string Message, float Seconds)> queue = [];
    bool isShowing;

    public static UIToast? I { get; private set; }

    [UIOutlet("Box")] public SceneObject Container { get; set; } = null!;

    /// <summary>Where messages usually show, and how wide they may be.</summary>
    [UIOutlet("Usual")] public SceneObject Usual { get; set; } = null!;

    [UIOutlet("@[Text] Message")] public Label Text { get; set; } = null!;

    public void Show(string? message, float seconds = UsualSeconds)
    {
        // The message on screen has left the queue already, so up to three can wait behind it.
        if (string.IsNullOrEmpty(message) || queue.Count >= LongestQueue || queue.Any(waiting => waiting.Message == message)) return;
        // The queue no longer holds the message on screen, so that one is compared by the label.
        // This also drops a repeat while the box is still disappearing.
        if (Container.ActiveInTree && Text.Text == message) return;
        queue.Enqueue((message, seconds));
        if (!isShowing) StartRoutine(ShowAll());
    }

    /// <summary>With a text key.</summary>
    public void Show_LOC(string key, float seconds = UsualSeconds) => Show(LocalizationManager.I?.Get(key) ?? key, seconds);

    protected override void OnCreated()
    {
        I = this;
        Container.SetActive(false);
    }

    protected override void OnDestroyed()
    {
        if (I == this) I = null;
    }

    /// <summary>Tables open and close meanwhile.</summary>
    void FindPlace()
    {
        var place = GlobalApp.Resolve<ITableState>()?.Messages ?? Usual;
        var (box, at) = (Container.Rect, place.Rect);
        (box.AnchorMin, box.AnchorMax, box.Pivot, box.AnchoredPosition) = (at.AnchorMin, at.AnchorMax, at.Pivot, at.AnchoredPosition);
        Container.Get<FitContent>()?.MaxWidth = at.Size.X;
    }

    IEnumerator ShowAll()
    {
        isShowing = true;
        yield return null;
        while (true)
        {
            // Can't meet an empty queue: the routine starts after an Enqueue, and goes round again
            // only if something waits.
            var (message, seconds) = queue.Dequeue();
            Text.Text = message;
            FindPlace();
            Container.SetActive(true);
            for (var end = World.Current.Time.Real + seconds; World.Current.Time.Real < end; FindPlace()) yield return null;
            Container.Get<UITransition>()!.Disappear(() => Container.SetActive(false));
            // The box is deactivated when its transition ends, and only then may the next text
            // replace this one.
            yield return Wait.While(() => Container.ActiveSelf);
            // Nothing yields between this check and clearing isShowing, so no message from the
            // same thread can slip in and be left waiting.
            if (queue.Count == 0) break;
            yield return Wait.RealSeconds(Pause);
        }
        isShowing = false;
    }
}
