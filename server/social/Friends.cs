/*
 * Keeps friendships as rows of relation, one for each direction: the row (player, other) holds how
 * player stands to other. A request is Sent on the asker's side and Pending on the other's,
 * acceptance makes both Connected, and a block is a row on the blocker's side alone. The requests
 * act for work.User: they read the present state through State, then change rows through Relate,
 * Connect or Part. A friendship is two rows, so both have to change within the same work. Of,
 * AreStrangers and RequireOpen let other classes ask about the same rows.
 */
namespace Tolvix.Server;

/// <summary>Relations between two players, kept once from each side. Only the other side is told of a change.</summary>
static class Friends
{
    const string NotFriends = "api.friend.not_found";
    const string Blocked = "api.friend.blocked";

    /// <summary>
    /// All as the requested state lets every row through; otherwise the state must match exactly.
    /// Each row costs another Player.Find. The oldest relation comes first, by since, which Relate
    /// leaves alone when only the state changes.
    /// </summary>
    public static ApiFriend[] List(Work work, GetFriendsByState request) => [.. work.Db.List($"""
        select other, state from relation where player = {work.User} and ({request.state} = {(int)FriendState.All} or state = {request.state}) order by since
        """, row => (Id: row.Text(0)!, State: row.Int(1))).Select(friend => Describe(Player.Find(work, friend.Id), friend.State))];

    /// <summary>Asks; if the other player has asked already, they become friends.</summary>
    public static EmptyResponse Add(Work work, AddFriend request)
    {
        var other = Player.Find(work, request.friend_id).Id;
        if (other == work.User) throw Refusal.BadInput("That's you.");
        // Somebody who has blocked the caller can't be asked. The caller's own block is a
        // different row and is dealt with below.
        RequireOpen(work, other);
        // Sent and Connected match no case, so asking twice, or asking a friend, succeeds without
        // a second notice and without using up the limit.
        switch (State(work, work.User, other))
        {
            case FriendState.Pending:
                Connect(work, other);
                break;
            // Asking somebody the caller had blocked lifts that block, as Relate overwrites
            // Blocked with Sent.
            case null or FriendState.Blocked:
                // Taken only when a new request goes out, and before the first write, so a refusal
                // leaves both rows as they were.
                if (!work.Limits.FriendRequests.Take(work.User, work.Now)) throw new Refusal("api.friend.too_many", "Wait for some answers first.");
                Relate(work, work.User, other, FriendState.Sent);
                Relate(work, other, work.User, FriendState.Pending);
                work.Notify(other, SocketNotificationType.FriendRequest, new NotiFriendPayload { senderId = work.User });
                break;
        }
        return new EmptyResponse();
    }

    public static EmptyResponse Accept(Work work, AcceptFriend request)
    {
        // The other player needn't be looked up: an id without a relation has no row, State gives
        // null and the request is refused below.
        var other = request.friend_id ?? "";
        switch (State(work, work.User, other))
        {
            case FriendState.Pending:
                Connect(work, other);
                break;
            // Connected passes as a success, so accepting twice does no harm. Null, Sent and
            // Blocked are refused; nobody can accept a request that he sent himself.
            case not FriendState.Connected:
                throw new Refusal(NotFriends, "There is no such request.");
        }
        return new EmptyResponse();
    }

    /// <summary>Also takes back one's own request and declines another's.</summary>
    public static EmptyResponse Remove(Work work, Unfriend request)
    {
        // A missing id finds no row and is refused here, which is why the next line may take it as
        // not null. One's own block isn't lifted this way.
        if (State(work, work.User, request.friend_id ?? "") is null or FriendState.Blocked) throw new Refusal(NotFriends, "You aren't friends.");
        Part(work, request.friend_id!);
        return new EmptyResponse();
    }

    public static EmptyResponse Block(Work work, BlockFriend request)
    {
        var other = Player.Find(work, request.friendId).Id;
        if (other == work.User) throw Refusal.BadInput("That's you.");
        // Part clears the relation and tells the other player that it has ended; the block itself
        // isn't announced. With no relation, or a block already in place, there is nothing to
        // part.
        if (State(work, work.User, other) is not (null or FriendState.Blocked)) Part(work, other);
        Relate(work, work.User, other, FriendState.Blocked);
        return new EmptyResponse();
    }

    /// <summary>Refuses when the other player has blocked the one who asks.</summary>
    public static string RequireOpen(Work work, string other) =>
        State(work, other, work.User) != FriendState.Blocked ? other : throw new Refusal(Blocked, "This player doesn't want to hear from you.");

    public static List<string> Of(Work work, string player) =>
        work.Db.List($"select other from relation where player = {player} and state = {(int)FriendState.Connected}", row => row.Text(0)!);

    /// <summary>
    /// Both directions count, as a block leaves a row on one side only.
    /// </summary>
    public static bool AreStrangers(Work work, string one, string other) => State(work, one, other) == null && State(work, other, one) == null;

    /// <summary>How many people wait for an answer.</summary>
    public static long CountRequests(Work work, string player) =>
        work.Db.Value<long>($"select count(*) from relation where player = {player} and state = {(int)FriendState.Pending}");

    /// <summary>Tells a player's friends that he came or went.</summary>
    public static void Announce(Work work, string player, bool isOnline)
    {
        // When the player's allowance of visits is used up, his friends hear nothing of this
        // change.
        if (!work.Limits.Visits.Take(player, work.Now)) return;
        foreach (var friend in Of(work, player)) TellStatus(work, friend, [player], isOnline);
    }

    /// <summary>Tells a player which friends are here and which aren't.</summary>
    public static void TellAll(Work work, string player)
    {
        // Grouping by online or not gives two groups at most, so a player with 50 friends gets two
        // notices at most instead of 50. Without friends none is sent.
        foreach (var group in Of(work, player).GroupBy(work.Lines.IsOnline)) TellStatus(work, player, [.. group], group.Key);
    }

    static void TellStatus(Work work, string player, string[] userIds, bool isOnline) =>
        work.Notify(player, SocketNotificationType.FriendStatus, new NotiFriendStatusPayload { userIds = userIds, isOnline = isOnline });

    /// <summary>
    /// Makes both rows Connected whatever they were. Callers have to check first that a request is
    /// pending, as a second call would count the deed again for both players.
    /// </summary>
    static void Connect(Work work, string other)
    {
        Relate(work, work.User, other, FriendState.Connected);
        Relate(work, other, work.User, FriendState.Connected);
        foreach (var player in (string[])[work.User, other]) Deeds.Count(work, player, Deed.Befriend);
        work.Notify(other, SocketNotificationType.FriendAccept, new NotiFriendPayload { senderId = work.User });
    }

    static void Part(Work work, string other)
    {
        // One's own row goes whatever its state.
        work.Db.Run($"delete from relation where player = {work.User} and other = {other}");
        // Whom the other side has blocked stays blocked there.
        var told = work.Db.Run($"delete from relation where player = {other} and other = {work.User} and state <> {(int)FriendState.Blocked}");
        // No deleted row means that the other side had no relation or holds a block, so there is
        // nothing to report.
        if (told > 0) work.Notify(other, SocketNotificationType.FriendRemove, new NotiFriendPayload { senderId = work.User });
    }

    /// <summary>
    /// Writes a single direction. On conflict only the state changes and since keeps the first
    /// time, so a request sent on Monday and accepted on Friday is still sorted by Monday.
    /// </summary>
    static void Relate(Work work, string player, string other, FriendState state) => work.Db.Run($"""
        insert into relation (player, other, state, since) values ({player}, {other}, {(int)state}, {work.Now})
        on conflict (player, other) do update set state = excluded.state
        """);

    /// <summary>
    /// Read as long? so that a missing row gives null and isn't taken for state 0.
    /// </summary>
    static FriendState? State(Work work, string player, string other) =>
        work.Db.Value<long?>($"select state from relation where player = {player} and other = {other}") is { } state ? (FriendState)state : null;

    static ApiFriend Describe(Player player, int state) => new()
    {
        id = player.Id,
        short_id = player.ShortId,
        display_name = player.Name,
        state = state,
        metadata = new ApiFriendMetadata { avatar = player.Avatar, avatarFrame = player.Frame, emojiStatus = player.Emoji },
    };
}
