/*
 * Checks that the right to show players out passes to the own player when the owner leaves a
 * casual table.
 */
using static Tolvix.Protocol.TLMN2Modals;

namespace Tolvix.Tests;

public sealed class FriendTableTests : UITest
{
    readonly SampleMatch match = new();

    [Fact]
    public void Whoever_leads_from_now_on_may_show_people_out()
    {
        SampleServer.SignIn();
        Services.Serve<ITLMN2Server>(match);
        match.Open(3, TLMN2Category.Casual);
        // Makes ba the only owner, so at first the host mark shows and the kick button does not.
        foreach (var player in match.Table.players!.Values) player.isTableOwner = player.id == "ba";
        TLMN2GameSpawner.ViewCasualTable(new() { tableId = match.Table.id });
        PlayUntil(static () => TLMN2GameSceneComponents.I != null && TLMN2Data.I.IsIdle);
        Assert.False(Sees("@[Button] Kick"));
        Assert.True(Sees("Host"));

        // The event names the next owner itself; the button must appear from this message alone,
        // without the table being opened again.
        match.Say(TLMN2Event.PlayerLeave, new LeavingPlayers { leavingPlayers = [new() { playerId = "ba", reason = TLMN2LeaveReason.Leave }], ownerId = SampleMatch.Me, leaveImmediately = true });
        PlayUntil(() => Sees("@[Button] Kick"));
        Assert.False(Sees("Host"));
    }
}
