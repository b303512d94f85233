/*
 * Opens the events and the quests in the running program and checks what they show and what they
 * pay. The first test takes a reward and links an account, the second lets the server refuse each
 * list once and opens the window again.
 */
namespace Tolvix.Tests;

/// <summary>The events, from the lobby's own button.</summary>
public sealed class EventVisitTests : ProgramTest
{
    [Fact]
    public void Victories_open_a_stall_and_linking_brings_its_gift_by_itself()
    {
        Launch();
        EnterAsGuest();
        Run(() => Server.Tests.PlayMatches(AccountData.I.UserId, 5));
        Do("@[Button] Events");
        Live(() => Sees("Take"));
        Assert.Equal("5/10", Read("@[Text] Today"));
        // Gold is read again before each payment, so the waits check the exact gains, 20,000 and
        // then 50,000, whatever the player had.
        var gold = AccountData.I.Gold;
        Do("Take");
        Live(() => AccountData.I.Gold == gold + 20_000 && !Sees("Take"));

        Do("LinkTab");
        Do("Google");
        // The settings.
        Do("@[Button] Google");
        Write("NewName", "Lan");
        Live(static () => AccountData.I.Me!.providers.Contains(LoginProviderType.Google));
        Rest();
        if (Sees("Ok")) Do("Ok");
        gold = AccountData.I.Gold;
        Do("@[Button] Close");
        Live(() => AccountData.I.Gold == gold + 50_000);
    }

    [Fact]
    public void A_server_that_fails_is_told_about_and_asked_again_next_time()
    {
        Launch();
        EnterAsGuest();
        Server.Tests.Faults.Refuse("api/game/events", ApiCode.ServerError);
        Do("@[Button] Events");
        Do("Ok");
        Await("Nothing is on right now. Come back soon!");
        Do("@[Button] Close");
        Do("@[Button] Events");
        Live(() => Sees("@[Text] Today"));
        Do("@[Button] Close");

        // They were loaded with the lobby.
        QuestData.I.MarkDirty();
        // The quests have to be marked dirty before this. Otherwise the loaded ones would do, and
        // no request would meet the refusal.
        Server.Tests.Faults.Refuse("api/game/quests", ApiCode.ServerError);
        Do("@[Button] Quests");
        Do("Ok");
        Assert.Equal(DataState.Failed, QuestData.I.State);
        Do("@[Button] Close");
        Do("@[Button] Quests");
        Live(static () => QuestData.I.State == DataState.Loaded);
    }
}
