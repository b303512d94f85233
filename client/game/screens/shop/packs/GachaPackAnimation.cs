/*
 * Plays the opening of a pack as a coroutine and reports the end through a callback. Play looks up
 * the pack's definition by uuid, runs the appear animation into the idle one, then waits for a
 * press, a time limit or a fixed delay. Two flags link the close button to that wait.
 */
using System.Collections;

namespace Tolvix.Game;

/// <summary>A box that opens.</summary>
public sealed class GachaPackAnimation : Component
{
    bool isWaitingClose;
    bool isCloseClicked;

    [UIOutlet("Pack")] public SkeletonGraphic Skeleton { get; set; } = null!;

    [UIOutlet("Close", true)] public Button? CloseButton { get; set; }

    public AnimDefineStorage Info { get; set; } = [];

    public IEnumerator Play(GachaPackInfo packInfo, Action<bool> onDone)
    {
        if (CloseButton.Exists()) CloseButton.Host.SetActive(false);
        // A pack without a definition ends at once with false and no animation, so the caller
        // still gets its callback.
        if (!Info.TryGetValue(packInfo.uuid, out var define))
        {
            onDone(false);
            yield break;
        }
        // Runs beside the animation, so SoundDelay does not hold it up.
        if (define.Sound != SoundNames.None) GlobalCoroutine.I.WaitFor(define.SoundDelay, () => AssetSounds.Play(define.Sound));
        Skeleton.Initialize();
        if (Skeleton.Skeleton is { } figure) figure.SetSkin(figure.Data.FindSkin(define.Skin));
        var hasAppeared = false;
        Skeleton.PlayOnce(define.Appear, define.Idle, done: () => hasAppeared = true, clear: true, toSetupPose: true);
        while (!hasAppeared) yield return null;
        if (CloseButton.Exists()) CloseButton.Host.SetActive(true);
        // Without a close button the wait lasts AutoCloseTime, even if AutoClose is off.
        if (!define.AutoClose && CloseButton.Exists())
        {
            (isWaitingClose, isCloseClicked) = (true, false);
            // With a limit of 5, a wait begun at 100 ends at 105, or sooner once a press is seen.
            for (var end = World.Current.Time.Real + define.TimeoutHandClose; !isCloseClicked && World.Current.Time.Real < end;) yield return null;
            isWaitingClose = false;
        }
        else
        {
            yield return Wait.Seconds(MathF.Max(0, define.AutoCloseTime));
        }
        onDone(true);
    }

    /// <summary>Counts only once the pack is open.</summary>
    public void OnClickClose() => isCloseClicked |= isWaitingClose;

    protected override void OnCreated() => CloseButton?.Clicked += OnClickClose;

    public sealed class AnimDefineStorage : SerializableDictionary<string, AnimDefine>;

    [Authored]
    public sealed class AnimDefine
    {
        public string Skin = "";
        public string Appear = "appear";
        public string Idle = "idle";
        public bool AutoClose = true;

        /// <summary>Seconds that the open pack can be seen.</summary>
        public float AutoCloseTime = 2;

        /// <summary>The longest wait for a press.</summary>
        public float TimeoutHandClose = 5;

        public SoundNames Sound;
        public float SoundDelay;
    }
}
