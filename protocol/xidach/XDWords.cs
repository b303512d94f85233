namespace Tolvix.Protocol;

/// <summary>Where a table is in its round, as a joiner learns it.</summary>
public static class XDTableState
{
    public const string NotStarted = "not_started";
    public const string WaitingForCuopCai = "waiting_for_cuop_cai";

    /// <summary>The players are asked who wants to deal.</summary>
    public const string CuopCai = "cuop_cai";

    public const string WaitingForBet = "waiting_for_bet";
    public const string WaitingForDrawCards = "waiting_for_draw_cards";
    public const string GameEnded = "game_ended";
}

public static class XDPlayerStatus
{
    /// <summary>Sits out this round.</summary>
    public const string Guest = "guest";

    public const string Playing = "playing";
}

public static class XDDrawStatus
{
    public const string NotStarted = "not_started";
    public const string Drawing = "drawing";
    public const string Finished = "finished";
}

public static class XDLeaveReason
{
    /// <summary>Wanted to go.</summary>
    public const string Leave = "leave";

    public const string Disconnected = "disconnected";
    public const string Idle = "idle";
    public const string NotEnoughGold = "not_enough_gold";
}
