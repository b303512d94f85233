/*
 * Draws the console from the Reporter's LogCollector. No entry is pushed to it: the toggles and
 * the search box set the collector's filters, and OnLateUpdate reads the filtered list, the
 * counters and the sample again each frame. A click on a row leads to Select, which fills the
 * detail pane and sets Selected, the entry that typed commands such as "copylog" work on.
 * Everything goes through Reporter.I, so that has to be set before the console starts.
 */
namespace Tolvix.Game;

/// <summary>
/// The log console. It has only as many rows as can be seen: the one for entry n is always row n modulo their number, so
/// scrolling changes no more rows than come into sight.
/// </summary>
public sealed class ReporterCanvasDrawer : UIResolver
{
    /// <summary>
    /// Grows with the height of the visible area and never shrinks. The position in this list
    /// decides which entries a row shows, so its order must not change.
    /// </summary>
    readonly List<ReporterLogItem> logItems = [];
    readonly ReporterCommands commands;
    string startedAt = "";
    /// <summary>
    /// The number of entries the content was last sized for.
    /// </summary>
    int totalLogItem;
    /// <summary>
    /// Starts true, so the console follows new entries until somebody scrolls away from the end.
    /// </summary>
    bool isAtEnd = true;

    [UIOutlet("@[Button] Close")] Button closeButton = null!;
    [UIOutlet("@[Toggle] Logs")] Toggle showLogToggle = null!;
    [UIOutlet("@[Toggle] Warnings")] Toggle showWarningToggle = null!;
    [UIOutlet("@[Toggle] Errors")] Toggle showErrorToggle = null!;
    [UIOutlet("@[Text] Logs")] Label logCountText = null!;
    [UIOutlet("@[Text] Warnings")] Label warningCountText = null!;
    [UIOutlet("@[Text] Errors")] Label errorCountText = null!;
    [UIOutlet("@[Toggle] Collapse")] Toggle collapseToggle = null!;
    [UIOutlet("@[Button] Clear")] Button clearButton = null!;
    [UIOutlet("@[Input] Search")] TextInput searchInput = null!;
    [UIOutlet("@[Input] Command")] TextInput commandInput = null!;
    [UIOutlet("@[Button] Execute")] Button excuteButton = null!;
    [UIOutlet("@[Button] Info")] Button settingButton = null!;
    [UIOutlet("@[Text] State")] Label stateText = null!;
    [UIOutlet("Logs")] ScrollArea logScrollRect = null!;
    [UIOutlet("Row")] ReporterLogItem row = null!;
    [UIOutlet("Detail")] SceneObject detail = null!;
    [UIOutlet("@[Text] Detail")] Label detailText = null!;
    [UIOutlet("@[Text] Stack")] Label stackTraceText = null!;
    [UIOutlet("Info")] SceneObject infoPanel = null!;
    [UIOutlet("@[Text] System")] Label systemInfoText = null!;
    [UIOutlet("@[Text] Now")] Label realtimeInfoText = null!;

    public ReporterCanvasDrawer() => commands = new(this);

    public CollectedLog? Selected { get; private set; }

    static Reporter Reporter => Reporter.I!;

    static LogCollector Logs => Reporter.Logs;

    public void Run(string command) => commands.Execute(command);

    /// <summary>What the program runs on. A second call hides it.</summary>
    public void ShowInfoPanel()
    {
        infoPanel.SetActive(!infoPanel.ActiveSelf);
        var device = GlobalApp.Resolve<ISystemInfo>();
        var canvas = World.Current.Scaler.WindowSize;
        systemInfoText.Text = $"<b>Device type</b>: {device.Platform}\n<b>Device name</b>: {device.DeviceName}\n"
            + $"<b>Screen size</b>: {canvas.X:0} x {canvas.Y:0}\n<b>Memory size</b>: {Device.MemoryMegabytes} MB\n<b>OS</b>: {Environment.OSVersion.VersionString}\n{BuildInfo.FullVersion}";
    }

    /// <summary>
    /// The highlight of the row isn't set here; the next DrawLogs finds it by comparing with
    /// Selected.
    /// </summary>
    internal void Select(CollectedLog entry)
    {
        Selected = entry;
        detail.SetActive(true);
        stackTraceText.Text = $"{entry.Text}\n{entry.StackTrace}";
        detailText.Text = Describe(entry.Sample);
    }

    protected override void OnCreated()
    {
        startedAt = $"{World.Current.Time.UtcNow.ToLocalTime():g}";
        // The row is only a pattern to clone. Hidden as it is, DrawLogs still takes the row height
        // from it.
        row.Host.SetActive(false);
        detail.SetActive(false);
        infoPanel.SetActive(false);
    }

    /// <summary>
    /// The toggles take over the collector's state before the handlers are attached, so setting
    /// them up doesn't rebuild the list.
    /// </summary>
    protected override void OnStarted()
    {
        showLogToggle.SetWithoutNotify(Logs.ShowLogs);
        showWarningToggle.SetWithoutNotify(Logs.ShowWarnings);
        showErrorToggle.SetWithoutNotify(Logs.ShowErrors);
        collapseToggle.SetWithoutNotify(Logs.Collapse);
        closeButton.Clicked += static () => Reporter.Show(false);
        showLogToggle.Changed += static isOn => Logs.ShowLogs = isOn;
        showWarningToggle.Changed += static isOn => Logs.ShowWarnings = isOn;
        showErrorToggle.Changed += static isOn => Logs.ShowErrors = isOn;
        collapseToggle.Changed += static isOn => Logs.Collapse = isOn;
        searchInput.Changed += static text => Logs.Search = text;
        clearButton.Clicked += OnClear;
        excuteButton.Clicked += () => Run(commandInput.Text);
        settingButton.Clicked += ShowInfoPanel;
        // A position of 0 is the bottom. Content that fits the area counts as the end too: 5 rows
        // of 40 in an area of 600 can't be scrolled, and the sixth should still be followed.
        logScrollRect.Changed += position => isAtEnd = position.Y <= 0 || logScrollRect.Content!.Rect.Size.Y <= logScrollRect.Rect.Size.Y;
    }

    protected override void OnLateUpdate()
    {
        DrawLogs();
        (logCountText.Text, warningCountText.Text, errorCountText.Text) = ($"{Logs.CountOf(_LogType.Log)}", $"{Logs.CountOf(_LogType.Warning)}", $"{Logs.CountOf(_LogType.Error)}");
        stateText.Text = Describe(Reporter.Sample);
        // Text is counted at two bytes a character, so 524,288 characters read as 1.000 MB. The
        // objects around the text aren't included.
        if (infoPanel.ActiveSelf)
            realtimeInfoText.Text = $"<b>Mem usage of logs</b> {Logs.TextLength * sizeof(char) / (1024.0 * 1024):0.000} MB   <b>GC Memory</b>: {Reporter.Sample.MemoryMegabytes:0.000} MB\n"
                + $"{World.Current.Time.UtcNow.ToLocalTime():g} - Application start at {startedAt}";
    }

    static string Describe(LogSample sample) => $"{sample.Seconds:0.0} s   {sample.MemoryMegabytes:0.0} MB   {sample.Fps}   {sample.Scene}";

    void OnClear()
    {
        Logs.Clear();
        // Otherwise the commands could still copy or send an entry that was cleared.
        Selected = null;
        detail.SetActive(false);
    }

    void DrawLogs()
    {
        var shown = Logs.Shown;
        var height = row.Rect.Size.Y;
        var content = logScrollRect.Content!.Rect;
        // Only a new count changes the size of the content. When a filter swaps entries but leaves
        // their number alike, the loop below still shows the right ones, since it fills the rows
        // every frame.
        if (totalLogItem != shown.Count)
        {
            totalLogItem = shown.Count;
            content.SizeDelta = content.SizeDelta with { Y = height * totalLogItem };
            // Who reads the latest entry wants to see the next one too.
            if (isAtEnd || content.AnchoredPosition.Y > content.Size.Y - logScrollRect.Rect.Size.Y) logScrollRect.SetPositionWithoutNotify(Vector2.Zero);
        }
        // Two more than fit whole, for the rows cut off at the top and bottom. An area of 610 with
        // rows of 40 gives 15 + 2 = 17; scrolled by 35 it covers 35 to 645, which touches entries
        // 0 to 16, all 17.
        var needed = (int)(logScrollRect.Rect.Size.Y / height) + 2;
        while (logItems.Count < needed) logItems.Add(NewRow());

        // Pulling beyond the top makes the position negative, hence the lower limit of 0.
        var first = Math.Max(0, (int)(content.AnchoredPosition.Y / height));
        for (var index = first; index < first + logItems.Count; index++)
        {
            // With 17 rows and first = 10, entries 10 to 26 use rows 10 to 16 and then 0 to 9. One
            // entry further, only row 10 changes, from entry 10 to entry 27.
            var item = logItems[index % logItems.Count];
            item.Host.SetActive(index < totalLogItem);
            if (index >= totalLogItem) continue;
            item.Rect.AnchoredPosition = new Vector2(0, -index * height);
            item.SetData(shown[index], index, Logs.Collapse ? shown[index].Count : 0, shown[index] == Selected);
        }
    }

    ReporterLogItem NewRow()
    {
        var item = row.Host.Clone(logScrollRect.Content).Get<ReporterLogItem>()!;
        // Entry is read at the click, not when the row is made, because the row will have shown
        // many entries by then.
        item.Get<Button>()!.Clicked += () => Select(item.Entry!);
        return item;
    }
}
