namespace Tolvix.Engine;

/// <summary>Tweens one after the other, or at chosen times.</summary>
public sealed class Sequence : Tween
{
    readonly List<(float Start, Tween Tween)> parts = [];
    float end;
    float lastTime;

    /// <summary>Ends with the target, when there is one.</summary>
    public Sequence(EngineObject? target = null) : base(target) => Ease = Ease.Linear;

    public override float Duration => end;

    /// <summary>After everything that is there already.</summary>
    public Sequence Append(Tween tween) => Insert(end, tween);

    /// <summary>At a time since the begin of the sequence.</summary>
    public Sequence Insert(float time, Tween tween)
    {
        if (float.IsInfinity(tween.FullLength)) throw new ArgumentException("A sequence can't hold what never ends");
        tween.StopPlayingAlone();
        parts.Add((time, tween));
        end = MathF.Max(end, time + tween.FullLength);
        return this;
    }

    public Sequence Append(Action call) => Append(new ValueTween(null, static () => default, static _ => { }, default, 0, false).OnComplete(call));

    public Sequence AppendPause(float seconds)
    {
        end += seconds;
        return this;
    }

    internal override void Rewind()
    {
        base.Rewind();
        lastTime = 0;
        foreach (var (_, tween) in parts) tween.Rewind();
    }

    private protected override void Show(float time)
    {
        if (end > 0) time = end * Ease.At(time / end);
        // Going back, the later parts give up a shared value before the earlier ones take it.
        if (time >= lastTime)
            for (var i = 0; i < parts.Count; i++) SeekPart(i, time);
        else
            for (var i = parts.Count - 1; i >= 0; i--) SeekPart(i, time);
        lastTime = time;
    }

    void SeekPart(int index, float time)
    {
        var (start, tween) = parts[index];
        // A part shows its end once and then leaves the value to those after it.
        if (time < start && lastTime < start) return;
        if (lastTime > start + tween.FullLength && time > start + tween.FullLength) return;
        tween.Seek(time - start);
    }
}
