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
