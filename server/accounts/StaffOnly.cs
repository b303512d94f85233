/*
 * Guards staff calls by reading the player's flag anew and throwing unless it is set.
 */
namespace Tolvix.Server;

static class StaffOnly
{
    /// <summary>Refuses everybody else.</summary>
    public static void Check(Work work, string player)
    {
        if (!Player.Find(work, player).Staff) throw new Refusal("api.auth.forbidden", "Only staff may do that.");
    }
}
