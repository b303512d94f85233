namespace Tolvix.Game;

/// <summary>A screen that may open by itself.</summary>
[Authored]
public sealed class AutoPopupInfo
{
    public string ControllerName { get; set; } = "";

    /// <summary>Tells entries of the same screen apart.</summary>
    public string Sufix { get; set; } = "";

    public int TimesPerDay { get; set; }

    public string DataContext { get; set; } = "";

    public UIMode Mode { get; set; }
}
