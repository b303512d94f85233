using System.Collections;

namespace Tolvix.Game;

/// <summary>Who deals, how much to bet, another card or not: each question has its buttons and its time, and is gone with the routine that asks it.</summary>
partial class XDMyPlayerView
{
    const string Timeout = "timeout";

    /// <summary>What counts as chosen when no stakes are known.</summary>
    const long DefaultBet = 3000;

    AsyncAction? choice;
    AsyncAction? askTakeCardTask;
    AsyncAction<long>? askBetTask;

    [UIOutlet("@[Button] TakeLeader")] public Button BtnTakeLeader { get; set; } = null!;

    [UIOutlet("@[Button] IgnoreLeader")] public Button BtnIgnoreLeader { get; set; } = null!;

    [UIOutlet("@[Button] Continue")] public Button BtnContinue { get; set; } = null!;

    [UIOutlet("@[Button] NoContinue")] public Button BtnNoContinue { get; set; } = null!;

    [UIOutlet("@[Button] TakeCard")] public Button BtnTakeCard { get; set; } = null!;

    [UIOutlet("@[Button] SkipTurn")] public Button BtnSkipTurn { get; set; } = null!;

    /// <summary>One for each stake, and what they stand on.</summary>
    [UIOutlet("BetButtons")] public UIButtonGroup BetButtons { get; set; } = null!;

    /// <param name="callback">Whether the user wants to deal, and "timeout" when there was no answer.</param>
    public IEnumerator AskTakeLeader(long expiredAt, Action<bool, string?> callback) => Choose(BtnTakeLeader, BtnIgnoreLeader, expiredAt, callback);

    /// <param name="callback">Whether the user plays on; no answer means no.</param>
    public IEnumerator AskContinue(long expiredAt, Action<bool> callback) => Choose(BtnContinue, BtnNoContinue, expiredAt, (goesOn, _) => callback(goesOn));

    /// <param name="callback">The chosen stake; the lowest one with "timeout" when there was no answer.</param>
    public IEnumerator AskBet(long expired, long[]? bets, Action<long, string?> callback)
    {
        bets ??= [];
        var task = askBetTask = new AsyncAction<long>();
        BetButtons.Data = bets;
        BetButtons.Host.SetActive(bets.Length > 0);
        foreach (var (index, button) in BetButtons.Buttons.Index())
        {
            button.Host.SetActive(index < bets.Length);
            if (index < bets.Length) button.FindSubView<Label>("@Label")!.Text = Utils.FormatMoneyBKM(bets[index]);
        }
        if (bets.Length > 0) Ask(BetButtons.Buttons[0].SelectButton!);
        ShowClock(expired);
        try
        {
            while (!task.IsDone && trustedTime.Timestamp < expired) yield return null;
        }
        finally
        {
            HideBets();
        }
        callback(task.Result > 0 ? task.Result : bets.FirstOrDefault(DefaultBet), task.IsDone ? null : Timeout);
    }

    /// <param name="info">Null leaves it to the hand what is allowed.</param>
    /// <param name="callback">True for another card, false to stand; "timeout" when there was no answer.</param>
    public IEnumerator AskTakeCard(TakeCardInfo? info, Action<bool, string?> callback)
    {
        var task = askTakeCardTask = new AsyncAction();
        BtnTakeCard.Interactable = info?.CanHit ?? Data!.CanDealMore();
        BtnSkipTurn.Interactable = info?.CanStand ?? CanStand();
        Ask(BtnTakeCard, BtnSkipTurn);
        try
        {
            while (!task.IsDone && trustedTime.Timestamp < (Data?.TurnTimeoutAt ?? 0)) yield return null;
        }
        finally
        {
            Hide(BtnTakeCard, BtnSkipTurn);
        }
        callback(task.IsSuccess, task.IsDone ? null : Timeout);
    }

    IEnumerator Choose(Button yes, Button no, long expiredAt, Action<bool, string?> callback)
    {
        var task = choice = new AsyncAction();
        Ask(yes, no);
        ShowClock(expiredAt);
        try
        {
            while (!task.IsDone && trustedTime.Timestamp < expiredAt) yield return null;
        }
        finally
        {
            Hide(yes, no);
            VfxClock.Hide();
        }
        callback(task.IsSuccess, task.IsDone ? null : Timeout);
    }

    static void Hide(params Button[] buttons)
    {
        foreach (var button in buttons) button.Host.SetActive(false);
    }

    void ListenToAnswers()
    {
        foreach (var yes in (Button[])[BtnTakeLeader, BtnContinue]) yes.Clicked += () => choice?.Invoke(true);
        foreach (var no in (Button[])[BtnIgnoreLeader, BtnNoContinue]) no.Clicked += () => choice?.Invoke(false);
        BtnTakeCard.Clicked += () => askTakeCardTask?.Invoke(true);
        BtnSkipTurn.Clicked += () => askTakeCardTask?.Invoke(false);
        BetButtons.OnClicked += (index, _) =>
        {
            if (BetButtons.Data is long[] bets && index < bets.Length) askBetTask?.Invoke(true, "OK", bets[index]);
        };
    }

    void Ask(params Button[] buttons)
    {
        BtnChat?.SetActive(true);
        foreach (var button in buttons) button.Host.SetActive(true);
    }

    void HideQuestions()
    {
        Hide(BtnTakeLeader, BtnIgnoreLeader, BtnContinue, BtnNoContinue, BtnTakeCard, BtnSkipTurn);
        HideBets();
    }

    void HideBets()
    {
        BetButtons.Host.SetActive(false);
        VfxClock.Hide();
    }

    bool CanStand()
    {
        var (points, kind, isAutoWin) = GetPoints();
        return isAutoWin || kind == XDSetKind.Charlie || points >= XDUtils.GetMinPoints(Data!.IsLeader);
    }
}
