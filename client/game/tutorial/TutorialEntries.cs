namespace Vostrel.Game;

static class TutorialEntries
{
    /// <summary>The steps in the lobby, as they run.</summary>
    [GalleryEntry("tutorial", "clothes", "name", "character", "hello", "tables", "lessons", "shop")]
    static void Show(SceneObject stage, string state)
    {
        SampleServer.SignIn();
        TutorialLesson.Match.IsClaimed = false;
        Templates.Instantiate("Lobby", stage).Get<LobbyCharacterAutoAnim>()!.Enabled = false;
        SampleApp.OpenUI(stage);
        var tutorial = TutorialController.CreateInstance(true);
        tutorial.Container.SetActive(true);
        var step = tutorial.Host.GetAllInChildren<TutorialStepBase>(true).First(step => step.StepName == state switch
        {
            "clothes" => TutorialStepNames.Tutorial_SetClothes,
            "name" => TutorialStepNames.Tutorial_UpdateDisplayName,
            "character" => TutorialStepNames.Tutorial_PresentCharacter,
            "hello" => TutorialStepNames.Tutorial_HelloFromVostrel,
            "tables" => TutorialStepNames.Tutorial_ButtonLocation,
            "lessons" => TutorialStepNames.Tutorial_OpenDirection,
            _ => TutorialStepNames.Tutorial_LobbyToShop,
        });
        tutorial.StartRoutine(step.RunStep());
    }

    /// <summary>One lesson is paid, one can be, two are to come.</summary>
    [GalleryEntry("tutorial-list")]
    static void ShowList(SceneObject stage)
    {
        SampleServer.SignIn();
        TutorialLesson.Egg.IsClaimed = TutorialLesson.Match.IsClaimed = TutorialLesson.Match.IsFinished = TutorialLesson.Link.IsClaimed = false;
        Templates.Instantiate("Lobby", stage).Get<LobbyCharacterAutoAnim>()!.Enabled = false;
        SampleApp.OpenUI(stage).Show<TutorialDirectionController>();
    }
}
