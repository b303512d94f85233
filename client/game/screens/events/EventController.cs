namespace Tolvix.Game;

/// <summary>What is on in the market, a tab for each event. The server says which there are and in which order.</summary>
public sealed class EventController : UIController
{
    string? defaultTabToOpen;

    [Inject] readonly GameApiServices api = null!;

    [UIOutlet("NoEvent")] SceneObject objNoEventIndicator = null!;

    public static EventController? I { get; private set; }

    /// <summary>By the name that the server gives them.</summary>
    public Dictionary<string, EventTabInfo> Tabs { get; set; } = [];

    public override void OnUIManagerPreload()
    {
        base.OnUIManagerPreload();
        foreach (var tab in Tabs.Values) tab.Initialize();
        foreach (var tab in Tabs.Values) tab.Placeholder?.SmartPreload();
    }

    protected override void OnCreated()
    {
        I = this;
        GlobalApp.Inject(this);
        base.OnCreated();
    }

    protected override void OnDestroyed()
    {
        if (I == this) I = null;
        base.OnDestroyed();
    }

    protected override void OnBeforeAppear()
    {
        base.OnBeforeAppear();
        // Whoever comes back looks at what was open before.
        defaultTabToOpen = DataContext as string ?? Tabs.FirstOrDefault(static tab => tab.Value.Navigator.IsOn).Key;
        foreach (var tab in Tabs.Values)
        {
            tab.Navigator.SetWithoutNotify(false);
            tab.Navigator.Host.SetActive(false);
            tab.Close();
        }
        objNoEventIndicator.SetActive(true);
    }

    protected override void OnAfterAppear()
    {
        base.OnAfterAppear();
        Refresh().Forget();
    }

    protected override void OnBeforeDisappear()
    {
        base.OnBeforeDisappear();
        defaultTabToOpen = null;
    }

    /// <summary>Asks what there is, and opens the tab that was wished for, else the first.</summary>
    public async Task Refresh()
    {
        EventResponse[] events = [];
        using (Busy.Cover())
        {
            var call = await api.EventRequest(new(), 5, VisualConst.GetPatialRetryTimes(), VisualConst.GetPatialRetryDelayInSeconds());
            if (call.TryGet(out var found, out var error)) events = found ?? [];
            else if (error != ApiCode.Maintain) await UIAlertController.ShowAlertAsync_LOC(LangCode.TITLE_ALERT, "EVENT_FAILED_TO_GET", AlertButton.Ok);
        }
        if (!this.Exists() || !Host.ActiveSelf) return;
        foreach (var tab in Tabs.Values) tab.Close();
        EventTabInfo? first = null, wanted = null;
        for (var i = 0; i < events.Length; i++)
        {
            if (events[i].eventTab is not { } key || !Tabs.TryGetValue(key, out var tab)) continue;
            first ??= tab;
            tab.ActiveEvent = true;
            tab.SetData(events[i]);
            tab.Navigator.Host.SiblingIndex = i;
            if (key == defaultTabToOpen) wanted ??= tab;
        }
        foreach (var tab in Tabs.Values) tab.Navigator.Host.SetActive(tab.ActiveEvent);
        var opened = wanted ?? first;
        objNoEventIndicator.SetActive(opened == null);
        opened?.Open();
    }
}

/// <summary>A tab of the events, whose content is made when it is first opened.</summary>
[Authored]
public sealed class EventTabInfo
{
    EventTabBase? eventTab;
    EventResponse? tabData;

    public Toggle Navigator { get; set; } = null!;

    public ResourcePlaceholder? Placeholder { get; set; }

    /// <summary>Content that lies in the screen itself.</summary>
    public SceneObject? LocalEventContainer { get; set; }

    /// <summary>There is such an event just now.</summary>
    [NotAuthored]
    public bool ActiveEvent { get; set; }

    public void Initialize()
    {
        if (Placeholder == null) return;
        Placeholder.OnLoaded += content =>
        {
            eventTab = content.Get<EventTabBase>();
            if (tabData != null) eventTab?.SetData(tabData);
        };
        Placeholder.OnBeforeUnLoad += _ => eventTab = null;
    }

    public void SetData(EventResponse data)
    {
        tabData = data;
        eventTab?.SetData(data);
    }

    internal void Open()
    {
        Navigator.IsOn = true;
        Show(true);
    }

    internal void Close()
    {
        ActiveEvent = false;
        Show(false);
    }

    void Show(bool isShown)
    {
        Placeholder?.Host.SetActive(isShown);
        LocalEventContainer?.SetActive(isShown);
    }
}
