/*
 * Checks what is derived from the record of a finished match: the wording of a place, the gains
 * and losses, the replay, and the picture for the history. Record builds a small match in which
 * only the places vary, with p0 as the player who looks and p1 as the one who pays. The picture
 * test works on real files and needs a renderer on its own thread, so it is skipped where there is
 * none.
 */
using Newtonsoft.Json.Linq;
using static Tolvix.Protocol.TLMN2Modals;

namespace Tolvix.Tests;

public sealed class RecordedMatchTests : UITest
{
    public RecordedMatchTests() => SampleServer.SignIn();

    /// <summary>Places by seat; a frozen player's is negative. The first one looks.</summary>
    [Theory]
    [InlineData("MATCH_WIN_POS_1", 1, 2, 3, 4)]
    [InlineData("HISTORY_WIN_FREEZE", 1, 2, 3, -4)]
    [InlineData("MATCH_WIN_POS_2", 2, 1, 3, 4)]
    [InlineData("MATCH_WIN_POS_4", 2, 1)]
    [InlineData("MATCH_WIN_POS_4", 3, 1, 2)]
    [InlineData("HISTORY_LOSE_FREEZE", -4, 1, 2, 3)]
    public void A_place_is_told_as_players_call_it(string key, params int[] places)
    {
        var record = Record(places);
        // The last place is called the fourth however few play, so second of two and third of
        // three share one key. Being frozen goes before the place, and a winner is told when
        // somebody else was frozen.
        Assert.Equal(LocalizationManager.I!.Get(key), record.GetTextWinLose("p0"));
        Assert.Equal(LocalizationManager.I.Get("HISTORY_WIN_LOSE_NA"), record.GetTextWinLose("nobody"));
        // An unknown id falls back to the first player.
        Assert.Equal("p0", record.SetMainPlayerId("nobody"));
    }

    [Fact]
    public void Flows_chops_and_rewards_add_up_for_each_currency()
    {
        var record = Record(1, 4);
        // The receiver gets the amounts after tax, 95 and 19, and the reward of 7, which makes
        // 121.
        Assert.Equal((95 + 19 + 7, 24, 0), (record.GetItemChanges("p0", ItemIds.Gold), record.GetItemChanges("p0", ItemIds.Elo), record.GetItemChanges("p0", ItemIds.Silver)));
        // More than the player had, and still what was lost.
        Assert.Equal(-120, record.GetItemChanges("p1", ItemIds.Gold));
        // With no wallet known, paying 100 into the pot leaves 0 and not a negative amount.
        Assert.Equal(0, record.ConvertMoneyFlows([new MergedMoneyFlow { fromId = "p1", toId = PotId, beforeTax = 100 }], [])["p1"].CurrentQuantity);
    }

    [Theory]
    [InlineData("""{"commands":[{"cmd":"tlmn.gameStarted","data":{"table":{"players":{"1":{"id":"p0"}}},"cards":[]}}]}""")]
    [InlineData("""{"commands":[{"cmd":"tlmn.gameStarted","data":null}]}""")]
    [InlineData("""{"commands":"x"}""")]
    [InlineData("[1]")]
    public void Damaged_moves_are_not_kept_and_can_be_fetched_again(string moves)
    {
        var record = Record(1, 4);
        // Damaged moves do not throw here. They leave no replay data, so a later call with good
        // moves can still fill the record.
        record.SetReplayData(JToken.Parse(moves));
        Assert.Null(record.GetReplayData());
        ExpectError("");
        Assert.False(TLMN2ReplayData.I.Replay(null, record, 0).IsSuccess);
        record.SetReplayData(SampleReplay.Moves(0));
        Assert.Equal(1, record.GetReplayData()!.GetMatchCount());
    }

    [Theory]
    [InlineData("3♠ 4♠ 5♠ 6♠ 7♠", "2♠ 2♣ 2♦", 1)]
    [InlineData("9♠ 9♣ 9♦ 9♥", "3♠ 3♣ 4♠ 4♣ 5♠ 5♣", 0)]
    [InlineData("3♠ 3♣ 4♠ 4♣ 5♠ 5♣ 6♠ 6♣", "9♠ 9♣ 9♦ 9♥", 0)]
    [InlineData("3♠ 4♠ 5♠ 6♠", "2♥", 0)]
    [InlineData("9♠ 9♣ 9♦ 9♥", "8♠ 8♣ 8♦ 8♥", 1)]
    public void The_most_striking_play_is_remembered(string first, string second, int shown)
    {
        var record = Record(1, 4);
        record.SetReplayData(JObject.FromObject(new { commands = new[] { first, second }.Select(static cards => new { cmd = TLMN2Event.PlayCard, data = new { cardIds = Cards.Wire(cards) } }) }));
        // Kind and length count for more than order: four pairs in a row beat four of a kind,
        // which beats three pairs, and a run of four beats a single 2. Between two fours of a kind
        // the later one is shown, even though its cards are lower.
        Assert.Equal(TLMN2Utils.ToLegacy_CardIds(Cards.Wire(shown == 0 ? first : second)), UIMatchThumb.GetThumbTurnInput(record)!.GetInputLegacyCards());
    }

    [Fact]
    public void The_picture_of_a_match_is_drawn_once_and_again_when_it_is_damaged()
    {
        if (Headless.Missing != null) Assert.Skip(Headless.Missing);
        if (Renderer.Current == null) Assert.Skip("Another thread draws");
        var folder = Path.Combine(CorePaths.FileService, "UIMatchThumb");
        Directory.CreateDirectory(folder);
        // A leftover from another match, which has to be gone once the new picture is written.
        var old = Path.Combine(folder, "a_b_1000.png");
        File.WriteAllText(old, "");
        var drawn = 0;
        Assert.NotNull(Ask("../me"));
        Await(() => Directory.GetFiles(folder, "*.png").Length == 1);
        var file = Assert.Single(Directory.GetFiles(folder));
        // The dots and the slash of the user id are written as character codes, so the id stays
        // part of a file name and does not become a path.
        Assert.StartsWith("%002e%002e%002fme_match_", Path.GetFileName(file));
        Assert.Same(Ask("../me"), Ask("../me"));
        Assert.Equal(1, drawn);

        // The next program finds it.
        UIMatchThumbCreator.I.Host.Destroy();
        World.Step();
        Assert.NotNull(Ask("../me"));
        Assert.Equal(1, drawn);
        UIMatchThumbCreator.I.Host.Destroy();
        World.Step();
        // A file that cannot be read as a picture must lead to a second drawing instead of an
        // empty result.
        File.WriteAllText(Assert.Single(Directory.GetFiles(folder)), "no picture");
        Assert.NotNull(Ask("../me"));
        Assert.Equal(2, drawn);

        Sprite? Ask(string user) => Await(UIMatchThumbCreator.I.GetMatchThumb(user, "match", () =>
        {
            // The record is asked for only when a picture must be drawn, so this counts drawings
            // and not requests.
            drawn++;
            return SampleReplay.Record(0);
        }));
    }

    /// <summary>
    /// Seat n belongs to player pn. The size of a place is the rank and a negative sign means
    /// frozen. The money flows and rewards are the same whatever the places, and they name p0 and
    /// p1, so a record needs at least two players.
    /// </summary>
    static TLMN2MatchHistoryRecordImpl Record(params int[] places) => new(new MatchHistoryResponse
    {
        metadata = JObject.FromObject(new
        {
            settings = new TableSettings { category = TLMN2Category.DemLa, mode = TLMN2Mode.DemLa, currency = "gold", betAmount = 10 },
            players = places.Select(static (_, seat) => new { id = $"p{seat}", wallet = new { gold = 50 } }),
            scoreBoard = new { results = places.Select(static (place, seat) => new { playerId = $"p{seat}", rank = Math.Abs(place), isFrozen = place < 0 }) },
            moneyFlows = new[] { new { fromId = "p1", toId = "p0", beforeTax = 100, afterTax = 95 } },
            penatiesMoneyFlows = new[] { new { fromId = "p1", toId = "p0", beforeTax = 20, afterTax = 19 } },
            rewards = new[] { new { playerId = "p0", itemId = ItemIds.Gold, quantity = 7 }, new { playerId = "p0", itemId = ItemIds.Elo, quantity = 24 } },
        }),
    });
}
