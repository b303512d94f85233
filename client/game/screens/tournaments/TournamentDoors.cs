using System.Collections;

namespace Tolvix.Game;

/// <summary>
/// Tells whoever has registered for a tournament that its doors are open, and leads there. At a table it is said in passing, and asked
/// afterwards.
/// </summary>
public sealed class TournamentDoors
{
    const double Step = 0.5;

    Routine? watch;

    static ITime TrustedTime => GlobalApp.Resolve<ITime>();

    /// <summary>To be called when somebody has signed in.</summary>
    public void Initialize()
    {
        // Who has registered yesterday evening, or elsewhere, need not open the page to be told.
        TourneyData.I.Load();
        watch ??= GlobalCoroutine.I.StartCoroutine(Watch());
    }

    IEnumerator Watch()
    {
        while (true)
        {
            yield return Wait.Until(() => TourneyData.I.FindOpen() != null);
            yield return Invite(TourneyData.I.FindOpen()!);
        }
    }

    IEnumerator Invite(Tourney tourney)
    {
        UINotificationData? notice = null;
        var isSaid = false;
        while (TourneyData.I.FindOpen()?.Id == tourney.Id)
        {
            if (Utils.IsInGame())
            {
                notice?.IsWithdrawn = true;
                notice = null;
                if (!isSaid) UIToast.I?.Show(Say("TOURNEY_DOORS_OPEN", tourney));
                isSaid = true;
            }
            else if (UIManager.I?.GetTopController() is TournamentDetailsController { DataContext: Tourney shown } && shown.Id == tourney.Id) TourneyData.I.KnownOpen = tourney.Id;
            else if (notice == null) UINotification.I?.Show(notice = Ask(tourney));
            yield return Wait.RealSeconds(Step);
        }
        notice?.IsWithdrawn = true;
    }

    UINotificationData Ask(Tourney tourney) => new()
    {
        Message = Say("TOURNEY_DOORS_QUESTION", tourney),
        Timeout = (tourney.Time_AcceptLastCheckInAt - TrustedTime.Timestamp) * 0.001f,
        OnOk = () =>
        {
            TourneyData.I.KnownOpen = tourney.Id;
            UIManager.I?.Hide<TournamentDetailsController>();
            UIManager.I?.Show<TournamentDetailsController>(UIMode.FullScreen, TourneyData.I.FindById(tourney.Id) ?? tourney);
        },
        OnCancel = _ => TourneyData.I.KnownOpen = tourney.Id,
    };

    static string Say(string key, Tourney tourney)
    {
        var texts = LocalizationManager.I!;
        return texts.Get(key, texts.Get($"TOURNEY_NAME_{tourney.Type}"));
    }
}
