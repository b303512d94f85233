using System.Collections;

namespace Tolvix.Game;

/// <summary>
/// Keeps the trusted clock in step with the server's: three samples in a row at the start, after a pause and after a lost
/// connection, then one every ten minutes. A server that doesn't answer is asked again soon. The clock never jumps while a table is open.
/// </summary>
public sealed class ApiTimeSync : Component
{
    const int MaxQueue = 3;
    const float ShortPause = 2;
    const float LongPause = 600;

    readonly Queue<TimeSyncInfo> queue = [];
    [Inject] readonly GameApiServices apiServices = null!;
    [Inject] readonly ITime trustedTime = null!;
    [Inject] readonly IAuthentication auth = null!;
    double syncAt;
    int totalSyncTimes;
    bool isAsking, isAnswered;

    static double Now => World.Current.Time.Real;

    /// <summary>Asks for three new samples, the first in two seconds.</summary>
    public void SyncTimeAfter()
    {
        syncAt = Now + ShortPause;
        // An answer that is under way may be from before a long sleep, and is none of the three.
        totalSyncTimes = isAsking ? -1 : 0;
    }

    public void OnReconnected() => SyncTimeAfter();

    /// <summary>Takes a sample and gives the server's present time, as the last three samples have it. All in seconds.</summary>
    public double AddTime(double roundtripTime, double serverTime, double receivedTime)
    {
        if (queue.Count == MaxQueue) queue.Dequeue();
        queue.Enqueue(new(receivedTime, roundtripTime, serverTime));
        var now = Now;
        // The answer was half of the round trip old when it came.
        return queue.Average(sample => now - sample.ReceivedTime + sample.ServerTime + sample.RoundtripTime * 0.5);
    }

    protected override void OnStarted()
    {
        GlobalApp.Inject(this);
        StartRoutine(Sample());
    }

    protected override void OnPause(bool isPaused)
    {
        if (!isPaused) SyncTimeAfter();
    }

    IEnumerator Sample()
    {
        while (true)
        {
            if (!auth.IsLogin) yield return Wait.Seconds(1);
            if (Utils.IsInGame())
            {
                yield return Wait.Seconds(1);
                continue;
            }
            (isAsking, isAnswered) = (true, false);
            yield return AskServer();
            isAsking = false;
            if (!isAnswered || ++totalSyncTimes <= 2)
            {
                yield return Wait.Seconds(ShortPause);
                continue;
            }
            syncAt = Now + LongPause;
            while (Now < syncAt) yield return null;
        }
    }

    /// <summary>Tries twice. Only the attempt that was answered is timed.</summary>
    IEnumerator AskServer()
    {
        for (var attempt = 1; attempt <= 2; attempt++)
        {
            var sentTime = Now;
            var call = apiServices.TrustedTimeRequest(new(), retry: 1);
            yield return call;
            isAnswered = call.IsSuccess;
            if (call.IsApiSuccess(out var answer, out _, out _) && answer != null)
            {
                trustedTime.Synchonize(AddTime(Now - sentTime, answer.time * 0.001, Now));
                yield break;
            }
            if (call.IsSuccess) yield break;
            yield return Wait.RealSeconds(0.5f);
        }
    }

    readonly record struct TimeSyncInfo(double ReceivedTime, double RoundtripTime, double ServerTime);
}
