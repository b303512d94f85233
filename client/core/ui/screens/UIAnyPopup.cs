namespace Tolvix.Core;

/// <summary>A small panel that buttons open and close beside the screens. The back key closes it first.</summary>
public sealed class UIAnyPopup : UIResolver
{
    static UIAnyPopup? open;

    UIAnyPopupContainer? anyPopup;

    /// <summary>The open one.</summary>
    public static UIAnyPopup? I => open.Exists() ? open : null;

    public SceneObject? Container { get; set; }

    public List<Button> OpenButtons { get; set; } = [];

    public List<Button> CloseButtons { get; set; } = [];

    public void Show()
    {
        open = this;
        if (!Container.Exists()) return;
        if (!anyPopup.Exists()) anyPopup = Container.GetInChildren<UIAnyPopupContainer>(true);
        if (anyPopup.Exists()) anyPopup.OnClickClose = Hide;
        Container.SetActive(true);
    }

    public void Hide()
    {
        if (open == this) open = null;
        if (Container.Exists()) Container.SetActive(false);
    }

    protected override void OnStarted()
    {
        foreach (var button in OpenButtons) button.Clicked += Show;
        foreach (var button in CloseButtons) button.Clicked += Hide;
    }

    protected override void OnDeactivated() => Hide();
}

/// <summary>On the panel of a free popup that brings its own close buttons.</summary>
public sealed class UIAnyPopupContainer : UIResolver
{
    public List<Button> CloseButtons { get; set; } = [];

    public Action? OnClickClose { get; set; }

    protected override void OnStarted()
    {
        foreach (var button in CloseButtons) button.Clicked += () => OnClickClose?.Invoke();
    }
}
