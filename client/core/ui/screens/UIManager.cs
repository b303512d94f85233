using System.Collections;

namespace Tolvix.Core;

/// <summary>
/// Owns all screens and popups: makes them, opens and closes them by name and keeps those that are open on a stack.
/// From the bottom up the layers are: screens, tutorial, waiting overlay, alerts; what the template puts after the
/// screens (toasts, effects, stand-in dialogs) lies above all of them.
/// </summary>
public sealed partial class UIManager : UIResolver
{
    /// <summary>Above every scene.</summary>
    const int Layer = 100;

    readonly Dictionary<string, UIController> controllerMap = [];
    readonly List<UIController> stack = [];
    int changes;

    /// <summary>After every change, with the topmost screen; null when the last one has closed.</summary>
    public static event Action<UIController?>? OnUIStackChanged;

    public static event Action? OnHideAllControllers;

    public static UIManager? I { get; internal set; }

    /// <summary>Holds the open screens.</summary>
    [UIOutlet("Screens")] public SceneObject Container { get; set; } = null!;

    /// <summary>Holds the lobby's board panels while they lie below the screens.</summary>
    [UIOutlet("Board")] public SceneObject UIBoardContainer { get; set; } = null!;

    [UIOutlet("Tutorial")] public SceneObject TutorialContainer { get; set; } = null!;

    /// <summary>Holds the closed screens.</summary>
    [UIOutlet("Cache")] public SceneObject CacheContainer { get; set; } = null!;

    /// <summary>Above alerts and toasts, for effects that take the whole screen.</summary>
    [UIOutlet("Effects")] public SceneObject EffectContainer { get; set; } = null!;

    /// <summary>Above everything, for the dialogs that stand in for those of other programs.</summary>
    [UIOutlet("Dialogs")] public SceneObject DialogContainer { get; set; } = null!;

    /// <summary>Lies below the topmost screen and keeps the pointer and the keyboard from those behind.</summary>
    [UIOutlet("Raycast")] public SceneObject Raycast { get; set; } = null!;

    [UIOutlet("Shade")] public SceneObject Shade { get; set; } = null!;

    /// <summary>How popups appear.</summary>
    [UIOutlet("Transition")] public UITransitionSetting Transition { get; set; } = null!;

    /// <summary>What was there before, while it goes.</summary>
    [UIOutlet("Afterimage")] public Afterimage Afterimage { get; set; } = null!;

    [UIOutlet("Waiting")] public UIResolver UIWaiting { get; set; } = null!;

    /// <summary>Screens that must be there before the start has loaded anything.</summary>
    public List<string> BuiltInControllers { get; set; } = [];

    /// <summary>Asked before the back key closes a screen; whoever answers true has used it.</summary>
    public event Func<bool>? BackPressed;

    /// <summary>While it says so, the back key is dead and screens appear at once.</summary>
    public Func<bool> IsTutorialProcessing { get; set; } = static () => false;

    public UIController? GetTopController() => stack.Count > 0 ? stack[^1] : null;

    public bool HasFullScreenUIOnStack() => stack.Exists(static screen => screen.Mode == UIMode.FullScreen);

    public UIController? GetOnStack(string controllerName, out int index)
    {
        index = stack.FindIndex(screen => screen.ControllerName == controllerName);
        return index < 0 ? null : stack[index];
    }

    public T? GetOnStack<T>(out int index) where T : UIController => GetOnStack(typeof(T).Name, out index) as T;

    public T? GetOnStack<T>() where T : UIController => GetOnStack<T>(out _);

    /// <summary>Opens the screen of that class. Without a mode it is shown as its template says.</summary>
    public T? Show<T>(UIMode? mode = null, object? dataContext = null) where T : UIController => Show(typeof(T).Name, mode, dataContext) as T;

    /// <summary>An open screen stays as it is. Null for a name that no screen has.</summary>
    public UIController? Show(string controllerName, UIMode? mode = null, object? dataContext = null)
    {
        if (GetOnStack(controllerName, out _) is { } open) return open;
        if (!TryGetAny(controllerName, out var controller)) return null;
        var usual = defaultModes.GetValueOrDefault(controllerName);
        var shownAs = mode ?? usual;
        // A page stays one when it lies above others.
        var isPopup = shownAs == UIMode.Overlay && usual == UIMode.Overlay;
        // A popup darkens what it covers slowly, but there is one shade, which leaves the popup below.
        if (!isPopup || Shade.ActiveInTree) Afterimage.Take();
        // Nothing but another alert covers an alert.
        var place = stack.Count;
        while (controller is not UIAlert && place > 0 && stack[place - 1] is UIAlert) place--;
        stack.Insert(place, controller);
        controller.Host.SetParent(Container, false);
        if (GlobalCoroutine.I.StartCoroutine(controller.Show(shownAs, dataContext)).Exception != null)
        {
            // It can't be seen, and what lies behind would wait for it.
            Hide(controller);
            return null;
        }
        if (isPopup && !IsTutorialProcessing()) Appear(controller);
        Refresh(true);
        return controller;
    }

    /// <summary>Popups grow out of the screen; what fills the window would look like a shrunken copy of itself.</summary>
    void Appear(UIController controller)
    {
        if (!controller.HasUITransition || controller.Get<UITransition>() is not { } transition) return;
        transition.Setting = Transition;
        transition.WaitsForDrawings = true;
        transition.Appear();
    }

    public void Hide<T>() where T : UIController => Hide(typeof(T).Name);

    public void Hide(UIController controller) => Hide(controller.ControllerName);

    public void Hide(string controllerName)
    {
        if (GetOnStack(controllerName, out var index) is not { } controller) return;
        Afterimage.Take();
        stack.RemoveAt(index);
        Park(controller);
        Refresh(true);
    }

    public void HideAll()
    {
        if (stack.Count > 0) Afterimage.Take();
        var closed = stack.ToArray();
        stack.Clear();
        foreach (var controller in closed) Park(controller);
        Refresh(false);
        OnHideAllControllers?.Invoke();
    }

    /// <summary>
    /// A routine that shows the open screens as if something had covered them for a moment, because what they tell is no
    /// longer so. It waits until nobody writes and nothing goes on there.
    /// </summary>
    public IEnumerator ShowAnew()
    {
        yield return Wait.While(() => IsUIWaitingActive() || UIAlertController.IsOpen || World.Current.Keyboard.Focused is TextInput || stack.Exists(static screen => !screen.CanShowAnew));
        foreach (var screen in stack.Where(static screen => screen.Host.ActiveSelf).ToArray())
        {
            GlobalCoroutine.I.StartCoroutine(screen.Hide());
            GlobalCoroutine.I.StartCoroutine(screen.Show(screen.Mode, screen.DataContext));
        }
    }

    protected override void OnCreated()
    {
        if (I.Exists())
        {
            Host.Destroy();
            return;
        }
        I = this;
        if (Host.Parent == null)
        {
            World.Current.Scenes.Persist(Host);
            Host.RootOrder = Layer;
        }
        World.Current.Keyboard.BackPressed += GoBack;
        On.OpenScreen = (name, text) => Show(name, dataContext: text);
        Preload();
    }

    protected override void OnDestroyed()
    {
        World.Current.Keyboard.BackPressed -= GoBack;
        if (I == this) I = null;
    }

    void Park(UIController controller)
    {
        controller.Host.SetParent(CacheContainer, false);
        // A covered one has been hidden already.
        if (controller.Host.ActiveSelf) GlobalCoroutine.I.StartCoroutine(controller.Hide());
        controller.OnClosed();
    }

    /// <summary>
    /// Hides what is covered and shows what no longer is. Screens may open and close others while they are told; the
    /// latest change then settles everything.
    /// </summary>
    void Refresh(bool raise)
    {
        var change = ++changes;
        var isCovered = false;
        for (var i = stack.Count - 1; i >= 0; i--)
        {
            var controller = stack[i];
            if (isCovered == controller.Host.ActiveSelf)
            {
                GlobalCoroutine.I.StartCoroutine(isCovered ? controller.Hide() : controller.Show(controller.Mode, controller.DataContext));
                if (change != changes) return;
            }
            isCovered |= controller.Mode != UIMode.Overlay;
        }
        var top = GetTopController();
        Raycast.SetParent(top == null ? CacheContainer : Container, false);
        Raycast.SetActive(top is { IsModal: true });
        Shade.SetActive(top is { Mode: UIMode.Overlay, Dims: true });
        ArrangeLayers();
        top?.OnTopController();
        if (raise && change == changes) OnUIStackChanged?.Invoke(top);
    }

    void ArrangeLayers()
    {
        var top = GetTopController();
        if (top != null) Raycast.SetAsLastSibling();
        if (top is not (null or UIAlert)) top.Host.SetAsLastSibling();
        TutorialContainer.SetAsLastSibling();
        if (IsUIWaitingActive()) UIWaiting.Host.SetAsLastSibling();
        if (top is not UIAlert) return;
        // A question comes before everything, the tutorial too.
        Raycast.SetAsLastSibling();
        top.Host.SetAsLastSibling();
    }

    void GoBack()
    {
        if (IsTutorialProcessing() || IsUIWaitingActive()) return;
        if (UIAnyPopup.I is { } popup)
        {
            popup.Hide();
            return;
        }
        if (BackPressed is { } asked && asked.GetInvocationList().Any(static first => ((Func<bool>)first)())) return;
        if (GetTopController() is { } top && !top.HandleBack()) Hide(top);
    }
}
