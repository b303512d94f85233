/*
 * Answers calls about a player's own account and about other players' profiles, from renaming and
 * wearing items to reactions, search and deletion. Me, Public and Search each pass a Player
 * through Describe, which fills the metadata they share; Me then adds more for the owner. Changes
 * go straight to the database, so a Player read earlier doesn't show them, and some methods read
 * it again or add the difference themselves. Refusals are thrown, so the checks stand before the
 * writes they guard.
 */
using System.Globalization;

namespace Tolvix.Server;

/// <summary>What players see of themselves and of each other.</summary>
static class Profiles
{
    /// <summary>
    /// In gold, from the second rename on. Me announces this price and Rename takes it, so both
    /// must follow the same rule.
    /// </summary>
    const int RenamePrice = 50_000;
    const int MostFound = 50;

    public static MeResponse Me(Work work, MeRequest _) => Me(work);

    public static MeResponse Wallet(Work work, MeWalletRequest _) => Me(work);

    public static EmptyResponse RedDots(Work work, RedDotsRequest _)
    {
        // Rewards go out before the mailbox is told, so whatever they put there is already
        // counted. Likewise the visit comes before the news about quests.
        Ranked.SendRewards(work);
        Mailbox.TellNew(work, work.User);
        Quests.Visit(work);
        Quests.TellNew(work, work.User);
        Events.TellNew(work, work.User);
        return new EmptyResponse();
    }

    public static EmptyResponse Delete(Work work, DeleteAccountRequest _)
    {
        // Kept in a local, because the callback left with work.After needs the id once the row is
        // gone.
        var player = work.User;
        work.Db.Run($"delete from player where id = {player}");
        work.Db.Run($"delete from answer where asker = {player}");
        ChatRooms.Forget(work, player);
        work.After(() => work.Lines.Close(player));
        return new EmptyResponse();
    }

    /// <summary>Null, 0 and false leave things as they are, and so does an empty text, except for the status.</summary>
    public static EmptyResponse Change(Work work, UpdateUserMetadata request)
    {
        var player = Player.Find(work, work.User);
        if (!string.IsNullOrEmpty(request.displayName)) Rename(work, player, request.displayName);
        var wanted = request.metadata;
        if (!string.IsNullOrEmpty(wanted?.avatar))
        {
            // Checked before the write, so that nobody wears what he doesn't own or what is no
            // avatar.
            RequireOwned(work, wanted.avatar, InventoryConst.IsAvatar);
            work.Db.Run($"update player set avatar = {wanted.avatar} where id = {player.Id}");
        }
        if (!string.IsNullOrEmpty(wanted?.avatarFrame))
        {
            RequireOwned(work, wanted.avatarFrame, item => InventoryConst.IsFrameNormal(item) || InventoryConst.IsFrameRank(item));
            work.Db.Run($"update player set frame = {wanted.avatarFrame} where id = {player.Id}");
        }
        if (wanted?.emojiStatus != null)
        {
            // The length is that of the text as sent, before OneLine shortens it.
            if (wanted.emojiStatus.Length > 100) throw Refusal.BadInput("That status is too long.");
            // An empty status skips the ban check, so a banned player can still clear his own.
            if (wanted.emojiStatus != "") Bans.Check(work, player.Id, UserBanCode.BAN_EMOJI_STATUS);
            work.Db.Run($"update player set emoji = {PlayerNames.OneLine(wanted.emojiStatus)} where id = {player.Id}");
        }
        return new EmptyResponse();
    }

    /// <summary>Gold becomes as much silver.</summary>
    public static UserWallet ChangeMoney(Work work, GoldToSilverRequest request)
    {
        // Zero and negative amounts stop here; a negative one would turn the exchange around.
        if (request.gold <= 0) throw Refusal.BadInput("How much gold?");
        // Take comes first: if it throws, no silver is given.
        Items.Take(work, work.User, ItemIds.Gold, request.gold);
        Items.Give(work, work.User, ItemIds.Silver, request.gold);
        // Read anew, so that the wallet shows both changes.
        return Player.Find(work, work.User).Wallet;
    }

    public static ProfileReactionResponse React(Work work, ProfileReactionRequest request)
    {
        var target = Player.Find(work, request.id);
        if (target.Id == work.User) throw Refusal.BadInput("One doesn't react to oneself.");
        // The wait counts for each pair of players, so reacting to one player doesn't delay a
        // reaction to another.
        var last = work.Db.Value<long>($"select time from reaction where player = {work.User} and target = {target.Id}");
        // With a setting of 3600, a second reaction is refused until 3600 seconds have passed; at
        // exactly 3600 it goes through.
        if (work.Now - last < work.Tables.Constants.GetInt(ConstantEnums.ReactProfileIntervalSeconds, 3600) * Times.Second) throw new Refusal("api.reaction.too_soon", "Wait a while before the next one.");
        // One row for each pair, holding only the latest time. LastReactions relies on this, since
        // its dictionary takes each target once.
        work.Db.Run($"""
            insert into reaction (player, target, time) values ({work.User}, {target.Id}, {work.Now})
            on conflict (player, target) do update set time = excluded.time
            """);
        work.Db.Run($"update player set reactions = reactions + 1 where id = {target.Id}");
        // The target was read before the update, so one is added here: 7 as read is stored,
        // announced and answered as 8.
        work.Notify(target.Id, SocketNotificationType.ProfileReaction, new NotificationReactionPayload
        {
            userId = work.User,
            userDisplayName = Player.Find(work, work.User).Name,
            totalReactions = target.Reactions + 1,
        });
        return new ProfileReactionResponse
        {
            totalReactions = target.Reactions + 1,
            trackedTime = work.Now,
            myLastReactions = LastReactions(work, work.User),
        };
    }

    public static FindUserSingleResponse FindOne(Work work, FindUserSingle request) => Public(work, Player.Find(work, request.user_id));

    /// <summary>
    /// Unknown ids are left out, whereas FindOne refuses them. The limit applies before the lookup,
    /// so they still use up places among the 50.
    /// </summary>
    public static FindUserSingleResponse[] FindMany(Work work, FindUserMany request) =>
        [.. (request.user_ids ?? []).Distinct().Take(MostFound).Select(id => Player.FindOrNone(work, id)).OfType<Player>().Select(player => Public(work, player))];

    public static FriendSearchResponse[] Search(Work work, FriendSearchRequest request)
    {
        var word = request.keyword?.Trim() ?? "";
        // Decided before the limiter is asked, so an empty or overlong keyword doesn't count as a
        // search.
        if (word.Length is 0 or > 50) return [];
        if (!work.Limits.Searches.Take(work.User, work.Now)) throw new Refusal(Refusal.TooFast, "Not so fast.");
        // The exact short id comes first, then names that contain the word. Both sides go through
        // the same bare form, so spellings that it makes equal match.
        var found = work.Db.List($"select id from player where shortId = {word}", static row => row.Text(0)!)
            .Concat(work.Db.List($"select id from player where instr(bare, bare({word})) > 0 order by bare limit 20", static row => row.Text(0)!));
        // A player may match by short id and by name, hence Distinct, which keeps the first place.
        // Up to 21 ids can arrive, and 20 are answered at most, without the searcher.
        return [.. found.Distinct().Where(id => id != work.User).Take(20).Select(id => Player.Find(work, id)).Select(player => new FriendSearchResponse
        {
            id = player.Id,
            short_id = player.ShortId,
            display_name = player.Name,
            avatar = player.Avatar,
            status = "active",
            metadata = Describe(work, player, new UserMetadata()),
            wallet = player.Wallet,
            achievements = Achievements.Of(work, player.Id, SkinCount(work, player.Id)),
        })];
    }

    public static ProfileAchievement OwnAchievements(Work work, ProfileAchievementRequest _) =>
        new() { id = work.User, userId = work.User, data = Achievements.Of(work, work.User, SkinCount(work, work.User)) };

    static MeResponse Me(Work work)
    {
        var player = Player.Find(work, work.User);
        var metadata = Describe(work, player, new UserMetadata());
        metadata.playerPrefs = StoredPreferences.All(work, player.Id, RemoteDataKeys.PlayerPrefs);
        metadata.updateDisplayNameCurrency = nameof(PriceType.Gold);
        // Mirrors Rename: the first change is free, and each later one costs the full price.
        metadata.updateDisplayNameCurrencyPrice = player.Renames == 0 ? 0 : RenamePrice;
        metadata.banInfo = Bans.Of(work, player.Id);
        metadata.adTicket = AdTickets.Remaining(work);
        metadata.medalInfo = new MedalInfo { medal2Ids = Medals.Worn(work, player.Id) };
        metadata.lastReactions = LastReactions(work, player.Id);
        return new MeResponse
        {
            id = player.Id,
            shortId = player.ShortId,
            displayName = player.Name,
            createTime = Times.Text(player.Created),
            status = "active",
            metadata = metadata,
            wallet = player.Wallet,
            providers = SignIn.Providers(work, player.Id),
        };
    }

    static FindUserSingleResponse Public(Work work, Player player) => new()
    {
        id = player.Id,
        short_id = player.ShortId,
        display_name = player.Name,
        metadata = Describe(work, player, new UserSingleMetadata()),
        wallet = player.Wallet,
        ranked_tournament = Ranked.Of(work, player.Id),
        achievements = Achievements.Of(work, player.Id, SkinCount(work, player.Id)),
    };

    /// <summary>
    /// Fills the object it is given and returns that same one, typed as the caller made it, so that
    /// Me can go on adding to it.
    /// </summary>
    static T Describe<T>(Work work, Player player, T metadata) where T : UserSingleMetadata
    {
        metadata.avatar = player.Avatar;
        metadata.avatarFrame = player.Frame;
        metadata.emojiStatus = player.Emoji;
        metadata.level = player.Level;
        // Empty entries are dropped here, while Me hands on the list of worn medals as it is.
        metadata.medals = [.. Medals.Worn(work, player.Id).Where(medal => !string.IsNullOrEmpty(medal))!];
        metadata.skinIds = [.. Outfits.Worn(work, player.Id)];
        metadata.totalReactions = player.Reactions;
        metadata.totalSkins = SkinCount(work, player.Id);
        metadata.vipConfigId = player.Vip;
        metadata.vipExpireTime = player.VipUntil;
        return metadata;
    }

    /// <summary>
    /// Counts rows, not amounts, and both ends of the id range belong to it.
    /// </summary>
    static int SkinCount(Work work, string player) => (int)work.Db.Value<long>($"""
        select count(*) from item where player = {player} and item between {InventoryConst.MIN_SKIN_ID} and {InventoryConst.MAX_SKIN_ID}
        """);

    static Dictionary<string, long> LastReactions(Work work, string player) =>
        work.Db.List($"select target, time from reaction where player = {player}", row => (row.Text(0)!, row.Long(1)))
            .ToDictionary(pair => pair.Item1, pair => pair.Item2);

    static void Rename(Work work, Player player, string name)
    {
        var (shortest, longest) = (work.Tables.Constants.GetInt(ConstantEnums.MinDisplayNameLength, 3), work.Tables.Constants.GetInt(ConstantEnums.MaxDisplayNameLength, 16));
        // Tidied first, so that the length, the other checks and the stored name all concern the
        // same text. "A   B" counts as 3 letters, not 5.
        name = PlayerNames.Tidy(name);
        if (name.Length < shortest || name.Length > longest || !PlayerNames.IsAllowed(name) || Bans.HasLostName(work, player.Id, name))
            throw new Refusal("api.display_name.invalid", $"A name has {shortest} to {longest} letters.");
        // The unchanged name ends here, before anything is paid or counted.
        if (name == player.Name) return;
        // Compares folded forms, so names that differ only in what folding removes count as one.
        // The own row is left out, so a player may respell his own name.
        if (work.Db.Value<long>($"select count(*) from player where id <> {player.Id} and folded = fold({name})") > 0)
            throw new Refusal("api.display_name.taken", "Somebody has that name.");
        // Paid only after every check has passed. With 0 renames nothing is taken; with 1 or more,
        // 50,000 gold.
        if (player.Renames > 0) Items.Take(work, player.Id, ItemIds.Gold, RenamePrice);
        work.Db.Run($"update player set name = {name}, renames = renames + 1 where id = {player.Id}");
    }

    /// <summary>
    /// Takes plain digits only, without sign or spaces. The caller's test keeps an owned item of
    /// another kind out of the slot, and all failures give the same refusal.
    /// </summary>
    static void RequireOwned(Work work, string item, Func<int, bool> fits)
    {
        if (!int.TryParse(item, NumberStyles.None, CultureInfo.InvariantCulture, out var id) || !fits(id) || !Items.Owns(work, work.User, id))
            throw new Refusal(ApiCode.UserInventoryNotFound, "That isn't yours.");
    }
}
