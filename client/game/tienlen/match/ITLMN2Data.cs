using System.Collections;
using static Tolvix.Protocol.TLMN2Modals;

namespace Tolvix.Game;

/// <summary>Where a table scene gets its match from and sends its moves to: the server, or a recorded match.</summary>
public interface ITLMN2Data
{
    /// <summary>The present table.</summary>
    ITLMN2TableData? Data { get; }

    /// <summary>The table before, for whoever still has to leave it.</summary>
    ITLMN2TableData? PrevData { get; }

    /// <summary>Builds the table and then lets it show what has happened since, step by step.</summary>
    IEnumerator SetHandlerAndStartGame(ITLMN2ActionHandler handler);

    AsyncAction Send_LeaderStartGame();

    AsyncAction Send_LeaderKick(string playerId);

    /// <summary>Gives "now", or "later" when the match has to end first.</summary>
    AsyncAction<string> RequestLeaveTable();

    AsyncAction<ITLMNN2CancelLeaveTable> CancelLeaveTable();
    IEnumerator BackToLobby();
    AsyncAction Send_PlayCards(PlayCardsInput input);
    AsyncAction Send_PassTurn(PlayCardsInput input);

    /// <param name="chatType">A <see cref="TableChatType"/>.</param>
    void SendChat(string chatType, string content);

    /// <summary>What money flows do to each player whose profile is known.</summary>
    Dictionary<string, ItemChangeGroup> ConvertMoneyFlows(IEnumerable<IMoneyFlow>? flows);
}
