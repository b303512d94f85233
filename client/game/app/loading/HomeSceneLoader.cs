using System.Collections;

namespace Tolvix.Game;

/// <summary>Opens the lobby.</summary>
public sealed class HomeSceneLoader(float prevTime, bool saveLoadingTime) : Loader(prevTime, saveLoadingTime)
{
    /// <summary>The Xi Dach table that the player still sits at. The lobby goes back to it.</summary>
    public static string? LastXDMatch { get; set; }

    /// <inheritdoc cref="LastXDMatch"/>
    public static ITLMN2TableInfo? LastTLN2Match { get; set; }

    public override string LName => nameof(HomeSceneLoader);

    protected override void RegisterSteps()
    {
        AddStep(new SimpleLoadingStep("Load Auto Popup", "LOADING_HINT_INIT_AUTO_POPUP", 2, PrepareAutoPopups));
        AddStep(new SimpleLoadingStep("Check for resuming match", "Check for resuming match...", 1, FindLeftMatches));
        AddStep(new SimpleLoadingStep("Check for block match punishment", "Check for block match punishment...", 1, PunishAbandonedMatch));
        AddStep(new SimpleLoadingStep("Check for tutorial requirement", "LOADING_HINT_INIT_AUTO_POPUP", 1, HoldPopupsForTutorial));
        AddStep(new SceneLoadingStep(GameScenes.HomeScene, 1, 0.3f));
    }

    static IEnumerator PrepareAutoPopups(AsyncAction done)
    {
        AutoPopupManager.Initialize();
        done.Invoke(true);
        yield break;
    }

    /// <summary>What an earlier player left does not count.</summary>
    static IEnumerator FindLeftMatches(AsyncAction done)
    {
        (LastXDMatch, LastTLN2Match) = (null, null);
        var xiDach = GlobalApp.Resolve<IXDGameServer>();
        yield return Find(xiDach, XDData.I!.GetUnFinishedGame, static match => LastXDMatch = match);
        yield return Find(GlobalApp.Resolve<ITLMN2Server>(), TLMN2Data.I.GetUnFinishedGame, static match => LastTLN2Match = match);
        // Whoever chooses a table finds the stakes at hand.
        if (xiDach.IsValid) XDData.I.GetManualMatchMakingBets();
        done.Invoke(true);
    }

    /// <summary>The connection may have been lost since the sign-in, or be lost now, and a seat that nobody asks for plays on without its player.</summary>
    static IEnumerator Find<T>(IReconnectableSocket server, Func<AsyncAction<T>> ask, Action<T?> take)
    {
        for (var attempts = 2; attempts > 0; attempts--)
        {
            if (!server.IsValid) yield return server.Open();
            if (!server.IsValid) yield break;
            var match = ask();
            yield return match;
            take(match.Result);
            if (server.IsValid) yield break;
        }
    }

    /// <summary>
    /// The program ended in a match that must not be left. The block grows by a step and counts from the match's start, so
    /// whoever comes back late enough is free again. Whoever comes back to the match itself hasn't left it.
    /// </summary>
    static IEnumerator PunishAbandonedMatch(AsyncAction done)
    {
        var store = GlobalApp.Resolve<ILocalStore>();
        if (store.IsOnBlockableMatch >= 1 && LastTLN2Match == null)
        {
            var start = store.IsOnBlockableMatch;
            var length = GlobalApp.Resolve<IConfigAll>().ConfigConstants.SetBlockMatching();
            store.BlockMatchingFromTime = GlobalApp.Resolve<ITime>().Timestamp - start < length ? start : 0;
            store.IsOnBlockableMatch = 0;
        }
        done.Invoke(true);
        yield break;
    }

    /// <summary>Nothing opens by itself over the tutorial, which begins in the lobby unless a match goes on.</summary>
    static IEnumerator HoldPopupsForTutorial(AsyncAction done)
    {
        AutoPopupManager.I?.IsTutorialProcessing = string.IsNullOrEmpty(LastXDMatch) && LastTLN2Match == null && TutorialController.HasPendingMustToDoneTutorial(true);
        done.Invoke(true);
        yield break;
    }
}
