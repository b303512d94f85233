using System.Collections.Concurrent;
using Newtonsoft.Json.Linq;
using Tolvix.Server;
using Vostrel.Core;
using static Vostrel.Rules.TLMN2Modals;

namespace Tolvix.Tests;

/// <summary>Somebody at a Tien Len table over a real socket, for whom the server's time passes while he waits.</summary>
sealed class TienLenClient(TestServer server, TestPlayer player, TestSocket socket) : IAsyncDisposable
{
    readonly ConcurrentQueue<(string Name, JToken Data)> heard = [];

    public string Id => player.Id;

    public List<int> Cards { get; private set; } = [];

    public TurnData? Turn { get; private set; }

    public SatPhatData? Pot { get; private set; }

    /// <summary>What chops have brought or cost in this match.</summary>
    public long Chops { get; private set; }

    public static async Task<TienLenClient> Connect(TestServer server, TestPlayer player)
    {
        var client = new TienLenClient(server, player, await player.Connect("/tienlen"));
        client.Listen();
        return client;
    }

    public async Task<JToken> Send(string name, object data)
    {
        var answer = await socket.Ask("tlmn." + name, data);
        Assert.Equal(("tlmn." + name, "success"), ((string)answer["cmd"]!, (string)answer["code"]!));
        return answer["data"]!;
    }

    public async Task<T> Send<T>(string name, object data) => WireJson.Read<T>((await Send(name, data)).ToString())!;

    public async Task<string> Refused(string name, object data) => (string)(await socket.Ask("tlmn." + name, data))["code"]!;

    /// <summary>The next event of that name; others before it are passed over.</summary>
    public async Task<T> Next<T>(string name) => WireJson.Read<T>((await Next(name)).ToString())!;

    public async Task<JToken> Next(params string[] names)
    {
        for (var waited = 0; waited < 4000; waited++)
        {
            while (heard.TryDequeue(out var news))
                if (names.Contains(news.Name)) return news.Data;
            server.Tests.MoveClock(TimeSpan.FromMilliseconds(200));
            await Task.Delay(2);
        }
        throw new TimeoutException($"No {string.Join(" or ", names)} in all that time.");
    }

    /// <summary>Plays like anybody until the match is over.</summary>
    public async Task<GameEndData> PlayToTheEnd()
    {
        var deal = await Next<GameStarted_Emit>("gameStarted");
        Cards = [.. deal.cards!.Single(hand => hand.id == Id).cards!];
        Turn = deal.table!.turn;
        Pot = deal.table.satphat;
        var end = deal.gameEnd;
        var target = false;
        Chops = 0;
        while (end == null)
        {
            if (Turn == null)
            {
                if (Pot!.pokerBetting!.turn!.playerId == Id) await Send("pokerBetAction", new SatPhatBetActionInput { action = Pot.pokerBetting.history!.Length == 0 ? "bet" : "call" });
                var said = await Next("pokerBetAction", "gameEnded");
                if (said["scoreboard"] != null) return WireJson.Read<GameEndData>(said.ToString())!;
                (Pot, Turn) = (WireJson.Read<SatPhatData>(said["satphat"]!.ToString()), said["turn"] is JObject turn ? WireJson.Read<TurnData>(turn.ToString()) : null);
                if (Pot!.GetFoldedPlayer() == null) continue;
                return await Next<GameEndData>("gameEnded");
            }
            if (Turn.playerId == Id || Turn.specialPlayerIds!.Contains(Id))
            {
                if (target) await Send("playCard", new PlayCardsInput { turnId = Turn.id, cards = [] });
                else await Send("playCard", new PlayCardsInput { turnId = Turn.id, cards = [Cards.Min()] });
            }
            var news = await Next("playCard", "passTurn");
            var move = WireJson.Read<PlayCardsEmit>(news.ToString())!;
            Assert.Equal(Turn.id, move.turnId);
            if (move.playerId == Id) Cards.RemoveAll(card => move.cardIds?.Contains(card) == true);
            Chops += Change(move.chatHeoPenalty);
            Pot = move.table!.satphat ?? Pot;
            (Turn, target, end) = (move.table!.turn, move.table.round!.playedCards!.Length > 0, move.gameEnd);
        }
        return end;
    }

    /// <summary>What a flow of money changes for this player.</summary>
    public long Change(MergedMoneyFlow? flow) => flow?.toId == Id ? flow.afterTax : flow?.fromId == Id ? -flow.beforeTax : 0;

    public ValueTask DisposeAsync() => socket.DisposeAsync();

    void Listen() => socket.Received = (_, envelope) => heard.Enqueue((((string)envelope["cmd"]!)["tlmn.".Length..], envelope["data"]!));
}
