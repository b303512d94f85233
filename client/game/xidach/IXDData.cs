using System.Collections;

namespace Tolvix.Game;

/// <summary>The one Xi Dach table that the user sits at, and the ways to it and away from it.</summary>
public interface IXDData : IFeatureData
{
    /// <summary>Null when the user sits at none.</summary>
    IXDTableData? Data { get; }

    /// <summary>The table before this one.</summary>
    IXDTableData? PrevData { get; }

    /// <summary>Gives the id of the table that the user still has a seat at.</summary>
    AsyncAction<string> GetUnFinishedGame();

    /// <summary>Back to the table that <see cref="GetUnFinishedGame"/> found.</summary>
    AsyncAction<IXDTableData> ResumeTable(string? tableId);

    /// <param name="tier">Decides about the table.</param>
    /// <param name="context">Who asks.</param>
    AsyncAction<IXDTableData> JoinTable(IXDBet? bet, int tier, string context);

    /// <summary>Opens a table where staff have chosen the cards.</summary>
    /// <param name="sheets">A <see cref="CardSheet"/> for each round in turn.</param>
    AsyncAction<IXDTableData> JoinTestTable(int[][][][] sheets);

    /// <summary>Asks to leave, at once or when the game ends as the server finds, or to stay after all.</summary>
    void RegisterLeaveTable(bool isLeaving);

    void OnLeavedAndBackToLobby();

    /// <summary>The table's view is there: shows the table and then, one after the other, what happens at it.</summary>
    IEnumerator SetHandlerAndStartGame(IXDActionHandler handler);

    /// <param name="xdChatType">A <see cref="TableChatType"/>.</param>
    void SendChat(string xdChatType, string content);

    /// <summary>One stake for each tier. Done at once when they are known.</summary>
    AsyncAction<long[]> GetManualMatchMakingBets();

    /// <summary>The stakes of the first tier that has this one.</summary>
    long[]? GetBetArray(long bet);
}
