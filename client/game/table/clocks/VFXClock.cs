using System.Collections;

namespace Tolvix.Game;

/// <summary>
/// The clock of the signed-in user's own turn. It counts by itself, hops and ticks with every second, and hurries in the
/// last ones.
/// </summary>
public sealed class VFXClock : Component
{
    bool isAppeared;
    float remainingTime;
    string? currentVisualAnim;
    int currentVisualTime = -1;
    int shows;
    Vector2 defaultPlace;
    Tween? hop;

    [UIOutlet("Container")] public SceneObject Container { get; set; } = null!;

    /// <summary>Hops; the container itself stays where the table put it.</summary>
    [UIOutlet("Clock")] public SkeletonGraphic Skeleton { get; set; } = null!;

    [UIOutlet("@[Text] Time")] public Label TextTime { get; set; } = null!;

    /// <summary>Shows the whole seconds that are left; otherwise the one that has begun counts too.</summary>
    public bool Floor { get; set; }

    public string AnimAppear { get; set; } = "appear";

    public string AnimRush { get; set; } = "rush";

    public string AnimNormal { get; set; } = "idle";

    /// <summary>Seconds at the end in which it hurries.</summary>
    public int RushTime { get; set; } = 5;

    /// <summary>Whole seconds at the end that sound different.</summary>
    public int StartRushSoundTime { get; set; } = 4;

    public bool PlaySound { get; set; }

    public SoundNames SoundAppear { get; set; }

    public SoundNames SoundNormal { get; set; }

    public SoundNames SoundRush { get; set; }

    public SoundNames SoundEnd { get; set; }

    /// <summary>Seconds of a hop.</summary>
    public float ShakeDuration { get; set; } = 0.2f;

    /// <summary>How high it hops.</summary>
    public float ShakeNormal { get; set; } = 15;

    public float ShakeRush { get; set; } = 20;

    bool IsInRush => remainingTime <= RushTime;

    /// <param name="remaining">Seconds.</param>
    public void Show(float remaining, bool playAppear)
    {
        (currentVisualAnim, isAppeared, currentVisualTime, remainingTime) = (null, false, -1, remaining);
        shows++;
        Container.SetActive(true);
        RefreshText();
        if (playAppear)
        {
            StartRoutine(Appear());
            return;
        }
        isAppeared = true;
        RefreshAnim();
    }

    public void Hide()
    {
        if (!this.Exists()) return;
        remainingTime = 0;
        Container.SetActive(false);
    }

    protected override void OnCreated()
    {
        defaultPlace = Skeleton.Rect.AnchoredPosition;
        Container.SetActive(false);
    }

    protected override void OnUpdate()
    {
        if (!Container.ActiveSelf) return;
        remainingTime -= World.Current.Time.Delta;
        RefreshText();
        if (remainingTime <= 0) Hide();
        else if (isAppeared) RefreshAnim();
    }

    IEnumerator Appear()
    {
        var show = shows;
        yield return null;
        if (show != shows) yield break;
        AssetSounds.Play(SoundAppear);
        Utils.PlayAnimControl(Skeleton, AnimAppear, false, true, true);
        yield return Wait.Seconds(MathF.Max(0, Skeleton.DurationOf(AnimAppear)));
        if (show != shows) yield break;
        isAppeared = true;
        RefreshAnim();
    }

    void RefreshText()
    {
        if (!Container.ActiveInTree) return;
        var seconds = Math.Max(0, (int)MathF.Floor(remainingTime));
        if (seconds == currentVisualTime) return;
        currentVisualTime = seconds;
        TextTime.Text = $"{(Floor ? seconds : seconds + 1)}";
        if (PlaySound && isAppeared) AssetSounds.Play(seconds > StartRushSoundTime ? SoundNormal : seconds < 1 ? SoundEnd : SoundRush);
        var height = IsInRush ? ShakeRush : ShakeNormal;
        if (height <= 0) return;
        hop?.Kill();
        hop = Tween.Float(Skeleton, static () => 0, value => Skeleton.Rect.AnchoredPosition = defaultPlace + new Vector2(0, value), height, ShakeDuration / 2).SetLoops(2, true);
    }

    void RefreshAnim()
    {
        if (!Container.ActiveInTree) return;
        var wanted = IsInRush ? AnimRush : AnimNormal;
        if (wanted == currentVisualAnim) return;
        currentVisualAnim = wanted;
        Utils.PlayAnimControl(Skeleton, wanted, true, true, true);
    }
}
