/*
 * Opens a new guest's only letter, reads the news it leads to and claims its gift.
 */
namespace Tolvix.Tests;

public sealed class MailTests : ProgramTest
{
    [Fact]
    public void A_letter_is_read_and_its_gift_taken_once()
    {
        Launch();
        EnterAsGuest();
        var gold = AccountData.I.Gold;
        Live(static () => RedDotManager.I.CountNew("mail") == 1);
        Do("@[Button] Mail");
        Do("News");
        Live(() => Sees("Masthead") && Read("Masthead") == "The Night Market News");
        Click("@[Button] Close");
        Do("@[Button] Claim");
        Do("@[Button] Bottom");
        // All three have to come true: 50,000 gold once, no more button, and no red dot on the
        // mail.
        Live(() => AccountData.I.Gold == gold + 50_000 && !Sees("@[Button] Claim") && !RedDotManager.I.HasRedDot("mail"));
    }
}
