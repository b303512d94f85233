using System.Collections;

namespace Tolvix.Game;

/// <summary>Counts the last seconds before a match, large and in the middle.</summary>
public sealed class VFXStartGameCountdown : Component
{
    const float FirstScale = 3;
    const float ScaleTime = 0.2f;

    readonly List<Routine> coroutines = [];
    Action? onDone;

    [UIOutlet("Container")] public SceneObject Container { get; set; } = null!;

    /// <summary>Moves the figure along the path while it counts.</summary>
    public bool RunByBezier { get; set; }

    public BezierCurve? Bezier { get; set; }

    [UIOutlet("Figure")] public SkeletonGraphic Anim { get; set; } = null!;

    /// <summary>One of them is worn each time.</summary>
    public string[] Skins { get; set; } = [];

    public string AnimName { get; set; } = "Idle";

    /// <summary>Seconds until <see cref="SoundName"/>, which is heard once.</summary>
    public float DelaySound { get; set; }

    public SoundNames SoundName { get; set; }

    [UIOutlet("@[Text] Countdown", true)] public Label? TextCountdown { get; set; }

    /// <summary>Every second.</summary>
    public SoundNames CountdownSound { get; set; }

    public bool IsPlaying => Container.ActiveSelf;

    /// <param name="countdownTime">Seconds. With none there is nothing to count, and what is running goes on.</param>
    /// <param name="done">Called once, also when the countdown is stopped.</param>
    public void Play(int countdownTime, bool playSound, Action? done)
    {
        if (countdownTime <= 0)
        {
            done?.Invoke();
            return;
        }
        Stop();
        onDone = done;
        Container.SetActive(true);
        if (playSound) coroutines.Add(StartRoutine(SoundOnce()));
        coroutines.Add(StartRoutine(Count(countdownTime, playSound)));
    }

    public void Stop()
    {
        Container.SetActive(false);
        foreach (var routine in coroutines) routine.Stop();
        coroutines.Clear();
        var done = onDone;
        onDone = null;
        done?.Invoke();
    }

    protected override void OnCreated()
    {
        Container.SetActive(false);
        TextCountdown?.Text = "";
    }

    IEnumerator SoundOnce()
    {
        yield return Wait.Seconds(DelaySound);
        AssetSounds.Play(SoundName);
    }

    IEnumerator Count(int countdownTime, bool playSound)
    {
        Anim.Initialize();
        if (Skins.Length > 0) Anim.Skeleton?.SetSkin(Skins[Random.Shared.Next(Skins.Length)]);
        Utils.PlayAnimControl(Anim, AnimName, true, true, true);
        float left = countdownTime;
        var shown = countdownTime;
        while (left > 0)
        {
            if (left <= shown) Tick(shown--, playSound);
            if (RunByBezier && Bezier.Exists()) Anim.Rect.Position = Bezier.GetPoint((countdownTime - left) / countdownTime);
            yield return null;
            left -= World.Current.Time.Delta;
        }
        Stop();
    }

    void Tick(int seconds, bool playSound)
    {
        if (playSound) AssetSounds.Play(CountdownSound);
        if (!TextCountdown.Exists()) return;
        TextCountdown.Text = $"{seconds}";
        TextCountdown.Rect.Scale = new Vector2(FirstScale);
        TextCountdown.Host.TweenScale(1, ScaleTime).SetEase(Ease.OutBack);
    }
}
