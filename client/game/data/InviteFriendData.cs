/*
 * Follows what the user has earned by inviting players, and who invited the user. Response comes
 * from DoFetch or from the reply to SetReferralPlayer, and DoClaimAll judges by its counts whether
 * to send a claim; a count of zero is tested before equal counts, since 0 of 0 would match both.
 * GetReferralPlayer answers from the device's store if it can; otherwise FetchReferralPlayer asks
 * the server and stores what it finds, which is also what HasReferralPlayer looks for.
 */
using System.Collections;
using System.Globalization;

namespace Tolvix.Game;

/// <summary>Who has invited this account.</summary>
public sealed class ReferralPlayer
{
    public string? id, shortId;
}

/// <summary>New players whom the user has brought, what that earns, and who has brought the user.</summary>
public sealed class InviteFriendData : FeatureData
{
    /// <summary>
    /// Names the stored record; under another key, players already found would have to be fetched
    /// again.
    /// </summary>
    const string ReferralPlayerKey = "GetReferralPlayer_id";

    public InviteFriendData() => I = this;

    public static InviteFriendData I { get; private set; } = null!;

    /// <summary>Null until it is loaded.</summary>
    public InviteStatusResponse? Response { get; private set; }

    /// <summary>This device knows who has invited the user.</summary>
    public static bool HasReferralPlayer => AuthDeviceViewStatus.Local.Get<ReferralPlayer>(ReferralPlayerKey) != null;

    GameApiServices Api => field ??= GlobalApp.Resolve<GameApiServices>();

    IConfigAll Config => field ??= GlobalApp.Resolve<IConfigAll>();

    protected override long TimeoutDirtyMs => 300_000;

    public override DataEvent[] GetReloadEvents() => DataEventEmpty;

    /// <summary>Gives all that was earned. The counts follow with the next load.</summary>
    public AsyncAction<IItem[]> DoClaimAll() => Response switch
    {
        null => AsyncAction<IItem[]>.FromResult(false, codeStr: "INVITE_FRIEND_NO_DATA"),
        { rewards_count: 0 } => AsyncAction<IItem[]>.FromResult(false, codeStr: "INVITE_FRIEND_NO_REWARD"),
        { } status when status.rewards_count == status.claimed_count => AsyncAction<IItem[]>.FromResult(false, codeStr: "INVITE_FRIEND_ALERADY_CLAIM"),
        _ => Claim(Api.InviteStatusClaimRequest(new()), static IItem[]? (items) => items ?? []),
    };

    /// <summary>Only a new account may still say who has invited it.</summary>
    public bool CanManualReferral()
    {
        // Without a loaded account or a creation time the answer is no.
        string? created = AccountData.I.Me?.createTime;
        if (string.IsNullOrEmpty(created)) return false;
        var release = Config.ConfigConstants.GetString(ConstantEnums.ManualReferral_FeatureReleaseDate);
        if (!DateTime.TryParse(release, CultureInfo.InvariantCulture, out var releasedAt) || !DateTime.TryParse(created, CultureInfo.InvariantCulture, out var createdAt))
        {
            Log.Error($"Not both are dates: \"{release}\", \"{created}\"");
            return false;
        }
        // DateTime.TryParse turns a text with a time zone into local time, so the current time is
        // made local before the subtraction.
        var age = World.Current.Time.UtcNow.ToLocalTime() - createdAt;
        // Both limits are inclusive. With the default of 48, an account created on Monday at 10:00
        // may name its inviter until Wednesday at 10:00, provided that it was not created before
        // the release.
        return createdAt >= releasedAt && age.TotalHours <= Config.ConfigConstants.GetInt(ConstantEnums.ManualReferralTimeoutInHours, 48);
    }

    public AsyncAction<ReferralPlayer> GetReferralPlayer()
    {
        if (AuthDeviceViewStatus.Local.Get<ReferralPlayer>(ReferralPlayerKey) is { } known) return AsyncAction<ReferralPlayer>.FromResult(true, known, "OK");
        return ActionRoutine.Start<ReferralPlayer>(FetchReferralPlayer);
    }

    /// <summary>Names the player who has invited this account; only the first time counts.</summary>
    public AsyncAction SetReferralPlayer(string shortId)
    {
        // Reports success without sending shortId, as the inviter is already known.
        if (HasReferralPlayer) return AsyncAction.FromResult(true, message: "OK");
        return Claim(Api.SetReferralPlayer(new() { short_id = shortId }), status =>
        {
            // The reply is a full invite status, so it replaces the old one before listeners are
            // told to look again.
            Response = status;
            RaiseFeatureDataChanged();
        });
    }

    protected override IEnumerator DoFetch(AsyncAction callback)
    {
        // The old status counts until the new one is here.
        var call = Api.InviteStatusRequest(new());
        yield return call;
        // TryGet passes a failure on to the callback, so only success is left to report. A failed
        // load clears the status, and DoClaimAll then answers that there is no data.
        var isLoaded = call.TryGet(out var status, orFail: callback);
        Response = isLoaded ? status : null;
        if (isLoaded) callback.Invoke(true, "OK");
    }

    /// <summary>
    /// The stored inviter is not touched here; only the loaded status goes.
    /// </summary>
    protected override void DoReset() => Response = null;

    IEnumerator FetchReferralPlayer(AsyncAction<ReferralPlayer> result)
    {
        // Noted before the wait, because another user may have logged in by the time the answer
        // comes. The inviter of one account must not be stored for the other, so such an answer
        // ends as "not found".
        var user = AccountData.I.UserId;
        var call = Api.GetReferralPlayer(new());
        yield return call;
        if (!call.TryGet(out var player, orFail: result)) yield break;
        if (string.IsNullOrEmpty(player?.id) || AccountData.I.UserId != user)
        {
            result.WithCodeStr("INVITE_FRIEND_NO_REFERRAL_PLAYER").Invoke(false, "No referral player found.");
            yield break;
        }
        var found = new ReferralPlayer { id = player.id, shortId = player.short_id };
        // Stored before the result is given out, so that whoever receives it can already rely on
        // HasReferralPlayer.
        AuthDeviceViewStatus.Local.Set(ReferralPlayerKey, found);
        AuthDeviceViewStatus.Local.Save();
        result.Invoke(true, "OK", found);
    }
}
