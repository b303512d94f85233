/*
 * Starts the log providers together and passes each event to those that are ready. The first Start
 * launches StartAll, callers during that time share startTask, and Log refuses events until
 * IsStarted is true.
 */
using System.Collections;

namespace Tolvix.Core;

public sealed class AnalyticsManager(params ILogProvider[] providers) : IAnalyticsManager
{
    const float LongestStart = 5;

    AsyncAction? startTask;

    public bool IsStarted { get; private set; }

    public ILogProvider[] Providers => providers;

    public AsyncAction Start()
    {
        if (IsStarted) return AsyncAction.FromResult(true);
        return startTask ??= ActionRoutine.Start(StartAll);
    }

    public bool Log(LogEvent log)
    {
        if (!IsStarted) return false;
        var isTaken = true;
        // A provider that isn't ready or throws doesn't keep the event from the rest: if only the
        // second of two is ready, it still gets the event, and the answer is false.
        foreach (var provider in providers) isTaken &= provider.IsReady && TryLog(provider, log);
        return isTaken;
    }

    public void IdentifyUser(string userId)
    {
        foreach (var provider in providers)
            if (provider.IsReady) provider.IdentifyUser(userId);
    }

    static bool TryLog(ILogProvider provider, LogEvent log)
    {
        try
        {
            provider.Log(log);
            return true;
        }
        catch (Exception exception)
        {
            Base.Log.Exception(exception, "AnalyticsLogError");
            return false;
        }
    }

    IEnumerator StartAll(AsyncAction result)
    {
        yield return providers.Where(static provider => !provider.IsReady).Select(static provider => provider.Start()).ToArray().WhenAll(LongestStart);
        // Set whatever became of the providers; Log asks each one's IsReady for every event.
        IsStarted = true;
        startTask = null;
        result.Invoke(true);
    }
}
