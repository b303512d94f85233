/*
 * Follows two guests from request to friendship to block, and checks that each step reaches the
 * other one's socket. A socket has to be connected before the step whose news it awaits, and the
 * news is read in the order in which it was sent.
 */
namespace Tolvix.Tests;

public sealed class FriendTests
{
    [Fact]
    public async Task Friends_find_each_other_and_the_other_side_is_told()
    {
        await using var server = await TestServer.Start();
        var (an, binh) = (await server.Guest(), await server.Guest());
        await using var binhSocket = await binh.Connect();

        await an.Ask(new AddFriend { friend_id = binh.Id });
        await an.Ask(new AddFriend { friend_id = binh.Id });
        Assert.Equal(("friend.request", an.Id), await Told(binhSocket));
        // The request was sent twice, yet there is one entry.
        Assert.Equal((int)FriendState.Pending, Assert.Single(await binh.Ask(new GetFriendsByState { state = -1 })).state);
        // Only the one who was asked can accept; the sender has nothing to accept.
        Assert.Equal("api.friend.not_found", await an.Refused(new AcceptFriend { friend_id = binh.Id }));

        await using var anSocket = await an.Connect();
        await binh.Ask(new AcceptFriend { friend_id = an.Id });
        Assert.Equal(("friend.accept", binh.Id), await Told(anSocket));
        await anSocket.SendRaw("""42["friend.list.online",{}]""");
        var status = await anSocket.Next("notification");
        Assert.Equal((binh.Id, true), ((string)status["payload"]!["userIds"]![0]!, (bool)status["payload"]!["isOnline"]!));
        // Closing the socket is all it takes for friends to be told that somebody went offline.
        await binhSocket.DisposeAsync();
        Assert.False((bool)(await anSocket.Next("notification"))["payload"]!["isOnline"]!);

        await binh.Ask(new BlockFriend { friendId = an.Id });
        Assert.Equal(("friend.remove", binh.Id), await Told(anSocket));
        // The block holds against the one who was blocked, not only for the one who did it.
        Assert.Equal("api.friend.blocked", await an.Refused(new AddFriend { friend_id = binh.Id }));
        Assert.Empty(await an.Ask(new GetFriendsByState { state = -1 }));
    }

    static async Task<(string Type, string Sender)> Told(TestSocket socket)
    {
        var notification = await socket.Next("notification");
        return ((string)notification["type"]!, (string)notification["payload"]!["senderId"]!);
    }
}
