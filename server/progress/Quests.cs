/*
 * Each player has a Book that counts deeds twice, for today and for ever, and notes which rewards
 * were claimed. Score and Status are worked out from it on demand and never stored. Count records
 * deeds, Complete lets an ad ticket finish a daily quest, and Claim pays the rewards. Read stands
 * before all of these: it loads the book and drops the daily parts once the day has changed.
 * Whoever changes a book must save it before calling TellNew, which loads it afresh.
 */
using System.Globalization;

namespace Tolvix.Server;

/// <summary>
/// Small tasks, some new every day and some for a player's whole life here. They count what really happened; a video
/// finishes one of today's, and active VIPs may take today's rewards at once.
/// </summary>
static class Quests
{
    /// <summary>
    /// Each player's Book is loaded and saved under this key.
    /// </summary>
    const string Feature = "quests";
    const string Unfinished = "QUEST_CLAIM_UNFINISHED";

    /// <summary>The bonus for whoever has claimed all other quests of the day. Clients know it by this title.</summary>
    const string AllOfToday = "QUEST_ALL_QUEST";

    /// <param name="Name">Its id, and a part of the key of its title.</param>
    /// <param name="Medal">Its picture; 0 for a daily quest.</param>
    sealed record Quest(string Name, string Category, Deed Deed, int Target, int Medal, params (int Item, long Quantity)[] Rewards)
    {
        public bool IsDaily => Category == QuestCategory.Daily;
    }

    /// <summary>
    /// One deed can feed several quests: a single win counts for WIN, FIRST_WIN, WIN_50 and
    /// WIN_300. Names are what saved books remember as claimed, so renaming a quest makes it
    /// claimable again for those who had it.
    /// </summary>
    static readonly Quest[] quests =
    [
        new("WIN", QuestCategory.Daily, Deed.Win, 3, 0, (ItemIds.Gold, 5_000), (ItemIds.BattlePassPoint, 60)),
        new("PLAY", QuestCategory.Daily, Deed.Play, 5, 0, (ItemIds.Gold, 3_000), (ItemIds.Egg, 1)),
        new("XI_DACH", QuestCategory.Daily, Deed.XiDach, 3, 0, (ItemIds.Gold, 3_000), (ItemIds.BattlePassPoint, 40)),
        new("TALK", QuestCategory.Daily, Deed.Talk, 2, 0, (ItemIds.Silver, 500), (ItemIds.BattlePassPoint, 20)),
        new("VISIT", QuestCategory.Daily, Deed.Visit, 1, 0, (ItemIds.Gold, 1_000), (ItemIds.BattlePassPoint, 20)),

        new("FIRST_WIN", QuestCategory.LifeTime, Deed.Win, 1, 6001, (6001, 1), (ItemIds.Gold, 10_000)),
        new("WIN_50", QuestCategory.LifeTime, Deed.Win, 50, 6010, (6010, 1), (ItemIds.Vora, 20)),
        new("WIN_300", QuestCategory.LifeTime, Deed.Win, 300, 6012, (6012, 1), (ItemIds.Vora, 100)),
        new("PLAY_50", QuestCategory.LifeTime, Deed.Play, 50, 6002, (6002, 1), (ItemIds.Gold, 30_000)),
        new("CHOP_10", QuestCategory.LifeTime, Deed.Chop, 10, 6003, (6003, 1), (ItemIds.Gold, 50_000)),
        new("SPIN_7", QuestCategory.LifeTime, Deed.Spin, 7, 6004, (6004, 1), (ItemIds.LuckyWheelPremium, 1)),
        new("BEFRIEND_3", QuestCategory.LifeTime, Deed.Befriend, 3, 6005, (6005, 1), (ItemIds.Gold, 20_000)),
        new("VISIT_7", QuestCategory.LifeTime, Deed.Visit, 7, 6006, (6006, 1), (ItemIds.Vora, 10)),
        new("BUY_5", QuestCategory.LifeTime, Deed.Buy, 5, 6007, (6007, 1), (ItemIds.Hammer, 3)),

        new("TOURNAMENT_1", QuestCategory.Tourney, Deed.Tournament, 1, 6009, (6009, 1), (ItemIds.Gold, 20_000)),
        new("TOURNAMENT_5", QuestCategory.Tourney, Deed.Tournament, 5, 6008, (6008, 1), (ItemIds.Gold, 50_000)),
        new("TOURNAMENT_WIN", QuestCategory.Tourney, Deed.TournamentWin, 1, 6011, (6011, 1), (ItemIds.Vora, 50)),
    ];

    /// <summary>
    /// It must stay below the quests, because static fields are initialised in the order they are
    /// written and the target counts the daily ones, now 5. It is kept out of that array so as not
    /// to count itself. Its deed is a mere filler, since Score handles the bonus before looking at
    /// deeds.
    /// </summary>
    static readonly Quest bonus = new("ALL", QuestCategory.Daily, default, quests.Count(static quest => quest.IsDaily), 0, (ItemIds.Gold, 20_000), (ItemIds.Vora, 3), (ItemIds.BattlePassPoint, 100));

    /// <summary>
    /// The sets hold plain quest names, not the dated ids that clients see.
    /// </summary>
    sealed class Book
    {
        /// <summary>
        /// The day that Today, Finished and ClaimedToday belong to. Read compares it with the
        /// current day.
        /// </summary>
        public long Day;
        public Dictionary<Deed, long> Today = [], Ever = [];

        /// <summary>Today's that a video has finished.</summary>
        public HashSet<string> Finished = [];
        /// <summary>
        /// Daily quests, the bonus included, go into the first set and vanish with the day.
        /// Lifetime and tournament quests go into the second, which is carried over.
        /// </summary>
        public HashSet<string> ClaimedToday = [], Claimed = [];
    }

    public static UserQuest[] List(Work work, QuestsRequest _)
    {
        // This comes before Read because it may save a changed book; one loaded earlier would lack
        // today's visit.
        Visit(work);
        var book = Read(work, work.User);
        return [.. quests.Prepend(bonus).Select(quest => Describe(work, book, quest))];
    }

    /// <summary>To ask for the quests, or whether any are done, is to be here today.</summary>
    public static void Visit(Work work)
    {
        // The first call of a day finds no such key and counts one; later calls find it and do
        // nothing. So VISIT_7 needs visits on seven different days, though not in a row.
        if (!Read(work, work.User).Today.ContainsKey(Deed.Visit)) Count(work, work.User, Deed.Visit, 1);
    }

    /// <summary>Active VIPs needn't finish what is for today.</summary>
    public static UserQuest Claim(Work work, QuestClaimRequest request)
    {
        // The book is kept for the whole claim, so the description returned at the end already
        // shows the quest as claimed.
        var book = Read(work, work.User);
        var quest = Find(book, request.id);
        var status = Status(book, quest);
        if (status == QuestStatus.Claimed) throw new Refusal("api.quest.claimed", "You have that reward already.");
        // The bonus is left out of the VIP exception, yet VIPs reach it by claiming the other
        // five, as it counts claims and not deeds.
        if (status != QuestStatus.Completed && !(quest.IsDaily && quest != bonus && Vip.IsActive(work))) throw new Refusal(Unfinished, "Quest is not finished");
        (quest.IsDaily ? book.ClaimedToday : book.Claimed).Add(quest.Name);
        // Saving has to precede TellNew, which would otherwise still count this reward as waiting.
        work.Save(Feature, book);
        foreach (var (item, quantity) in quest.Rewards) Items.Give(work, work.User, item, quantity);
        TellNew(work, work.User);
        return Describe(work, book, quest);
    }

    /// <summary>Finishes one of today's quests for a video.</summary>
    public static UserQuest Complete(Work work, QuestCompleteRequest request)
    {
        var book = Read(work, work.User);
        var quest = Find(book, request.id);
        if (!quest.IsDaily || quest == bonus) throw new Refusal(Unfinished, "A video doesn't finish this one.");
        // A quest already completed or claimed is returned as it is, before the ticket is
        // redeemed, so no ticket is spent on it.
        if (Status(book, quest) != QuestStatus.Active) return Describe(work, book, quest);
        AdTickets.Redeem(work, AdTicketType.DailyQuest, request.adTicketId);
        // Only the status of this quest changes. The deed counts stay as they are, so a video for
        // WIN brings WIN_50 no closer.
        book.Finished.Add(quest.Name);
        work.Save(Feature, book);
        TellNew(work, work.User);
        return Describe(work, book, quest);
    }

    public static void Count(Work work, string player, Deed deed, int times)
    {
        var book = Read(work, player);
        // Comparing the number of waiting rewards before and after avoids a notification for every
        // deed. The second win of a day changes nothing in WIN, the third completes it.
        var before = CountNew(book);
        Add(book, deed, times);
        work.Save(player, Feature, book);
        if (CountNew(book) != before) TellNew(work, player);
    }

    /// <summary>Lets the client mark the way to rewards that wait.</summary>
    public static void TellNew(Work work, string player) =>
        work.Notify(player, SocketNotificationType.RedDot, new Dictionary<string, long> { ["quest"] = CountNew(Read(work, player)) });

    /// <summary>Those of the tournaments lie on another screen.</summary>
    static int CountNew(Book book) => quests.Append(bonus).Count(quest => quest.Category != QuestCategory.Tourney && Status(book, quest) == QuestStatus.Completed);

    /// <summary>
    /// Daily and lasting counts rise together, whichever quests use the deed. Neither is capped
    /// here; Score does that.
    /// </summary>
    static void Add(Book book, Deed deed, int times)
    {
        foreach (var counts in (Dictionary<Deed, long>[])[book.Today, book.Ever]) counts[deed] = counts.GetValueOrDefault(deed) + times;
    }

    static Book Read(Work work, string player)
    {
        var book = work.Load<Book>(player, Feature);
        var today = Times.DayOf(work.Now);
        // On a new day only the lasting counts and claims go into a fresh book, so daily rewards
        // left unclaimed are gone. The fresh book is not saved here but by the caller that next
        // changes it.
        return book.Day == today ? book : new Book { Day = today, Ever = book.Ever, Claimed = book.Claimed };
    }

    /// <summary>A daily quest's id holds its day, so that a claim around midnight can't meet the next day's quest.</summary>
    static string Id(Book book, Quest quest) => quest.IsDaily ? string.Create(CultureInfo.InvariantCulture, $"{quest.Name}-{book.Day}") : quest.Name;

    /// <summary>
    /// Daily ids are built from the book's day, so yesterday's WIN id matches nothing and is
    /// refused. A null id matches nothing either.
    /// </summary>
    static Quest Find(Book book, string? id) =>
        quests.Append(bonus).FirstOrDefault(quest => Id(book, quest) == id) ?? throw new Refusal("api.quest.not_found", "There is no such quest today.");

    static long Score(Book book, Quest quest)
    {
        // The bonus counts the other daily quests claimed today. Its own name is left out, or
        // claiming it would show 6 of 5.
        if (quest == bonus) return book.ClaimedToday.Count(static name => name != bonus.Name);
        if (book.Finished.Contains(quest.Name) && quest.IsDaily) return quest.Target;
        // The cap keeps progress from passing the target: 12 wins show as 3 of 3 for a daily WIN
        // and as 12 of 50 for WIN_50.
        return Math.Min(quest.Target, (quest.IsDaily ? book.Today : book.Ever).GetValueOrDefault(quest.Deed));
    }

    /// <summary>
    /// Claimed is asked first because the score still meets the target after a claim.
    /// </summary>
    static string Status(Book book, Quest quest) =>
        (quest.IsDaily ? book.ClaimedToday : book.Claimed).Contains(quest.Name) ? QuestStatus.Claimed
        : Score(book, quest) >= quest.Target ? QuestStatus.Completed
        : QuestStatus.Active;

    /// <summary>
    /// The status and score are computed from the book passed in, so callers hand over the one they
    /// have just changed. Quests that last carry 0 as their expiry; daily ones end when the next
    /// day starts.
    /// </summary>
    static UserQuest Describe(Work work, Book book, Quest quest) => new()
    {
        id = Id(book, quest), userId = work.User, status = Status(book, quest), category = quest.Category,
        title = quest == bonus ? AllOfToday : $"QUEST_TITLE_{quest.Name}", titleParams = [quest.Target.ToString(CultureInfo.InvariantCulture)],
        currentScore = Score(book, quest), targetScore = quest.Target, thumbId = quest.Medal,
        limitType = quest.IsDaily ? "Day" : "LifeTime", limitCount = 1, expireTime = quest.IsDaily ? Times.StartOfDay(book.Day + 1) : 0,
        items = [.. quest.Rewards.Select(static reward => new QuestReward { id = reward.Item, quantity = reward.Quantity })],
    };
}
