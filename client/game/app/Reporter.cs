namespace Vostrel.Game;

/// <summary>Lets staff read the end of the log while they play.</summary>
public sealed class Reporter : Component
{
    const int MostLines = 100;
    const int LongestLine = 400;

    static Reporter? instance;

    readonly Queue<string> lines = [];

    [UIOutlet("Open")] Button btnOpen = null!;
    [UIOutlet("Panel")] SceneObject panel = null!;
    [UIOutlet("Lines")] Label textLines = null!;

    /// <summary>Stays above all scenes until it is told to go.</summary>
    public static void Offer(bool isWanted)
    {
        if (isWanted == instance.Exists()) return;
        if (isWanted) instance = Templates.Instantiate(nameof(Reporter), UIManager.I!.Host).Get<Reporter>();
        else instance!.Host.Destroy();
    }

    protected override void OnCreated()
    {
        panel.SetActive(false);
        btnOpen.Clicked += Toggle;
        Log.Written += Receive;
    }

    protected override void OnDestroyed() => Log.Written -= Receive;

    /// <summary>Entries may come from any thread.</summary>
    void Receive(LogEntry entry)
    {
        Log.Print(entry);
        World.Current.Post(() => Add(entry));
    }

    internal void Add(LogEntry entry)
    {
        var text = $"{entry.Level}: {entry.Text}";
        lines.Enqueue(text.Length > LongestLine ? text[..LongestLine] : text);
        if (lines.Count > MostLines) lines.Dequeue();
        if (this.Exists() && panel.ActiveSelf) ShowLines();
    }

    internal void Toggle()
    {
        panel.SetActive(!panel.ActiveSelf);
        if (panel.ActiveSelf) ShowLines();
    }

    /// <summary>The latest comes first.</summary>
    void ShowLines() => textLines.Text = string.Join('\n', lines.Reverse());
}
