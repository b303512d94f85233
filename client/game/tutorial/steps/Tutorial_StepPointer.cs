using System.Collections;

namespace Tolvix.Game;

/// <summary>
/// A hand over a button of another screen. Whoever presses there presses that button. The step shows itself when the
/// button can be pressed, and gives up when there is none for long.
/// </summary>
public class Tutorial_StepPointer : Tutorial_StepBanner
{
    const double LongestSearch = 15;

    /// <summary>The screen that the button belongs to may still be coming in.</summary>
    const double TimeToSettle = 0.35;

    double searchingSince, foundSince;

    [UIOutlet("Pointer")] public Button ButtonPointer { get; set; } = null!;

    protected override void OnStarted()
    {
        base.OnStarted();
        ButtonPointer.Clicked += OnClickImitateButton;
    }

    protected override void DoResetStep()
    {
        searchingSince = World.Current.Time.Real;
        foundSince = double.PositiveInfinity;
        base.DoResetStep();
    }

    protected override IEnumerator DoRun()
    {
        while (!Guide.Host.ActiveSelf && !IsAbandoned) yield return null;
        if (IsAbandoned) yield break;
        World.Current.Keyboard.Focus(ButtonPointer);
        yield return base.DoRun();
    }

    protected virtual SceneObject? FindTarget() => TutorialButton.GetTutorialButton(ImitatedButtonName)?.ReferenceTransform;

    protected override void SyncPositionForMultipleScreens()
    {
        var now = World.Current.Time.Real;
        var target = FindTarget();
        var isReady = target is { ActiveInTree: true } && UIManager.I is { } screens && !screens.IsUIWaitingActive();
        if (isReady) searchingSince = now;
        foundSince = isReady ? Math.Min(foundSince, now) : double.PositiveInfinity;
        var isShown = now - foundSince >= TimeToSettle;
        Guide.Host.SetActive(isShown);
        if (isShown) Guide.PointAt(target);
        if (now - searchingSince < LongestSearch) return;
        IsAbandoned = IsFinished = true;
    }

    protected virtual void OnClickImitateButton()
    {
        TutorialButton.SimulateClick(ImitatedButtonName);
        IsFinished = IsFinishedSuccessfully = true;
    }
}

/// <summary>Points at the outfit that the shop's lesson is about.</summary>
public sealed class Tutorial_StepPointer_Shop_ChoseSkin : Tutorial_StepPointer
{
    protected override SceneObject? FindTarget() => ShopSkinPanel.I is { } shop && shop.Exists() ? shop.TutorialSkinItem : null;

    protected override void OnClickImitateButton()
    {
        if (ShopSkinPanel.I is { } shop && shop.Exists()) shop.ImitateSelectSkin();
        IsFinished = IsFinishedSuccessfully = true;
    }
}
