/*
 * Takes a new guest's daily gift and waits for both 10,000 more gold and a button that says
 * Claimed.
 */
namespace Tolvix.Tests;

public sealed class CalendarTests : ProgramTest
{
    [Fact]
    public void The_day_s_gift_is_taken_once()
    {
        Launch();
        EnterAsGuest();
        UIManager.I!.Show<DailyLoginController>();
        var gold = AccountData.I.Gold;
        Do("@[Button] Receive");
        Live(() => AccountData.I.Gold == gold + 10_000 && Sees("@[Button] Claimed"));
    }
}
