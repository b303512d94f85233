/*
 * Shows a screen again, or seats somebody new at a table, and checks what may stay from before and
 * what must be gone. The constructor signs in and serves one sample match before a test opens
 * anything; the table test then edits that match and sends its events by hand. Play and PlayUntil
 * let time pass between a change and its check, so an assertion straight after Show sees the
 * screen as it first appears.
 */
using static Tolvix.Protocol.TLMN2Modals;

namespace Tolvix.Tests;

/// <summary>What was shown before has gone when something else is shown in its place.</summary>
public sealed class SecondShowingTests : UITest
{
    readonly SampleMatch match = new();

    public SecondShowingTests()
    {
        SampleServer.SignIn();
        Services.Serve<ITLMN2Server>(match);
    }

    [Fact]
    public void A_profile_shows_nobody_until_it_knows_the_player()
    {
        Open("na", "Bé Na");
        Open("hung", "Hùng Cờ");

        void Open(string player, string name)
        {
            UI.Show<PublicProfileController>(dataContext: new PublicProfileUIData(player));
            // Asked before any time is played, so a name seen here on the second call could only
            // be the one left by the first player.
            Assert.False(Sees("@[Text] Name"));
            PlayUntil(() => Sees("@[Text] Name"));
            Assert.Equal(name, Read("@[Text] Name"));
            UI.Hide<PublicProfileController>();
        }
    }

    [Fact]
    public void A_history_begins_with_its_first_page()
    {
        SampleServer.Serve("v1/match_replays", Array.Empty<MatchHistoryResponse>());
        var history = UI.Show<ProfileMatchHistory>(dataContext: "na")!;
        Play(0.2);
        history.TogglePages[2].IsOn = true;
        history.HideThis();
        Play(0.2);
        // Reopened for the same player, the page at index 2 is still chosen; shown without a
        // player, it starts again at index 0.
        UI.Show<ProfileMatchHistory>(dataContext: "na");
        Assert.True(history.TogglePages[2].IsOn);
        history.HideThis();
        UI.Show<ProfileMatchHistory>();
        Assert.True(history.TogglePages[0].IsOn);
    }

    [Fact]
    public void What_a_player_chose_to_play_outlasts_a_look_at_another_screen()
    {
        // The last game was Xi Dach.
        MatchMakingSaveChoices.I.Set("toggle", 4);
        ManualMatchMakingController.OpenTienLen();
        Play(0.2);
        See("@[Toggle] Solo").Get<Toggle>()!.IsOn = true;
        UI.Show<QuestController>();
        Play(0.2);
        UI.Hide<QuestController>();
        Play(0.2);
        Assert.True(See("@[Toggle] Solo").Get<Toggle>()!.IsOn);
    }

    [Fact]
    public void Whoever_sits_down_says_nothing_of_who_sat_there_and_two_invite_no_third()
    {
        match.Open(2);
        match.Table.settings!.category = TLMN2Category.Casual;
        match.Table.settings.maxPlayers = 2;
        var leaving = match.Table.players![2];
        leaving.position = 3;
        // Only seats 1 and 3 are taken, but maxPlayers is 2, so the table is full and the empty
        // seats must offer no invite.
        match.Table.players = new() { [1] = match.Table.players[1], [3] = leaving };
        TLMN2GameSpawner.QuickPlay();
        PlayUntil(static () => TLMN2Data.I.Data != null && TLMN2Data.I.IsIdle);
        Play(1);
        match.Say(TLMN2Event.Chat, new Misc_Chat { chatType = TableChatType.Chat, content = WireJson.Write(new { Message = "Về nhé!" }) }, leaving.id);
        PlayUntil(() => Sees("@ChatText"));
        Assert.False(Invites().Any());

        match.Say(TLMN2Event.PlayerLeave, new LeavingPlayers { ownerId = SampleMatch.Me, leaveImmediately = true, leavingPlayers = [new() { playerId = leaving.id, playerPosition = 3, reason = TLMN2LeaveReason.Leave }] });
        PlayUntil(() => Invites().Any());
        // One of two places is free now, so there is one invite and not one for each empty seat.
        Assert.Single(Invites());
        // The newcomer gets position 3, where the chat was said, so a bubble left open there would
        // seem to be theirs.
        match.Say(TLMN2Event.JoinTable, new JoinTable_Emit { player = new() { id = "hung", position = 3, status = TLMN2PlayerStatus.Playing } });
        PlayUntil(() => !Invites().Any());
        Play(0.5);
        Assert.False(Sees("@ChatText"));

        IEnumerable<string> Invites() => new[] { "Invite1", "Invite2", "Invite3" }.Where(Sees);
    }
}
