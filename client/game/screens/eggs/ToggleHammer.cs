namespace Tolvix.Game;

/// <summary>A hammer to choose: the ordinary one, or the golden one spent on a legendary outfit.</summary>
public sealed class ToggleHammer : Component
{
    [UIOutlet("Item")] UIItemId itemView = null!;

    public event Action<ToggleHammer>? OnHammerSelected;

    /// <summary>How the hammer over the eggs looks.</summary>
    public string bannerSkinName { get; set; } = "0";

    public int HammerId { get; set; } = InventoryConst.HAMMER_ID;

    public int LegendSetId { get; set; } = 1;

    Toggle Toggle => field ??= Get<Toggle>()!;

    public bool IsSelected => Host.ActiveSelf && Toggle.IsOn;

    public bool IsNormal => HammerId == InventoryConst.HAMMER_ID;

    public void Select() => Toggle.IsOn = true;

    public void Refresh()
    {
        if (EggData.I.GetConfigLegend(LegendSetId) is { } legend) itemView.SetItem(legend.VisualAvatar, 1, false);
        else itemView.SetItem(HammerId, EggData.I.GetHammersAny(HammerId), false);
    }

    protected override void OnCreated() => Toggle.Changed += isOn =>
    {
        if (isOn) OnHammerSelected?.Invoke(this);
    };

    protected override void OnActivated() => Refresh();
}
