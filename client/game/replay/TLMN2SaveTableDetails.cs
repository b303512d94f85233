using Newtonsoft.Json.Linq;
using static Tolvix.Protocol.TLMN2Modals;

namespace Tolvix.Game;

/// <summary>The moves of a recorded match, or of the matches of a series.</summary>
public interface ITLMN2SaveTableDetails
{
    int GetMatchCount();

    /// <summary>The match that stands for all.</summary>
    int GetShowCaseIndex();

    /// <summary>Empty when there is no such match.</summary>
    List<TLMN2GameCommand> GetCommandAtIndex(int index);

    List<TLMN2GameCommand> GetShowCaseCommands();
}

public sealed class TLMN2SaveTableDetails : ITLMN2SaveTableDetails
{
    public List<TLMN2GameCommand>? commands;

    public int GetMatchCount() => 1;

    public int GetShowCaseIndex() => 0;

    public List<TLMN2GameCommand> GetCommandAtIndex(int index) => commands ?? [];

    public List<TLMN2GameCommand> GetShowCaseCommands() => GetCommandAtIndex(0);

    /// <summary>
    /// Makes the record of a match what the table's server has said: the deal gets all hands, and each move the whole table
    /// where only the round and the turn were kept. Throws when something is missing.
    /// </summary>
    public static void Decompress(List<TLMN2GameCommand>? commands)
    {
        if (commands?.Find(static command => command.cmd == TLMN2Event.GameStarted) is not { } deal) return;
        var started = Read<GameStarted_Emit>(deal);
        var end = commands.AsEnumerable().Reverse().Select(EndOf).FirstOrDefault(static end => end != null);
        var hands = started.gameEnd?.scoreboard is { instantWin: not null } won
            ? won.results!.ToDictionary(static result => result.playerId!, static result => result.cards)
            : started.cards!.ToDictionary(static hand => hand.id!, static hand => hand.cards);
        foreach (var player in started.table!.players!.Values)
        {
            if (hands.TryGetValue(player.id!, out var hand)) player.cards = ToHand(hand!);
            else if (started.gameEnd == null) throw new InvalidDataException($"{player.id} has no cards");
        }
        deal.data = JObject.Parse(WireJson.Write(started));

        if (commands.Find(static command => command.cmd == TLMN2Event.PlayCard) is not { } firstPlay || Read<PlayCardsEmit>(firstPlay).table!.settings != null) return;
        var table = started.table;
        foreach (var command in commands)
        {
            if (command.cmd is not (TLMN2Event.PlayCard or TLMN2Event.PassTurn) || command.data is not JObject move || WireJson.Convert<TableData>(move["table"]) is not { } news) continue;
            table = WireJson.Read<TableData>(WireJson.Write(table))!;
            // A table with hands in it would deal them anew.
            foreach (var player in table.players!.Values) player.cards = null;
            (table.round, table.turn) = (news.round, news.turn);
            table.scoreboard ??= new() { instantWin = end!.scoreboard!.instantWin };
            if (command.cmd == TLMN2Event.PlayCard)
                foreach (var id in Read<PlayCardsEmit>(command).finishedPlayerIds ?? []) Finish(table, end!.scoreboard!.results!.Find(result => result.playerId == id));
            move["table"] = JObject.Parse(WireJson.Write(table));
        }
    }

    static T Read<T>(TLMN2GameCommand command) => WireJson.Convert<T>(command.data as JToken) ?? throw new InvalidDataException($"{command.cmd} is empty");

    static GameEndData? EndOf(TLMN2GameCommand command) => command.cmd switch
    {
        TLMN2Event.GameStarted => Read<GameStarted_Emit>(command).gameEnd,
        TLMN2Event.PlayCard => Read<PlayCardsEmit>(command).gameEnd,
        _ => null,
    };

    static CardData[] ToHand(int[] cards) => [.. cards.Select(static id => new CardData { id = id })];

    static void Finish(TableData table, PlayerResult? result)
    {
        var results = table.scoreboard!.results ??= [];
        if (result == null || results.Exists(known => known.playerId == result.playerId)) return;
        results.Add(result);
        table.players!.Values.FirstOrDefault(player => player.id == result.playerId)?.result = result;
    }
}

/// <summary>A series of matches for one pot.</summary>
public sealed class TLMN2SaveTableSatPhatDetails : ITLMN2SaveTableDetails
{
    public TableIndex[]? commands;

    public int GetMatchCount() => commands?.Length ?? 0;

    public int GetShowCaseIndex() => GetMatchCount() - 1;

    public List<TLMN2GameCommand> GetCommandAtIndex(int index) => commands?.ElementAtOrDefault(index)?.commands ?? [];

    public List<TLMN2GameCommand> GetShowCaseCommands() => GetCommandAtIndex(GetShowCaseIndex());

    public sealed class TableIndex
    {
        public List<TLMN2GameCommand>? commands;

        /// <summary>The match's number in the series.</summary>
        public int matchIndex;
    }
}
