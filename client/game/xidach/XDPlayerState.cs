namespace Tolvix.Game;

public enum XDPlayerState
{
    /// <summary>Has not drawn yet.</summary>
    Init = 0,

    InTurn = 1,

    /// <summary>Draws no more.</summary>
    Stand = 2,

    /// <summary>Has left the table.</summary>
    Kicked = 3,
}

/// <summary>Why somebody deals: as the only volunteer, drawn from several, or, when nobody wants to, as the last big winner.</summary>
public enum LeaderType { OnlyRegistered = 0, Random = 1, BigWin = 2 }

/// <summary>Whether the dealer won or lost against everybody.</summary>
public enum LeaderWinType { Normal = 0, LeaderWinAll = 1, LeaderLostAll = 2 }

/// <summary>What the player may do in this turn.</summary>
public sealed record TakeCardInfo(bool CanHit, bool CanStand);

/// <param name="reason">An <see cref="XDLeaveReason"/>.</param>
public readonly record struct XDLeaveInfo(string id, string reason);
