namespace Vostrel.Game;

/// <summary>Settings of how things look and feel, with defaults that hold until the settings are loaded.</summary>
public static class VisualConst
{
    /// <summary>The medal of a player without a rank.</summary>
    public static int RankedDefaultMedal => 8070;

    /// <summary>The avatar frame of a player without a rank.</summary>
    public static string RankedDefaultFrame => "11000";

    /// <summary>Attempts of a call that the server may answer in part.</summary>
    public static int GetPatialRetryTimes() => 3;

    public static float GetPatialRetryDelayInSeconds() => 2.5f;
}
