namespace Tolvix.Core;

/// <summary>Who leaves matches that must not be left waits for the next one, longer each time.</summary>
public static class MatchBlocks
{
    static ILocalStore LocalStore => GlobalApp.Resolve<ILocalStore>();

    static ITime TrustedTime => GlobalApp.Resolve<ITime>();

    /// <summary>A match begins that must not be left.</summary>
    public static void BeginMatch() => LocalStore.IsOnBlockableMatch = TrustedTime.Timestamp;

    /// <summary>The player is away from it, and not by ending the program.</summary>
    public static void LeaveMatch() => LocalStore.IsOnBlockableMatch = 0;

    /// <param name="remain">Milliseconds until the next match may be looked for.</param>
    public static bool IsOnBlockMatching(this ConfigConstants constants, out long remain)
    {
        remain = constants.IsOn(ConstantEnums.BlockSpamMatching)
            ? Math.Max(0, LocalStore.BlockMatchingFromTime + LocalStore.BlockMatchingTime - TrustedTime.Timestamp)
            : 0;
        return remain > 0;
    }

    /// <summary>The length of the next block: the step after the present one, at most the last. 0 without any steps.</summary>
    public static long GetNextBlockMatching(this ConfigConstants constants)
    {
        var steps = constants.GetBlockSpamTimeoutInSec();
        var current = LocalStore.BlockMatchingTime;
        if (steps.Length == 0) return 0;
        if (current == 0) return steps[0];
        for (var i = 0; i < steps.Length - 1; i++)
            if (steps[i] <= current && current < steps[i + 1]) return Math.Min(steps[i + 1], steps[^1]);
        return steps[^1];
    }

    public static long SetBlockMatching(this ConfigConstants constants)
    {
        LocalStore.BlockMatchingFromTime = TrustedTime.Timestamp;
        return LocalStore.BlockMatchingTime = constants.GetNextBlockMatching();
    }

    /// <summary>Who has played a match to its end begins anew.</summary>
    public static void RemoveBlockMatching(this ConfigConstants constants) =>
        LocalStore.IsOnBlockableMatch = LocalStore.BlockMatchingFromTime = LocalStore.BlockMatchingTime = 0;
}
