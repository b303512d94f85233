using System.Net;
using System.Net.Sockets;

namespace Tolvix.Server;

/// <summary>
/// How much anybody may ask of the server, whoever he says he is. What counts is the address that he comes from, for new
/// accounts cost nothing.
/// </summary>
/// <param name="people">So many may play from one address, each at a computer of his own.</param>
sealed class Limits(int people)
{
    /// <summary>Somebody who plays has fewer.</summary>
    public const int ConnectionsOfOne = 10;

    public int ConnectionsFromAddress { get; } = people * ConnectionsOfOne;

    public Allowance Newcomers { get; } = new(people, Times.Minute);

    /// <summary>
    /// The time in which all others waited because somebody at this address was answered, in quarters of a millisecond. One
    /// address gets up to a quarter of the server's.
    /// </summary>
    public Allowance Attention { get; } = new(people * 200, 1);

    /// <summary>Requests with one bearer token. Starting the program takes about sixty.</summary>
    public Allowance Requests { get; } = new(400, Times.Second / 20);

    /// <summary>Long requests from one address. While they travel they take each other's places.</summary>
    public Allowance LongRequests { get; } = new(10, 2 * Times.Second);

    /// <summary>Searches of one player. They look at everybody.</summary>
    public Allowance Searches { get; } = new(10, Times.Second);

    /// <summary>How often one player comes to a table, or into the lobby or out of it. All who are there, or his friends, are told.</summary>
    public Allowance Visits { get; } = new(30, Times.Second);

    /// <summary>How often anybody from one address comes to one table, whose people see one after the other come and go while their time to play runs.</summary>
    public Allowance Arrivals { get; } = new(40, Times.Second);

    /// <summary>Invitations to be friends, each of which somebody has to answer.</summary>
    public Allowance FriendRequests { get; } = new(50, 10 * Times.Second);

    /// <summary>Requests and sockets from one address without a token that is known.</summary>
    public Allowance StrangersRequests { get; } = new(people * 60, Math.Max(1, Times.Second / (5 * people)));

    /// <summary>Lines from one address that everybody in a public room has to read.</summary>
    public Allowance PublicLines { get; } = new(Math.Max(4, people / 5), Math.Max(1, 20 * Times.Second / people));

    /// <summary>Places in one tournament for one address, a quarter of all unless many more may play from there. Who registers may never come.</summary>
    public Allowance TourneyPlaces { get; } = new(Math.Max(people, TourneyPlan.MostPlayers) / 4, Times.Day);

    /// <summary>What one player sends over sockets.</summary>
    public Allowance Messages { get; } = new(500, Times.Second / 50);

    /// <summary>Wrong passwords, by what they were for and where they came from: the owner tries elsewhere.</summary>
    public Allowance Guesses { get; } = new(10, Times.Minute);

    /// <summary>Wrong codes likewise. They are short.</summary>
    public Allowance WrongCodes { get; } = new(20, Times.Day / 20);

    /// <summary>New accounts from one address, which a letter to anybody's mailbox begins.</summary>
    public Allowance Links { get; } = new(people, Times.Minute);

    /// <summary>Codes that are sent to one mailbox.</summary>
    public Allowance Codes { get; } = new(5, 5 * Times.Minute);

    public void SpendAttention(string from, long now, TimeSpan time) => Attention.Spend(from, now, 1 + (long)(time.TotalMilliseconds * 4));

    /// <summary>One name for all addresses of a household.</summary>
    public static string NameOf(IPAddress? address)
    {
        if (address == null) return "";
        if (address.IsIPv4MappedToIPv6) address = address.MapToIPv4();
        // Each household has 2^64 addresses of the new kind.
        return address.AddressFamily == AddressFamily.InterNetworkV6 ? Convert.ToHexString(address.GetAddressBytes(), 0, 8) : address.ToString();
    }
}
