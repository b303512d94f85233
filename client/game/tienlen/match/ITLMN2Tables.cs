using static Tolvix.Protocol.TLMN2Modals;

namespace Tolvix.Game;

/// <summary>The ways to a table. Each gives the table that <see cref="ITLMN2Data.Data"/> is from then on.</summary>
public interface ITLMN2Tables
{
    /// <summary>Asks for the match that the user has left without an end.</summary>
    AsyncAction<ITLMN2TableInfo> GetUnFinishedGame();

    /// <summary>Takes the user back to it.</summary>
    AsyncAction<ITLMN2TableData> Resume();

    AsyncAction<ITLMN2TableData> CreateCasualTable(ITLMN2TableSetting setting);
    AsyncAction<ITLMN2TableData> JoinSpecificTable(JoinSpecificTableInput input);
    AsyncAction<ITLMN2TableData> JoinNormalTable(JoinNormalTableInput input);
    AsyncAction<ITLMN2TableData> JoinRankedTable(JoinNormalTableInput input);
    AsyncAction<ITLMN2TableData> ViewNormalTable(JoinNormalTableInput input);
    AsyncAction<ITLMN2TableData> QuickPlay();
    AsyncAction<ITLMN2SimpleTableData[]> ListCasualTables();

    /// <summary>Succeeds with null when there is none of that number.</summary>
    AsyncAction<ITLMN2SimpleTableData> FindCasualTableByNumber(FindCasualTableByNumberInput input);

    AsyncAction<ITLMN2TableData> ViewCasualTable(ViewCasualTableInput input);
}
