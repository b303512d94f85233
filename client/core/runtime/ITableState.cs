namespace Tolvix.Core;

/// <summary>What the framework asks of the game around it.</summary>
public interface ITableState
{
    /// <summary>Whether the screen of a table is open.</summary>
    bool IsInGame { get; }

    /// <summary>Where short messages cover nothing of the play; null for the usual place.</summary>
    SceneObject? Messages { get; }
}
