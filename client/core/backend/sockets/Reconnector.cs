namespace Vostrel.Core;

/// <summary>Brings the player back in when a connection is lost.</summary>
public sealed class Reconnector
{
    /// <summary>The player has left on purpose: nothing is to be opened again until the next sign-in.</summary>
    public static bool ManualLogout { get; set; }
}
