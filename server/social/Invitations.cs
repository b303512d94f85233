/*
 * Counts how many new players have named somebody as the one who invited them, and pays that
 * player from a fixed list of gifts. A player's Kept record holds both roles: Guests and Claimed
 * for those he brought, Host for the one who brought him. Name writes to two records, the caller's
 * Host and the host's Guests. Claim later turns the gap between Guests and Claimed into items.
 * Status shows the same counts with the referral link, and Page writes what a visitor of such a
 * link reads.
 */
using System.Net;

namespace Tolvix.Server;

/// <summary>Who has brought whom here. New players name the one who told them of the game, and each of them earns that player a gift.</summary>
static class Invitations
{
    /// <summary>Where the links lead that players send to their friends.</summary>
    public const string Path = "invite/";

    const string Feature = "invitations";

    /// <summary>For the first friend, the second and so on.</summary>
    static readonly ApiItemV2[] gifts =
    [
        new() { item_id = ItemIds.Gold, item_quantity = 50_000 }, new() { item_id = ItemIds.Hammer, item_quantity = 2 },
        new() { item_id = ItemIds.Vora, item_quantity = 10 }, new() { item_id = ItemIds.Egg, item_quantity = 1 },
        new() { item_id = ItemIds.Gold, item_quantity = 200_000 }, new() { item_id = ItemIds.HammerVIP, item_quantity = 1 },
        new() { item_id = ItemIds.Vora, item_quantity = 30 }, new() { item_id = ItemIds.Gold, item_quantity = 500_000 },
    ];

    /// <summary>
    /// Claimed says how many gifts have been given, counted from the start of the list. It stops at
    /// the length of the list, while Guests may go on rising.
    /// </summary>
    sealed class Kept
    {
        public int Guests, Claimed;
        /// <summary>
        /// A player id, null until Name succeeds; nothing here changes it afterwards.
        /// </summary>
        public string? Host;
    }

    public static InviteStatusResponse Status(Work work, InviteStatusRequest _) => Describe(work);

    /// <summary>Gives all that was earned.</summary>
    public static ApiItemV2[] Claim(Work work, InviteStatusClaimRequest _)
    {
        var kept = work.Load<Kept>(Feature);
        // The list has 8 gifts, so a ninth guest earns nothing more.
        var earned = Math.Min(kept.Guests, gifts.Length);
        if (earned <= kept.Claimed) throw new Refusal("INVITE_FRIEND_ALERADY_CLAIM", "There is nothing to claim.");
        // With 3 guests and 1 gift claimed this takes the second and third gift: two of Hammer and
        // 10 of Vora.
        var due = gifts[kept.Claimed..earned];
        Items.Give(work, work.User, due);
        // Without this the same gifts could be claimed again. It is the capped count, so it stays
        // a valid start for the next range.
        kept.Claimed = earned;
        work.Save(Feature, kept);
        return due;
    }

    /// <summary>
    /// The answer has no ids when nobody was named or the named player can't be found.
    /// </summary>
    public static ReferralPlayerResponse Host(Work work, GetReferralPlayer _) =>
        Player.FindOrNone(work, work.Load<Kept>(Feature).Host) is { } host ? new() { id = host.Id, short_id = host.ShortId } : new();

    public static InviteStatusResponse Name(Work work, SetReferralPlayer request)
    {
        var kept = work.Load<Kept>(Feature);
        // The choice is final, so a player can't count for several hosts or twice for the same
        // one.
        if (kept.Host != null) throw new Refusal("INVITE_FRIEND_ALREADY_NAMED", "You have named somebody already.");
        // Times.Hour brings the hours into the unit of work.Now. An account exactly as old as the
        // limit still passes.
        if (work.Now - Player.Find(work, work.User).Created > work.Tables.Constants.GetInt(ConstantEnums.ManualReferralTimeoutInHours, 48) * Times.Hour)
            throw new Refusal("INVITE_FRIEND_TOO_LATE", "Only new players can do that.");
        // Guests cost nothing.
        if (!SignIn.Providers(work, work.User).Any(LoginProviderType.HardLinkProviders.Contains)) throw new Refusal("INVITE_FRIEND_LINK_FIRST", "Link your account first.");
        // Short ids are what players pass on to each other, so spaces around them are cut; the
        // record keeps the full id.
        var host = Player.Find(work, work.Db.Value<string>($"select id from player where shortId = {request.short_id?.Trim()}"));
        if (host.Id == work.User) throw Refusal.BadInput("That's you.");
        kept.Host = host.Id;
        work.Save(Feature, kept);
        // Host and caller are known to differ here, so these are two records and neither save
        // overwrites the other.
        var his = work.Load<Kept>(host.Id, Feature);
        his.Guests++;
        work.Save(host.Id, Feature, his);
        return Describe(work);
    }

    /// <summary>Null for a link that nobody has sent.</summary>
    public static string? Page(Work work, string shortId)
    {
        if (Player.FindOrNone(work, work.Db.Value<string>($"select id from player where shortId = {shortId}")) is not { } host) return null;
        var name = WebUtility.HtmlEncode(host.Name);
        return AboutPages.Write(
            host.Name, $"{name} mời bạn đến chợ đêm chơi bài. Mở trò chơi và nhập mã người mời: {host.ShortId}",
            $"{name} invites you to the night market of cards. Open the game and enter who invited you: {host.ShortId}");
    }

    static InviteStatusResponse Describe(Work work)
    {
        var kept = work.Load<Kept>(Feature);
        // The earned count is capped as in Claim, so its distance from claimed_count is the number
        // of gifts that Claim would give now.
        return new InviteStatusResponse
        {
            rewards_count = Math.Min(kept.Guests, gifts.Length), claimed_count = kept.Claimed,
            config_rewards = [.. gifts.Select(static gift => new InviteStatusConfig { link_account = new() { items = [gift] } })],
            referral_url = $"{work.Root}/{Path}{Player.Find(work, work.User).ShortId}",
        };
    }
}
