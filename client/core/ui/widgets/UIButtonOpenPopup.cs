namespace Tolvix.Core;

/// <summary>On a button: opens a screen, unless the user may not or need not go there.</summary>
public sealed class UIButtonOpenPopup : Component
{
    const string NoToast = "empty";

    public string ControllerName { get; set; } = "";

    /// <summary>Opens instead in a window that is nearly as high as wide.</summary>
    public string IpadControllerName { get; set; } = "";

    public string ContextData { get; set; } = "";

    /// <summary>Goes before <see cref="ContextData"/> unless it is empty.</summary>
    public AnyDictionary ContextDict { get; set; } = [];

    public UIMode Mode { get; set; }

    /// <summary>For what active VIPs have anyway.</summary>
    public bool DisableWhenVIP { get; set; }

    /// <summary>Only says that there is nothing to see yet.</summary>
    public bool UnderDevelopment { get; set; }

    /// <summary>What it says; "empty" for nothing.</summary>
    public string UnderDevelopmentKey { get; set; } = "";

    /// <summary>Closes before the other one opens.</summary>
    public UIController? CloseParentController { get; set; }

    /// <inheritdoc cref="CloseParentController"/>
    public string CloseParentControllerName { get; set; } = "";

    public bool EnableBan { get; set; }

    public string UserBanKey { get; set; } = "";

    public void OnClickOpen()
    {
        if (UnderDevelopment)
        {
            if (UnderDevelopmentKey != NoToast) UIToast.I?.Show_LOC(UnderDevelopmentKey.Length > 0 ? UnderDevelopmentKey : LangCode.code_feature_under_development);
            return;
        }
        if (DisableWhenVIP && GlobalApp.Resolve<IUserRights>().HasActiveVip) return;
        if (EnableBan && GlobalApp.Resolve<IUserRights>().IsBanned(UserBanKey, true)) return;
        if (UIManager.I is not { } screens) return;
        if (CloseParentController.Exists()) screens.Hide(CloseParentController);
        else if (CloseParentControllerName.Length > 0) screens.Hide(CloseParentControllerName);
        var name = IpadControllerName.Length > 0 && Utils.IsIPad() ? IpadControllerName : ControllerName;
        screens.Show(name, Mode, ContextDict.Count > 0 ? ContextDict : ContextData);
    }

    protected override void OnCreated() => Get<Button>()?.Clicked += OnClickOpen;
}
