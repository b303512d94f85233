using static Tolvix.Protocol.TLMN2Modals;

namespace Tolvix.Game;

/// <summary>Brings the Tien Len table to the screen and takes it away.</summary>
public interface ITLMN2GameSpawner
{
    /// <summary>Whether a table is on the screen.</summary>
    bool IsOpen { get; }

    /// <summary>Goes back to the match that <see cref="ITLMN2Tables.GetUnFinishedGame"/> has found, on a new table.</summary>
    void ResumeGame();

    void ResumeCasualTable(ViewCasualTableInput input);

    /// <param name="table">The one that is left.</param>
    void DestroyGame(ITLMN2TableData? table);
}
