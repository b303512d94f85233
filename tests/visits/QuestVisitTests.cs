/*
 * Follows one new guest from the first completed quest to the battle pass, where the quest's
 * points, a bought level and a bought ticket each bring something. Every step builds on the one
 * before, and each purse is read again just before the action whose effect is measured.
 */
namespace Tolvix.Tests;

/// <summary>What a new player collects on the first evening, from the lobby's own buttons.</summary>
public sealed class QuestVisitTests : ProgramTest
{
    [Fact]
    public void The_first_quest_s_reward_counts_for_the_season_and_is_paid_once()
    {
        Launch();
        EnterAsGuest();
        Do("@[Button] Quests");
        Live(static () => QuestData.I.State == DataState.Loaded && !UIManager.I!.IsUIWaitingActive());
        // Exactly one quest may be completed at this point; its id is kept for the second claim.
        var visit = Assert.Single(QuestData.I.GetAllQuests(), static quest => quest.status == QuestStatus.Completed);
        var gold = AccountData.I.Gold;
        Do("@[State] Claim");
        Live(() => AccountData.I.Gold == gold + 1_000);
        Assert.Equal(QuestStatus.Claimed, QuestData.I.GetAllQuests().Single(quest => quest.id == visit.id).status);
        // Goes past the screen and straight to the service, to show that the server itself refuses
        // a second payment.
        var again = GlobalApp.Resolve<GameApiServices>().QuestClaimRequest(new() { id = visit.id });
        Live(() => again.IsDone);
        Assert.Equal("api.quest.claimed", again.Result?.Code);
        Do("@[Button] Close");

        Do("@[Button] BattlePass");
        Live(() => BattlePassData.I.Response?.total_exp == 20 && Sees("@[Button] Quick complete"));
        var vora = AccountData.I.Vora;
        Click("@[Button] Quick complete");
        Do("Ok");
        Live(() => AccountData.I.Vora == vora - 20 && !UIManager.I!.IsUIWaitingActive());
        Assert.Equal(0, BattlePassData.I.GetLevel(1)!.remaining_exp);
        // Read anew, because the quest has already added 1,000 to the earlier figure.
        gold = AccountData.I.Gold;
        Click("Tag");
        Live(() => AccountData.I.Gold == gold + 10_000);
        Assert.True(BattlePassData.I.GetLevel(1)!.normal_rewards!.claimed);

        Rest();
        Do("@[Button] Ticket");
        Do("@[Button] Pay");
        Live(static () => BattlePassData.I.HasTicket);
        // Read after the ticket is paid for, so that only the reward of 10 is measured.
        var before = AccountData.I.Vora;
        Do("Tag");
        Live(() => AccountData.I.Vora == before + 10);
    }
}
