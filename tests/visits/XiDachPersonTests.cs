namespace Tolvix.Tests;

/// <summary>Xi Dach as a person plays it: by what can be seen and pressed.</summary>
public sealed class XiDachPersonTests : TableVisitTest
{
    static IXDTableData? Table => XDData.I?.Data;

    static IXDPlayerData? Me => Table?.GetMainPlayer();

    [Fact]
    public void Rounds_from_the_lobby_a_restart_in_the_middle_and_back()
    {
        Launch();
        EnterAsGuest();
        Do("XiDach");
        Do("@[Button] Play");
        PlayRound(Click);
        PlayRound(PressKey);
        Assert.Equal(Utils.FormatMoneyBKM(AccountData.I.Gold), Read("@[Text] Coin"));

        // Whoever closes the program in a round finds the table again.
        Hurry(static () => Me is { Cards.Count: 2 });
        var table = Table!.TableId;
        EndProgram();
        Launch();
        Do("Touch");
        Live(() => Table?.TableId == table && Sees("@[Button] Exit"));

        // During a round the exit waits for its end.
        Hurry(static () => Me is { IsGuest: false, Cards.Count: >= 2 });
        Click("@[Button] Exit");
        Hurry(static () => Me is { IsLeaving: true });
        Assert.True(Sees("@[State] Registered"));
        Hurry(static () => Table == null && LobbyController.I is { Host.ActiveInTree: true });

        // Before it has begun nobody has to stay.
        Do("XiDach");
        Do("@[Button] Play");
        Hurry(() => CanPress("@[Button] TakeLeader"));
        Click("@[Button] Exit");
        Hurry(static () => Table == null && !Utils.IsInGame(), 3);
    }

    /// <summary>Answers every question until the money has moved.</summary>
    void PlayRound(Action<string> press)
    {
        string[] answers = ["@[Button] TakeLeader", "Stake1", "@[Button] SkipTurn", "@[Button] TakeCard"];
        while (true)
        {
            string? asked = null;
            Hurry(() => Me?.WinLose != null || (asked = answers.FirstOrDefault(CanPress)) != null);
            if (asked == null) break;
            press(asked);
            Hurry(() => !CanPress(asked));
        }
        Hurry(static () => Me?.WinLose == null);
    }

    bool CanPress(string button) => Sees(button) && See(button).Get<Button>()!.Interactable;
}
