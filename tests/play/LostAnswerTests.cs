/*
 * Claims a gift straight through the API while the screen still offers it, as if the answer had
 * been lost, then presses the screen's own button. The offer must vanish and the gold grow only
 * once, for the daily gift and for a quest.
 */
namespace Tolvix.Tests;

/// <summary>The server has paid, and the connection was gone before it could say so.</summary>
public sealed class LostAnswerTests : ProgramTest
{
    [Fact]
    public void A_gift_that_was_given_is_offered_no_more_once_the_player_has_asked_again()
    {
        Launch();
        EnterAsGuest();
        var api = GlobalApp.Resolve<GameApiServices>();
        var gold = AccountData.I.Gold;
        UIManager.I!.Show<DailyLoginController>();
        // The screen has to show the offer before the claim below, or it might open with the gift
        // already taken.
        Live(() => Sees("@[Button] Receive"));
        var gift = api.DailyRewardClaimRequest(new() { adTicketId = "" });
        Live(() => gift.IsDone);
        Do("@[Button] Receive");
        Live(() => Sees("@[Button] Claimed") && AccountData.I.Gold == gold + 10_000);

        UIManager.I.HideAll();
        UIManager.I.Show<QuestController>();
        Live(static () => Find() != null);
        var reward = api.QuestClaimRequest(new() { id = Find()!.id });
        Live(() => reward.IsDone);
        Do("@[State] Claim");
        // 10,000 from the daily gift and 1,000 from the quest, each paid once.
        Live(() => Find() == null && AccountData.I.Gold == gold + 11_000);

        static UserQuest? Find() => Array.Find(QuestData.I.GetAllQuests(), static quest => quest.status == QuestStatus.Completed);
    }
}
