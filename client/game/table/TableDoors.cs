using static Tolvix.Protocol.TLMN2Modals;

namespace Tolvix.Game;

/// <summary>Leads the lobby and the match clients to the tables' screens.</summary>
sealed class TableDoors : ITableDoors, ITLMN2GameSpawner
{
    public bool IsOpen => UIManager.I?.GetOnStack<TLMN2GameSpawner>() != null;

    public void QuickPlay() => TLMN2GameSpawner.QuickPlay();

    public void ResumeTienLen() => TLMN2GameSpawner.ResumeGame();

    public void ResumeXiDach(string tableId) => XDGameSpawner.ResumeGame(tableId);

    public void ResumeGame() => TLMN2GameSpawner.ResumeGame();

    public void ResumeCasualTable(ViewCasualTableInput input) => TLMN2GameSpawner.ResumeCasualTable(input);

    public void DestroyGame(ITLMN2TableData? table) => TLMN2GameSpawner.DestroyGame(table);
}
