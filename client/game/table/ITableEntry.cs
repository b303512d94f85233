namespace Vostrel.Game;

/// <summary>The ways from the lobby straight to a table.</summary>
public interface ITableEntry
{
    /// <summary>Takes a seat at any Tien Len table.</summary>
    void QuickPlay();

    void ResumeTienLen();

    void ResumeXiDach(string tableId);
}

/// <summary>The Tien Len table that the player left without an end.</summary>
public interface ITLMN2TableInfo
{
    /// <summary>Whether the player still has cards to play there.</summary>
    bool CanResume();
}
