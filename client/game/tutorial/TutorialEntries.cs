/*
 * Puts the tutorial on a gallery stage: one entry runs a single step over the screen it belongs
 * to, the other opens the list of lessons in a mix of states. Both sign in to the sample server,
 * set lesson flags, still the lobby character and open the UI, in that order. The step entry goes
 * on to create the tutorial, open a screen if the state names one, and run the step as a routine.
 */
namespace Tolvix.Game;

static class TutorialEntries
{
    /// <summary>Steps as they run, on the screens that they lead to.</summary>
    [GalleryEntry("tutorial", "clothes", "name", "character", "hello", "tables", "lessons", "shop", "try", "buy", "egg", "match")]
    static void Show(SceneObject stage, string state)
    {
        SampleServer.SignIn();
        TutorialLesson.Match.IsClaimed = false;
        Templates.Instantiate("Lobby", stage).Get<LobbyCharacterAutoAnim>()!.Enabled = false;
        var screens = SampleApp.OpenUI(stage);
        var tutorial = TutorialController.CreateInstance(true);
        tutorial.Container.SetActive(true);
        // "shop" has no arm of its own and takes the default one, as any unlisted state would. A
        // null screen leaves the lobby in view.
        var (name, screen) = state switch
        {
            "clothes" => (TutorialStepNames.Tutorial_SetClothes, null),
            "name" => (TutorialStepNames.Tutorial_UpdateDisplayName, null),
            "character" => (TutorialStepNames.Tutorial_PresentCharacter, null),
            "hello" => (TutorialStepNames.Tutorial_HelloFromVostrel, null),
            "tables" => (TutorialStepNames.Tutorial_ButtonLocation, null),
            "lessons" => (TutorialStepNames.Tutorial_OpenDirection, null),
            "try" => (TutorialStepNames.Tutorial_DirectionShop, nameof(ShopController)),
            "buy" => (TutorialStepNames.Tutorial_ShopClothes, nameof(ShopController)),
            "egg" => ("ChooseEgg", nameof(EggController)),
            "match" => ("Play", nameof(ManualMatchMakingController)),
            _ => (TutorialStepNames.Tutorial_LobbyToShop, null),
        };
        if (screen != null) screens.Show(screen);
        // First throws when no step bears the name. The routine runs on the tutorial controller,
        // because RunStep switches the step's own host on and off.
        tutorial.StartRoutine(tutorial.Host.GetAllInChildren<TutorialStepBase>(true).First(step => step.StepName == name).RunStep());
        // The panel is looked up only when the half second is over; if there is none by then,
        // nothing is selected.
        if (state == "buy") tutorial.WaitFor(0.5f, () => ShopSkinPanel.I?.ImitateSelectSkin());
    }

    /// <summary>One lesson is paid, one can be, two are to come.</summary>
    [GalleryEntry("tutorial-list")]
    static void ShowList(SceneObject stage)
    {
        SampleServer.SignIn();
        // A finished lesson with IsClaimed cleared gets the claim button. Match loses IsFinished
        // too, so its row shows as still to do.
        TutorialLesson.Egg.IsClaimed = TutorialLesson.Match.IsClaimed = TutorialLesson.Match.IsFinished = TutorialLesson.Link.IsClaimed = false;
        Templates.Instantiate("Lobby", stage).Get<LobbyCharacterAutoAnim>()!.Enabled = false;
        SampleApp.OpenUI(stage).Show<TutorialDirectionController>();
    }
}
