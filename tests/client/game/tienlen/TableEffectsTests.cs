/*
 * Plays sample matches on the real table scene and checks what is shown there and what stays
 * behind. A SampleMatch is registered as the server: a test opens a table on it, lets
 * TLMN2GameSpawner join, and waits for the scene before it sends any event. PlayMatch sends one
 * fixed series of moves at a chosen speed, and Shown turns the visible graphics into sorted text,
 * so that the screen after one match can be compared with the screen after another.
 */
namespace Tolvix.Tests;

/// <summary>What flies over the table is gone after the match.</summary>
public sealed class TableEffectsTests : UITest
{
    readonly SampleMatch match = new();

    /// <summary>
    /// The baseline is taken after a first match, not before it, so only what differs between runs
    /// counts. The second run goes at 1.5 times the speed, and the third nearly stops time for one
    /// second within every move.
    /// </summary>
    [Fact]
    public void Matches_leave_nothing_behind_at_any_speed()
    {
        SampleServer.SignIn();
        Services.Serve<ITLMN2Server>(match);
        match.Open(4);
        TLMN2GameSpawner.QuickPlay();
        PlayUntil(static () => TLMN2GameSceneComponents.I != null);
        PlayMatch(1);
        var quiet = Shown();
        PlayMatch(1.5f);
        Assert.Equal(quiet, Shown());
        PlayMatch(1, 1);
        Assert.Equal(quiet, Shown());
    }

    /// <summary>
    /// The wallet is changed on the server's table after Open and before QuickPlay, so the client
    /// first meets it on joining. With two seats, the player who is not Me is the only other one,
    /// and 777,000 gold must read 777K there.
    /// </summary>
    [Theory]
    [InlineData(TLMN2Category.DemLa, 777_000, "777K")]
    [InlineData(TLMN2Category.SatPhat, 555_000, "555K")]
    public void The_others_have_what_the_table_says_not_what_was_known_of_them_before(string category, long gold, string shown)
    {
        SampleServer.SignIn();
        Services.Serve<ITLMN2Server>(match);
        match.Open(2, category);
        match.Table.players!.Values.First(static player => player.id != SampleMatch.Me).wallet = new() { gold = gold };
        TLMN2GameSpawner.QuickPlay();
        PlayUntil(static () => TLMN2GameSceneComponents.I != null);
        Play(1);
        Assert.Equal(shown, TLMN2GameSceneComponents.I!.TableView.GetPlayerView(SampleMatch.Others[0])!.TextCoin!.Text);
    }

    [Fact]
    public void A_page_over_a_table_that_is_being_built_only_delays_it()
    {
        Services.Serve<ITLMN2Server>(match);
        SampleServer.SignIn();
        match.Open(4);
        TLMN2GameSpawner.QuickPlay();
        PlayUntil(static () => TLMN2GameSceneComponents.I != null);
        // Two steps after the scene appears it is not yet standing, so the page opens in the
        // middle of the building.
        World.Step();
        World.Step();
        var scene = TLMN2GameSceneComponents.I!;
        UI.Show<ShopController>(UIMode.FullScreen);
        Play(2);
        Assert.False(scene.IsStanding);
        UI.Hide<ShopController>();
        PlayUntil(() => scene.IsStanding);
        match.Deal(0);
        PlayUntil(() => Sees("@[Button] Play"), 15);
        // Exactly one, because a delayed building must not have run twice and left a second set of
        // texts.
        Assert.Single(scene.Host.GetAllInChildren<InGameCharacterTexts>(true));
    }

    [Fact]
    public void A_gift_beside_a_lost_match_makes_the_loss_no_smaller()
    {
        Services.Serve<ITLMN2Server>(match);
        SampleServer.SignIn();
        match.Open(4, TLMN2Category.Ranked);
        TLMN2GameSpawner.QuickPlay();
        PlayUntil(static () => TLMN2GameSceneComponents.I is { IsStanding: true });
        match.Deal(1);
        Play(10);
        // The same player loses 100,000 and is given 20,000 gold. The loss must read -100K and not
        // -80K, and the gift has its place in the other text.
        var end = match.End(false, 4, 1, 2, 3);
        end.moneyFlows = [new() { fromId = end.scoreboard!.results![0].playerId, toId = end.scoreboard.winnerId, beforeTax = 100_000, afterTax = 95_000, tax = 5_000 }];
        end.rewards = [new() { playerId = end.scoreboard.results[0].playerId, itemId = ItemIds.Gold, quantity = 20_000 }];
        match.Say(TLMN2Event.GameEnded, end);
        var result = TLMN2GameSceneComponents.I!.MyPlayerView.Result!;
        PlayUntil(() => result.Host.ActiveInTree, 10);
        Assert.Equal("-100K", result.TextMoney.Text);
        Assert.Contains("20K", result.TextMore.Text);
    }

    /// <summary>
    /// The pot is won before anyone has played a card, so the result must show the gain while no
    /// card of the user's hand has its highlight lit.
    /// </summary>
    [Fact]
    public void A_two_in_the_hand_costs_nothing_who_wins_because_the_other_gave_up()
    {
        Services.Serve<ITLMN2Server>(match);
        SampleServer.SignIn();
        match.Open(2, TLMN2Category.SatPhat);
        TLMN2GameSpawner.QuickPlay();
        PlayUntil(static () => TLMN2GameSceneComponents.I is { IsStanding: true });
        match.Bet();
        Play(10);
        match.WinPot();
        var me = TLMN2GameSceneComponents.I!.MyPlayerView;
        PlayUntil(() => me.Result!.Host.ActiveInTree, 10);
        Assert.Equal("+100K", me.Result!.TextMoney.Text);
        Assert.DoesNotContain(me.CardContainer.GetAllInChildren<MyCardView>(), static card => card.HighlightThuiObj is { ActiveInTree: true });
    }

    /// <summary>A chop, a pass, a thrown tomato and an end with money.</summary>
    /// <param name="pause">Real seconds in which time nearly stands still, wherever it is.</param>
    void PlayMatch(float speed, float pause = 0)
    {
        World.Time.Scale = speed;
        match.Deal(1);
        Play(10);
        // Each move is a lambda, so its message is built and sent only when the loop reaches it.
        Action[] moves =
        [
            () => match.Play(1, 2, SetKind.Single, 154),
            () => match.Play(2, 3, SetKind.FourPairs, 51, 52, 63, 64, 71, 74, 82, 83),
            () => match.Pass(3, 0),
            () => match.Say(TLMN2Event.Chat, new TLMN2Modals.Misc_Chat { chatType = TableChatType.Throw, content = WireJson.Write(new { UserId = "ba", Message = "tomato" }) }, "na"),
            () => match.Say(TLMN2Event.GameEnded, match.End(false, 2, 4, 1, 3)),
        ];
        foreach (var move in moves)
        {
            move();
            Play(0.3);
            // The move has had 0.3 seconds, so time slows down while its effects may still be
            // under way. Without a pause the scale stays at speed and Play gets 0.
            World.Time.Scale = pause > 0 ? 0.00001f : speed;
            Play(pause);
            World.Time.Scale = speed;
            Play(1);
        }
        // Gives the end of the match time to clear away before the caller looks at the screen.
        Play(12);
    }

    /// <summary>Everything that can be seen.</summary>
    /// <summary>Without still scenery, whose layers are there until its drawings are.</summary>
    string Shown() => string.Join('\n', World.Roots.SelectMany(static root => root.GetAllInChildren<Graphic>())
        .Where(static graphic => graphic.Host.ActiveInTree && graphic.Host.GetInParent<StillPicture>() == null).Select(static graphic => graphic.Host.Path).Order());
}
