namespace Tolvix.Game;

/// <summary>The content of an event's tab.</summary>
public abstract class EventTabBase : UIResolver
{
    float t;

    [UIOutlet("@[Button] Guide", true)] Button? btnGuide = null;
    [UIOutlet("Guide", true)] SceneObject? objGuide = null;
    [UIOutlet("@[Button] CloseGuide", true)] Button? btnCloseGuide = null;

    /// <summary>Where the event is explained, when the tab doesn't do that itself.</summary>
    public virtual string GuildButtonUrl { get; set; } = "";

    protected GameApiServices Api => field ??= GlobalApp.Resolve<GameApiServices>();

    protected ITime TrustedTime => field ??= GlobalApp.Resolve<ITime>();

    /// <summary>Says whether the tab itself explains the event.</summary>
    public bool ShowGuideObject()
    {
        if (objGuide.Exists())
        {
            objGuide.SetActive(true);
            return true;
        }
        if (GuildButtonUrl != "") Device.OpenLink(GuildButtonUrl);
        return false;
    }

    public void OnClickCloseGuide()
    {
        if (objGuide.Exists()) objGuide.SetActive(false);
    }

    public virtual void SetData(object data) { }

    protected virtual void OnSeconds() { }

    protected override void OnStarted()
    {
        btnGuide?.Clicked += () => ShowGuideObject();
        btnCloseGuide?.Clicked += OnClickCloseGuide;
    }

    protected override void OnDeactivated() => OnClickCloseGuide();

    protected override void OnUpdate()
    {
        if ((t -= (float)World.Current.Time.Delta) > 0) return;
        t += 1;
        OnSeconds();
    }
}

/// <summary>An event that only says something.</summary>
public sealed class EventBanner : EventTabBase;

/// <summary>On a button: explains the event around it, with an object of its own or a link.</summary>
public sealed class ButtonGuideMetadata : Component
{
    public EventTabBase? RootEvent { get; set; }

    public SceneObject? ObjGuide { get; set; }

    /// <summary>Switched on when the guide opens.</summary>
    public Toggle? ShowGuideToggle { get; set; }

    public void OnClick()
    {
        if (!RootEvent.Exists()) return;
        if (ObjGuide.Exists())
        {
            ObjGuide.SetActive(true);
            ShowGuideToggle?.IsOn = true;
        }
        else if (RootEvent.GuildButtonUrl != "") Device.OpenLink(RootEvent.GuildButtonUrl);
    }

    protected override void OnStarted() => Get<Button>()?.Clicked += OnClick;
}
