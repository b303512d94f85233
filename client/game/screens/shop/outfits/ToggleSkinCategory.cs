namespace Tolvix.Game;

/// <summary>On a toggle: the part of the list that it shows.</summary>
public sealed class ToggleSkinCategory : Component
{
    public ShopSkinPanel.Filter Filter { get; set; } = ShopSkinPanel.Filter.None;

    public Toggle Toggle { get => field ??= Get<Toggle>()!; set; }

    /// <summary>Calls back with the filter whenever one of the toggles is switched on.</summary>
    public static void Bind(IEnumerable<ToggleSkinCategory> categories, Action<ShopSkinPanel.Filter> apply)
    {
        foreach (var category in categories)
            category.Toggle.Changed += isOn =>
            {
                if (isOn) apply(category.Filter);
            };
    }
}
