/*
 * Readings come from the device's clock until Synchonize stores a server time and a device time
 * taken together; while IsTrusted holds, they are derived from that pair.
 */
namespace Tolvix.Core;

/// <summary>The server's time at the last synchronisation plus what the device's clock has moved since.</summary>
public sealed class TrustedTime : ITime
{
    const long EightHours = 8 * 60 * 60 * 1000;

    static TrustedTime? instance;

    SecureDouble lastSyncServerTime;
    SecureDouble lastSyncLocalTime;

    public TrustedTime() => instance = this;

    /// <summary>The clock made last.</summary>
    public static TrustedTime Instance => instance ??= new TrustedTime();

    public bool IsTrusted { get; set; }

    public DateTime Now => TimeConverter.TimestampToDateTime(Timestamp);

    /// <summary>
    /// Time counts seconds; the cast cuts off what is below a millisecond.
    /// </summary>
    public long Timestamp => (long)(Time * 1000);

    public long TimestampGM8 => Timestamp + EightHours;

    public DateTime GMT8 => Now.AddHours(8);

    public DateTime GMT7 => Now.AddHours(7);

    public double Time =>
        IsTrusted ? lastSyncServerTime + (TimeConverter.TimestampSeconds - lastSyncLocalTime) : TimeConverter.TimestampSeconds;

    public void Synchonize(double serverTime)
    {
        // Both are in seconds: server 1000 stored at device 990 makes device 995 read 1000 + (995
        // - 990) = 1005.
        lastSyncLocalTime = TimeConverter.TimestampSeconds;
        lastSyncServerTime = serverTime;
        IsTrusted = true;
    }
}
