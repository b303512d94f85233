using System.Collections;

namespace Tolvix.Game;

public sealed partial class AccountData
{
    Routine? newDayRoutine;

    /// <summary>From now on tells everybody when the service's day turns, at midnight UTC+7. The first look counts as a new day.</summary>
    public void StartNewDateChecking()
    {
        if (newDayRoutine is { IsRunning: true } || Config.ConfigConstants.GetInt(ConstantEnums.EnableMarkAllDirtyWhenDateChange) != 1) return;
        newDayRoutine = GlobalCoroutine.I.StartCoroutine(WatchDate());
    }

    IEnumerator WatchDate()
    {
        var (known, isFirst) = (TrustedTime.GMT7.Date, true);
        while (true)
        {
            yield return Wait.RealSeconds(10);
            var hasTurned = TrustedTime.GMT7.Date != known;
            if (!IsValid || !hasTurned && !isFirst) continue;
            (known, isFirst) = (TrustedTime.GMT7.Date, false);
            AccountCounters.Reset();
            PublicProfileCache.Clear();
            GlobalCoroutine.I.StartCoroutine(TellNewDate(hasTurned));
        }
    }

    /// <param name="hasTurned">While somebody looked on.</param>
    IEnumerator TellNewDate(bool hasTurned)
    {
        yield return Manager.RaiseEvent(DataEvent.NewDate);
        // These are at hand in many places, which don't load them first.
        yield return AdsData.I.Load();
        yield return BattlePassData.I.Load();
        yield return VIPData.I.Load();
        if (IsValid) Api.RedDotsRequest(new());
        // What lies below a table is shown anew when that is left.
        if (hasTurned && !Utils.IsInGame() && UIManager.I is { } screens && !screens.IsTutorialProcessing()) yield return screens.ShowAnew();
    }
}
