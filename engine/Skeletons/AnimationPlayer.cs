namespace Tolvix.Engine;

/// <summary>Moves a skeleton. One animation runs at a time; the change from one to the next is softened.</summary>
public sealed class AnimationPlayer(Skeleton skeleton)
{
    readonly BonePose[] before = new BonePose[skeleton.Bones.Length];
    float mixed;
    bool ended;

    /// <summary>Null when nothing is playing.</summary>
    public SkeletonAnimation? Current { get; private set; }

    public bool Loops { get; private set; }

    /// <summary>Seconds since the current animation began, in its own time.</summary>
    public float Time { get; private set; }

    public float TimeScale { get; set; } = 1;

    /// <summary>Seconds that the change to another animation takes.</summary>
    public float MixTime { get; set; } = 0.15f;

    /// <summary>An animation has come to its end, a looping one each time round.</summary>
    public event Action<SkeletonAnimation>? Completed;

    /// <summary>An unknown name is logged, and what is playing goes on.</summary>
    public bool Set(string name, bool loops)
    {
        if (skeleton.Data.FindAnimation(name) is not { } animation)
        {
            Log.Warn($"The skeleton {skeleton.Data.Name} has no animation {name}");
            return false;
        }
        var isFirst = Current == null;
        Current?.Undo(skeleton);
        skeleton.Bones.CopyTo(before, 0);
        mixed = isFirst ? MixTime : 0;
        Current = animation;
        Loops = loops;
        Time = 0;
        ended = false;
        Pose();
        return true;
    }

    /// <summary>Ends the animation; the skeleton stays as it stands.</summary>
    public void Clear() => Current = null;

    public void Advance(float seconds)
    {
        if (Current is not { } animation) return;
        seconds *= TimeScale;
        mixed += seconds;
        Time += seconds;
        Pose();
        if (ended || Time < animation.Duration) return;
        if (Loops) Time = animation.Duration > 0 ? Time % animation.Duration : 0;
        else ended = true;
        Completed?.Invoke(animation);
    }

    void Pose()
    {
        var duration = Current!.Duration;
        skeleton.SetBonesToSetupPose();
        Current.Apply(skeleton, Time <= duration ? Time : Loops && duration > 0 ? Time % duration : duration);
        if (mixed >= MixTime) return;
        var share = Ease.OutSine.At(mixed / MixTime);
        for (var i = 0; i < before.Length; i++) skeleton.Bones[i] = BonePose.Lerp(before[i], skeleton.Bones[i], share);
    }
}
