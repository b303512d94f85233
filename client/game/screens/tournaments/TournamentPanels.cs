/*
 * Fills the panels about one tournament: its final ranking, the prizes by place, and its steps and
 * rules. The ranking panel fetches its rows from TourneyData and hands them to the podium too.
 * While active it listens for the news that its tournament has ended, and then asks repeatedly
 * until there are rows. The ranking and prize panels fill the same kind of cell data, each its own
 * half. The rule panel passes the settings on to its rows, which turn one value each into words.
 */
using System.Collections;

namespace Tolvix.Game;

/// <summary>Who has won. It asks again for a while when the server has just ended the tournament.</summary>
public sealed class TournamentPanelFinalRank : UIResolver
{
    /// <summary>
    /// In seconds. Six polls make 3 + 5 × 30, so the last one comes 153 seconds after the news.
    /// </summary>
    const float FirstPoll = 3;
    const float NextPoll = 30;
    const int Polls = 6;

    /// <summary>
    /// The tournament asked for last. Follow compares news with it, Poll asks for it again, and
    /// SetData knows by it whether an answer is still wanted.
    /// </summary>
    Tourney? tourney;
    TournamentPodium? podium;
    Routine? pollingC;

    [UIOutlet("Rows")] public UIReusableScrollView ScrollView { get; set; } = null!;

    /// <param name="winners">Shows the best three.</param>
    public async Task SetData(Tourney shown, TournamentPodium winners)
    {
        (tourney, podium) = (shown, winners);
        var ranking = await Busy.While(TourneyData.I.GetFinalRankingList(shown.Id));
        // During the wait the panel may have gone or been given another tournament; a late answer
        // must not overwrite the newer one's rows.
        if (!this.Exists() || tourney != shown) return;
        // A failure is told but doesn't end here: the list is emptied, and the podium gets no
        // winners.
        if (!ranking.IsSuccess) UIToast.I?.Show_LOC(ranking.GetCodeStrFallback("TOURNEY_FINAL_RANK_EXCEPTION"));
        var rows = ranking.Result ?? [];
        // The first ranking with rows ends the polling. An empty one lets it go on, since the
        // server may not have finished counting.
        if (rows.Length > 0) pollingC?.Stop();
        ScrollView.DataContext.Set(rows.Select(static (row, index) => new TournamentFinalRankUICellData(index, row, null)));
        await winners.SetWinners(rows);
    }

    /// <summary>
    /// Subscribed only while active, and always paired with OnDeactivated, or TourneyData would
    /// keep calling a panel that is no longer seen.
    /// </summary>
    protected override void OnActivated() => TourneyData.I.OnNotification += Follow;

    protected override void OnDeactivated() => TourneyData.I.OnNotification -= Follow;

    void Follow(object? sender, TourneyEventArgs news)
    {
        if (news.EvtType != TourneyEventArgs.Type.EndedDirty || news.TourneyId != tourney?.Id) return;
        // Repeated news starts the count afresh instead of letting two routines poll side by side.
        pollingC?.Stop();
        pollingC = StartRoutine(Poll());
    }

    IEnumerator Poll()
    {
        for (var i = 0; i < Polls; i++)
        {
            yield return Wait.RealSeconds(i == 0 ? FirstPoll : NextPoll);
            // Not awaited, so a slow answer doesn't delay the next poll.
            SetData(tourney!, podium!).Forget();
        }
    }
}

/// <summary>What each place wins.</summary>
public sealed class TournamentPanelRewards : UIResolver
{
    [UIOutlet("Rows")] public UIReusableScrollView ScrollView { get; set; } = null!;

    public void SetData(Tourney tourney) =>
        ScrollView.DataContext.Set((tourney.Setting.rewards ?? []).Select(static (reward, index) => new TournamentFinalRankUICellData(index, null, reward)));
}

/// <summary>The tournament's steps and its rules.</summary>
public sealed class TournamentPanelRule : UIResolver
{
    [UIOutlet("@[Text] RegisterUntil")] Label textRegister = null!;
    [UIOutlet("@[Text] CheckInTimes")] Label textCheckIn = null!;
    [UIOutlet("@[Text] EndTime")] Label textEnd = null!;

    public List<TournamentSettingRow> Properties { get; set; } = [];

    /// <summary>Lit as far as the tournament is.</summary>
    public List<SceneObject> Steps { get; set; } = [];

    public void SetData(Tourney tourney)
    {
        textRegister.Text = LocalizationManager.I!.Get("TOURNEY_STEP_UNTIL", Time(tourney.Time_BeginAt));
        textCheckIn.Text = $"{Time(tourney.Time_BeginAt)} – {Time(tourney.Time_AcceptLastCheckInAt)}";
        textEnd.Text = Time(tourney.Time_EndAt);
        var phase = (int)TourneyData.I.GetToruenyState(tourney);
        // Relies on the numeric order of the states: a phase of 2 lights the steps 0 and 1, a
        // phase of 0 none.
        foreach (var (i, step) in Steps.Index()) step.SetActive(phase > i);
        foreach (var row in Properties) row.SetData(tourney.Setting);
    }

    /// <summary>As the player's own clock shows it.</summary>
    static string Time(long timestamp) => $"{DateTimeOffset.FromUnixTimeMilliseconds(timestamp).ToLocalTime():HH:mm}";
}

/// <summary>One rule, in words.</summary>
public sealed class TournamentSettingRow : UIResolver
{
    public enum RowType { Custom = 0, MaxPlayer = 1, TotalReward = 2, GameMode = 3, InitMoney = 4, Bet = 5, RejoinFee = 6, RankRecord = 100 }

    public RowType Type { get; set; }

    [UIOutlet("@[Text] Value")] public Label TextValue { get; set; } = null!;

    static ILocalizationManager Texts => LocalizationManager.I!;

    /// <summary>
    /// Custom and RankRecord have no case and keep the text they already have.
    /// </summary>
    public void SetData(TourneySetting setting) => TextValue.Text = Type switch
    {
        RowType.MaxPlayer => Texts.Get("TOURNEY_MAX_PLAYERS_VALUE", setting.max_participants, setting.min_participants),
        RowType.TotalReward => DescribeReward(setting),
        RowType.GameMode => Texts.Get(TLMNMode.ToEnum(setting.mode) switch { GameMode.CardCount => "GAME_CARD_COUNT", GameMode.NhatAnTat => "GAME_NHAT_AN_TAT", _ => "GAME_BASIC" }),
        RowType.InitMoney => Texts.Get("TOURNEY_INIT_MONEY_VALUE", Utils.FormatMoneyBKM(setting.starting_points)),
        RowType.Bet => Texts.Get("TOURNEY_BET_VALUE", Utils.FormatMoneyBKM(setting.bet_amount)),
        RowType.RejoinFee => Texts.Get(setting.rejoin_price!.GetItemId() == ItemIds.Gold ? "TOURNEY_REJOIN_FEE_VALUE_GOLD" : "TOURNEY_REJOIN_FEE_VALUE", Utils.FormatNumber(setting.rejoin_price.GetValue())),
        _ => TextValue.Text,
    };

    /// <summary>
    /// Without an initial pot the value stays empty. Otherwise the text gets the pot with its
    /// currency, the players' percentage, and the currency of the registration fee.
    /// </summary>
    static string DescribeReward(TourneySetting setting) => setting.total_rewards is not { initial_pot: { } pot } total ? ""
        : Texts.Get("TOURNEY_TOTAL_REWARDS_VALUE", Utils.FormatMoneyBKM(pot.GetValue()), Currency(pot), total.player_percentage, Currency(setting.register_price!));

    /// <summary>
    /// Whatever isn't Vora counts as gold, so the text has only two ids to deal with.
    /// </summary>
    static int Currency(TourneyPrice price) => price.GetItemId() == ItemIds.Vora ? ItemIds.Vora : ItemIds.Gold;
}
