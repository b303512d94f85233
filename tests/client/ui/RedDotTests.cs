/*
 * Sends "red_dot" notifications into RedDotManager through Tell and reads the outcome from the Dot
 * child of a template object that is bound to the key "shop". A number above the last one seen
 * lights the dot, and clicking the object marks the current number as seen.
 */
namespace Tolvix.Tests;

public sealed class RedDotTests : UITest
{
    readonly RedDotManager dots;

    public RedDotTests()
    {
        dots = RedDotManager.I;
        AuthDeviceViewStatus.Local.OnLogin("na");
    }

    [Fact]
    public void A_dot_shows_until_its_news_was_seen_and_comes_back_with_more()
    {
        Templates.Add("Dots", "test", """<Object><Object name="Shop" style="small-gold red-dot" dot="shop"/></Object>""");
        var shop = Templates.Instantiate("Dots").Find("Shop")!;
        Templates.Remove("Dots");
        World.Step();
        Assert.False(HasDot());
        Tell(("shop", 5), ("mail", 1));
        Assert.True(HasDot() && dots.HasRedDotAny(["quests", "mail"]));
        Click("Shop");
        Assert.False(HasDot());
        Tell(("shop", 5));
        Assert.False(HasDot());
        Tell(("shop", 6));
        Assert.True(HasDot());

        // The server counts anew.
        Tell(("shop", 0));
        // The seen mark has to fall with the number: if it stayed at 5, the 1 that follows would
        // pass for old news.
        Assert.False(HasDot());
        Tell(("shop", 1));
        // "mail" was told only once, at the start, so a notification that leaves a key out must
        // not clear it.
        Assert.True(HasDot() && dots.HasRedDot("mail"));
        AuthDeviceViewStatus.Local.OnLogin("other");
        Assert.True(dots.HasRedDot("shop"));

        bool HasDot() => shop.Find("Dot")!.ActiveSelf;
    }

    void Tell(params (string Key, long Number)[] numbers) =>
        dots.Receive(new SocketNotification("red_dot", numbers.ToDictionary(static entry => entry.Key, static entry => (object?)entry.Number)));
}
