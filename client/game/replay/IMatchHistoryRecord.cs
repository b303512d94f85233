namespace Tolvix.Game;

/// <summary>What a recorded match is about, and whose view of it is shown.</summary>
public interface IMatchHistorySettingRecord
{
    /// <summary>A <see cref="GameModeStr"/>.</summary>
    string GetMode();

    /// <summary>Shows the match as that player saw it; as the first one did when they did not play. Gives who it is.</summary>
    string? SetMainPlayerId(string? mainId);

    string? GetMainPlayerId();
    IMatchSimpleProfile[] GetPartyProfiles();
    bool IsHighlight();

    /// <summary>More than one for a series.</summary>
    int GetMatchCount();
}

/// <summary>A match that was played, as lists, thumbnails and the replay see it. Cards are ids of the rules where it says legacy.</summary>
public interface IMatchHistoryRecord : IMatchHistorySettingRecord
{
    /// <summary>A <see cref="MatchHistorySerializer"/>.</summary>
    string GetSeriaizer();

    /// <summary>Whether enough is known to list the match.</summary>
    bool IsValid();

    string? GetId();

    /// <summary>"rank" or "normal".</summary>
    string GetCompetitive();

    /// <summary>What the match has brought a player of one item.</summary>
    long GetItemChanges(string? userId, int itemChangeId);

    long GetBetGold();
    long GetBetSilver();
    long GetBet();

    /// <summary>The dealt hand, from the lowest card up.</summary>
    int[] Get_ShowCase_Cards(string? userId, bool toLegacy);

    string GetCreatedDateString();
    string GetTextWinLose(string? userId);
    WinImmediateType GetWinImmediateType();

    /// <summary>All sets that were played, in their order. None until the moves are loaded.</summary>
    IMatchHistoryInput[] Get_ShowCase_PlayCardsInputs();

    string? Get_ShowCase_LeaderUserId();
    string? GetMatchName();
    string? GetHighlightName();
    string SetHighlightName(string newName);

    /// <summary>The moves; null until they are loaded.</summary>
    ITLMN2SaveTableDetails? GetReplayData();

    /// <summary>Takes the moves as the server keeps them. Damaged ones are told and not kept.</summary>
    void SetReplayData(object? data);

    /// <summary>When the replay's clock begins, in milliseconds since 1970.</summary>
    long GetGameStartedAt(int index);
}
