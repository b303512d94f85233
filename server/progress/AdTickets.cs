/*
 * Hands out tickets for rewarded videos and redeems them against a daily allowance per kind, read
 * from the ConfigAds table. Issue stores a new id with its kind in the player's Book; Redeem later
 * matches the two, removes the ticket and counts the use. Both read the Book through Today, which
 * starts the counts afresh on a new day.
 */
namespace Tolvix.Server;

/// <summary>
/// A ticket is taken before a rewarded video and pays for one reward after it. Each kind has a daily allowance, which
/// counts what was redeemed. Active VIPs redeem without a ticket.
/// </summary>
static class AdTickets
{
    const string Feature = "adTickets";
    const int MostOpen = 50;

    sealed class Book
    {
        public long Day;
        public Dictionary<string, int> Used = [];
        public Dictionary<string, string> Open = [];
    }

    public static GetAdTicketResponse Issue(Work work, GetAdTicket request) => Issue(work, request.type);

    public static GetAdTicketResponse IssueV2(Work work, AdTicketRequestV2 request) => Issue(work, request.type);

    public static Dictionary<string, int> Remaining(Work work)
    {
        var book = Today(work);
        // Open tickets don't lower the figure, redeemed ones do. Max covers a limit that was cut
        // during the day: 5 used of a limit that is now 3 gives 0, not -2.
        return Kinds(work).ToDictionary(kind => kind.Description, kind => Math.Max(0, kind.LimitTimes - book.Used.GetValueOrDefault(kind.Description)));
    }

    public static void Redeem(Work work, string type, string? ticket)
    {
        var book = Today(work);
        var bought = ticket != null && book.Open.GetValueOrDefault(ticket) == type;
        if (!bought && !Vip.IsActive(work)) throw new Refusal("STAMINA_INVALID_AD_TICKET", "That ticket isn't valid.");
        // A kind that the table lacks has no entry, reads as 0 and is refused here, for VIPs too.
        if (Remaining(work).GetValueOrDefault(type) == 0) throw new Refusal("ADS_NO_MORE_TICKETS", "No more tickets");
        if (bought) book.Open.Remove(ticket!);
        book.Used[type] = book.Used.GetValueOrDefault(type) + 1;
        work.Save(Feature, book);
    }

    static GetAdTicketResponse Issue(Work work, string? type)
    {
        if (!Kinds(work).Any(kind => kind.Description == type)) throw Refusal.BadInput("There is no such ticket.");
        if (Remaining(work)[type!] == 0) throw new Refusal("ADS_NO_MORE_TICKETS", "No more tickets");
        var book = Today(work);
        // Tickets that are never redeemed would pile up, so at 50 all open ones are dropped and
        // stop being valid.
        if (book.Open.Count >= MostOpen) book.Open.Clear();
        var id = Guid.NewGuid().ToString("N");
        book.Open.Add(id, type!);
        work.Save(Feature, book);
        return new GetAdTicketResponse { id = id };
    }

    /// <summary>Whoever keeps the server may have written a row twice.</summary>
    static ConfigAdsRecord[] Kinds(Work work) => [.. work.Tables.Get<ConfigAds>().Records.DistinctBy(static kind => kind.Description)];

    static Book Today(Work work)
    {
        var book = work.Load<Book>(Feature);
        var today = Times.DayOf(work.Now);
        // Open tickets outlive midnight: one taken yesterday can be redeemed today and counts
        // against today's allowance.
        return book.Day == today ? book : new Book { Day = today, Open = book.Open };
    }
}
