/*
 * Sends analytics events through the Firebase service: Start initializes that service unless it is
 * ready already, then copies its state into IsReady, which AnalyticsManager checks before it logs.
 */
using System.Collections;

namespace Tolvix.Core;

public sealed class FirebaseLogProvider : ILogProvider
{
    public bool IsReady { get; private set; }

    IFirebaseService FirebaseService => field ??= GlobalApp.Resolve<IFirebaseService>();

    public AsyncAction Start() => ActionRoutine.Start(WaitForService);

    public void Log(LogEvent log) => FirebaseService.SendEvent(log);

    public void IdentifyUser(string userId) { }

    IEnumerator WaitForService(AsyncAction result)
    {
        if (!FirebaseService.IsReady) yield return FirebaseService.Initialize();
        IsReady = FirebaseService.IsReady;
        result.Invoke(IsReady);
    }
}
