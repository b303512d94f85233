/*
 * Holds the state of one recorded match, so that the table client can read it like a live table.
 * It brings its own clock and settings, both taken from the record for the given index. Starting,
 * kicking, inviting and reordering are refused, and joins and leaves change nothing.
 * TLMN2ReplayData makes a new one for each replay and calls StartClock just before the commands
 * begin to flow.
 */
using static Tolvix.Protocol.TLMN2Modals;

namespace Tolvix.Game;

/// <summary>The table of a recorded match. Whoever watches can't change anything there.</summary>
/// <param name="start">As it was when the cards were dealt.</param>
public sealed class TLMN2ReplayTableData(ITLMN2Data context, TLMN2MatchHistoryRecordImpl record, TableData start, string mainPlayerId, int index) : TLMN2TableData(context, start, mainPlayerId)
{
    readonly TLMN2ReplayTrustedTime clock = new(record.GetGameStartedAt(index));

    public TLMN2MatchHistoryRecordImpl Record => record;

    public int Index => index;

    public override ITime TrustedTime => clock;

    public override ITLMN2TableSetting Settings { get; } = new TLMN2ReplaySettings(record.GetSettings(index));

    /// <summary>
    /// The clock has been running since this object was made. If the queue took 2 seconds to begin,
    /// the first timed commands would come 2 seconds early without this.
    /// </summary>
    public void StartClock() => clock.SetStartTime(record.GetGameStartedAt(index));

    public override bool CanStartGame() => false;

    public override bool GetKickButtonVisibility(string? userId) => false;

    public override bool CanManualInvite() => false;

    public override bool CanJoinFromGuest() => false;

    public override bool CanChangePlayerVisualOrder() => false;

    public override void OnPlayerJoinTable(ITLMN2PlayerData player) { }

    public override void OnLeaveTableAccepted(string? userId, bool leaveNow) { }

    public override void OnCancelLeaveAccepted(string? userId) { }

    public override void JoinSpecificTable(ITLMN2TableData watched) { }

    public override void JoinNormalTable(JoinNormalTableOutput joined) { }

    public override void OnGuestLeaving(ITLMN2LeavingGuests leavingGuests) { }

    /// <summary>
    /// Passes everything on from the recorded settings except IsReplay, which is true here.
    /// </summary>
    sealed class TLMN2ReplaySettings(ITLMN2TableSetting source) : ITLMN2TableSetting
    {
        public string? Category => source.Category;
        public string? Mode => source.Mode;
        public IItem BetAmount => source.BetAmount;
        public string? Name => source.Name;
        public string? Password => source.Password;
        public int MaxPlayers => source.MaxPlayers;
        public bool IsRankingMatch => source.IsRankingMatch;
        public bool IsRealMode => source.IsRealMode;
        public bool IsFriendMode => source.IsFriendMode;
        public bool IsReplay => true;
        public bool IsPrivate() => source.IsPrivate();
        public bool IsTourney() => source.IsTourney();
    }
}
