using System.Collections.Concurrent;
using Newtonsoft.Json.Linq;
using static Tolvix.Protocol.TLMN2Modals;

namespace Tolvix.Tests;

/// <summary>
/// Somebody at a Tien Len table over a real socket. The server's time passes while he waits, but never before he has heard
/// everything that was said.
/// </summary>
sealed class TienLenClient : IAsyncDisposable
{
    const string Prefix = "tlmn.";

    readonly ConcurrentQueue<(string Name, JToken Data)> heard = [];
    readonly TestServer server;
    readonly TestPlayer player;
    readonly TestSocket socket;
    List<int> cards = [];
    TurnData? turn;
    GameEndData? end;
    bool hasTarget, hasMoved;

    TienLenClient(TestServer server, TestPlayer player, TestSocket socket)
    {
        (this.server, this.player, this.socket) = (server, player, socket);
        socket.Received = (_, envelope) => heard.Enqueue((((string)envelope["cmd"]!)[Prefix.Length..], envelope["data"]!));
    }

    public string Id => player.Id;

    public SatPhatData? Pot { get; private set; }

    /// <summary>What chops have brought or cost in this match.</summary>
    public long Chops { get; private set; }

    /// <summary>Moves that were made since the deal.</summary>
    public int Moves { get; private set; }

    public static async Task<TienLenClient> Connect(TestServer server, TestPlayer player) => new(server, player, await player.Connect("/tienlen"));

    /// <summary>All play like anybody, until the match that is on, or the next one, is over.</summary>
    public static async Task<GameEndData> Play(params TienLenClient[] clients)
    {
        foreach (var client in clients) client.end = null;
        while (clients.Any(static client => client.end == null))
        {
            foreach (var client in clients) await client.CatchUp();
            if (!await Listen(clients)) clients[0].server.Tests.MoveClock(TimeSpan.FromMilliseconds(400));
        }
        Assert.Single(clients.Select(static client => client.end!.scoreboard!.winnerId).Distinct());
        return clients[0].end!;
    }

    public async Task<JToken> Send(string name, object data)
    {
        var answer = await socket.Ask(Prefix + name, data);
        Assert.Equal((Prefix + name, "success"), ((string)answer["cmd"]!, (string)answer["code"]!));
        return answer["data"]!;
    }

    public async Task<T> Send<T>(string name, object data) => WireJson.Read<T>((await Send(name, data)).ToString())!;

    public async Task<string> Refused(string name, object data) => (string)(await socket.Ask(Prefix + name, data))["code"]!;

    /// <summary>Plays on for a moment, match after match.</summary>
    public async Task PlayOn()
    {
        end = null;
        await CatchUp();
        if (!await Listen(this)) server.Tests.MoveClock(TimeSpan.FromMilliseconds(400));
    }

    /// <summary>Plays until so many moves were made.</summary>
    public async Task PlayUntil(int moves)
    {
        if (end != null) (end, Moves) = (null, 0);
        while (Moves < moves)
        {
            await CatchUp();
            if (!await Listen(this)) server.Tests.MoveClock(TimeSpan.FromMilliseconds(400));
        }
    }

    /// <summary>The next event with one of these names, however long it takes; others before it are passed over.</summary>
    public async Task<JToken> Next(params string[] names)
    {
        for (var waited = 0; waited < 2000; waited++)
        {
            while (heard.TryDequeue(out var news))
                if (names.Contains(news.Name)) return news.Data;
            if (!await Listen(this)) server.Tests.MoveClock(TimeSpan.FromMilliseconds(400));
        }
        throw new TimeoutException($"No {string.Join(" or ", names)} in all that time.");
    }

    public async Task<T> Next<T>(string name) => WireJson.Read<T>((await Next(name)).ToString())!;

    /// <summary>What comes without any time passing at the table.</summary>
    public async Task<JToken> Now(string name)
    {
        for (var waited = 0; waited < 2000; waited++)
        {
            while (heard.TryDequeue(out var news))
                if (news.Name == name) return news.Data;
            await Task.Delay(5);
        }
        throw new TimeoutException($"No {name} while no time passed.");
    }

    /// <summary>Looks at the table anew.</summary>
    public void Take(TableInfo seen)
    {
        // Who comes during a match has none yet.
        cards = [.. seen.cards!.SingleOrDefault(hand => hand.id == Id)?.cards ?? []];
        (turn, Pot, hasTarget, hasMoved) = (seen.table!.turn, seen.table.satphat, seen.table.round?.playedCards?.Length > 0, false);
    }

    /// <summary>What a flow of money changes for this player.</summary>
    public long Change(MergedMoneyFlow? flow) => flow?.toId == Id ? flow.afterTax : flow?.fromId == Id ? -flow.beforeTax : 0;

    public ValueTask DisposeAsync() => socket.DisposeAsync();

    /// <summary>
    /// An answer comes behind all that was said before, and the table gives it when it has done what it is about. True when
    /// there is something new.
    /// </summary>
    static async Task<bool> Listen(params TienLenClient[] clients)
    {
        foreach (var client in clients) await client.socket.Ask(Prefix + "tableInfo", new { });
        return clients.Any(static client => !client.heard.IsEmpty);
    }

    async Task CatchUp()
    {
        while (end == null && heard.TryDequeue(out var news)) Hear(news.Name, news.Data);
        if (end != null || hasMoved) return;
        if (turn != null && (turn.playerId == Id || turn.specialPlayerIds!.Contains(Id)))
            await Send("playCard", new PlayCardsInput { turnId = turn.id, cards = hasTarget ? [] : [cards.Min()] });
        else if (turn == null && Pot?.pokerBetting?.turn?.playerId == Id)
            await Send("pokerBetAction", new SatPhatBetActionInput { action = Pot.pokerBetting.history!.Length == 0 ? "bet" : "call" });
        else return;
        hasMoved = true;
    }

    void Hear(string name, JToken data)
    {
        switch (name)
        {
            case "gameStarted":
                var deal = Read<GameStarted_Emit>();
                Take(new TableInfo { table = deal.table, cards = deal.cards });
                (Chops, Moves, end) = (0, 0, deal.gameEnd);
                break;
            case "playCard" or "passTurn":
                var move = Read<PlayCardsEmit>();
                Assert.Equal(turn!.id, move.turnId);
                if (move.playerId == Id) cards.RemoveAll(card => move.cardIds?.Contains(card) == true);
                Chops += Change(move.chatHeoPenalty);
                Moves++;
                (turn, hasTarget, hasMoved, end) = (move.table!.turn, move.table.round!.playedCards!.Length > 0, false, move.gameEnd);
                Pot = move.table.satphat ?? Pot;
                break;
            case "pokerBetAction":
                var bet = Read<SatPhat_PokerBetAction_Emit>();
                (turn, Pot, hasMoved) = (bet.turn, bet.satphat, false);
                break;
            case "gameEnded":
                end = Read<GameEndData>();
                break;
        }

        T Read<T>() => WireJson.Read<T>(data.ToString())!;
    }
}
