/*
 * Drives the view of a card table through its handler, on a fake round with fixed cards. Open
 * signs in, joins the table, spawns the game and waits until Round has received its handler. From
 * then on a test changes the round's data first, runs the matching routine of the handler and
 * looks at what the view shows. Run and Complete play such a routine to its end; a question that
 * needs a click is started directly, clicked and then played on.
 */
using System.Collections;

namespace Tolvix.Tests;

/// <summary>What the table shows and asks when it is told what happens.</summary>
public sealed class XiDachTableViewTests : UITest
{
    /// <summary>By seats; the user has the fourth.</summary>
    static readonly int[][] hands = [[110, 107], [309, 108], [207, 210], [105, 205, 306, 405], [109, 411], [103, 313]];

    /// <summary>
    /// Each read asks the clock anew, so a deadline lies 10,000 ahead of the moment of asking and
    /// not of the start of the test.
    /// </summary>
    static long Soon => GlobalApp.Resolve<ITime>().Timestamp + 10_000;

    /// <summary>
    /// The null check is waived, so read this after the game has been spawned.
    /// </summary>
    static XDTableView View => XDGameSceneComponents.I!.TableView;

    [Fact]
    public void Everybody_sits_around_the_user_and_leaves_a_mark()
    {
        var round = Open();
        // The user, of order 3, takes view 0 and the others follow round the table. Order 0
        // therefore lands in view 3, which is the place watched below.
        Assert.Equal([3, 4, 5, 0, 1, 2], View.OurPlayerViews.Select(static view => view.Data!.Order));
        Assert.False(Sees("Waiting"));

        var first = round.Data!.Players[0];
        // The data's own OnPlayerLeave is evaluated first, as its result is the argument of the
        // handler's routine.
        Run(round.Handler!.OnPlayerLeave(round.Data.OnPlayerLeave(new XDLeaveInfo(first.Id, "leave"))));
        Assert.Null(View.GetPlayerView(first.Id));
        Assert.True(Sees("Empty3"));
        // Joining keeps the same order: data first, then the view.
        round.Data.OnPlayerJoined(first);
        Run(round.Handler.OnPlayerJoined(first));
        Assert.Same(View.OurPlayerViews[3], View.GetPlayerView(first.Id));
        Assert.False(Sees("Empty3"));
    }

    [Fact]
    public void Questions_are_answered_once_and_in_time()
    {
        var round = Open();
        var table = round.Handler!;
        round.Data!.SetLeader(round.Data.Players[0].Id);
        var me = round.Data.GetMainPlayer()!;

        var bet = new AsyncAction<long>();
        World.StartRoutine(table.AskBet(Soon, [1000, 2000, 5000], bet));
        // Nothing is played between the start of the routine and this look, so the buttons must be
        // up at once. Inactive ones are skipped, as three stakes need not use every button.
        Assert.Equal(["1K", "2K", "5K"], View.MainPlayerView.BetButtons.Buttons.Where(static button => button.Host.ActiveInTree).Select(static button => button.FindSubView<Label>("@Label")!.Text));
        // The buttons count from 0, so this is the second stake, 2000.
        Click("Stake1");
        PlayUntil(() => bet.IsDone, 1);
        Assert.Equal((true, 2000), (bet.IsSuccess, bet.Result));
        Assert.False(Sees("Stake1"));

        // The lowest stake counts when the time is over, and a question that another one replaced is dead.
        var (old, late) = (new AsyncAction<long>(), new AsyncAction<long>());
        World.StartRoutine(table.AskBet(Soon, [1000, 2000], old));
        World.StartRoutine(table.AskBet(Soon, [3000, 6000], late));
        PlayUntil(() => late.IsDone, 11);
        // Running out of time is a failure that still carries a result, so whoever reads the
        // answer finds the lowest stake, 3000, in it.
        Assert.Equal((false, "timeout", 3000), (late.IsSuccess, late.CodeStr, late.Result));
        Assert.False(old.IsDone);

        // Ten points are too few to stand, and with twenty-one there is nothing to draw.
        Assert.Equal((true, false), Ask(null));
        // The user's cards are 105, 205, 306 and 405: the first two make 10, this draw makes 16
        // and the next one 21.
        round.Draw(me);
        Assert.Equal((true, true), Ask(null));
        round.Draw(me);
        Assert.Equal((false, true), Ask(null));
        // An info that is passed in overrules the count of the hand. It still holds 21, for which
        // null gave the opposite answer.
        Assert.Equal((true, false), Ask(new TakeCardInfo(true, false)));
        // A question to somebody other than the user ends by itself, without a click.
        Assert.Equal("ignore", Complete(answer => table.AskInput(round.Data.Players[1], null, answer)).CodeStr);

        (bool CanHit, bool CanStand) Ask(TakeCardInfo? info)
        {
            // Soon less 10,000 is the present, so the turn starts now and ends at the deadline.
            me.StartTurn(Soon - 10_000, Soon);
            var answer = new AsyncAction();
            World.StartRoutine(table.AskInput(me, info, answer));
            var mine = View.MainPlayerView;
            // Read before the click, since the answer may change the buttons.
            var allowed = (mine.BtnTakeCard.Interactable, mine.BtnSkipTurn.Interactable);
            Click(allowed.Item1 ? "@[Button] TakeCard" : "@[Button] SkipTurn");
            PlayUntil(() => answer.IsDone, 1);
            // Taking a card completes the answer as a success, standing as a failure.
            Assert.Equal(allowed.Item1, answer.IsSuccess);
            return allowed;
        }
    }

    [Fact]
    public void The_dealers_money_is_summed_up_and_the_players_is_told_line_by_line()
    {
        var round = Open();
        var (dealer, player) = (round.Data!.Players[0], round.Data.Players[1]);
        round.Data.SetLeader(dealer.Id);
        // The dealer's gains are added up, 1000 and 500 to "+1,5K", while the loss of 300 keeps a
        // text of its own.
        View.GetPlayerView(dealer.Id)!.HandleItemChanges([Change(dealer, 1000, 901_000), Change(dealer, 500, 901_500), Change(dealer, -300, 901_200)], Vector2.Zero);
        // Two of these must leave no text: the change that belongs to the dealer and the one whose
        // delta is 0.
        View.GetPlayerView(player.Id)!.HandleItemChanges(
            [Change(player, 2000, 12_000), Change(player, -30, 5, ItemIds.Exp), Change(dealer, 7, 7), Change(player, 0, 8)], Vector2.Zero);
        Play(0.1);
        var shown = View.InGameCharacterTexts!.Host.GetAllInChildren<TextMeshVFXConfig>().Select(static amount => amount.Text.Text);
        // Sorted by character codes, so the order of appearance does not matter: "+" comes before
        // "-", and the space in "-30 EXP" before the last 0 of "-300".
        Assert.Equal(["+1,5K", "+2K", "-30 EXP", "-300"], shown.Order(StringComparer.Ordinal));
        Play(0.5);
        // The coins follow the last gold change that counts. Neither the 5 of the experience nor
        // the 8 of the zero change may replace the player's 12,000.
        Assert.Equal(("901,2K", "12K"), (View.GetPlayerView(dealer.Id)!.TextCoin!.Text, View.GetPlayerView(player.Id)!.TextCoin!.Text));

        static ItemChangeDefault Change(IXDPlayerData owner, long delta, long quantity, int item = ItemIds.Gold) => new(item, quantity, delta, owner.Id, "");
    }

    [Fact]
    public void A_page_over_a_table_that_is_being_built_only_delays_it()
    {
        // The steps of Open are repeated here because Open would wait for the handler, and the
        // page has to come before that.
        SampleServer.SignIn();
        var round = new Round();
        round.JoinTable(null, 1, "Test");
        UI.Show<XDGameSpawner>(UIMode.FullScreen)!.SpawnGame();
        // Two frames let the building begin before the shop covers it.
        World.Step();
        World.Step();
        UI.Show<ShopController>(UIMode.FullScreen);
        Play(2);
        Assert.Null(round.Handler);
        UI.Hide<ShopController>();
        Await(() => round.Handler != null);
        // A single set of texts, hidden ones included, shows that the table was not built twice.
        Assert.Single(View.Host.GetAllInChildren<InGameCharacterTexts>(true));
    }

    [Fact]
    public void Whoever_is_over_twenty_one_like_the_dealer_has_a_draw()
    {
        var round = Open();
        var (dealer, player) = (round.Data!.Players[0], round.Data.GetMainPlayer()!);
        round.Data.SetLeader(dealer.Id);
        // Both hands come to 27, 10 and 10 and 7.
        dealer.OnUnMaskAllCards([.. new[] { 110, 112, 207 }.Select(card => XDPlayerDataFake.MakeCard(dealer.Id, card))]);
        player.OnUnMaskAllCards([.. new[] { 210, 212, 307 }.Select(card => XDPlayerDataFake.MakeCard(player.Id, card))]);
        // One call for each card, as if it had just landed.
        for (var i = 0; i < 3; i++) View.MainPlayerView.OnCardFlyTo();
        Play(1);
        Assert.StartsWith("Bust", Words());
        // The end of the game replaces the word "Bust" by "Draw"; Words fails if both are active.
        View.MainPlayerView.PlayEndGameVfx(false);
        Play(0.1);
        Assert.StartsWith("Draw", Words());

        static string Words() =>
            Assert.Single(View.InGameCharacterTexts!.Host.GetAllInChildren<SkeletonVFXConfig>(), static word => word.Host.ActiveInTree).Graphic.Skeleton!.Skin!.Name;
    }

    [Fact]
    public void Too_few_points_are_seen_to_the_end_as_the_reason()
    {
        var round = Open();
        var player = round.Data!.GetMainPlayer()!;
        round.Data.SetLeader(round.Data.Players[0].Id);
        // Ten and three make 13, below the 16 a player needs.
        player.OnUnMaskAllCards([.. new[] { 110, 103 }.Select(card => XDPlayerDataFake.MakeCard(player.Id, card))]);
        for (var i = 0; i < 2; i++) View.MainPlayerView.OnCardFlyTo();
        View.MainPlayerView.PlayEndGameVfx(false);
        Assert.True(View.MainPlayerView.TotalPointsObj.Host.ActiveInTree);
    }

    Round Open()
    {
        SampleServer.SignIn();
        var round = new Round();
        round.JoinTable(null, 1, "Test");
        UI.Show<XDGameSpawner>(UIMode.FullScreen)!.SpawnGame();
        Await(() => round.Handler != null);
        return round;
    }

    void Run(IEnumerator routine)
    {
        var running = World.StartRoutine(routine);
        PlayUntil(() => !running.IsRunning, 5);
    }

    AsyncAction Complete(Func<AsyncAction, IEnumerator> ask)
    {
        var answer = new AsyncAction();
        Run(ask(answer));
        return answer;
    }

    /// <summary>A table at which nothing happens by itself.</summary>
    sealed class Round() : XDDataFake(new Random(1), hands)
    {
        public IXDActionHandler? Handler { get; private set; }

        /// <summary>
        /// The handler is stored after Construct has run to its end. A handler that is not null
        /// therefore means a finished table, which Open waits for.
        /// </summary>
        public override IEnumerator SetHandlerAndStartGame(IXDActionHandler handler)
        {
            yield return handler.Construct(true, null);
            Handler = handler;
        }

        public void Draw(IXDPlayerData player) => ((XDTableDataFake)Data!).DealOneMoreCard(player);

        /// <summary>
        /// The base puts the user first. Moving the user behind three others gives the fourth seat,
        /// so me, a, b, c, d, e becomes a, b, c, me, d, e. Fewer than three others would make the
        /// slice throw.
        /// </summary>
        private protected override IPublicProfile[] MakePeople() => base.MakePeople() is [var me, .. var others] ? [.. others[..3], me, .. others[3..]] : [];
    }
}
