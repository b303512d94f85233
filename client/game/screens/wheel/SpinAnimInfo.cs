using System.Collections;

namespace Tolvix.Game;

/// <summary>The layer that turns. It stops exactly where it is told to.</summary>
public sealed class SpinAnimInfo : AnimInfo
{
    public SceneObject container { get; set; } = null!;

    /// <summary>Plays its <see cref="knock"/> at each segment that passes.</summary>
    public AnimInfo? hand { get; set; }

    public string knock { get; set; } = "";

    /// <summary>The way of a whole spin, as progress.</summary>
    public int time { get; set; } = 4;

    /// <summary>Full turns before the last one.</summary>
    public int round { get; set; } = 4;

    /// <summary>Progress a second in the beginning.</summary>
    public float param1 { get; set; } = 3;

    /// <summary>The lowest share of that speed.</summary>
    public float param2 { get; set; } = 0.1f;

    /// <summary>The share that is lost each second.</summary>
    public float param3 { get; set; } = 0.2f;

    public int segmentCount { get; set; } = 12;

    float SegmentAngle => 360f / segmentCount;

    public override void ResetWhenAppear()
    {
        base.ResetWhenAppear();
        Turn(0);
    }

    public IEnumerator Spin(int index)
    {
        var way = 360 * (round + 1) - SegmentAngle * index;
        var (pos, passed, desc, tick) = (0f, 0f, 1f, float.NegativeInfinity);
        while (pos < way)
        {
            pos = way * Math.Clamp(passed / time, 0, 1);
            var delta = (float)World.Current.Time.Delta;
            passed += delta * desc * param1;
            if (desc > param2) desc -= delta * param3;
            Turn(-pos % 360);
            if (pos - tick > SegmentAngle)
            {
                tick = pos;
                AssetSounds.Play(SoundNames.LuckyWheelSpin);
                if (hand.Exists()) Utils.PlayAnimControl(hand.anim, knock, false, true, true);
            }
            yield return null;
        }
        Turn(-way);
        AssetSounds.Play(SoundNames.LuckyWheelWin);
    }

    void Turn(float angle) => container.Rect.Rotation = new Vector3(0, 0, angle);
}
