using System.Diagnostics;
using Microsoft.Xna.Framework.Input;

namespace Tolvix.Tests;

/// <summary>A person at a Tien Len table of the real server, who sees what the screen shows and has a mouse and keys.</summary>
public sealed class TienLenPersonTests : ProgramTest
{
    static ITLMN2TableData? Table => TLMN2Data.I.Data;

    static TLMN2MyPlayerView Me => TLMN2GameSceneComponents.I!.MyPlayerView;

    [Fact]
    public void A_guest_plays_three_matches_and_goes_back_to_the_lobby()
    {
        Launch();
        EnterAsGuest();
        Do("@[Button] QuickPlay");
        PlayMatch(Tap);
        PlayMatch(Reach);
        PlayMatch(Tap);

        Tap("@[Button] Exit");
        if (Table is { State: TLMN2TableState.Playing }) PlayMatch(Tap);
        Hurry(static () => Table == null && LobbyController.I!.Host.ActiveInTree);
        Assert.Null(TLMN2GameSceneComponents.I);
        Live(static () => AccountData.I is { IsDirty: false });
        Assert.Equal(Read("@[Text] Gold"), Utils.FormatMoneyBKM(AccountData.I.Gold));
    }

    [Fact]
    public void A_sat_phat_series_is_played_to_the_fifth_match()
    {
        Launch();
        EnterAsGuest();
        Server.Tests.Give(AccountData.I.UserId, ItemIds.Gold, 5_000_000);
        TLMN2GameSpawner.MatchMaking(TLMN2Category.SatPhat, 10_000, 1_000_000, false, 0, false);
        for (var match = 1; match <= 5; match++) PlayMatch(Tap);
    }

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
        Hurry(() => Sees("Ok"));
        Tap("Ok");
        Hurry(() => Sees("@[Button] Play"));
        Assert.Equal(hand, Hand());

        EndProgram();
        Launch();
        ReturnToLobby();
        Hurry(() => Sees("@[Button] Play"));
        Assert.Equal(hand, Hand());
        PlayMatch(Tap);
    }

    static int[] Hand() => [.. Me.CardContainer.GetAllInChildren<MyCardView>().Where(static card => card.Host.ActiveInTree).Select(static card => card.Data!.Card!.Identify).Order()];

    /// <summary>Waits for the next deal, plays whatever is suggested, and ends when everybody's place is shown.</summary>
    void PlayMatch(Action<string> press)
    {
        Hurry(static () => Table is { State: TLMN2TableState.Playing });
        while (Table is { State: TLMN2TableState.Playing })
        {
            Hurry(() => Table is not { State: TLMN2TableState.Playing } || Sees("@[Button] Play") || Sees("@[Button] SameBet"));
            if (Sees("@[Button] SameBet"))
            {
                Tap("@[Button] SameBet");
                Hurry(() => !Sees("@[Button] SameBet"));
                continue;
            }
            if (!Sees("@[Button] Play")) break;
            var turn = Table!.CurrentTurn!.Id;
            if (Me.BtnSuggest.Interactable)
            {
                press("@[Button] Suggest");
                var chosen = Table.MainPlayer!.GetSelectedCards().Count;
                Assert.InRange(chosen, 1, 13);
                press("@[Button] Play");
            }
            else press("@[Button] Pass");
            Hurry(() => Table is not { CurrentTurn: { } now } || now.Id != turn);
        }
    }

    /// <summary>The same with the keys alone.</summary>
    void Reach(string name)
    {
        for (var steps = 0; World.Keyboard.Focused?.Host.Name != name; steps++)
        {
            Assert.True(steps < 60, $"No key leads to {name}");
            Press(Keys.Tab);
        }
        Press(Keys.Enter);
    }

    void Tap(string name)
    {
        // A press takes its time, and the server's clock should not stand still meanwhile.
        var (before, real) = (Now, Stopwatch.GetTimestamp());
        Click(name);
        CatchUp(Now - before, real);
    }

    /// <summary>Lets time pass for program and server alike, much faster than on the wall, until the condition holds.</summary>
    void Hurry(Func<bool> condition)
    {
        const double frame = 0.04;
        for (var end = Now + 120; !condition();)
        {
            Assert.True(Now < end, "It did not happen");
            var real = Stopwatch.GetTimestamp();
            World.Step(frame);
            Thread.Sleep(1);
            CatchUp(frame, real);
        }
    }

    /// <summary>Of the time that has passed in the program, the server has lived through what passed on the wall.</summary>
    void CatchUp(double seconds, long since) => Server.Tests.MoveClock(TimeSpan.FromSeconds(seconds) - Stopwatch.GetElapsedTime(since));
}
