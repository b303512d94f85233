/*
 * Plays two programs against one server: the test's own, and a SecondProgram that is told what to
 * do through Let. Each stage needs the one before it: friendship opens the private chat and lets
 * the first invite the second to a table with a password, where the game starts. The two take
 * turns, and an Await on one side makes sure that the other's deed has arrived.
 */
using Microsoft.Xna.Framework.Input;
using static Tolvix.Protocol.TLMN2Modals;

namespace Tolvix.Tests;

/// <summary>Two people with a program each, from the first search to a table of their own.</summary>
public sealed class CompanyTests : ProgramTest
{
    [Fact]
    public void Two_people_find_each_other_talk_and_meet_at_a_table()
    {
        Launch();
        EnterWithGoogle("An Nhiên");
        // While this program waits for the second one it goes on playing through Live, with no
        // time limit of its own.
        using var binh = new SecondProgram(Address, done => Live(done, double.PositiveInfinity));
        binh.Let(static person =>
        {
            person.Enter("Bình");
            person.Do("@[Button] Avatar");
            person.Do("@[Button] Edit");
            person.Do("@[Button] Update Display Name");
            person.Type("@[Input] Display Name", "Bình Tĩnh");
            person.Await("Bình Tĩnh");
            person.Do("@[Button] Close");
            person.Do("@[Button] Close");
        });
        // The steps are static lambdas and capture nothing from here, so what the second program
        // knows has to come back through Ask.
        var binhId = binh.Ask(static person => (string)person.UserId);

        Do("@[Button] Friend");
        Do("@[Button] Search Friends");
        // In small letters, though the name was given with capitals: the search has to find it all
        // the same.
        Write("@[Input] Filter", "bình tĩnh");
        Do("@[Button] Add");
        Live(() => Sees("@[State] Sent"));
        binh.Let(static person =>
        {
            person.Do("@[Button] Friend");
            person.Do("@[Button] Agree");
            person.Await("Online");
        });
        Press(Keys.Escape);
        Await("Online");

        // What somebody writes is never more than text.
        Do("@[Button] Chat");
        // Taking out the inner <b> of "<<b>b>" leaves a new <b>, which has to go as well. Without
        // the size tags "{0} %s hi" remains, its format marks untouched.
        Write("@[Input] Message", "{0} <<b>b>%s <size=900>hi</size>");
        binh.Let(static person =>
        {
            person.Do("@[Button] Chat");
            person.Await("{0} %s hi");
            person.Type("@[Input] Message", "chào An");
        });
        Await("chào An");
        Press(Keys.Escape);
        Press(Keys.Escape);
        Do("Chat");
        Write("@[Input] Message", "Có ai không?");
        binh.Let(static person =>
        {
            person.Do("GlobalTab");
            person.Await("Có ai không?");
            person.Do("Close");
        });
        Press(Keys.Escape);

        TLMN2GameSpawner.CreateCasualGame(new CreateTableInput { category = TLMN2Category.Casual, mode = TLMN2Mode.Normal, betAmount = 100, name = "Nhà mình", password = "secret", maxPlayers = 4 }, 0);
        Live(() => Sees("Invite1"));
        binh.Let(static person =>
        {
            person.Await("At a table");
            person.Do("@[Button] Close");
        });
        Do("Invite1");
        Do("@[Button] Invite");
        Rest();
        Press(Keys.Escape);
        binh.Let(static person =>
        {
            person.Do("@[Button] OK");
            person.Do("@[Button] Join");
        });
        // The guest has to sit at this program's table before Start is pressed.
        Live(() => TLMN2GameSceneComponents.TLMN2?.Data?.GetPlayerById(binhId) != null);

        Do("@[Button] Start");
        Do("@[Button] Chat");
        Do("QUICK_CHAT_3");
        binh.Let(static person => person.Await("Well played!"));
    }
}
