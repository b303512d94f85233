namespace Tolvix.Game;

/// <summary>The time at which a recorded match is. It goes as fast as the game does.</summary>
public sealed class TLMN2ReplayTrustedTime : ITime
{
    long startAt;
    double t0;

    /// <param name="startAt">Where in the record it begins, in milliseconds since 1970.</param>
    public TLMN2ReplayTrustedTime(long startAt) => SetStartTime(startAt);

    public bool IsTrusted => true;

    public DateTime Now => World.Current.Time.UtcNow.ToLocalTime();

    public long Timestamp => startAt + (long)((World.Current.Time.Now - t0) * 1000);

    public long TimestampGM8 => 0;

    public DateTime GMT8 => Now;

    public DateTime GMT7 => Now;

    public double Time => startAt / 1000.0 + (World.Current.Time.Now - t0);

    /// <summary>Begins anew from there.</summary>
    public void SetStartTime(long startAt) => (this.startAt, t0) = (startAt, World.Current.Time.Now);

    public void Synchonize(double serverTime) { }
}
