namespace Tolvix.Game;

/// <summary>Brings the Tien Len table to the screen and takes it away.</summary>
public interface ITLMN2GameSpawner
{
    /// <summary>Whether a table is on the screen.</summary>
    bool IsOpen { get; }

    /// <summary>Shows the table that the player is at now, in place of what was there before. Done when it stands.</summary>
    Task ShowTable();

    /// <param name="table">The one that is left.</param>
    void DestroyGame(ITLMN2TableData? table);
}
