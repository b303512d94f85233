namespace Tolvix.Game;

/// <summary>Leads the lobby and the match clients to the tables' screens.</summary>
sealed class TableDoors : ITableDoors, ITLMN2GameSpawner
{
    public bool IsOpen => UIManager.I?.GetOnStack<TLMN2GameSpawner>() != null;

    public void QuickPlay() => TLMN2GameSpawner.QuickPlay();

    public void ResumeTienLen() => TLMN2Data.I.ComeBack();

    public void ResumeXiDach() => (XDData.I as XDData)?.ComeBack();

    public Task ShowTable() => TLMN2GameSpawner.ShowTable();

    public void DestroyGame(ITLMN2TableData? table) => TLMN2GameSpawner.DestroyGame(table);
}
