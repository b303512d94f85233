/*
 * Keeps one log collector alive for as long as staff are offered it, and switches between the open
 * button and the console. Receive takes written entries on whatever thread they come from and
 * posts them to the world; Add then sorts, shortens and masks them and hands them to Logs. The
 * state of the program is measured about once a second and goes with each entry.
 */
namespace Tolvix.Game;

/// <summary>Collects the log for staff while they play, and opens the console that shows it.</summary>
public sealed class Reporter : Component
{
    const int LongestText = 20_000;

    string deviceId = "";
    LogSample sample;
    double sampledAt;
    int frames;

    [UIOutlet("Open")] Button btnOpen = null!;
    [UIOutlet("Console")] ReporterCanvasDrawer console = null!;

    /// <summary>Null while nobody may read the log.</summary>
    public static Reporter? I { get; private set; }

    public LogCollector Logs { get; } = new();

    /// <summary>
    /// The time is read at the moment of asking; memory, frame rate and scene come from the last
    /// measurement.
    /// </summary>
    public LogSample Sample => sample with { Seconds = World.Current.Time.Now };

    /// <summary>Stays above all scenes until it is told to go.</summary>
    public static void Offer(bool isWanted)
    {
        if (isWanted == I.Exists()) return;
        if (isWanted) Templates.Instantiate(nameof(Reporter), UIManager.I!.Host);
        else I!.Host.Destroy();
    }

    public void Show(bool isShown)
    {
        console.Host.SetActive(isShown);
        btnOpen.Host.SetActive(!isShown);
    }

    protected override void OnCreated()
    {
        I = this;
        // Read before Log.Written is joined, because Clean masks this id in each entry.
        deviceId = GlobalApp.Resolve<ISystemInfo>().DeviceId;
        btnOpen.Clicked += () => Show(true);
        TakeSample();
        Log.Written += Receive;
        Show(false);
    }

    protected override void OnUpdate()
    {
        frames++;
        if (World.Current.Time.Real - sampledAt >= 1) TakeSample();
    }

    protected override void OnDestroyed()
    {
        Log.Written -= Receive;
        if (I == this) I = null;
    }

    /// <summary>
    /// 90 frames in 1.5 seconds give "60 fps". The divisor is at least 1, so the first call, with
    /// no time gone by, can't divide by zero. Seconds stays 0 here, as Sample fills it in.
    /// </summary>
    void TakeSample()
    {
        var now = World.Current.Time.Real;
        sample = new(0, GC.GetTotalMemory(false) / (1024.0 * 1024), $"{frames / Math.Max(1, now - sampledAt):0} fps", World.Current.Scenes.Active);
        (frames, sampledAt) = (0, now);
    }

    /// <summary>Entries may come from any thread.</summary>
    void Receive(LogEntry entry)
    {
        Log.Print(entry);
        // Taken here and not in the posted action, where the stack would no longer show who wrote
        // the entry. Info entries without an exception get none.
        var stack = entry.Exception?.ToString() ?? (entry.Level == LogLevel.Info ? "" : Environment.StackTrace);
        World.Current.Post(() =>
        {
            // The Reporter may have been destroyed between posting and running.
            if (this.Exists()) Add(entry, stack);
        });
    }

    /// <summary>
    /// The exception is tested first, so an entry that carries one counts as Exception whatever its
    /// level.
    /// </summary>
    internal void Add(LogEntry entry, string stackTrace) => Logs.Add(new CollectedLog(entry switch
    {
        { Exception: not null } => _LogType.Exception,
        { Level: LogLevel.Error } => _LogType.Error,
        { Level: LogLevel.Warning } => _LogType.Warning,
        _ => _LogType.Log,
    }, Clean(entry.Text), Clean(stackTrace), Sample));

    /// <summary>
    /// Cut before masking, so the patterns never run over more than 20,000 characters.
    /// </summary>
    string Clean(string text) => LogSecrets.Mask(text.Length > LongestText ? text[..LongestText] : text, deviceId);
}
