/*
 * Plays whole matches through the visible controls, by mouse or by keys, against the real server.
 * PlayMatch is the core: it takes the way of pressing as an argument and plays what the game
 * suggests, turn by turn, until the match ends. Around it the tests cut the connection, end the
 * program, leave, or stay idle, and check that the table, the cards and the purse come back as
 * they should. Such a break is followed by two waits, first for the table to vanish and then for
 * it to return, since the old one would otherwise satisfy the second at once.
 */
using Microsoft.Xna.Framework.Input;

namespace Tolvix.Tests;

/// <summary>A person at a Tien Len table of the real server, who sees what the screen shows and has a mouse and keys.</summary>
public sealed class TienLenPersonTests : TableVisitTest
{
    /// <summary>
    /// Null when the player sits at no table, which is how the tests tell that a table has been
    /// left or lost.
    /// </summary>
    static ITLMN2TableData? Table => TLMN2Data.I.Data;

    static TLMN2MyPlayerView Me => TLMN2GameSceneComponents.I!.MyPlayerView;

    [Fact]
    public void A_guest_plays_two_matches_and_goes_back_to_the_lobby()
    {
        Launch();
        EnterAsGuest();
        Do("@[Button] QuickPlay");
        PlayMatch(Click);
        Click("@[Button] Volume");
        Click("@[Toggle] Mute");
        Assert.True(GlobalApp.Resolve<ILocalBaseStore>().Mute.Value);
        Click("@[Button] Close");
        PlayMatch(Click);

        Click("@[Button] Exit");
        // The next match may have begun before Exit was pressed. Leaving then takes effect only
        // after it, so it is played out.
        if (Table is { State: TLMN2TableState.Playing }) PlayMatch(Click);
        Hurry(static () => Table == null && LobbyController.I!.Host.ActiveInTree);
        Assert.Null(TLMN2GameSceneComponents.I);
        // The account is fetched again after the matches; only then can the purse on the screen be
        // compared with it.
        Live(static () => AccountData.I is { IsDirty: false });
        Assert.Equal(Read("@[Text] Gold"), Utils.FormatMoneyBKM(AccountData.I.Gold));
    }

    [Fact]
    public void An_evening_without_a_mouse()
    {
        Launch();
        // Enter presses whatever has the focus, and no Tab is sent, so each of these must already
        // be focused when its turn comes.
        foreach (var gold in (string[])["@[Button] Yes", "@[Button] Device", "Touch", "@[Button] QuickPlay"])
        {
            Live(() => CanClick(gold));
            Play(0.5);
            Press(Keys.Enter);
        }
        PlayMatch(PressKey);
        PressKey("@[Button] Exit");
        Hurry(static () => Table == null && LobbyController.I!.Host.ActiveInTree);

        // To the other game, by walking through the lobby.
        Live(() => CanClick("XiDach"));
        while (World.Keyboard.Focused?.Host.Name != "XiDach") Press(Keys.Tab);
        // The walk ended with the focus on the other game, so Enter opens it.
        Press(Keys.Enter);
        Live(() => CanClick("@[Button] Play"));
        Play(0.5);
        Press(Keys.Enter);
        Hurry(static () => XDData.I?.Data != null);
    }

    /// <summary>
    /// Leaves, loses the connection and starts the program anew in the middle of the lesson; each
    /// time the same lesson has to go on, and the present is paid only after its match is finished.
    /// </summary>
    [Fact]
    public void The_first_lesson_is_one_match_that_pays_a_present()
    {
        Launch();
        EnterAsGuest();
        Do("@[Button] Lessons");
        Press(() => See("Match").Get<Direction>()!.Btn.Host);
        Do("Pointer");
        Do("Pointer");
        Hurry(static () => Table is { State: TLMN2TableState.Playing });
        Click("@[Button] Exit");
        // Exit is answered with this message for as long as the lesson's match runs.
        Hurry(static () => UIToast.I!.Text.Text == "Finish this round first, it's almost over!");
        // Neither a lost connection nor a new start ends the lesson.
        GlobalApp.Resolve<ITLMN2Server>().ForceErrorDisconnect();
        Hurry(static () => Table == null);
        Hurry(static () => Table is { State: TLMN2TableState.Playing });
        EndProgram();
        Launch();
        ReturnToLobby();
        Hurry(static () => Table is { State: TLMN2TableState.Playing });
        PlayMatch(Click);
        Hurry(static () => UIManager.I!.GetTopController() is TutorialDirectionController);
        Live(static () => AccountData.I is { IsDirty: false } && !UIManager.I!.IsUIWaitingActive());
        // Read once the purse is settled after the match, so that the difference is the present of
        // 10,000 and nothing else.
        var gold = (long)AccountData.I.Gold;
        Press(() => See("Match").Get<Direction>()!.Btn.Host);
        Live(() => AccountData.I.Gold == gold + 10_000);
    }

    /// <summary>
    /// Five matches count as one unit: IsOnBlockableMatch stays above 0 during the series and falls
    /// back to 0 at its end. The connection is cut at each question about the bet and at the final
    /// question whether to go on.
    /// </summary>
    [Fact]
    public void A_sat_phat_series_is_played_to_the_fifth_match()
    {
        Launch();
        EnterAsGuest();
        // Enough gold to last through the bets of all five matches.
        Server.Tests.Give(AccountData.I.UserId, ItemIds.Gold, 5_000_000);
        TLMN2GameSpawner.MatchMaking(TLMN2Category.SatPhat, 10_000, 1_000_000, false, 0, false);
        for (var match = 1; match <= 5; match++)
        {
            Hurry(static () => GlobalApp.Resolve<ILocalStore>().IsOnBlockableMatch > 0);
            // A match opens either with the question about the bet or straight with a turn, and
            // both count as its start.
            Hurry(() => Sees("@[Button] SameBet") || Sees("@[Button] Play"));
            AskAgain(() => Sees("@[Button] SameBet"));
            // The last match, with its bets, by keys.
            PlayMatch(match < 5 ? Click : PressKey);
        }
        Hurry(static () => GlobalApp.Resolve<ILocalStore>().IsOnBlockableMatch == 0);
        Hurry(IsAskedToGoOn);
        // The bets and the pot are in the purse as it is seen.
        var seen = (long)AccountData.I.Gold;
        // The shown amount was noted first; the refresh brings the server's figure, and the two
        // have to agree.
        var counting = AccountData.I.RefreshMeWallet();
        Live(() => counting.IsDone);
        Assert.Equal((long)AccountData.I.Gold, seen);
        AskAgain(IsAskedToGoOn);
        Click("Yes");
        Hurry(static () => Table is { State: TLMN2TableState.Playing });

        static bool IsAskedToGoOn() => UIManager.I!.GetTopController() is SoloAskToContinueController;

        // What is being asked is asked again after a lost connection.
        void AskAgain(Func<bool> isAsked)
        {
            // Without an open question there is nothing to repeat, so the connection is left
            // alone.
            if (!isAsked()) return;
            GlobalApp.Resolve<ITLMN2Server>().ForceErrorDisconnect();
            Hurry(static () => Table == null);
            // The table alone is not enough: the question must be back and the waiting screen gone
            // before anything is pressed.
            Hurry(() => Table != null && isAsked() && !UIManager.I!.IsUIWaitingActive());
        }
    }

    /// <summary>
    /// Leaves a ranked match by ending the program, then finds matchmaking closed with a message,
    /// and open again once the block has run out.
    /// </summary>
    [Fact]
    public void Who_runs_away_from_ranked_matches_waits_for_the_next_one()
    {
        Launch();
        EnterAsGuest();
        Server.Tests.Give(AccountData.I.UserId, ItemIds.Gold, 5_000_000);
        // It isn't the first time.
        GlobalApp.Resolve<ILocalStore>().BlockMatchingTime = 900_000;
        TLMN2GameSpawner.MatchMaking(TLMN2Category.Ranked, 0, 0, false, 0, true);
        Hurry(() => Sees("@[Button] Play"));
        EndProgram();
        // Goes second by second instead of in one leap of 15 minutes, so that the deserted match
        // can be played through its turns meanwhile. The short sleep gives the server real time to
        // work.
        for (var second = 0; second < 900; second++)
        {
            Server.Tests.MoveClock(TimeSpan.FromSeconds(1));
            Thread.Sleep(2);
        }
        Launch();
        ReturnToLobby();
        Do("@[Button] QuickPlay");
        Live(() => Sees("Ok"));
        Assert.StartsWith("You left a match before its end.", Read("@[Text] Message"));
        Do("Ok");
        // Puts the start of the block back by four times the 900,000 set above, so that it has run
        // out without any waiting.
        GlobalApp.Resolve<ILocalStore>().BlockMatchingFromTime -= 3_600_000;
        Do("@[Button] QuickPlay");
        Live(static () => Table != null);
    }

    /// <summary>
    /// Breaks off twice, first only the connection and then the whole program, and compares the
    /// hand after each return with the one noted at the start.
    /// </summary>
    [Fact]
    public void Who_is_cut_off_comes_back_to_the_same_cards()
    {
        Launch();
        EnterAsGuest();
        Do("@[Button] QuickPlay");
        Hurry(() => Sees("@[Button] Play"));
        var hand = Hand();
        Assert.Equal(13, hand.Length);
        GlobalApp.Resolve<ITLMN2Server>().ForceErrorDisconnect();
        // What is said about it closes by itself.
        Hurry(() => Sees("Ok"));
        // The turn has to be on the screen again with the message gone, or the hand might be read
        // too early.
        Hurry(() => Sees("@[Button] Play") && !Sees("Ok"));
        Assert.Equal(hand, Hand());

        EndProgram();
        Launch();
        ReturnToLobby();
        Hurry(() => Sees("@[Button] Play"));
        Assert.Equal(hand, Hand());
        PlayMatch(Click);
    }

    /// <summary>
    /// The friend is a bare client that sends table messages directly, while the host uses the
    /// screen. What the host sends is checked by what the friend receives.
    /// </summary>
    [Fact]
    public void The_host_of_a_friends_table_shows_people_out_starts_the_match_and_throws_things()
    {
        Launch();
        EnterAsGuest();
        var friend = Run(async () => await TienLenClient.Connect(Server, await Server.Guest()));
        Do("Friends");
        Live(static () => !UIManager.I!.IsUIWaitingActive());
        Do("OpenTable");
        Do("@[Button] Create");
        Live(() => Sees("Invite1"));
        Join();
        // Others of the house may have sat down as well.
        Press(() => TLMN2GameSceneComponents.I!.TableView.GetPlayerView(friend.Id)!.BtnKick!.Host);
        Live(() => Table!.GetPlayerById(friend.Id) == null);
        // The friend was shown out and sits down again, because the match and the throwing need
        // somebody in that seat.
        Join();
        Do("@[Button] Start");
        Hurry(() => Hand().Length == 13);

        Do("@[Button] Moods");
        Do("@[Button] Send");
        Live(() => IsHeard(TableChatType.Emote));
        var seat = TLMN2GameSceneComponents.I!.TableView.GetPlayerView(friend.Id)!;
        Press(() => seat.Host.GetInChildren<InGameInteraction>()!.BtnOpen!.Host);
        Do("@[Button] Throw");
        Live(() => IsHeard(TableChatType.Throw));
        // The throw must also be seen here: the friend's character has to play the animation of
        // being hit.
        Live(() => seat.ViewHolder.View!.IsPlaying(CharacterAnimType.BeHit));

        // The others of the house have their moods too.
        bool IsHeard(string type) => Run(() => friend.Now("chat")) is var said && ((string?)said["sender"], (string?)said["chatType"]) == (AccountData.I.UserId, type);

        void Join()
        {
            // The friend goes to the host's table by its id. Start is awaited too, because the
            // host can begin only then.
            Run(() => friend.Send("joinSpecificTable", new TLMN2Modals.JoinSpecificTableInput { tableId = Table!.Id }));
            Live(() => Table!.GetPlayerById(friend.Id) != null && Sees("@[Button] Start"));
        }
    }

    /// <summary>
    /// Lets the idle question appear by doing nothing. The first time the connection is cut instead
    /// of answering, the second time Yes is pressed; the seat has to be kept in both cases.
    /// </summary>
    [Fact]
    public void Who_was_asked_whether_he_is_there_keeps_his_seat()
    {
        Launch();
        EnterAsGuest();
        Do("@[Button] QuickPlay");
        Hurry(IsAsked);
        var table = Table!.Id;
        // The question goes with the connection, and nobody waits for its answer any more.
        GlobalApp.Resolve<ITLMN2Server>().ForceErrorDisconnect();
        Hurry(static () => Table == null);
        Hurry(static () => Table != null && UIManager.I!.GetTopController() is TLMN2GameSpawner);
        WaitForVerdict();

        // It can be answered over any page.
        UIManager.I!.Show<ShopController>(UIMode.FullScreen);
        Hurry(IsAsked);
        Click("Yes");
        UIManager.I.Hide<ShopController>();
        WaitForVerdict();

        static bool IsAsked() => UIManager.I!.GetTopController() is IdleCheckToContinueController;

        void WaitForVerdict()
        {
            // Lets 14 seconds go by with no other condition, so that a removal would have happened
            // by then. A lost table gives null for both values and fails the comparison as well.
            var end = Now + 14;
            Hurry(() => Now > end);
            Assert.Equal((table, false), (Table?.Id, Table?.MainPlayer!.IsLeaving));
        }
    }

    /// <summary>
    /// Counts only the cards that are visible, and sorts them so that hands can be compared
    /// whatever their arrangement.
    /// </summary>
    static int[] Hand() => [.. Me.CardContainer.GetAllInChildren<MyCardView>().Where(static card => card.Host.ActiveInTree).Select(static card => card.Data!.Card!.Identify).Order()];

    /// <summary>Waits for the next deal, plays whatever is suggested, and ends when everybody's place is shown.</summary>
    void PlayMatch(Action<string> press)
    {
        Hurry(static () => Table is { State: TLMN2TableState.Playing });
        while (Table is { State: TLMN2TableState.Playing })
        {
            // Three things can end the wait: the match is over, a bet is asked for, or it is this
            // player's turn.
            Hurry(() => Table is not { State: TLMN2TableState.Playing } || Sees("@[Button] Play") || Sees("@[Button] SameBet"));
            if (Sees("@[Button] SameBet"))
            {
                press("@[Button] SameBet");
                // The question must have closed before the loop goes round, or it would be
                // answered twice.
                Hurry(() => !Sees("@[Button] SameBet"));
                continue;
            }
            if (!Sees("@[Button] Play")) break;
            // Noted before anything is pressed, so that the wait at the end can tell the next turn
            // from this one.
            var turn = Table!.CurrentTurn!.Id;
            // With no suggestion to be had the turn is passed. Otherwise the suggestion selects
            // between one card and the full hand of 13, and Play puts it down.
            if (Me.BtnSuggest.Interactable)
            {
                press("@[Button] Suggest");
                var chosen = Table.MainPlayer!.GetSelectedCards().Count;
                Assert.InRange(chosen, 1, 13);
                press("@[Button] Play");
            }
            else press("@[Button] Pass");
            // Holds as soon as the turn has another id, or when there is no turn or table any
            // more, as after the last card. Without it the same turn would be played again.
            Hurry(() => Table is not { CurrentTurn: { } now } || now.Id != turn);
        }
    }
}
