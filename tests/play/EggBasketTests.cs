/*
 * Gives a guest twelve VIP hammers and one egg, breaks two baskets of five eggs with them,
 * compares the history after each, and ends with the message that no eggs are left.
 */
namespace Tolvix.Tests;

public sealed class EggBasketTests : ProgramTest
{
    [Fact]
    public void Who_breaks_all_eggs_and_presses_again_gets_a_new_basket_and_breaks_that_and_the_history_tells_of_all()
    {
        Launch();
        EnterAsGuest();
        Server.Tests.Give(AccountData.I.UserId, ItemIds.HammerVIP, 12);
        Server.Tests.Give(AccountData.I.UserId, ItemIds.Egg, 1);
        Do("@[Button] Eggs");
        Do("Legend 2");
        // Each basket takes five VIP hammers: 12 - 5 = 7, then 7 - 5 = 2. The plain hammer must
        // stay unused.
        foreach (var hammersLeft in (long[])[7, 2])
        {
            Do("@[Button] BreakAll");
            Do("@[Button] Skip");
            Live(static () => EggController.I!.Eggs.All(static egg => egg.IsBroken));
            // The prizes fly into their nests.
            var rest = Now + 1;
            Live(() => Now > rest);
            Assert.Equal((hammersLeft, 1), (EggData.I.GetVIPHammers(), EggData.I.GetHammers()));
            Do("History");
            // The history has one row for each broken egg: 12 - 7 = 5 after the first basket, 12 -
            // 2 = 10 after the second.
            Live(() => World.Roots.SelectMany(static root => root.GetAllInChildren<EggHistoryController>()).Single().Host.GetInChildren<UIReusableScrollView>()!.DataContext.Count == 12 - hammersLeft);
            Do("@[Button] Close");
        }
        Assert.Equal(0, EggData.I.GetEggs());
        Do("@[Button] BreakAll");
        Live(() => Sees("@[Text] Message") && Read("@[Text] Message").StartsWith("You have no eggs left"));
    }
}
