using System.Collections;

namespace Tolvix.Game;

/// <summary>What the server tells of the user's own account: bans, VIP, level, reactions, and a sign-in elsewhere.</summary>
public sealed class NotificationData : FeatureData
{
    bool isBinding;
    bool conflictLogin;

    public NotificationData() => I = this;

    public static NotificationData I { get; private set; } = null!;

    IAuthentication Authentication => field ??= GlobalApp.Resolve<IAuthentication>();
    IAlerts Alerts => field ??= GlobalApp.Resolve<IAlerts>();
    ILocalizationManager Texts => field ??= GlobalApp.Resolve<ILocalizationManager>();

    public override DataEvent[] GetReloadEvents() => [DataEvent.PostLogin];

    /// <summary>Null without one. It may have ended.</summary>
    public UserBan? GetUserBan(string key)
    {
        if (!AccountData.I.IsValid || !AccountData.I.Me!.metadata.banInfo.TryGetValue(key, out var ban) || ban == null) return null;
        ban.type = key;
        return ban;
    }

    /// <param name="showToast">Also tells the user, when it is so.</param>
    public bool IsBannedFeature(string key, bool showToast, out UserBan? banInfo) => IsBannedFeature(key, showToast, null, out banInfo);

    /// <param name="onDone">Told whether there is a ban, once the user has read of it.</param>
    public bool IsBannedFeature(string key, bool showToast, Action<bool>? onDone, out UserBan? banInfo)
    {
        banInfo = GetUserBan(key);
        var isBanned = banInfo != null && banInfo.toTime >= TrustedTime.Timestamp;
        if (isBanned && showToast) Tell(banInfo!, onDone).Forget();
        else onDone?.Invoke(isBanned);
        return isBanned;
    }

    protected override IEnumerator DoFetch(AsyncAction callback)
    {
        conflictLogin = false;
        if (!isBinding && GlobalApp.Resolve<ISocketManager>() is { } socket)
        {
            isBinding = true;
            socket.OnNotification += Socket_OnNotification;
        }
        callback.Invoke(true, "OK");
        yield break;
    }

    protected override void DoReset() { }

    async Task Tell(UserBan ban, Action<bool>? onDone)
    {
        var message = Texts.Get(string.IsNullOrEmpty(ban.reason) ? "You have ben banned" : ban.reason);
        if (!ban.hiddenToTime)
            message = Texts.Get("BAN_REASON_FORMAT", message, TimeConverter.ConvertTimeSpanToString(TimeSpan.FromMilliseconds(ban.toTime - TrustedTime.Timestamp)));
        await Alerts.ShowAlert(Texts.Get(LangCode.TITLE_ALERT), message, AlertButton.Ok);
        onDone?.Invoke(true);
    }

    void Socket_OnNotification(SocketNotification notification)
    {
        switch (notification.Type)
        {
            case SocketNotificationType.SingleSocket when !conflictLogin:
                conflictLogin = true;
                GiveWay().Forget();
                break;
            case SocketNotificationType.UserBan when notification.TryDeserialize<Dictionary<string, UserBan>>(out var bans):
                TakeBans(bans!);
                break;
            case SocketNotificationType.UserVIP when notification.TryDeserialize<NotificationUserVipPayload>(out var vip):
                VIPData.I.Load(true);
                if (vip!.type == VipRewardType.VIP_UP) GlobalApp.Resolve<IToasts>()?.Show(Texts.Get("VIP_REACHED", vip.configVipId));
                break;
            case SocketNotificationType.UserLevel when notification.TryDeserialize<NotificationUserLevelPayload>(out _):
                LevelData.I.Load(true);
                break;
            case SocketNotificationType.ProfileReaction when AccountData.I.IsValid && notification.TryDeserialize<NotificationReactionPayload>(out var reaction):
                AccountData.I.SetTotalReactions(reaction!.totalReactions);
                GlobalApp.Resolve<IToasts>()?.Show(Texts.Get("NOTI_USER_REACTION", reaction.userDisplayName));
                break;
        }
    }

    /// <summary>The account was signed in elsewhere. Reopening our connections would throw the other device out in turn.</summary>
    async Task GiveWay()
    {
        GlobalApp.Resolve<IAuthentication>().ManualLogout = true;
        foreach (var socket in GlobalApp.Resolve<IReconnectableSockets>().All) socket.Close();
        var choice = await Alerts.ShowChoice_LOC(LangCode.TITLE_ALERT, "CONFLICT_LOGIN_MSG", "CONFLICT_LOGIN_PLAY", "CONFLICT_LOGIN_LEAVE");
        var leaves = choice.Result != AlertButton.PositiveCustom;
        // Somebody else may play here next. A guest has no other way back than this device.
        await Authentication.Logout(leaves && AccountData.I.IsHardLinked());
        var store = GlobalApp.Resolve<ILocalBaseStore>();
        store.ChangingAccount.Value = true;
        // Without the note the start asks how to sign in; with it, this device takes the account back.
        if (leaves) store.LastLogin.Value = "";
        GlobalApp.Resolve<IConnectionScreens>().Restart(silent: false);
    }

    void TakeBans(Dictionary<string, UserBan> bans)
    {
        if (bans.Count == 0 || !AccountData.I.IsValid) return;
        var hadName = !IsBannedFeature(UserBanCode.BAN_DISPLAY_NAME, false, out _);
        foreach (var (key, ban) in bans) AccountData.I.Me!.metadata.banInfo[key] = ban;

        // The server has taken the name away.
        if (hadName && IsBannedFeature(UserBanCode.BAN_DISPLAY_NAME, false, out _) && !Utils.IsInGame()) AccountData.I.RefreshInventory().Forget();
        foreach (var key in bans.Keys)
        {
            RaiseChange($"BanInfo_{key}");
            AccountData.I.ManualRaise($"BanInfo_{key}");
        }
    }
}
