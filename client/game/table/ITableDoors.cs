namespace Tolvix.Game;

/// <summary>The ways from the lobby straight to a table.</summary>
public interface ITableDoors
{
    /// <summary>Takes a seat at any Tien Len table.</summary>
    void QuickPlay();

    void ResumeTienLen();

    void ResumeXiDach();
}
