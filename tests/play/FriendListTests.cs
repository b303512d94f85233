/*
 * Accepts a friend request while the friend list is being loaded, and checks that the friend is
 * there afterwards.
 */
namespace Tolvix.Tests;

public sealed class FriendListTests : LobbyTest
{
    [Fact]
    public void Who_agrees_while_the_list_is_fetched_has_a_friend()
    {
        var friend = Run(Server.Guest);
        Run(() => friend.Ask(new AddFriend { friend_id = UserId }));
        var request = Assert.Single(Await(FriendData.I.GetFriends(FriendState.Pending, true)));
        // The delay keeps the acceptance unanswered while Load runs; without it the two might not
        // overlap.
        Server.Tests.Faults.Delay("v1/friends/accept-friend", TimeSpan.FromSeconds(0.5));
        var agreeing = FriendData.I.AcceptFriendRequest(request);
        Await(FriendData.I.Load(true));
        Await(() => agreeing.IsCompleted);
        Assert.Single(Await(FriendData.I.GetFriends(FriendState.Connected, false)));
    }
}
