namespace Tolvix.Protocol;

public interface ITLMN2TableSetting
{
    string? Category { get; }
    string? Mode { get; }

    /// <summary>The stake of a match.</summary>
    IItem BetAmount { get; }

    string? Name { get; }
    string? Password { get; }
    int MaxPlayers { get; }
    bool IsRankingMatch { get; }

    /// <summary>Whether the table is open to anybody and played for gold.</summary>
    bool IsRealMode { get; }

    bool IsFriendMode { get; }
    bool IsReplay { get; }
    bool IsPrivate();
    bool IsTourney();
}

/// <summary>The table that a player has left without an end.</summary>
public interface ITLMN2TableInfo
{
    /// <summary>Whether that user still has a seat there. Between two matches too: the next cards are dealt for him, and for his money.</summary>
    bool CanResume(string userId);
}

/// <summary>
/// What travels over the Tien Len socket: each field is a JSON key. Seats count from 1, times are milliseconds since 1970, cards are
/// wire ids (<see cref="TLMN2Utils"/>).
/// </summary>
public static partial class TLMN2Modals
{
    public class CreateTableInput : ITLMN2TableSetting
    {
        /// <summary>Says that there is a password, and nothing else of it. It lets in whom the table knows.</summary>
        public const string HiddenPassword = "******";

        /// <summary>A <see cref="TLMN2Category"/>.</summary>
        public string? category;

        /// <summary>A <see cref="TLMN2Mode"/>.</summary>
        public string? mode;

        public long betAmount;

        /// <summary>"gold" or "silver".</summary>
        public string? currency;

        public string? name;

        /// <summary>Empty for an open table; who has no seat gets <see cref="HiddenPassword"/> in its place.</summary>
        public string? password;

        public int maxPlayers;

        string? ITLMN2TableSetting.Category => category;
        string? ITLMN2TableSetting.Mode => mode;
        IItem ITLMN2TableSetting.BetAmount => new ApiItem { id = category == TLMN2Category.Tourney ? ItemIds.Tourney : currency == "silver" ? ItemIds.Silver : ItemIds.Gold, quantity = betAmount };
        string? ITLMN2TableSetting.Name => name;
        string? ITLMN2TableSetting.Password => password;
        int ITLMN2TableSetting.MaxPlayers => maxPlayers;
        bool ITLMN2TableSetting.IsRankingMatch => category == TLMN2Category.Ranked;
        bool ITLMN2TableSetting.IsRealMode => category != TLMN2Category.Casual;
        bool ITLMN2TableSetting.IsFriendMode => category == TLMN2Category.Casual;
        bool ITLMN2TableSetting.IsReplay => false;
        bool ITLMN2TableSetting.IsPrivate() => !string.IsNullOrEmpty(password);
        bool ITLMN2TableSetting.IsTourney() => category == TLMN2Category.Tourney;

        public void Migrate(CreateTableInput? from)
        {
            if (from == null) return;
            (category, mode, betAmount, currency) = (from.category, from.mode, from.betAmount, from.currency);
            (name, password, maxPlayers) = (from.name, from.password, from.maxPlayers);
        }
    }

    /// <summary>Opens a test table, where no money moves. Only staff may.</summary>
    public sealed class CreateTestTableInput : CreateTableInput
    {
        /// <summary>A <see cref="CardSheet"/> for each match in turn; null at any other table.</summary>
        public int[][][][]? sheets;
    }

    public sealed class TableSettings : CreateTableInput;

    public sealed class TableData
    {
        public string? id;

        /// <summary>What players search for.</summary>
        public int numberId;

        /// <summary>The present match.</summary>
        public string? gameId;

        /// <summary>A <see cref="TLMN2TableState"/>.</summary>
        public string? state;

        public TableSettings? settings;

        /// <summary>By seat.</summary>
        public SortedDictionary<int, PlayerData>? players;

        /// <summary>Nobody has played at this table yet: whoever leads must play the lowest card.</summary>
        public bool isFirstTurnOnFreshTable;

        public TurnData? turn;
        public RoundData? round;

        /// <summary>Who has finished so far.</summary>
        public ScoreboardData? scoreboard;

        /// <summary>Those who watch.</summary>
        public string[]? guestsIds;

        public SatPhatData? satphat;

        /// <summary>
        /// Takes over a newer copy. Players who stay keep their objects; turn, round and scoreboard are not touched.
        /// </summary>
        /// <param name="context">The event that brought the copy.</param>
        public void Migrate(TableData from, string mainPlayerId, string context)
        {
            (id, numberId, gameId, state, isFirstTurnOnFreshTable) = (from.id, from.numberId, from.gameId, from.state, from.isFirstTurnOnFreshTable);
            (settings ??= new()).Migrate(from.settings);
            satphat = from.satphat ?? satphat;
            guestsIds = from.guestsIds ?? [];

            var known = (players ?? []).Values.ToLookup(static player => player.id);
            players = from.players ?? [];
            foreach (var (seat, player) in players.ToArray())
            {
                if (known[player.id].FirstOrDefault() is not { } mine) continue;
                mine.Migrate(player, mainPlayerId, context);
                players[seat] = mine;
            }
        }

        /// <summary>The present turn, to begin with for somebody who has just come; null when none runs.</summary>
        public ManualStartTurnEmit? VerifyAndGetManualStartTurnEmit(ITime trustedTime) =>
            round == null || turn == null || turn.endTimestamp < trustedTime.Timestamp
                ? null
                : new() { turn = turn, round = round, isFirstTurnOnFreshTable = isFirstTurnOnFreshTable };
    }

    public class TableInfo : ITLMN2TableInfo
    {
        public TableData? table;
        public PlayerCardData[]? cards;

        public bool CanResume(string userId) => table?.players?.Values.Any(player => player.id == userId) == true;
    }

    /// <summary>Moments and lengths of time by name: "currentTimestamp", "countDownMs", "durationMs", "finishedTimestamp".</summary>
    public sealed class TimerData : Dictionary<string, long>
    {
        public bool TryGet_finishedTimestamp(out long value) => TryGetValue("finishedTimestamp", out value);
    }
}
