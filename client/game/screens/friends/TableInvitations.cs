/*
 * Listens to chat messages for table invitations and turns them into notices that lead to the
 * table. Initialize hooks into each joined channel, Receive filters the messages, and Offer runs
 * as a coroutine for each accepted invitation until it is answered, replaced, out of time or its
 * table is gone. The dictionary of latest invitations links these parts: Ask's callbacks remove
 * the host's entry, and the loop in Offer ends when it no longer finds its own invitation there.
 */
using System.Collections;

namespace Tolvix.Game;

/// <summary>
/// Shows friends' invitations to their tables, and leads there. An invitation can be answered for as long as its table is open; who plays
/// elsewhere sees it afterwards.
/// </summary>
public sealed class TableInvitations
{
    const float LongestWait = 600;
    const double LookInterval = 5;
    const double Step = 0.5;

    readonly Dictionary<string, double> silentUntil = [];

    /// <summary>By host. An earlier one is forgotten.</summary>
    readonly Dictionary<string, FriendGameInvitation> latest = [];

    bool isInitialized;

    static double Now => World.Current.Time.Real;

    public void Initialize()
    {
        // A second subscription would make each message arrive twice, so repeated calls do
        // nothing.
        if (isInitialized) return;
        isInitialized = true;
        GlobalApp.Resolve<IChatManager>().OnJoinedChanel += chanel => chanel.OnMessage += message => Receive(message).Forget();
    }

    static void Join(FriendGameInvitation invitation) =>
        TLMN2GameSpawner.ViewCasualTable(new() { tableId = invitation.matchId, password = invitation.password });

    /// <summary>Who invites is whom the server names, and only friends may.</summary>
    async Task Receive(IChatMessage message)
    {
        if (ChatModel.From(message) is not { Type: ChatModel.TYPE_INVITE_MATCH } model || message.SenderId == AccountData.I.UserId) return;
        if (Now < silentUntil.GetValueOrDefault(message.SenderId)) return;
        var friends = await FriendData.I.GetFriends(FriendState.Connected, false);
        if (Array.Find(friends, friend => friend.Id == message.SenderId) is not { } host) return;
        if (WireJson.ReadOrDefault<FriendGameInvitation>(model.Message) is not { matchId: { Length: > 0 } } invitation) return;
        // Written only after the sender and the content have passed, so a message that cannot be
        // read does not displace a good invitation. An Offer still running for a different
        // invitation of this host sees the change and ends.
        latest[message.SenderId] = invitation;
        GlobalCoroutine.I.StartCoroutine(Offer(message.SenderId, host.Name, invitation));
    }

    IEnumerator Offer(string host, string? name, FriendGameInvitation invitation)
    {
        // The account is remembered because a change of user must end the offer. With nextLook at
        // 0 the first look at the tables comes at once.
        var (guest, end, nextLook) = (AccountData.I.UserId, Now + LongestWait, 0d);
        UINotificationData? notice = null;
        while (Now < end && AccountData.I.UserId == guest && latest.GetValueOrDefault(host) == invitation)
        {
            if (Utils.IsInGame())
            {
                // The notice is taken back during a game and forgotten here, so that a new one is
                // shown afterwards if the table is still open.
                notice?.IsWithdrawn = true;
                notice = null;
            }
            else if (Now >= nextLook)
            {
                var tables = TLMN2Data.I.ListCasualTables();
                yield return tables;
                // Silence does not mean that the table is gone.
                if (tables.IsSuccess && !tables.Result!.Any(open => open.Id == invitation.matchId)) break;
                nextLook = Now + LookInterval;
                // Shown once until withdrawn, with only the time that is left. An invitation that
                // first waited 100 through a game gets a timeout of about 500, not 600.
                if (notice == null) UINotification.I?.Show(notice = Ask(host, name, invitation, (float)(end - Now)));
            }
            yield return Wait.RealSeconds(Step);
        }
        notice?.IsWithdrawn = true;
    }

    UINotificationData Ask(string host, string? name, FriendGameInvitation invitation, float seconds)
    {
        var texts = GlobalApp.Resolve<ILocalizationManager>();
        return new UINotificationData
        {
            Message = texts.Get("FRIEND_INVITED_YOU", name, Utils.FormatMoneyBKM(invitation.bet?.GetDefault() ?? 0)),
            IgnoreMessage = texts.Get("FRIEND_NO_MORE_INVITES"),
            Timeout = seconds,
            OnOk = () =>
            {
                latest.Remove(host);
                Join(invitation);
            },
            OnCancel = answer =>
            {
                latest.Remove(host);
                // Only an answer marked as ignored silences the host. A plain refusal ends this
                // offer, and the next invitation is shown as usual.
                if (answer.IsIgnored) silentUntil[host] = Now + GlobalApp.Resolve<IConfigAll>().ConfigConstants.GetInt(ConstantEnums.IntervalSkipInvitation);
            },
        };
    }
}
