namespace Tolvix.Engine;

/// <summary>The clocks as the current frame sees them, and the device's own.</summary>
public sealed class FrameTime(ITimeSource source)
{
    /// <summary>After a stall (a dragged window, a sleeping machine) a frame never counts for more than this.</summary>
    public const double LongestFrame = 0.25;

    double lastReal = source.Seconds;

    public ITimeSource Source => source;

    /// <summary>Seconds since the start, now rather than at the frame's begin; neither scaled nor clamped.</summary>
    public double Real => source.Seconds;

    /// <summary>Scaled game time, in seconds, at the frame's begin.</summary>
    public double Now { get; private set; }

    /// <summary>Scaled length of the last frame.</summary>
    public float Delta { get; private set; }

    public float UnscaledDelta { get; private set; }

    /// <summary>How fast game time runs against real time.</summary>
    public float Scale { get; set; } = 1;

    public long Frame { get; private set; }

    public DateTime UtcNow => source.UtcNow;

    internal void BeginFrame()
    {
        var real = source.Seconds;
        var length = Math.Clamp(real - lastReal, 0, LongestFrame);
        lastReal = real;
        UnscaledDelta = (float)length;
        Delta = (float)(length * Scale);
        Now += length * Scale;
        Frame++;
    }
}
