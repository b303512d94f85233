/*
 * Runs a 28-day round in which won matches earn points that open stalls, beside tabs whose gifts
 * can be had once. Won adds the points, Claim pays a stall or a single gift, and List describes
 * all tabs. They share one Book per player, read through Read, which resets the score and stalls
 * for a new round and the daily count for a new day. Claims are marked and saved before the gift
 * is given, and TellNew reports how many stalls wait.
 */
using System.Globalization;

namespace Tolvix.Server;

/// <summary>
/// What is on in the market: four weeks of collecting points for won matches, again and again, and gifts for bringing
/// friends, linking the account and telling others.
/// </summary>
static class Events
{
    const string Feature = "events";
    const int PointsPerDay = 10;
    const long Length = 28;

    /// <summary>The tabs of the client's screen.</summary>
    const string FullMoon = "full-moon", Invite = "invite", Link = "link", Share = "share", Cup = "cup";

    const string Locked = "locked", Active = "active", Completed = "completed", Claimed = "claimed";

    /// <summary>
    /// Keep the points ascending, since the search for the next stall takes the first one above the
    /// score. Book.Taken stores positions in this row, so moving an entry in the middle of a round
    /// changes which gifts count as taken.
    /// </summary>
    static readonly (int Points, ApiItem Gift)[] stalls =
    [
        (5, Gift(ItemIds.Gold, 20_000)), (15, Gift(ItemIds.Hammer, 2)), (30, Gift(ItemIds.Egg, 2)), (60, Gift(ItemIds.Vora, 20)), (100, Gift(ItemIds.HammerVIP, 2)),
    ];

    static readonly ApiItem linkGift = Gift(ItemIds.Gold, 50_000);
    static readonly ApiItem shareGift = Gift(ItemIds.Gold, 20_000);

    sealed class Book
    {
        public long Round, Day;
        public int Score, Today;
        /// <summary>
        /// Belongs to the round, unlike Claimed below, which is carried from round to round.
        /// </summary>
        public HashSet<int> Taken = [];

        /// <summary>Gifts that exist once.</summary>
        public HashSet<string> Claimed = [];
    }

    public static EventResponse[] List(Work work, EventRequest _)
    {
        var book = Read(work, work.User);
        return [DescribeMoon(work, book), Once(work, Invite, null, book), Once(work, Link, linkGift, book), Once(work, Share, shareGift, book), Once(work, Cup, null, book)];
    }

    public static EventResponse Claim(Work work, EventClaimRequest request)
    {
        var book = Read(work, work.User);
        // The id contains the round, so a request for a past round doesn't match and ends as not
        // found below.
        if (request.id == MoonId(book)) return ClaimStall(work, book, request.checkpointIndex);
        // Invite and Cup have no gift here, so claiming them is refused like an unknown id.
        var gift = request.id switch
        {
            Link => linkGift,
            Share => shareGift,
            _ => throw new Refusal(Refusal.NotFound, "There is no such event now."),
        };
        if (request.checkpointIndex != 0) throw Refusal.BadInput("There is no such gift.");
        if (request.id == Link && !IsLinked(work)) throw new Refusal("EVENT_LOCKED", "Link your account first.");
        // Comes last of the checks because Add already marks the gift.
        if (!book.Claimed.Add(request.id!)) throw new Refusal("EVENT_ALREADY_CLAIMED", "You have that gift already.");
        work.Save(Feature, book);
        Items.Give(work, work.User, [gift]);
        return Once(work, request.id!, gift, book);
    }

    /// <summary>The player has won a match of any game.</summary>
    public static void Won(Work work, string player)
    {
        var book = Read(work, player);
        // At most 10 wins a day count. A round can bring 280 points, and the last stall, at 100,
        // takes at least ten days.
        if (book.Today >= PointsPerDay) return;
        book.Today++;
        book.Score++;
        work.Save(player, Feature, book);
        // The score rises by one at a time, so it can't jump over a stall, and equality reports
        // each just once as it opens.
        if (stalls.Any(stall => stall.Points == book.Score)) TellNew(work, player);
    }

    /// <inheritdoc cref="Quests.TellNew"/>
    public static void TellNew(Work work, string player)
    {
        var book = Read(work, player);
        // Counts stalls that are reached but not taken: a score of 35 with the first one taken
        // gives 2. The number is sent even when it is 0.
        var open = stalls.Index().Count(stall => stall.Item.Points <= book.Score && !book.Taken.Contains(stall.Index));
        work.Notify(player, SocketNotificationType.RedDot, new Dictionary<string, long> { ["event"] = open });
    }

    static EventResponse ClaimStall(Work work, Book book, int index)
    {
        if (index < 0 || index >= stalls.Length) throw Refusal.BadInput("There is no such gift.");
        if (book.Score < stalls[index].Points) throw new Refusal("EVENT_LOCKED", "You need more points.");
        if (!book.Taken.Add(index)) throw new Refusal("EVENT_ALREADY_CLAIMED", "You have that gift already.");
        work.Save(Feature, book);
        Items.Give(work, work.User, [stalls[index].Gift]);
        // Follows the save, because TellNew reads the book anew and should no longer count this
        // stall.
        TellNew(work, work.User);
        return DescribeMoon(work, book);
    }

    static Book Read(Work work, string player)
    {
        var book = work.Load<Book>(player, Feature);
        var today = Times.DayOf(work.Now);
        // Whole days divided by 28 give the round: days 280 to 307 are round 10. The new book has
        // no score or taken stalls but keeps the single gifts, which would otherwise be payable
        // again each round.
        if (book.Round != today / Length) book = new Book { Round = today / Length, Claimed = book.Claimed };
        // Also fills in the day of a book just made for a new round.
        if (book.Day != today) (book.Day, book.Today) = (today, 0);
        return book;
    }

    static ApiItem Gift(int item, long quantity) => new() { id = item, quantity = quantity };

    static string MoonId(Book book) => string.Create(CultureInfo.InvariantCulture, $"{FullMoon}-{book.Round}");

    /// <summary>
    /// Looked up on each call, so an account that is no longer linked can't claim the gift.
    /// </summary>
    static bool IsLinked(Work work) =>
        SignIn.Providers(work, work.User).Any(static provider => provider is LoginProviderType.Apple or LoginProviderType.Google or LoginProviderType.Facebook);

    static EventResponse DescribeMoon(Work work, Book book)
    {
        // The next stall is the one to work for; all after it are closed.
        var next = Array.FindIndex(stalls, stall => stall.Points > book.Score);
        // At 20 points the stalls at 5 and 15 are completed unless taken, 30 is active, and 60 and
        // 100 are locked. Once all are reached, next is -1 and matches none.
        return new EventResponse
        {
            id = MoonId(book), userId = work.User, type = "score", status = Active, eventTab = FullMoon,
            fromTime = Times.StartOfDay(book.Round * Length), toTime = Times.StartOfDay((book.Round + 1) * Length),
            currentScore = book.Score, metadata = new EventMetadata { todayScore = book.Today },
            checkpoints = [.. stalls.Select((stall, index) => new EventCheckpoint
            {
                targetScore = stall.Points, rewards = [stall.Gift],
                status = book.Taken.Contains(index) ? Claimed : book.Score >= stall.Points ? Completed : index == next ? Active : Locked,
            })],
        };
    }

    /// <param name="gift">Null for a tab that brings its own.</param>
    static EventResponse Once(Work work, string name, ApiItem? gift, Book book) => new()
    {
        id = name, userId = work.User, type = "once", status = Active, eventTab = name, toTime = Times.Never,
        checkpoints = gift == null ? [] :
        [
            new EventCheckpoint { rewards = [gift], status = book.Claimed.Contains(name) ? Claimed : name == Link && IsLinked(work) ? Completed : Active },
        ],
    };
}
