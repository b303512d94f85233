using System.Collections;

namespace Tolvix.Game;

/// <summary>At a tournament's table: how one stands, and how long it goes on.</summary>
public sealed class Tournament_GameStatsView : UIResolver
{
    const float SecondsToRefresh = 15;

    float _t = 1;
    float untilFresh;
    string? tourneyId;

    /// <summary>Everybody has changed places, and that is still to be told.</summary>
    bool hasNewSeat;

    [UIOutlet("@[Text] Shuffle")] Label textShuffleTime = null!;
    [UIOutlet("@[Text] End")] Label textEndTime = null!;
    [UIOutlet("@[Text] MyRank")] Label textMyRank = null!;
    [UIOutlet("@[Text] Rejoin")] Label textRejoin = null!;
    [UIOutlet("@[Text] TourneyBet")] Label textCuoc = null!;

    static ITime TrustedTime => GlobalApp.Resolve<ITime>();

    static ILocalizationManager Texts => LocalizationManager.I!;

    bool IsPlayed => TourneyData.I.FindById(tourneyId)?.RegisterState == TourneyJoinState.Active;

    protected override void OnActivated()
    {
        tourneyId = RemoteData.I.LastMatchTourneyId;
        if (!IsPlayed) FindTourney().Forget();
        var (last, seat) = (TourneyData.I.LastSeat, (Tourney: tourneyId, Table: TLMN2Data.I.Data?.Id));
        hasNewSeat |= last.Tourney == seat.Tourney && last.Table != seat.Table;
        TourneyData.I.LastSeat = seat;
        TourneyData.I.OnNotification += OnNotification;
        untilFresh = 0;
        Refresh();
    }

    protected override void OnDeactivated()
    {
        TourneyData.I.OnNotification -= OnNotification;
        // Perhaps one is out by now.
        TourneyData.I.MarkDirty();
    }

    protected override void OnUpdate()
    {
        untilFresh -= World.Current.Time.Delta;
        // Whoever asks wants to play: who is about to leave would get the next seat, and so would who was sent away after a match without
        // having seen it yet.
        if (untilFresh <= 0 && !string.IsNullOrEmpty(tourneyId) && TLMN2Data.I.Data is { State: not TLMN2TableState.Ended, MainPlayer.IsLeaving: false } table
            && table.GetPlayerById(AccountData.I.UserId) != null)
        {
            untilFresh = SecondsToRefresh;
            LookUp(tourneyId).Forget();
        }
        _t -= World.Current.Time.Delta;
        if (_t > 0) return;
        _t++;
        Refresh();
    }

    static string Rest(long until, long now) => until > now ? TimeConverter.ConvertTimeSpanToString(TimeSpan.FromMilliseconds(until - now)) : Utils.FormatTimeSpan(0);

    void OnNotification(object? sender, TourneyEventArgs news)
    {
        if (news.TourneyId != tourneyId) return;
        if (news.EvtType == TourneyEventArgs.Type.EndedDirty) GlobalCoroutine.I.StartCoroutine(ShowResults(TourneyData.I.FindById(tourneyId)?.Type));
        else Refresh();
    }

    void Refresh()
    {
        var tourney = TourneyData.I.FindById(tourneyId);
        var mine = tourneyId == null ? null : TourneyData.I.TourneyGetCacheMe(tourneyId);
        var now = TrustedTime.Timestamp;
        textMyRank.Text = $"{mine?.MyRank ?? 0}/{mine?.TotalRank ?? 0}";
        textCuoc.Text = Utils.FormatMoneyBKM(tourney?.CurrentBet ?? 0);
        textEndTime.Text = Texts.Get("TOURNEY_INGAME_END_TIME", Rest(mine?.EndTime ?? tourney?.Time_EndAt ?? 0, now));
        textShuffleTime.Text = Texts.Get("TOURNEY_INGAME_SHUFFLE_TIME", Rest(mine?.NextShuffleTime ?? 0, now));
        textRejoin.Text = Texts.Get(tourney?.Time_AcceptLastRejoinAt >= now ? "TOURNEY_REJOIN_STATUS_YES" : "TOURNEY_REJOIN_STATUS_NO");
    }

    /// <summary>A program that ended before it could note where the seat was has left nothing, or an earlier tournament.</summary>
    async Task FindTourney()
    {
        await TourneyData.I.Load();
        if (!this.Exists() || IsPlayed || TourneyData.I.FindPlayed() is not { } played) return;
        RemoteData.I.LastMatchTourneyId = tourneyId = played.Id;
        untilFresh = 0;
    }

    async Task LookUp(string id)
    {
        await TourneyData.I.TourneyGetMe(id, false);
        if (!hasNewSeat || !this.Exists() || TourneyData.I.TourneyGetCacheMe(id) is not { } mine) return;
        hasNewSeat = false;
        UIToast.I?.Show(Texts.Get("TOURNEY_NEW_SEATS", mine.MyRank, mine.TotalRank));
        AssetSounds.Play(SoundNames.BeginTurn);
    }

    /// <summary>The tables are gone; what is left is to see who has won.</summary>
    static IEnumerator ShowResults(string? type)
    {
        yield return TLMN2Data.I.BackToLobby();
        // A table that has only just opened doesn't listen yet.
        TLMN2GameSpawner.DestroyGame(null);
        yield return TourneyData.I.Load(true);
        if (type != null && TourneyData.I.FindByType(type) is { } tourney) UIManager.I?.Show<TournamentDetailsController>(UIMode.FullScreen, tourney);
    }
}
