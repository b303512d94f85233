namespace Tolvix.Game;

/// <summary>Shows friends' invitations to their tables, and leads there.</summary>
public sealed class TableInvitations
{
    readonly Dictionary<string, double> silentUntil = [];
    bool isInitialized;

    static ConfigConstants Constants => GlobalApp.Resolve<IConfigAll>().ConfigConstants;

    public void Initialize()
    {
        if (isInitialized) return;
        isInitialized = true;
        GlobalApp.Resolve<IChatManager>().OnJoinedChanel += chanel => chanel.OnMessage += message => Receive(message).Forget();
    }

    static void Join(FriendGameInvitation invitation) =>
        TLMN2GameSpawner.ViewCasualTable(new() { tableId = invitation.matchId, password = invitation.password });

    /// <summary>Who invites is whom the server names, and only friends may.</summary>
    async Task Receive(IChatMessage message)
    {
        if (ChatModel.From(message) is not { Type: ChatModel.TYPE_INVITE_MATCH } model || Utils.IsInGame()) return;
        if (World.Current.Time.Real < silentUntil.GetValueOrDefault(message.SenderId)) return;
        var friends = await FriendData.I.GetFriends(FriendState.Connected, false);
        if (Array.Find(friends, friend => friend.Id == message.SenderId) is not { } host) return;
        if (WireJson.ReadOrDefault<FriendGameInvitation>(model.Message) is not { matchId: { Length: > 0 } } invitation) return;
        var texts = GlobalApp.Resolve<ILocalizationManager>();
        UINotification.I?.Show(new UINotificationData
        {
            Message = texts.Get("FRIEND_INVITED_YOU", host.Name, Utils.FormatMoneyBKM(invitation.bet?.GetDefault() ?? 0)),
            IgnoreMessage = texts.Get("FRIEND_NO_MORE_INVITES"),
            Timeout = Constants.GetInt(ConstantEnums.NotificationTimeout, 10),
            OnOk = () => Join(invitation),
            OnCancel = answer =>
            {
                if (answer.IsIgnored) silentUntil[message.SenderId] = World.Current.Time.Real + Constants.GetInt(ConstantEnums.IntervalSkipInvitation);
            },
        });
    }
}
