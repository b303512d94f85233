/*
 * Makes the server's own players react to people. The constructor subscribes to busy changes,
 * notifications and chat; the handlers don't act at once but set an alarm for a random moment,
 * through After or through Later, which also wraps the step in ledger.Do. Things may have changed
 * by then, so a delayed step looks again or lets a Refusal end it quietly. Meet stands apart: it
 * is called with the players of a match and acts immediately, in the caller's work.
 */
namespace Tolvix.Server;

/// <summary>
/// The server's own players away from the tables. They agree to be friends, answer who writes to them, come to a friend's
/// table, and sometimes ask somebody they have played with. Like people, they take a moment for everything.
/// </summary>
sealed class Neighbours
{
    /// <summary>So many are there from the first day on.</summary>
    const int Residents = 16;

    /// <summary>One match in so many ends with a request, as long as not too many wait.</summary>
    const int MatchesForRequest = 6;
    const int MostRequests = 3;

    static readonly string[] greetings = ["Chào bạn!", "Chào chào! Khi nào chơi một ván nhé?", "Rất vui được làm quen!", "Hê lô!"];
    static readonly string[] answers =
    [
        "Ừ, mình cũng nghĩ vậy!", "Haha!", "Chơi một ván không?", "Hôm nay bài xấu quá trời…", "Để mình ăn tô phở đã nhé!", "Thiệt hả?", "Mời mình vào bàn đi!", "Hôm qua mình chặt được ba con heo đó!",
    ];

    readonly Ledger ledger;
    readonly TableServices services;
    readonly TienLenSpace tables;

    /// <summary>
    /// The handlers are never taken off again, so a second instance on the same services would
    /// answer everything twice.
    /// </summary>
    public Neighbours(Ledger ledger, TableServices services, TienLenSpace tables)
    {
        (this.ledger, this.services, this.tables) = (ledger, services, tables);
        services.OwnPlayers.Settle(Residents);
        // Whether he is busy comes from the event, but his friends are read when the step runs, so
        // somebody befriended in between is told as well.
        services.OwnPlayers.BusyChanged += (player, isBusy) => Later(0, 500, work =>
        {
            foreach (var friend in Friends.Of(work, player)) TellStatus(work, player, friend, isBusy);
        });
        ledger.Do(work =>
        {
            // Both events get a method named Hear; the type of the event picks the overload, three
            // arguments for notifications and four for messages.
            work.Lines.ResidentNotified += Hear;
            work.Rooms.Addressed += Hear;
            // Nobody shall talk to the walls.
            work.Rooms.SpokenAlone += room => Later(3_000, 8_000, later =>
                later.Rooms.WriteIn(later, room, OwnPlayers.Any(later), ChatModel.TYPE_GLOBAL, answers[later.Random.Next(answers.Length)]));
        });
    }

    /// <summary>People who have played together may want to do so again.</summary>
    public static void Meet(Work work, string[] players)
    {
        var own = players.Where(player => OwnPlayers.Has(work, player)).ToArray();
        // Those who can't be found are left out, as Friends.Add has to look up the one who is
        // asked.
        var people = players.Except(own).Where(player => Player.FindOrNone(work, player) != null).ToArray();
        // Next(6) gives 0 to 5 and only 0 goes on, hence one match in six.
        if (own.Length == 0 || people.Length == 0 || work.Random.Next(MatchesForRequest) > 0) return;
        var (asking, asked) = (own[work.Random.Next(own.Length)], people[work.Random.Next(people.Length)]);
        // A relation on either side rules the request out, be it a friendship, an open request or
        // a block.
        if (!Friends.AreStrangers(work, asking, asked) || Friends.CountRequests(work, asked) >= MostRequests) return;
        // Friends.Add acts for work.User, so the work passes to the resident here. It stays with
        // him after the return, which the caller has to allow for.
        work.User = asking;
        Friends.Add(work, new AddFriend { friend_id = asked });
    }

    static void TellStatus(Work work, string player, string friend, bool isBusy) => work.Rooms.Write(
        work, player, friend, ChatModel.TYPE_ONLINE_STATUS, Json.Write(new OnlineStatusArgs { Type = isBusy ? OnlineStatusType.InMatch : OnlineStatusType.OutMatch }));

    static void Say(Work work, string player, string to, string[] words) =>
        work.Rooms.Write(work, player, to, ChatModel.TYPE_GLOBAL, words[work.Random.Next(words.Length)]);

    /// <summary>
    /// Reacts to what a resident is told about friendship. Other payloads, and those without a
    /// sender, are ignored.
    /// </summary>
    void Hear(string player, string type, object payload)
    {
        if (payload is not NotiFriendPayload { senderId: { } sender }) return;
        if (type == SocketNotificationType.FriendRequest)
            Later(2_000, 7_000, work =>
            {
                // The resident has to be the acting user for Accept. If the request was withdrawn
                // meanwhile, Accept refuses and After swallows that.
                work.User = player;
                Friends.Accept(work, new AcceptFriend { friend_id = sender });
            });
        // A request passes both conditions: accepting is due before 7000 and greeting from 9000
        // on, so the friendship comes first. An acceptance gets only the greeting.
        if (type is SocketNotificationType.FriendRequest or SocketNotificationType.FriendAccept)
            Later(9_000, 14_000, work =>
            {
                // Either side may have ended the friendship while the greeting waited.
                if (Friends.Of(work, player).Contains(sender)) Say(work, player, sender, greetings);
            });
    }

    void Hear(string from, string player, string? type, string? words)
    {
        // Only messages to the server's own players are answered.
        if (!ledger.Do(work => OwnPlayers.Has(work, player))) return;
        switch (type)
        {
            // A busy resident answers a message without a type by saying that he is in a match;
            // one who is free does nothing.
            case null when services.OwnPlayers.IsBusy(player):
                Later(1_000, 1_500, work => TellStatus(work, player, from, true));
                break;
            case ChatModel.TYPE_GLOBAL:
                Later(2_000, 6_000, work => Say(work, player, from, answers));
                break;
            case ChatModel.TYPE_INVITE_MATCH:
                // After and not Later, because Visit goes to the tables outside ledger.Do and
                // enters it only to speak.
                After(2_000, 5_000, () => Visit(player, from, words));
                break;
        }
    }

    /// <summary>
    /// The host gets an apology both when the tables answer false and when something refuses, such
    /// as an invitation that can't be read.
    /// </summary>
    void Visit(string player, string host, string? invitation)
    {
        var isComing = false;
        try
        {
            var table = Json.Read<Invitation>(Json.Parse(invitation ?? ""));
            isComing = tables.Visit(player, host, table.MatchId, table.Password);
        }
        catch (Refusal)
        {
            // The table is full or gone, or never was.
        }
        if (!isComing) ledger.Do(work => Say(work, player, host, ["Tiếc quá, để lần sau nhé!", "Mình đang dở ván, lát nữa nhé!"]));
    }

    sealed record Invitation(string? MatchId, string? Password);

    void Later(int least, int most, Action<Work> act) => After(least, most, () => ledger.Do(act));

    /// <summary>
    /// The delay includes least but not most. No exception leaves the callback: refusals and
    /// disposed objects are expected and pass silently, anything else is logged.
    /// </summary>
    void After(int least, int most, Action act) => services.Alarm.Set(services.Clock.Now + Random.Shared.Next(least, most), () =>
    {
        try
        {
            act();
        }
        catch (Exception error) when (error is Refusal or ObjectDisposedException)
        {
            // Meanwhile it has become different, or the server closes.
        }
        catch (Exception error)
        {
            Log.Exception(error, "One of the house's own players");
        }
    });
}
