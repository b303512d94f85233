/*
 * Answers what the history list and the replay ask about one recorded match or series. Its
 * metadata is converted once in the constructor, while the moves come through SetReplayData and
 * stay null until they have been read. IsValid has to hold before most of the other methods are
 * used, because they reach into settings, score board and players without checking. Questions
 * about the moves have fallbacks for when there are none, such as one match and the settings of
 * the whole record. TLMN2ReplayData takes the dealt table, the profiles and the commands from
 * here.
 */
using System.Globalization;
using Newtonsoft.Json.Linq;
using static Tolvix.Protocol.TLMN2Modals;

namespace Tolvix.Game;

/// <inheritdoc cref="IMatchHistoryRecord"/>
public sealed class TLMN2MatchHistoryRecordImpl : IMatchHistoryRecord
{
    const int LastPlace = 4;

    /// <summary>A series begins with its own countdown, which is a little longer.</summary>
    const long SeriesLead = 3200;

    readonly TLMN2SaveTableMetadata? metadata;
    readonly string? historyId;
    readonly bool isHighlight;
    string? mainPlayerId;
    ITLMN2SaveTableDetails? details;

    public TLMN2MatchHistoryRecordImpl(MatchHistoryResponse entry) : this(entry.metadata, entry.id, entry.user_id, false) { }

    /// <param name="withMoves">They take some milliseconds to read.</param>
    public TLMN2MatchHistoryRecordImpl(MatchHighlightResponse highlight, bool withMoves) : this(highlight.metadata, highlight.match_replay_id, highlight.user_id, true)
    {
        // The chained constructor has set the metadata by now, which SetReplayData needs to tell a
        // single match from a series.
        if (withMoves) SetReplayData(highlight.match_data);
    }

    TLMN2MatchHistoryRecordImpl(object? metadata, string? id, string? userId, bool isHighlight)
    {
        this.metadata = WireJson.ConvertOrDefault<TLMN2SaveTableMetadata>(metadata as JToken);
        (historyId, mainPlayerId, this.isHighlight) = (id, userId, isHighlight);
    }

    TableSettings Settings => metadata!.settings!;

    static ILocalizationManager Texts => GlobalApp.Resolve<ILocalizationManager>();

    public string GetSeriaizer() => MatchHistorySerializer.TLMN2;

    public bool IsValid() => metadata is { settings: not null, scoreBoard: not null, players.Count: > 0 };

    public string? GetId() => historyId;

    public string GetCompetitive() => Settings.category == TLMN2Category.Ranked ? "rank" : "normal";

    public long GetItemChanges(string? userId, int itemChangeId)
    {
        long change = 0;
        // Money flows count only when the item asked for is the currency of the table, but rewards
        // count for any item. At a gold table, a question about silver gives just the silver
        // rewards.
        if (itemChangeId == ItemIds.Gold && Settings.currency == "gold" || itemChangeId == ItemIds.Silver && Settings.currency == "silver")
            change = Sum(metadata!.moneyFlows) + Sum(metadata.penatiesMoneyFlows);
        return change + (metadata!.rewards ?? []).Where(reward => reward.playerId == userId && reward.itemId == itemChangeId).Sum(static reward => reward.quantity);

        // With no current profiles given, ConvertMoneyFlows counts from the recorded wallets. A
        // player whom the flows don't touch gets 0.
        long Sum(List<MergedMoneyFlow>? flows) => ConvertMoneyFlows(flows, []).GetValueOrDefault(userId ?? "")?.Changes.Sum(static item => item.GetDelta()) ?? 0;
    }

    public long GetBetGold() => Settings.currency == "gold" ? Settings.betAmount : 0;

    public long GetBetSilver() => Settings.currency == "silver" ? Settings.betAmount : 0;

    public long GetBet() => Settings.betAmount;

    public int[] Get_ShowCase_Cards(string? userId, bool toLegacy) => metadata!.GetShowCaseCards(userId, toLegacy);

    public string GetCreatedDateString()
    {
        // The offset is zero here, so day, month and year are those of UTC.
        var day = DateTimeOffset.FromUnixTimeMilliseconds(metadata!.startedAt);
        return Texts.Get("HISTORY_TIME_DAY", day.Day, day.Month, day.Year);
    }

    public string GetTextWinLose(string? userId)
    {
        if (metadata!.Find(userId) == null) return Texts.Get("HISTORY_WIN_LOSE_NA");
        var scores = metadata.scoreBoard!;
        // An instant win settles the text for everybody, so ranks and frozen hands are looked at
        // only without one.
        if (scores.instantWin is { } win) return Texts.Get(win.playerId == userId ? "HISTORY_AUTO_WIN" : "HISTORY_AUTO_LOSE");
        var result = scores.results?.Find(result => result.playerId == userId);
        var rank = result?.rank ?? 0;
        // Rank 1 can only come from a found result, so the results exist here. One other frozen
        // player is enough to make it a freeze win.
        if (rank == 1 && scores.results!.Exists(other => other != result && other.isFrozen)) return Texts.Get("HISTORY_WIN_FREEZE");
        if (rank != 1 && result is { isFrozen: true }) return Texts.Get("HISTORY_LOSE_FREEZE");
        // At small tables the last one is second or third.
        if (rank is 2 or 3 && rank == metadata.players!.Count) rank = LastPlace;
        // Second of two players has become 4 by now and gives MATCH_WIN_POS_4, while second of
        // four stays 2. A player without a result gives MATCH_WIN_POS_0.
        return Texts.Get($"MATCH_WIN_POS_{rank.ToString(CultureInfo.InvariantCulture)}");
    }

    public WinImmediateType GetWinImmediateType() => TLMN2Utils.ToLegacy_InstantWinType(metadata!.scoreBoard!.instantWin?.winType);

    public IMatchHistoryInput[] Get_ShowCase_PlayCardsInputs() =>
        [.. (details?.GetShowCaseCommands() ?? []).Where(static command => command.cmd == TLMN2Event.PlayCard).Select(static command => command.Deserialize<PlayCardsEmit>()).OfType<PlayCardsEmit>()];

    /// <summary>
    /// Looks at the deal of the match that stands for all, which is the last one in a series.
    /// </summary>
    public string? Get_ShowCase_LeaderUserId() =>
        details == null ? null : GetGameStartedTableData(details.GetShowCaseIndex())?.players?.Values.FirstOrDefault(static player => player.isTableOwner)?.id;

    public string? GetMatchName() => Settings.name;

    public string? GetHighlightName() => metadata!.name;

    public string SetHighlightName(string newName) => metadata!.name = newName;

    public ITLMN2SaveTableDetails? GetReplayData() => details;

    public void SetReplayData(object? data)
    {
        // Null leaves the moves that were read before as they are.
        if (data == null) return;
        // Cleared first, so that a failed read leaves no moves at all instead of those of an
        // earlier one.
        details = null;
        try
        {
            ITLMN2SaveTableDetails read = Settings.category == TLMN2Category.SatPhat
                ? WireJson.Convert<TLMN2SaveTableSatPhatDetails>((JToken)data)!
                : WireJson.Convert<TLMN2SaveTableDetails>((JToken)data)!;
            // Decompress changes the commands in place and throws when something is missing. The
            // field is set only after every match has passed, so nobody sees a half-expanded
            // record.
            for (var index = 0; index < read.GetMatchCount(); index++) TLMN2SaveTableDetails.Decompress(read.GetCommandAtIndex(index));
            details = read;
        }
        catch (Exception exception)
        {
            // Anything may be missing in what others have recorded.
            GameLogger.I.LogException(exception);
            UIToast.I?.Show_LOC("TLMN2_FAILED_TO_READ_MATCH_DATA");
        }
    }

    public long GetGameStartedAt(int index)
    {
        // Only a series asks the match's own deal for its start. A missing or non-positive time
        // falls back to the start of the whole record.
        if (Settings.category != TLMN2Category.SatPhat || FindStart(index)?.GetStartedTimestamp() is not (> 0 and var startedAt)) return metadata!.startedAt;
        // With a recorded start of 10000, match 0 begins at 6800 and a later match at 10000. The
        // 3000 ms countdown that the replay server puts before match 0 then ends at 9800, before
        // the recorded start.
        return index == 0 ? startedAt - SeriesLead : startedAt;
    }

    public string GetMode() => TLMN2Utils.ToLegacy_GameModeStr(Settings.mode);

    /// <summary>
    /// An empty id keeps the present player, and an id that is not in the record gives way to the
    /// first player, so what is stored here belongs to a recorded player.
    /// </summary>
    public string? SetMainPlayerId(string? mainId) =>
        mainPlayerId = (metadata!.Find(string.IsNullOrEmpty(mainId) ? mainPlayerId : mainId) ?? metadata.players![0]).id;

    public string? GetMainPlayerId() => string.IsNullOrEmpty(mainPlayerId) ? SetMainPlayerId(null) : mainPlayerId;

    public IMatchSimpleProfile[] GetPartyProfiles() => [.. metadata!.players!];

    public bool IsHighlight() => isHighlight;

    public int GetMatchCount() => details?.GetMatchCount() ?? 1;

    /// <summary>Of one match of a series, which may differ from the others.</summary>
    public TableSettings GetSettings(int index) => GetGameStartedTableData(index)?.settings ?? Settings;

    /// <summary>The table as it was dealt; null when it is not known.</summary>
    public TableData? GetGameStartedTableData(int index) => FindStart(index)?.table;

    /// <summary>What flows do to each player, counted from the given profiles, or else from what the players had when they sat down.</summary>
    public Dictionary<string, ItemChangeGroup> ConvertMoneyFlows(IEnumerable<IMoneyFlow>? flows, IEnumerable<IPublicProfile> currentProfiles) =>
        MoneyFlows.ToItemChanges(flows, Settings.category == TLMN2Category.Casual ? ItemIds.Silver : ItemIds.Gold,
            id => currentProfiles.FirstOrDefault(profile => profile.UserId == id) ?? (metadata!.Find(id) is { wallet: not null } player ? new TLMN2SaveProfile(player) : null));

    /// <summary>The player as recorded, with what they had at that match; null for somebody else.</summary>
    public IPublicProfile? MakeProfile(string? userId, UserWallet? wallet)
    {
        if (metadata!.Find(userId) is not { } player) return null;
        var profile = new TLMN2SaveProfile(player);
        if (profile.Wallet is { } shown && wallet != null) (shown.gold, shown.silver) = (wallet.gold, wallet.silver);
        return profile;
    }

    /// <summary>
    /// Null without moves or without a GameStarted command. GetSettings and GetGameStartedAt then
    /// use the metadata, and TLMN2ReplayData refuses to show the match.
    /// </summary>
    GameStarted_Emit? FindStart(int index) => details?.GetCommandAtIndex(index).Find(static command => command.cmd == TLMN2Event.GameStarted)?.Deserialize<GameStarted_Emit>();
}
