/*
 * Lists the medals a player has earned and keeps which of them are shown in the five places.
 * Ordinary medals are inventory rows in a range of item numbers, ranked ones come from Ranked, and
 * the choice is saved as one JSON array.
 */
using System.Globalization;

namespace Tolvix.Server;

static class Medals
{
    const string Feature = "medals";
    const int Slots = 5;

    /// <summary>
    /// A ranked medal carries its season in the name, such as 7_3 for medal 7 of season 3, so the
    /// same medal from two seasons can be worn side by side.
    /// </summary>
    public static UserMedal[] List(Work work, UserMedalsRequest _) =>
    [
        .. Normal(work).Select(medal => Owned(work, medal, medal.ToString(CultureInfo.InvariantCulture))),
        .. Ranked.Medals(work).Select(ranked => Owned(work, ranked.Medal, $"{ranked.Medal}_{ranked.Season}")),
    ];

    /// <summary>One entry a slot; null leaves it empty.</summary>
    public static EmptyResponse Wear(Work work, UserMedalsEquip request)
    {
        if (request.equip_ids is not { Length: Slots } slots) throw new Refusal("MEDAL_FAILED_TO_EQUIP", "There are five places.");
        var owned = List(work, new()).Select(static medal => medal.equip_id).ToHashSet();
        // Empty places are left out of the checks, or two of them would count as a duplicate.
        var worn = slots.Where(medal => !string.IsNullOrEmpty(medal)).ToArray();
        if (!worn.All(owned.Contains) || worn.Distinct().Count() != worn.Length) throw new Refusal("MEDAL_FAILED_TO_EQUIP", "That medal isn't yours.");
        // Saved with its empty places, so each medal keeps its position.
        work.Save(Feature, slots);
        return new EmptyResponse();
    }

    /// <summary>
    /// Takes any player, not just the caller. Who has never chosen gets an empty array, not five
    /// empty places.
    /// </summary>
    public static string?[] Worn(Work work, string player) =>
        work.Db.Value<string>($"select data from feature where player = {player} and name = {Feature}") is { } kept ? Json.Read<string?[]>(Json.Parse(kept)) : [];

    static UserMedal Owned(Work work, int medal, string name) => new() { user_id = work.User, medal_id = medal, equip_id = name };

    static List<int> Normal(Work work) => work.Db.List($"""
        select item from item where player = {work.User} and item between {InventoryConst.MIN_MEDAL_ID} and {InventoryConst.MAX_MEDAL_ID} order by created
        """, row => row.Int(0));
}
