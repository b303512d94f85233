/*
 * Plays a quick tournament through the program's own buttons, against a server whose clock the
 * test can move. Each test begins with TakeSeat, which registers, moves the time to the start and
 * returns once the player sits at the tournament table. TakeSeat also takes the program's clock
 * away through TakeClock, so later waits for the end of a tournament go through MoveTo. What
 * follows is checked by what the page shows, by the table's data and by the events TourneyData
 * raises.
 */
namespace Tolvix.Tests;

public sealed class TournamentTests : TableVisitTest
{
    [Fact]
    public void A_person_enters_gets_a_seat_and_sees_the_results()
    {
        var tourney = TakeSeat();
        // Points are played for, and the own gold stays what it was.
        var gold = (long)AccountData.I.Gold;
        Live(static () => TLMN2Data.I.Data is { MainPlayer.Profile.Wallet.gold: 10_000, State: "playing" });
        Assert.Equal(gold, (long)AccountData.I.Gold);
        Live(() => Sees("@[Text] MyRank") && Read("@[Text] MyRank").EndsWith("/16"));

        // Whoever sits there when it ends is shown who has won.
        MoveTo(tourney.Time_EndAt + 61_000);
        // MoveTo adds a second of its own, so both clocks now stand 62 seconds past Time_EndAt.
        Live(() => !Utils.IsInGame() && Sees("Ranking") && Sees("@Avatar"));
        Assert.Equal(tourney.Id, ((Tourney)UIManager.I!.GetTopController()!.DataContext!).Id);
    }

    [Fact]
    public void Who_leaves_in_the_middle_of_a_match_gets_no_other_seat()
    {
        TakeSeat();
        Live(() => TLMN2Data.I.Data is { State: "playing" } && CanClick("@[Button] Exit"));
        Click("@[Button] Exit");
        Live(static () => TLMN2Data.I.Data is { MainPlayer.IsLeaving: true });
        Play(1);
        // By asking how one stands one asks for a seat.
        var hasAsked = false;
        // Subscribed only once leaving is registered, so the requests made while sitting down
        // don't count; |= keeps a single one from being forgotten.
        TourneyData.I.OnNotification += (_, news) => hasAsked |= news.EvtType == TourneyEventArgs.Type.StatsUpdate;
        Hurry(static () => !Utils.IsInGame(), 600);
        Assert.False(hasAsked);
    }

    [Fact]
    public void Who_was_sent_away_for_idling_gets_no_other_seat_before_coming_back()
    {
        TakeSeat();
        // Nothing is pressed after sitting down, which is what brings up the message with Ok.
        Hurry(() => Sees("Ok"), 400);
        var seats = 0;
        TourneyData.I.OnNotification += (_, news) => seats += news.EvtType == TourneyEventArgs.Type.ShuffleTable ? 1 : 0;
        var later = Now + 40;
        Hurry(() => Now > later);
        // Has to be checked before Ok is clicked, since the rule holds only while the message
        // stands unanswered.
        Assert.Equal(0, seats);
        Click("Ok");
        Live(static () => !Utils.IsInGame());
    }

    [Fact]
    public void Who_comes_back_to_the_table_in_a_new_program_that_knows_only_of_an_earlier_tournament_sees_the_results_too()
    {
        var tourney = TakeSeat();
        // As if it had ended before the server was told where the seat is.
        RemoteData.I.LastMatchTourneyId = "quick-1";
        Play(2);
        EndProgram();
        Launch();
        ReturnToLobby();
        Live(static () => TLMN2Data.I.Data is { Settings.Category: "tourney" } && Utils.IsInGame());
        Live(() => Sees("@[Text] MyRank") && Read("@[Text] MyRank").EndsWith("/16"));
        // Launch has brought a time sync of its own, so the clock must be taken again before it
        // can be moved.
        TakeClock();
        MoveTo(tourney.Time_EndAt + 61_000);
        Live(() => !Utils.IsInGame() && Sees("Ranking"));
    }

    Tourney TakeSeat()
    {
        Launch();
        EnterAsGuest();
        Live(static () => GlobalApp.Resolve<ITime>().IsTrusted);
        TakeClock();
        Do("Tournament");
        Live(static () => TourneyData.I.FindByType("quick") != null);
        MoveTo(TourneyData.I.FindByType("quick")!.Time_NextTourney);
        // The list was fetched before the time moved. Marked dirty and opened again, it can show
        // the tournament as open for registering.
        TourneyData.I.MarkDirty();
        Click("@[Button] Close");
        Do("Tournament");
        Live(static () => TourneyData.I.FindByType("quick") is { IsInRegisterTime: true });
        Rest();
        var tourney = TourneyData.I.FindByType("quick")!;
        Do("Quick");
        Rest();
        Do("@[Button] Play");
        Do("@[Button] Price");
        // Looks the entry up at each try, so one that has been replaced meanwhile is seen too.
        Live(() => TourneyData.I.FindByType("quick")!.RegisterState == "registered");

        // In the lobby one is told that it begins.
        Do("@[Button] Close");
        Do("@[Button] Close");
        Live(static () => LobbyController.I!.Host.ActiveInTree);
        MoveTo(tourney.Time_BeginAt);
        Do("@[Button] OK");
        Live(() => CanClick("@[Button] Play") && See("@[Button] Play").Get<Button>()!.Interactable);
        Click("@[Button] Play");
        Live(static () => TLMN2Data.I.Data is { Settings.Category: "tourney" } && Utils.IsInGame());
        return tourney;
    }

    /// <summary>From here on the test tells the time.</summary>
    void TakeClock() => World.Roots.Select(static root => root.GetInChildren<ApiTimeSync>()).First(static sync => sync != null)!.Destroy();

    /// <summary>Brings both clocks there.</summary>
    void MoveTo(long time)
    {
        // The server is moved by a difference, the program is set to a point in time. With the
        // server at 5,000 and a target of 65,000, the server moves by 61,000 ms to 66,000 and the
        // program is set to 66.0 seconds. The extra second puts both past the target, not right on
        // it.
        var server = Run(() => Server.Visitor().Ask(new TrustedTimeRequest())).time;
        Server.Tests.MoveClock(TimeSpan.FromMilliseconds(time + 1000 - server));
        GlobalApp.Resolve<ITime>().Synchonize((time + 1000) * 0.001);
    }
}
