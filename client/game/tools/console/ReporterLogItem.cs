namespace Tolvix.Game;

/// <summary>A row of the console. It shows one entry after the other while staff scroll.</summary>
public sealed class ReporterLogItem : UIResolver
{
    const int LongestLine = 160;

    [UIOutlet("Icon")] Image logIcon = null!;
    [UIOutlet("Background")] Image background = null!;
    [UIOutlet("Content")] Label logContent = null!;
    [UIOutlet("Badge")] SceneObject badge = null!;
    [UIOutlet("Count")] Label logCount = null!;
    [UIOutlet("Selected")] SceneObject selected = null!;

    /// <summary>For entries, warnings and errors.</summary>
    public List<Sprite> LogIconSprites { get; set; } = [];

    public Color OddIndexColor { get; set; } = Color.White;

    [NotAuthored] public CollectedLog? Entry { get; private set; }

    /// <param name="count">How often it was written; 0 doesn't say.</param>
    public void SetData(CollectedLog entry, int index, int count, bool isSelected)
    {
        selected.SetActive(isSelected);
        badge.SetActive(count > 0);
        if (count > 0) logCount.Text = $"{count}";
        background.Color = index % 2 == 0 ? OddIndexColor : Color.White;
        if (Entry == entry) return;
        Entry = entry;
        var end = entry.Text.AsSpan().IndexOfAny('\r', '\n');
        if (end < 0) end = entry.Text.Length;
        logContent.Text = entry.Text[..Math.Min(end, LongestLine)];
        logIcon.Sprite = LogIconSprites[entry.Type switch { _LogType.Log or _LogType.Assert => 0, _LogType.Warning => 1, _ => 2 }];
    }
}
