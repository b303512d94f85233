namespace Tolvix.Engine;

/// <summary>
/// Something that moves by itself for a while. It plays from its creation on, ends when its target is destroyed, and a
/// routine can wait for it. The start value is read when the movement begins, after the delay.
/// </summary>
public abstract class Tween : IWaitable
{
    readonly EngineObject? target;
    readonly World world;
    float elapsed;
    float delay;
    int loops = 1;
    bool isYoyo;
    bool hasBegun;
    bool isPast;
    bool isNew = true;
    Action? completed;

    private protected Tween(EngineObject? target)
    {
        this.target = target;
        world = World.Current;
        world.Tweens.Add(this);
    }

    internal bool IsListed;

    internal bool IsUnscaled { get; private set; }

    /// <summary>Seconds of one pass, without the delay.</summary>
    public abstract float Duration { get; }

    public bool IsPlaying { get; private set; } = true;

    /// <summary>At its end, or killed.</summary>
    public bool IsDone { get; private set; }

    /// <summary>Without this, a sequence runs evenly and everything else slows down to its end.</summary>
    public Ease Ease { get; set; } = Ease.OutQuad;

    internal float FullLength => loops < 0 ? float.PositiveInfinity : delay + Duration * loops;

    public Tween SetEase(Ease ease)
    {
        Ease = ease;
        return this;
    }

    public Tween SetDelay(float seconds)
    {
        delay = seconds;
        return this;
    }

    /// <summary>Plays several times, or for ever with -1; a yoyo goes back the way it came every second time.</summary>
    public Tween SetLoops(int count, bool yoyo = false)
    {
        loops = count;
        isYoyo = yoyo;
        return this;
    }

    /// <summary>Goes on at its speed whatever the game's time scale is.</summary>
    public Tween SetUnscaled()
    {
        IsUnscaled = true;
        return this;
    }

    public Tween OnComplete(Action call)
    {
        completed += call;
        return this;
    }

    public void Pause() => IsPlaying = false;

    /// <summary>Goes on after a pause.</summary>
    public void Play()
    {
        if (IsDone) return;
        IsPlaying = true;
        world.Tweens.Add(this);
    }

    /// <summary>Plays again from the begin of its delay, also after its end, and reads its start value anew.</summary>
    public void Restart()
    {
        IsDone = false;
        isNew = true;
        elapsed = 0;
        Rewind();
        Play();
    }

    /// <summary>Ends it where it is, or at its end with everything that follows from that.</summary>
    public void Kill(bool complete = false)
    {
        if (IsDone) return;
        if (complete && loops > 0) Run(FullLength);
        End();
    }

    /// <summary>Says whether the runner may forget it.</summary>
    internal bool Advance(float seconds)
    {
        if (IsDone || !IsPlaying) return true;
        if (target is { IsDestroyed: true })
        {
            End();
            return true;
        }
        // What was started in this frame begins with this frame, not before it.
        if (isNew) isNew = false;
        else elapsed += seconds;
        Run(elapsed);
        if (elapsed >= FullLength && !isNew) End();
        return IsDone;
    }

    /// <summary>Shows the state at a time since the start, delay included. Time may go back.</summary>
    internal void Seek(float time)
    {
        var at = time - delay;
        if (at < 0)
        {
            if (hasBegun) Show(0);
            isPast = false;
            return;
        }
        if (!hasBegun)
        {
            hasBegun = true;
            Begin();
        }
        var isAtEnd = time >= FullLength;
        Show(TimeInPass(at, isAtEnd));
        if (isAtEnd && !isPast)
        {
            isPast = true;
            completed?.Invoke();
        }
        else if (!isAtEnd) isPast = false;
    }

    internal virtual void Rewind()
    {
        hasBegun = false;
        isPast = false;
    }

    /// <summary>From now on a sequence moves it.</summary>
    internal void StopPlayingAlone() => IsPlaying = false;

    private protected virtual void Begin() { }

    /// <summary>Shows the state at a time within one pass.</summary>
    private protected abstract void Show(float time);

    float TimeInPass(float at, bool isAtEnd)
    {
        var pass = isAtEnd ? loops - 1 : Duration <= 0 ? 0 : (int)(at / Duration);
        var time = isAtEnd ? Duration : at - pass * Duration;
        return isYoyo && pass % 2 == 1 ? Duration - time : time;
    }

    void Run(float time)
    {
        try
        {
            Seek(time);
        }
        catch (Exception exception)
        {
            Log.Exception(exception, "A tween failed");
            End();
        }
    }

    void End()
    {
        IsPlaying = false;
        IsDone = true;
    }
}
