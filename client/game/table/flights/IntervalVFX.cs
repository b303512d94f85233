namespace Tolvix.Game;

/// <summary>Lets a value swing between two others, for ever or for one pulse, with a pause at every turn.</summary>
public abstract class IntervalVFX<T> : Component where T : struct
{
    T toVal;
    bool flag = true;
    float t;
    float tIdle;
    int playOnceFlag;

    /// <summary>Seconds of each pause.</summary>
    public float IdleTime { get; set; }

    /// <summary>Seconds from one end to the other.</summary>
    public float IntervalTime { get; set; } = 1;

    public bool PlayOnAwake { get; set; }

    /// <summary>Where it rests.</summary>
    public T Default { get; set; }

    public T Max { get; set; }

    public T Min { get; set; }

    public bool IsPlay { get; private set; }

    public bool IsPlayingOnce { get; private set; }

    protected abstract T Current { get; set; }

    public void Play()
    {
        Rewind();
        IsPlay = true;
    }

    /// <summary>One pulse, which no other one interrupts.</summary>
    public void PlayOnce()
    {
        if (IsPlay && IsPlayingOnce) return;
        Play();
        IsPlayingOnce = true;
    }

    public void Stop() => Rewind();

    protected abstract T Lerp(T from, T to, float ratio);

    protected override void OnStarted()
    {
        if (PlayOnAwake) Play();
    }

    protected override void OnUpdate()
    {
        if (!IsPlay) return;
        var passed = World.Current.Time.Delta;
        if (tIdle > 0)
        {
            tIdle -= passed;
            return;
        }
        t += passed;
        Current = Lerp(Current, toVal, t / IntervalTime);
        if (t < IntervalTime) return;
        Turn();
        if (IsPlay) tIdle = IdleTime;
    }

    void Rewind()
    {
        Rect.Scale = Vector2.One;
        (IsPlay, IsPlayingOnce, flag, toVal, t, tIdle, playOnceFlag) = (false, false, true, Default, IntervalTime / 2, 0, 0);
    }

    void Turn()
    {
        var goesDown = flag;
        flag = !flag;
        if (IsPlayingOnce) playOnceFlag++;
        switch (playOnceFlag)
        {
            case 0 or 1:
                (t, toVal) = (0, goesDown ? Min : Max);
                break;
            case 2:
                (t, toVal) = (IntervalTime / 2, Default);
                break;
            default:
                Stop();
                break;
        }
    }
}

/// <summary>The size of an object, such as an amount that has changed.</summary>
public sealed class IntervalScaleVFX : IntervalVFX<Vector2>
{
    public IntervalScaleVFX() => (Default, Max, Min) = (Vector2.One, Vector2.One, Vector2.One);

    protected override Vector2 Current { get => Rect.Scale; set => Rect.Scale = value; }

    protected override Vector2 Lerp(Vector2 from, Vector2 to, float ratio) => Vector2.Lerp(from, to, Math.Clamp(ratio, 0, 1));
}
