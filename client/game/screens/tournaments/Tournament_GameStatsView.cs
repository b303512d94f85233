using System.Collections;

namespace Tolvix.Game;

/// <summary>At a tournament's table: how one stands, and how long it goes on.</summary>
public sealed class Tournament_GameStatsView : UIResolver
{
    const float SecondsToRefresh = 15;

    /// <summary>Of which tournament, and when: every round has a table of its own.</summary>
    static (string? Tourney, long At) newSeats;

    float _t = 1;
    float untilFresh;
    string? tourneyId;

    [UIOutlet("@[Text] Shuffle")] Label textShuffleTime = null!;
    [UIOutlet("@[Text] End")] Label textEndTime = null!;
    [UIOutlet("@[Text] MyRank")] Label textMyRank = null!;
    [UIOutlet("@[Text] Rejoin")] Label textRejoin = null!;
    [UIOutlet("@[Text] TourneyBet")] Label textCuoc = null!;

    static ITime TrustedTime => GlobalApp.Resolve<ITime>();

    static ILocalizationManager Texts => LocalizationManager.I!;

    protected override void OnActivated()
    {
        tourneyId = RemoteData.I.LastMatchTourneyId;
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
        if (untilFresh <= 0 && tourneyId != null)
        {
            untilFresh = SecondsToRefresh;
            TourneyData.I.TourneyGetMe(tourneyId, false).Forget();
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
        if (mine?.NextShuffleTime is { } next) TellNewSeats(next, mine);
        textEndTime.Text = Texts.Get("TOURNEY_INGAME_END_TIME", Rest(mine?.EndTime ?? tourney?.Time_EndAt ?? 0, now));
        textShuffleTime.Text = Texts.Get("TOURNEY_INGAME_SHUFFLE_TIME", Rest(mine?.NextShuffleTime ?? 0, now));
        textRejoin.Text = Texts.Get(tourney?.Time_AcceptLastRejoinAt >= now ? "TOURNEY_REJOIN_STATUS_YES" : "TOURNEY_REJOIN_STATUS_NO");
    }

    /// <summary>A round has ended when the next one's time is known.</summary>
    void TellNewSeats(long next, ITourneyMe me)
    {
        var isNew = newSeats.Tourney == tourneyId && next > newSeats.At;
        newSeats = (tourneyId, next);
        if (!isNew) return;
        UIToast.I?.Show(Texts.Get("TOURNEY_NEW_SEATS", me.MyRank, me.TotalRank));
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
