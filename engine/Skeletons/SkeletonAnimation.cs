namespace Tolvix.Engine;

/// <summary>A movement of a skeleton. It can be applied at any time, in any order.</summary>
public sealed class SkeletonAnimation(string name, float duration, List<Timeline> timelines)
{
    public string Name => name;

    /// <summary>In seconds.</summary>
    public float Duration => duration;

    internal void Apply(Skeleton skeleton, float time)
    {
        for (var i = 0; i < timelines.Count; i++) timelines[i].Apply(skeleton, time);
    }

    /// <summary>Slots that it changed show their usual attachments again.</summary>
    internal void Undo(Skeleton skeleton)
    {
        for (var i = 0; i < timelines.Count; i++) timelines[i].Undo(skeleton);
    }
}

/// <summary>How one thing changes in the course of an animation.</summary>
public abstract class Timeline(float[] times)
{
    internal abstract void Apply(Skeleton skeleton, float time);

    internal virtual void Undo(Skeleton skeleton) { }

    /// <summary>The last key that has begun; before the first one it is that.</summary>
    protected int KeyAt(float time)
    {
        var key = 0;
        while (key + 1 < times.Length && times[key + 1] <= time) key++;
        return key;
    }

    /// <summary>How far the time has come from a key to the next, as a share.</summary>
    protected float ShareAfter(int key, float time) =>
        key + 1 == times.Length ? 0 : Math.Clamp((time - times[key]) / (times[key + 1] - times[key]), 0, 1);
}

enum BoneChange { Rotate, Move, Scale, Shear }

/// <param name="eases">How each key goes over into the next.</param>
sealed class BoneTimeline(int bone, BoneChange change, float[] times, Vector2[] values, Ease[] eases) : Timeline(times)
{
    internal override void Apply(Skeleton skeleton, float time)
    {
        var key = KeyAt(time);
        var share = ShareAfter(key, time);
        var value = share == 0 ? values[key] : Vector2.Lerp(values[key], values[key + 1], eases[key].At(share));
        ref var pose = ref skeleton.Bones[bone];
        switch (change)
        {
            case BoneChange.Rotate: pose.Rotation = value.X; break;
            case BoneChange.Move: pose.Move = value; break;
            case BoneChange.Scale: pose.Scale = value; break;
            default: pose.Shear = value; break;
        }
    }
}

sealed class ColorTimeline(int slot, float[] times, Color[] values, Ease[] eases) : Timeline(times)
{
    internal override void Apply(Skeleton skeleton, float time)
    {
        var key = KeyAt(time);
        var share = ShareAfter(key, time);
        skeleton.Slots[slot].Color = share == 0 ? values[key] : Color.Lerp(values[key], values[key + 1], eases[key].At(share));
    }

    internal override void Undo(Skeleton skeleton) => skeleton.Slots[slot].Color = skeleton.Data.Slots[slot].Color;
}

sealed class AttachmentTimeline(int slot, float[] times, string?[] names) : Timeline(times)
{
    internal override void Apply(Skeleton skeleton, float time) => skeleton.SetAttachment(slot, names[KeyAt(time)]);

    internal override void Undo(Skeleton skeleton) => skeleton.SetAttachment(slot, skeleton.Data.Slots[slot].Attachment);
}

sealed class OrderTimeline(float[] times, int[][] orders) : Timeline(times)
{
    internal override void Apply(Skeleton skeleton, float time) => skeleton.DrawOrder = orders[KeyAt(time)];

    internal override void Undo(Skeleton skeleton) => skeleton.ResetOrder();
}
