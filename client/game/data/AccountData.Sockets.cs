/*
 * Opens game sockets in a bounded number of rounds and reports one final result. DoOpenSocketLoop
 * chooses the sockets and starts OpenSockets, which in each round opens just those that are not
 * valid at that moment, waits for them together, and then either reports success or goes round
 * again.
 */
using System.Collections;

namespace Tolvix.Game;

public sealed partial class AccountData
{
    const float LongestOpening = 11;

    /// <summary>Opens the sockets that are not open; all of the user's when none are named.</summary>
    /// <param name="retryTimes">Attempts after the first.</param>
    public AsyncAction DoOpenSocketLoop(int retryTimes, float retryIntervalSecs, params IReconnectableSocket[]? sockets)
    {
        IReadOnlyList<IReconnectableSocket> all = sockets is { Length: > 0 } ? sockets : GlobalApp.Resolve<IReconnectableSockets>().All;
        return ActionRoutine.Start(result => OpenSockets(retryTimes, retryIntervalSecs, all, result));
    }

    static IEnumerator OpenSockets(int retryTimes, float interval, IReadOnlyList<IReconnectableSocket> sockets, AsyncAction result)
    {
        // Math.Max still gives one attempt for a negative retryTimes; a value of 2 gives three,
        // numbered 0 to 2.
        for (var attempt = 0; attempt <= Math.Max(0, retryTimes); attempt++)
        {
            if (attempt > 0) yield return interval > 0 ? Wait.RealSeconds(interval) : null;
            var start = World.Current.Time.Real;
            var openings = sockets.Where(static socket => !socket.IsValid).Select(static socket => socket.Open()).ToArray();
            if (openings.Length > 0) yield return openings.WhenAll(LongestOpening);
            // All is true for an empty array, so when no socket needs opening the round succeeds
            // without waiting.
            if (!openings.All(static opening => opening.IsSuccess)) continue;

            if (openings.Length > 0) GameLogger.I.Log($"OpenSocketLoopTake: {World.Current.Time.Real - start}s");
            result.Invoke(true, "OK");
            yield break;
        }
        result.WithCodeStr("SOCKET_FAILED_TO_OPEN").Invoke(false, "Failed to connect to game server");
    }
}
