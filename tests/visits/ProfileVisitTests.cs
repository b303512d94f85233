/*
 * Drives the profile screens by their buttons and checks each result through another guest's own
 * requests to the server, not through what the program believes. The first test sends a friend
 * request and takes it back, then accepts one from the other side and ends the friendship. The
 * second gives the player two items, puts them on and lets a stranger look.
 */
namespace Tolvix.Tests;

/// <summary>The player's own looks, and what can be done on another's profile.</summary>
public sealed class ProfileVisitTests : ProgramTest
{
    const int Fox = 9007, FireworkFrame = 11005;

    [Fact]
    public void Another_s_profile_takes_a_like_and_leads_into_a_friendship_and_out_of_it()
    {
        Launch();
        EnterAsGuest();
        var me = AccountData.I.UserId;
        var other = Run(Server.Guest);
        PublicProfileController.ShowFriend(other.Id).Forget();
        Do("@[Button] React");
        Live(() => Run(() => other.Ask(new MeRequest())).metadata!.totalReactions == 1);
        Do("@[Button] Add Friend");
        Do("@[Button] Pending Request");
        // The button comes back once the request is withdrawn; only then may the other's list be
        // expected to be empty.
        Live(() => CanClick("@[Button] Add Friend"));
        Assert.Empty(Run(() => other.Ask(new GetFriendsByState { state = (int)FriendState.All })));
        Do("@[Button] Close");

        Run(() => other.Ask(new AddFriend { friend_id = me }));
        // The request must have reached the program before the profile opens, so that it offers to
        // accept.
        Live(static () => FriendData.I.HasNewFriendRequest());
        PublicProfileController.ShowFriend(other.Id).Forget();
        Do("@[Button] Accept");
        Live(() => CanClick("@[Button] Unfriend"));
        Assert.Equal(me, Assert.Single(Run(() => other.Ask(new GetFriendsByState { state = (int)FriendState.Connected }))).id);
        Do("@[Button] Unfriend");
        Live(() => CanClick("@[Button] Add Friend"));
        Assert.Empty(Run(() => other.Ask(new GetFriendsByState { state = (int)FriendState.All })));
    }

    [Fact]
    public void A_new_picture_and_frame_are_seen_by_everybody()
    {
        Launch();
        EnterAsGuest();
        foreach (var item in (int[])[Fox, FireworkFrame]) Server.Tests.Give(AccountData.I.UserId, item, 1);
        // The items were given at the server, behind the program's back, so the inventory has to
        // be loaded again before the cells can be chosen.
        var load = AccountData.I.RefreshInventory();
        Live(() => load.IsDone);
        Do("@[Button] Avatar");
        Do("@[Button] Edit");
        Do("@[Button] Avatar");
        Choose<UICellAvatarAndFrameData>(static cell => cell.item?.itemId == Fox);
        Choose<UICellAvatarAndFrameData>(static cell => cell.item?.itemId == FireworkFrame);
        Do("@[Button] Submit");
        Rest();
        var seen = Run(async () => await (await Server.Guest()).Ask(new FindUserSingle { user_id = AccountData.I.UserId })).metadata!;
        // The profile holds item ids as text, hence 9007 is compared as "9007".
        Assert.Equal(($"{Fox}", $"{FireworkFrame}"), (seen.avatar, seen.avatarFrame));
    }
}
