namespace Tolvix.Server;

/// <summary>Somebody who has a place at a Tien Len table.</summary>
sealed class Seat(string player, int position, OwnPlayer? own)
{
    public string Player { get; } = player;

    /// <summary>From 1.</summary>
    public int Position { get; } = position;

    /// <summary>Null for a person.</summary>
    public OwnPlayer? Own { get; } = own;

    public bool IsConnected { get; set; } = true;

    /// <summary>Came back, and hasn't looked at the table yet.</summary>
    public bool IsBack { get; set; }

    /// <summary>Why the seat is empty after this match; null for who stays.</summary>
    public string? Leaves { get; set; }

    /// <summary>Turns in a row that ran out.</summary>
    public int Missed { get; set; }

    /// <summary>As it was when the last match began.</summary>
    public required Purse Purse { get; set; }
}
