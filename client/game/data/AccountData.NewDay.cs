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
        DateTime? known = null;
        while (true)
        {
            yield return Wait.Seconds(10);
            if (!IsValid || TrustedTime.GMT7.Date == known) continue;
            known = TrustedTime.GMT7.Date;
            AccountCounters.Reset();
            PublicProfileCache.Clear();
            GlobalCoroutine.I.StartCoroutine(TellNewDate());
        }
    }

    IEnumerator TellNewDate()
    {
        yield return Manager.RaiseEvent(DataEvent.NewDate);
        // These are at hand in many places, which don't load them first.
        yield return AdsData.I.Load();
        yield return VIPData.I.Load();
        if (IsValid) Api.RedDotsRequest(new());
    }
}
