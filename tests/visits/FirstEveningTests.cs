/*
 * Takes a newcomer through the tutorial, from clothes and a name to the shop, the egg and the
 * linked account, with closed windows, refused gifts and lost connections on the way. KnowsTheWay
 * is false, and the tests meet the first lesson right after EnterAsGuest. Go presses the button of
 * a lesson when its direction lies on top and no collecting effect plays. AwaitStep waits for a
 * step by name, and CloseAt uses it on both sides of a new launch.
 */
namespace Tolvix.Tests;

/// <summary>What the tutorial does with somebody who is here for the first time.</summary>
public sealed class FirstEveningTests : ProgramTest
{
    /// <summary>
    /// Ids of skins. The first is chosen at the start and worn, the second must be worn after the
    /// shop, and the third must be in the inventory by then.
    /// </summary>
    const int JadeTee = 1040001, HeartGlasses = 1110030, ConicalHat = 1010000;

    protected override bool KnowsTheWay => false;

    [Fact]
    public void A_newcomer_dresses_gets_a_name_shops_breaks_an_egg_and_is_paid_for_it()
    {
        Launch();
        EnterAsGuest();
        Choose<UICellInventoryItemData>(static cell => cell.config.Id == JadeTee);
        Do("Finish");
        // The name field shows that the clothes are done with. The equipped skins are read only
        // when the program no longer waits for anything.
        Live(() => Sees("@[Input] Display Name") && !UIManager.I!.IsUIWaitingActive());
        Assert.Contains(JadeTee, InventoryData.I.GetUserEquipedSkins(false));

        // The window is closed, and the evening goes on where it was.
        Live(static () => AccountData.I.Me!.metadata.skinIds.Contains(JadeTee));
        // The account must list the new skin before the program ends, for the next launch has to
        // go on with the name and not with the clothes.
        EndProgram();
        Launch();
        ReturnToLobby();
        Write("@[Input] Display Name", "Ốc Sên");
        Do("Finish");
        Do("Finish");
        Assert.Equal("Ốc Sên", AccountData.I.DisplayName);
        Do("Pointer");

        Go("Shop");
        Do("Pointer");
        Do("Pointer");
        Do("Pointer");
        // The basket must lie on top before its price is pressed.
        Live(static () => UIManager.I!.GetTopController() is ConfirmPurchasedItemController);
        Do("@[Button] Price");
        Do("@[Button] Accept");
        Go("Shop");
        Live(static () => InventoryData.I.TryGetInventorySkin(ConicalHat, out _) && !VFXCollectAnyItems.I!.IsPlaying);
        Assert.Contains(HeartGlasses, InventoryData.I.GetUserEquipedSkins(false));

        Go("Egg");
        Do("Pointer");
        // Who goes back to the lobby is let go, and may begin again.
        UIManager.I!.HideAll();
        UIManager.I.Show<MailController>();
        Do("@[Button] Close");
        // The lessons are begun again only when the running tutorial has stopped.
        Live(static () => !TutorialController.IsProcessing);
        Do("@[Button] Lessons");
        Go("Egg");
        Do("Pointer");
        Do("Pointer");
        Do("Pointer");
        Do("@[Button] Claim");
        // Counted after the egg is claimed, so that the hammer it took doesn't blur the pay: with
        // 0 left, 3 must be there afterwards.
        var hammers = EggData.I.GetHammers();
        Go("Egg");
        Live(() => EggData.I.GetHammers() == hammers + 3);
    }

    [Fact]
    public void Clothes_that_could_not_be_given_are_offered_again_after_a_lost_lobby_and_a_linked_account_is_paid()
    {
        Launch();
        EnterAsGuest();
        Server.Tests.Faults.Refuse("api/game/tutorial/claim-starter", ApiCode.ServerError, 2);
        Do("Finish");
        // The name is asked for although the clothes were refused, so a failed gift doesn't hold
        // up the tutorial.
        Live(() => Sees("@[Input] Display Name"));
        // Refusals that are left over are cleared before the restart. The second offer can then
        // succeed, which IsSetClothes shows below.
        Server.Tests.Faults.Clear();
        GlobalApp.Resolve<IConnectionScreens>().Restart(silent: true);
        Live(() => !TutorialController.IsProcessing && CanClick("Touch"));

        ReturnToLobby();
        Do("Finish");
        // The name may stay as it is.
        Do("@[Button] Submit");
        Do("Finish");
        Assert.True(RemoteData.I is { IsSetClothes: true, IsChangedName: true });

        Do("Finish");
        Do("Pointer");
        Go("Link");
        Do("Pointer");
        Do("@[Button] Google");
        Write("NewName", "Minh");
        Live(static () => AccountData.I.IsHardLinked());
        Rest();
        Do("@[Button] Close");
        // Read before the lesson's button is pressed, so that the wait sees the gain of exactly
        // 20.
        var vora = (long)AccountData.I.Vora;
        Go("Link");
        Live(() => AccountData.I.Vora == vora + 20);
    }

    [Fact]
    public void Whoever_leaves_in_the_middle_comes_back_to_the_right_step()
    {
        Launch();
        EnterAsGuest();
        // The same name twice means that the step itself begins again. Where the names differ, the
        // next launch goes on elsewhere: closing at PresentCharacter leads to HelloFromVostrel.
        CloseAt(TutorialStepNames.Tutorial_SetClothes, TutorialStepNames.Tutorial_SetClothes);
        Do("Finish");
        CloseAt(TutorialStepNames.Tutorial_UpdateDisplayName, TutorialStepNames.Tutorial_UpdateDisplayName);
        Write("@[Input] Display Name", "Ốc Sên");
        // A character is presented once. The introduction is short, and begins again.
        CloseAt(TutorialStepNames.Tutorial_PresentCharacter, TutorialStepNames.Tutorial_HelloFromVostrel);
        Do("Finish");
        CloseAt(TutorialStepNames.Tutorial_ButtonLocation, TutorialStepNames.Tutorial_HelloFromVostrel);
        // The name was written before the last two closings and must have outlived both.
        Assert.Equal("Ốc Sên", AccountData.I.DisplayName);

        // A connection that comes back disturbs nobody.
        var player = AccountData.I.UserId;
        Run(() => Server.Tests.DropLobby(player));
        Live(static () => Reconnector.I!.IsReconnecting);
        Live(static () => !Reconnector.I!.IsReconnecting);
        Do("Finish");
        Do("Finish");
        Do("Pointer");
        Go("Shop");
        Do("Pointer");
        AwaitStep(TutorialStepNames.Tutorial_DirectionShop);

        // One that doesn't ends the lesson, which can be taken again.
        GlobalApp.Resolve<IConnectionScreens>().Restart(silent: false);
        // The old lobby must be gone first, or ReturnToLobby could take it for the new one.
        Live(static () => !LobbyController.I.Exists());
        ReturnToLobby();
        Live(static () => !TutorialController.IsProcessing);
        Do("@[Button] Lessons");
        Go("Shop");
        AwaitStep(TutorialStepNames.Tutorial_LobbyToShop);

        // So does a closed basket.
        Do("Pointer");
        Do("Pointer");
        Do("Pointer");
        Live(static () => UIManager.I!.GetTopController() is ConfirmPurchasedItemController);
        Do("@[Button] Close");
        Live(static () => !TutorialController.IsProcessing, 5);
    }

    /// <summary>Closes the window at a step, and sees which one comes the next time.</summary>
    void CloseAt(string step, string next)
    {
        // The step must be on the screen before the program ends, otherwise an earlier one would
        // be tested.
        AwaitStep(step);
        EndProgram();
        Launch();
        ReturnToLobby();
        AwaitStep(next);
    }

    /// <summary>
    /// A step counts only if it is active in the tree, not if it merely exists. While there is no
    /// controller the expression is null, and the comparison with true turns that into a no, so the
    /// wait goes on.
    /// </summary>
    void AwaitStep(string name) => Live(() => TutorialController.I?.Host.GetAllInChildren<TutorialStepBase>().Any(step => step.StepName == name && step.Host.ActiveInTree) == true);

    /// <summary>Presses the button of a lesson.</summary>
    void Go(string lesson) => Press(() => UIManager.I!.GetTopController() is TutorialDirectionController && !VFXCollectAnyItems.I!.IsPlaying ? See(lesson).Get<Direction>()?.Btn.Host : null);
}
