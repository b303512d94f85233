/*
 * Checks when the lobby character reacts to news about the player and when it stays as it was.
 * Visit builds a fresh CharacterReactions, as a restarted program would, so whatever one visit
 * knows of an earlier one has been stored outside the object. The constructor makes the first
 * visit, and the tests measure their news and absences from that one. Time moves only where a test
 * advances the manual clock.
 */
namespace Tolvix.Tests;

public sealed class CharacterReactionsTests : ClientTest
{
    /// <summary>
    /// In milliseconds, 259,200,000, while the clock below is advanced in seconds.
    /// </summary>
    const long ThreeDays = 3 * 24 * 60 * 60 * 1000L;

    static readonly PlayerState player = new("linh", Gold: 100, Items: 7, VipLevel: 1, RankLevel: 4, RankSeason: "s1");

    readonly ManualTimeSource clock;

    public CharacterReactionsTests()
    {
        clock = (ManualTimeSource)World.Time.Source;
        AuthDeviceViewStatus.Local.OnLogin("linh");
        // The first visit ever is no news.
        Assert.Equal(CharacterAnimTrigger.None, Visit(player).Pending);
    }

    [Fact]
    public void The_character_reacts_to_the_first_news_since_the_last_look()
    {
        // Each row is compared with the one before it, not with the starting state. Items 7 to 9
        // together with VIP 1 to 2 gives only NewItem, and the same state again gives nothing, so
        // one look uses up all its news. A lower rank in another season and more gold under
        // another user are no news.
        var lobby = Visit(player);
        (PlayerState Change, CharacterAnimTrigger Reaction)[] cases =
        [
            (player, CharacterAnimTrigger.None),
            (player with { Items = 9, VipLevel = 2 }, CharacterAnimTrigger.NewItem),
            (player with { Items = 9, VipLevel = 2 }, CharacterAnimTrigger.None),
            (player with { Items = 9, VipLevel = 3 }, CharacterAnimTrigger.VipUp),
            (player with { RankLevel = 5 }, CharacterAnimTrigger.Rankup),
            (player with { RankLevel = 3 }, CharacterAnimTrigger.Rankdown),
            (player with { RankLevel = 1, RankSeason = "s2" }, CharacterAnimTrigger.None),
            (player with { Gold = 101 }, CharacterAnimTrigger.WinWin),
            (player with { Gold = 500, UserId = "bao" }, CharacterAnimTrigger.None),
        ];
        foreach (var (change, reaction) in cases)
        {
            // Random waits beforehand, so a look without news must leave it there and a look with
            // news must put its own trigger before it.
            lobby.Enqueue(CharacterAnimTrigger.Random);
            lobby.Look(change);
            Assert.Equal((change, reaction == CharacterAnimTrigger.None ? CharacterAnimTrigger.Random : reaction), (change, lobby.Pending));
            lobby.Take(false);
        }
    }

    [Theory]
    [InlineData(1, CharacterAnimTrigger.None)]
    [InlineData(24, CharacterAnimTrigger.FirstLogin)]
    [InlineData(80, CharacterAnimTrigger.Longtimenologin)]
    // A month later it has the same day of the month.
    [InlineData(31 * 24, CharacterAnimTrigger.Longtimenologin)]
    public void Who_comes_back_is_greeted(int hours, CharacterAnimTrigger greeting)
    {
        // 80 hours pass the limit of 72, 24 hours only reach the next day.
        clock.Advance(hours * 3600);
        Assert.Equal(greeting, Visit(player).Pending);
    }

    [Fact]
    public void No_reaction_comes_twice_a_day_also_after_a_restart()
    {
        var played = new HashSet<int>();
        for (var visit = 0; visit < 3; visit++)
        {
            var lobby = Visit(player);
            lobby.Enqueue(CharacterAnimTrigger.Random);
            // Visit offers two animations for a trigger. The first two visits must play different
            // ones, and the third finds none left for that day.
            if (visit < 2) Assert.True(played.Add(lobby.Take(true)!.Id));
            else Assert.Equal(CharacterAnimTrigger.None, lobby.Pending);
        }
        clock.Advance(31 * 24 * 3600);
        var next = Visit(player);
        next.Enqueue(CharacterAnimTrigger.Random);
        // The id must be one of the two Random ones, so the enqueued trigger also has to win over
        // the greeting after a month away.
        Assert.Contains(next.Take(true)!.Id, played);
    }

    CharacterReactions Visit(PlayerState state)
    {
        var rows = Enum.GetValues<CharacterAnimTrigger>().SelectMany(trigger => new[] { 1, 2 }.Select(i => new ConfigCharacterAutoAnimRecord { Id = (int)trigger * 10 + i, Trigger = trigger }));
        var reactions = new CharacterReactions(rows, GlobalApp.Resolve<ITime>(), state, ThreeDays);
        if (reactions.Pending == CharacterAnimTrigger.None) reactions.Look(state);
        return reactions;
    }
}
