using System.Collections;

namespace Tolvix.Game;

/// <summary>
/// Leads new players through their first evening. Some of it must be done, and begins by itself in the lobby; the lessons
/// are taken from the <see cref="TutorialDirectionController"/>. One plays at a time, above the screens, and each ends by
/// itself: with its last step, when the player leaves the lobby for good, or, for a lesson, by going back to the lobby.
/// </summary>
public sealed class TutorialController : UIResolver
{
    const float DelayOfIntroduction = 2;
    const float TimeToEnjoy = 1.5f;
    const double LongestFarewell = 60;
    const string LessonKey = "MATCH_FROM_TUTORIAL";

    Dictionary<string, List<TutorialStepBase>>? stepsByGroup;
    Routine? running;

    public static TutorialController? I { get => field.Exists() ? field : null; private set; }

    /// <summary>The present match is the one that a lesson began. Whoever starts the program again in the middle is still in the lesson.</summary>
    public static bool MatchFromTutorial
    {
        get => Preferences.GetString(LessonKey) is { Length: > 0 } pupil && pupil == AccountData.I.UserId;
        set => Preferences.SetString(LessonKey, value ? AccountData.I.UserId : "");
    }

    /// <summary>Whether a tutorial is on the screen. Screens then make it easy.</summary>
    public static bool IsProcessing => I is { Container.ActiveSelf: true };

    [UIOutlet("Overlay")] public SceneObject Container { get; set; } = null!;

    static ConfigConstants Constants => GlobalApp.Resolve<IConfigAll>().ConfigConstants;

    /// <summary>Without the player's preferences nobody knows what was done already.</summary>
    static bool IsKnown => AccountData.I is { IsValid: true } && RemoteData.I is { State: DataState.Loaded };

    public static TutorialController CreateInstance(bool force)
    {
        if (I is { } present)
        {
            if (!force) return present;
            present.running?.Stop();
            present.Host.Destroy();
        }
        var screens = UIManager.I!;
        screens.IsTutorialProcessing = static () => IsProcessing;
        return I = Templates.Instantiate(nameof(TutorialController), screens.TutorialContainer).Get<TutorialController>()!;
    }

    public static bool HasPendingTutorial() =>
        IsKnown && (HasPendingMustToDoneTutorial(false) || TutorialLesson.All.Any(static lesson => !lesson.IsFinished || !lesson.IsClaimed));

    /// <summary>Whether the player, if not older than the tutorial, still has to choose clothes or a name that costs nothing.</summary>
    public static bool HasPendingMustToDoneTutorial(bool includeIntroduction)
    {
        if (!IsKnown) return false;
        var data = RemoteData.I;
        if (includeIntroduction && !data.IsFinishedIntroduction) return true;
        if (!TryParse(Constants.GetString(ConstantEnums.Tutorial_FeatureReleaseDate), out var release) || !TryParse(AccountData.I.Me!.createTime, out var created))
        {
            Log.Warn("Nobody can tell whether the account is older than the tutorial.");
            return false;
        }
        return created >= release && (!data.IsSetClothes || !data.IsChangedName && IsRenamingFree());
    }

    /// <summary>Begins what must be done, if anything is left of it.</summary>
    public static bool ShowMustToDoneTutorial()
    {
        if (IsProcessing) return false;
        if (HasPendingMustToDoneTutorial(false)) return CreateInstance(true).Play(TutorialGroupNames.SETUP, 0);
        return IsKnown && !RemoteData.I.IsFinishedIntroduction && CreateInstance(true).Play(TutorialGroupNames.INTRODUCTION, DelayOfIntroduction);
    }

    /// <summary>Whether the player can take the lesson now. One that turns out to be unnecessary counts as finished.</summary>
    public static bool HasPendingOptionalTutorialToDone(string group)
    {
        if (!IsKnown || TutorialLesson.Find(group) is not { IsFinished: false } lesson) return false;
        lesson.IsFinished = group switch
        {
            TutorialGroupNames.SHOP => Owns(ConstantEnums.Tutorial_ShopSkinId),
            TutorialGroupNames.EGG => Owns(ConstantEnums.Tutorial_EggSkinId),
            TutorialGroupNames.VOSTREL => AccountData.I.Me!.providers?.Any(static provider => provider != LoginProviderType.Device) == true,
            _ => false,
        };
        return !lesson.IsFinished && group switch
        {
            TutorialGroupNames.SHOP => AccountData.I.Vora > 0,
            TutorialGroupNames.EGG => EggData.I.GetEggs() >= 1 && EggData.I.GetHammers() > 0,
            TutorialGroupNames.NORMAL => CanPayFirstMatch(),
            _ => true,
        };
    }

    public static bool ShowOptionalTutorial(string groupName) =>
        !IsProcessing && HasPendingOptionalTutorialToDone(groupName) && CreateInstance(true).Play(groupName, 0);

    /// <summary>False when there is nothing to play.</summary>
    public bool Play(string group, float delay)
    {
        stepsByGroup ??= Host.GetAllInChildren<TutorialStepBase>(true).GroupBy(static step => step.StepGroup).ToDictionary(static steps => steps.Key, static steps => steps.ToList());
        if (running is { IsRunning: true } || !stepsByGroup.TryGetValue(group, out var steps)) return false;
        if (group is TutorialGroupNames.SETUP or TutorialGroupNames.INTRODUCTION) return Start(SetUp(steps, delay));
        return HasPendingOptionalTutorialToDone(group) && Start(Teach(TutorialLesson.Find(group)!, steps));
    }

    /// <summary>Whoever signs out or loses the server ends in another scene, and friends may call to a table.</summary>
    protected override void OnUpdate()
    {
        if (running is { IsRunning: true } && (!LobbyController.I.Exists() || !AccountData.I.IsValid || Utils.IsInGame())) running.Stop();
    }

    protected override void OnDestroyed() => running?.Stop();

    static bool TryParse(string? text, out DateTime time) =>
        DateTime.TryParse(text, System.Globalization.CultureInfo.InvariantCulture, System.Globalization.DateTimeStyles.AssumeUniversal | System.Globalization.DateTimeStyles.AdjustToUniversal, out time);

    static bool IsRenamingFree() => AccountData.I.Me!.metadata.updateDisplayNameCurrencyPrice < 1;

    static bool Owns(ConstantEnums skin) => InventoryData.I.TryGetInventorySkin(Constants.GetInt(skin), out _);

    static bool CanPayFirstMatch()
    {
        var ranges = Constants.GetString(ConstantEnums.MANUAL_MAKING_GOLD_0);
        if (long.TryParse(ranges?.Split(';')[0].Split('-')[0], out var lowestBet))
            return Constants.CheckGoldJoinMatch(GameMode.CardCount, AccountData.I.Gold, lowestBet, out _);
        Log.Error($"No stakes can be read from \"{ranges}\".");
        return false;
    }

    /// <summary>At once, as many a first evening ends with the window's close.</summary>
    static void Remember(Action<RemoteData> change)
    {
        change(RemoteData.I);
        GlobalCoroutine.I.StartCoroutine(RemoteData.I.SaveToRemote());
    }

    bool Start(IEnumerator tutorial)
    {
        Container.SetActive(true);
        running = GlobalCoroutine.I.StartCoroutine(Run(tutorial));
        return true;
    }

    IEnumerator Run(IEnumerator tutorial)
    {
        try
        {
            yield return tutorial;
        }
        finally
        {
            if (AutoPopupManager.I is { } popups) popups.IsTutorialProcessing = false;
            if (this.Exists()) Container.SetActive(false);
        }
    }

    IEnumerator SetUp(List<TutorialStepBase> steps, float delay)
    {
        if (delay > 0) yield return Wait.Seconds(delay);
        if (!RemoteData.I.IsSetClothes && Find(TutorialStepNames.Tutorial_SetClothes) is { } clothes)
        {
            yield return clothes.RunStep();
            // What was not given is offered again another time.
            if (clothes.IsFinishedSuccessfully) Remember(static data => data.IsSetClothes = true);
        }
        if (!RemoteData.I.IsChangedName && IsRenamingFree() && Find(TutorialStepNames.Tutorial_UpdateDisplayName) is { } name)
        {
            yield return name.RunStep();
            Remember(static data => data.IsChangedName = true);
        }
        if (RemoteData.I is { IsChangedName: true, IsSetClothes: true } && Find(TutorialStepNames.Tutorial_PresentCharacter) is { } character) yield return character.RunStep();
        if (RemoteData.I.IsFinishedIntroduction) yield break;
        foreach (var step in stepsByGroup!.GetValueOrDefault(TutorialGroupNames.INTRODUCTION) ?? []) yield return step.RunStep();
        Remember(static data => data.IsFinishedIntroduction = true);

        TutorialStepBase? Find(string stepName) => steps.Find(step => step.StepName == stepName);
    }

    IEnumerator Teach(TutorialLesson lesson, List<TutorialStepBase> steps)
    {
        var hasLeftLobby = false;
        void FollowScreens(UIController? top)
        {
            if (top == null && hasLeftLobby) running?.Stop();
            hasLeftLobby |= top is not (null or UIAlert);
        }

        UIManager.OnUIStackChanged += FollowScreens;
        try
        {
            foreach (var step in steps)
            {
                yield return step.RunStep();
                if (step.IsAbandoned) yield break;
            }
        }
        finally
        {
            UIManager.OnUIStackChanged -= FollowScreens;
        }
        // Only an account that is linked shows that the player has done that.
        if (lesson == TutorialLesson.Link) HasPendingOptionalTutorialToDone(lesson.Group);
        else Remember(_ => lesson.IsFinished = true);
        if (lesson != TutorialLesson.Shop && lesson != TutorialLesson.Egg) yield break;
        yield return Wait.Seconds(TimeToEnjoy);
        var latest = World.Current.Time.Real + LongestFarewell;
        yield return Wait.Until(() => !IsAsked() || World.Current.Time.Real > latest);
        TutorialDirectionController.ReturnTo();
    }

    /// <summary>Something that the lesson led to is still going on, such as the question whether to wear what was bought.</summary>
    static bool IsAsked() => UIManager.I is { } screens && (screens.IsUIWaitingActive() || screens.GetTopController() is { Mode: UIMode.Overlay } || VFXCollectAnyItems.I is { IsPlaying: true });
}
