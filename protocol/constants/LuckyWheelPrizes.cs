/*
 * Defines two wheels as fixed lists of twelve prizes, each an item id with a quantity made by
 * Prize. The position in the list is the place on the wheel, so reordering entries moves prizes
 * for the draw and the display alike.
 */
namespace Tolvix.Protocol;

/// <summary>What lies on the lucky wheel, clockwise from the top. The server draws from it and the wheel shows it.</summary>
public static class LuckyWheelPrizes
{
    /// <summary>
    /// Equal prizes recur, such as 5,000 gold at indexes 0 and 4, so only the index tells such
    /// fields apart.
    /// </summary>
    public static readonly IReadOnlyList<ApiItem> Normal =
    [
        Prize(ItemIds.Gold, 5_000), Prize(ItemIds.Silver, 10_000), Prize(ItemIds.Gold, 10_000), Prize(ItemIds.Vora, 1),
        Prize(ItemIds.Gold, 5_000), Prize(ItemIds.Hammer, 1), Prize(ItemIds.Gold, 20_000), Prize(ItemIds.Silver, 20_000),
        Prize(ItemIds.Gold, 10_000), Prize(ItemIds.Vora, 3), Prize(ItemIds.Gold, 50_000), Prize(ItemIds.Egg, 1),
    ];

    public static readonly IReadOnlyList<ApiItem> Golden =
    [
        Prize(ItemIds.Gold, 100_000), Prize(ItemIds.Vora, 10), Prize(ItemIds.Gold, 200_000), Prize(ItemIds.HammerVIP, 1),
        Prize(ItemIds.Gold, 100_000), Prize(ItemIds.Vora, 15), Prize(ItemIds.Gold, 300_000), Prize(ItemIds.Egg, 3),
        Prize(ItemIds.Gold, 200_000), Prize(ItemIds.Vora, 30), Prize(ItemIds.Gold, 1_000_000), Prize(ItemIds.Hammer, 5),
    ];

    static ApiItem Prize(int id, long quantity) => new() { id = id, quantity = quantity };
}
