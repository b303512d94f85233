/*
 * Wraps the server's copy of a table, answers what the user may do there and changes the copy as
 * events come in. The constructor fills in missing settings, players and guest ids, and the other
 * methods rely on that without checking. Players are stored by seat and looked up by id through
 * Find; an event about an unknown id changes no player. Turn, round and end data are held beside
 * Source, so merging a newer copy does not move them by itself.
 */
using static Tolvix.Protocol.TLMN2Modals;

namespace Tolvix.Game;

/// <inheritdoc cref="ITLMN2TableData"/>
/// <param name="context">Where the table comes from.</param>
/// <param name="source">The server's latest copy. Every event that carries a newer one is merged into it.</param>
public partial class TLMN2TableData : ITLMN2TableData
{
    readonly ITLMN2Data context;

    public TLMN2TableData(ITLMN2Data context, TableData source, string mainPlayerId)
    {
        (this.context, Source, MainPlayerId) = (context, source, mainPlayerId);
        // The defaults are written into the given source itself, so the caller's object changes
        // too. They must precede the loop and Find, which read players.
        source.settings ??= new();
        source.players ??= [];
        source.guestsIds ??= [];
        (CurrentTurn, CurrentRound) = (source.turn, source.round);
        foreach (var player in source.players.Values) player.IsMainPlayer = player.id == mainPlayerId;
        MainPlayer = Find(mainPlayerId);
    }

    public virtual ITime TrustedTime => field ??= GlobalApp.Resolve<ITime>();

    public string MainPlayerId { get; }

    public string? Id => Source.id;

    public int NumberId => Source.numberId;

    public string? GameId => Source.gameId;

    public string? State => Source.state;

    public ITLMN2Turn? CurrentTurn { get; private set; }

    public ITLMN2Round? CurrentRound { get; private set; }

    /// <summary>
    /// Looked up once, in the constructor, and null for a watcher without a place among the
    /// players. Taking a seat later therefore needs a new table object.
    /// </summary>
    public ITLMN2PlayerData? MainPlayer { get; }

    public virtual ITLMN2TableSetting Settings => Source.settings!;

    public ITLMN2GameEndData? EndData { get; private set; }

    public ITLMN2SatPhatData? SatPhatData => Source.satphat;

    internal TableData Source { get; }

    /// <summary>
    /// Once a match is starting, playing or ended this is false: kicking and manual invitations
    /// stop, and CanInviteGuest can become true.
    /// </summary>
    bool IsWaiting => State is TLMN2TableState.Initial or TLMN2TableState.WaitingToStart;

    /// <summary>
    /// A new array on each call, so a caller can keep it across a wait while players come and go.
    /// Its order is the dictionary's and should not be taken for seat order.
    /// </summary>
    public ITLMN2PlayerData[] GetPlayers() => [.. Source.players!.Values];

    public ITLMN2PlayerData[] GetPartyPlayers() => [.. GetPlayers().Where(static player => !player.IsGuest)];

    public ITLMN2PlayerData? GetPlayerById(string? id) => Find(id);

    public string[] GetGuestIds() => Source.guestsIds!;

    /// <summary>
    /// Goes by the list of ids, whereas GetPartyPlayers asks each player's own IsGuest.
    /// </summary>
    public bool IsGuest(string? id) => GetGuestIds().Contains(id);

    public virtual bool CanStartGame() =>
        State == TLMN2TableState.Initial && Source.players!.Count > 1 && MainPlayer is { IsLeader: true, IsGuest: false };

    public virtual bool GetKickButtonVisibility(string? userId) =>
        IsWaiting && Settings.IsFriendMode && MainPlayer is { IsLeader: true } && userId != MainPlayerId && Find(userId) != null;

    public virtual bool CanManualInvite() => IsWaiting && IsHost;

    /// <summary>
    /// With MaxPlayers at 4, three party players leave room for an invitation and four do not.
    /// Guests do not count.
    /// </summary>
    public bool CanInviteGuest() => !IsWaiting && IsHost && GetPartyPlayers().Length < Settings.MaxPlayers;

    /// <summary>
    /// MainPlayerId comes from whoever builds the table, so it is also compared with the signed-in
    /// account.
    /// </summary>
    bool IsHost => Settings is { IsFriendMode: true, IsReplay: false } && MainPlayer is { IsLeader: true } && MainPlayerId == AccountData.I.UserId;

    public virtual bool CanJoinFromGuest() => MainPlayer == null && GetPartyPlayers().Length < Settings.MaxPlayers;

    public virtual bool CanChangePlayerVisualOrder() => State is not (TLMN2TableState.Playing or TLMN2TableState.Ended);

    public virtual void OnPlayerJoinTable(ITLMN2PlayerData player)
    {
        if (player is not PlayerData record) return;
        // Replaces whoever was stored at that seat. The id then leaves the guest list, so a
        // watcher who sits down is not counted as both.
        Source.players![record.position] = record;
        Source.guestsIds = [.. GetGuestIds().Where(id => id != record.id)];
        TakeOthersWallets([record]);
    }

    public virtual void OnLeaveTableAccepted(string? userId, bool leaveNow) => SetLeaving(userId, true);

    public virtual void OnCancelLeaveAccepted(string? userId) => SetLeaving(userId, false);

    public void OnPlayerLeaving(ITLMN2LeavingPlayers leavingPlayers)
    {
        var players = Source.players!;
        foreach (var leaver in leavingPlayers.Players)
        {
            if (Find(leaver.PlayerId) is not { } player) continue;
            // The player is handed to the event before removal, because Find no longer returns him
            // afterwards.
            leaver.Player = player;
            foreach (var (seat, _) in players.Where(place => place.Value == player).ToArray()) players.Remove(seat);
        }
        // Looked up after the removals, so a leader who has just left is not found and the owner
        // flags stay as they are.
        if (string.IsNullOrEmpty(leavingPlayers.NewLeader) || Find(leavingPlayers.NewLeader) is not { } leader) return;
        foreach (var player in players.Values) player.isTableOwner = player == leader;
    }

    public void OnWinPokerBetByLeaving(ITLMN2LeavingPlayers leavingPlayers)
    {
        if (leavingPlayers.Players.Length == 0) return;
        // Merged first, because CountPayout reads the flows from Source. Data of another type
        // becomes null here, and the payout is then counted from what Source already has.
        MigrateSatPhat(leavingPlayers.SatPhatData as SatPhatData);
        CountPayout();
    }

    public virtual void OnGuestLeaving(ITLMN2LeavingGuests leavingGuests)
    {
        // When nobody matches, FirstOrDefault gives an empty pair, which the check for a null
        // Value sorts out.
        if (!string.IsNullOrEmpty(leavingGuests.LeavingGuestId) && Source.players!.FirstOrDefault(place => place.Value.id == leavingGuests.LeavingGuestId) is { Value: not null } seat)
            Source.players!.Remove(seat.Key);
        Source.guestsIds = leavingGuests.GuestsIds ?? Source.guestsIds;
    }

    public virtual void JoinSpecificTable(ITLMN2TableData watched)
    {
        // Carries over what the watched copy knew. Players not found there keep what the new
        // answer says.
        foreach (var player in Source.players!.Values)
            if (watched.GetPlayerById(player.id) is PlayerData known) player.Migrate(known, MainPlayerId, TLMN2Event.JoinSpecificTable);
    }

    public virtual void JoinNormalTable(JoinNormalTableOutput joined)
    {
        // Each player is told, with null when the answer holds no hand for him.
        foreach (var player in Source.players!.Values) player.JoinNormalTable(joined.cards?.FirstOrDefault(hand => hand.id == player.id));
    }

    public ITLMN2PlayerData? OnPlayerDisconnect(string? playerId)
    {
        var player = Find(playerId);
        player?.OnDisconnect();
        return player;
    }

    public ITLMN2PlayerData? OnPlayerReconnect(string? id)
    {
        var player = Find(id);
        player?.OnReconnect();
        return player;
    }

    public void OnCountdownStart(GameCountdownStartEmit countdown)
    {
        if (countdown.table == null) return;
        // Only settings and pot data are taken from the event, and missing settings leave the
        // present ones in place.
        Source.settings = countdown.table.settings ?? Source.settings;
        MigrateSatPhat(countdown.table.satphat);
    }

    public void OnRankedUpDown(RankedTournamentRankUpDown_Emit change)
    {
        if (Find(change.playerId) is not { } player) return;
        player.Profile?.Ranked?.UpdateData(change.elo, change.publicElo, change.currentRank);
        // A replay changes only the profile shown at the table and must not reach the shared rank
        // data.
        if (Settings.IsReplay) return;
        var ranked = RankData.I.GetUserRanked(change.playerId!);
        ranked.UpdateData(change.elo, change.publicElo, change.currentRank);
        RankData.I.SetUserRanked(ranked);
    }

    PlayerData? Find(string? id) => Source.players!.Values.FirstOrDefault(player => player.id == id);

    void SetLeaving(string? userId, bool isLeaving)
    {
        if (Find(userId) is { } player) player.isLeaving = isLeaving;
    }

    void MigrateSatPhat(SatPhatData? from)
    {
        // Other categories keep no such data, so callers need not check the category. The first
        // data that comes creates the object it is merged into.
        if (from == null || Settings.Category != TLMN2Category.SatPhat) return;
        (Source.satphat ??= new()).Migrate(from);
    }
}
