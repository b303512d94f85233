using System.Collections;

namespace Tolvix.Game;

/// <summary>The bottle that chooses among several who want to deal. It spins and stops pointing at one of the places.</summary>
public sealed class XDTurnRandomBottle : UIResolver
{
    const float LongestAppearance = 0.5f;

    int counter;

    [UIOutlet("Container")] public SceneObject Container { get; set; } = null!;

    [UIOutlet("Container")] public SkeletonGraphic Anim { get; set; } = null!;

    /// <summary>What it can point at, by their places on the screen. They may move with the window.</summary>
    public SceneObject[] Places { get; set; } = [];

    /// <summary>Full turns before it stops.</summary>
    public int RotateRounds { get; set; } = 7;

    /// <summary>Seconds of the spin.</summary>
    public float RotateTime { get; set; } = 3.5f;

    /// <summary>Seconds that it lies there afterwards.</summary>
    public float DelayHide { get; set; } = 1;

    public string AnimAppear { get; set; } = "appear";

    public string AnimSpin { get; set; } = "idle";

    public string AnimStop { get; set; } = "stop";

    /// <summary>A routine that ends when the bottle has come to rest. A later spin takes its place.</summary>
    public IEnumerator Play(int index)
    {
        if (index < 0 || index >= Places.Length) yield break;
        var count = ++counter;
        Container.SetActive(true);
        Container.Rect.Rotation = Vector3.Zero;
        Utils.PlayAnimOnceControl(Anim, AnimAppear, AnimSpin, true, null, true, true);
        yield return Wait.Seconds(LongestAppearance);
        if (count != counter) yield break;

        var target = AngleTo(Places[index]) + RotateRounds * 360;
        var halfTurns = 0;
        yield return Tween.Float(this, static () => 0, Turn, target, RotateTime).SetEase(Ease.OutSine);
        if (count != counter) yield break;
        AssetSounds.Play(SoundNames.XiDachStopBottle);
        Utils.PlayAnimControl(Anim, AnimStop, false);

        void Turn(float angle)
        {
            if (count != counter) return;
            Container.Rect.Rotation = new Vector3(0, 0, angle);
            // At the very end it hardly turns any more.
            if ((int)angle / 180 <= halfTurns || target - angle < 30) return;
            halfTurns++;
            AssetSounds.Play(SoundNames.XiDachRotateBottle);
        }
    }

    /// <summary>A routine that lets the bottle lie for a moment and then takes it away.</summary>
    public IEnumerator Rest()
    {
        var count = counter;
        yield return Wait.Seconds(DelayHide);
        if (count == counter) Hide();
    }

    public void Hide()
    {
        counter++;
        Container.SetActive(false);
    }

    /// <summary>Degrees by which the neck, which lies upward, has to turn.</summary>
    float AngleTo(SceneObject place)
    {
        var way = place.Rect.Position - Rect.Position;
        var angle = MathHelper.ToDegrees(MathF.Atan2(-way.X, way.Y));
        return angle < 0 ? angle + 360 : angle;
    }
}
