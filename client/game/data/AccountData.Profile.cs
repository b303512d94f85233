/*
 * Changes the signed-in user's name, avatar, frame and mood on the server first and in memory only
 * after that. Each update goes through Send, writes the accepted value into Me, calls TellChange
 * for the property and finally raises the feature data change once. When Send returns false,
 * nothing local is touched.
 */
namespace Tolvix.Game;

public sealed partial class AccountData
{
    /// <summary>Whether the server took the name. If not, people have been told why.</summary>
    public async Task<bool> UpdateDisplayName(string name, bool updateCache)
    {
        if (!await Send(new() { displayName = name, metadata = new() })) return false;
        Me!.displayName = name;
        TellChange(nameof(DisplayName), updateCache);
        RaiseFeatureDataChanged();
        return true;
    }

    /// <summary>An empty text leaves that part as it is.</summary>
    /// <inheritdoc cref="UpdateDisplayName"/>
    public async Task<bool> UpdateAvatar(string? avatar, string? avatarFrame, bool updateCache)
    {
        // Null marks a part to leave alone, both here and in the checks below. When both parts
        // change, Counter rises by two, but the feature data change is still raised once.
        var update = new UserMetadataUpdate { avatar = NullIfEmpty(avatar), avatarFrame = NullIfEmpty(avatarFrame) };
        if (!await Send(new() { metadata = update })) return false;
        if (update.avatar != null)
        {
            Me!.metadata.avatar = update.avatar;
            TellChange("Avatar", updateCache);
        }
        if (update.avatarFrame != null)
        {
            Me!.metadata.avatarFrame = update.avatarFrame;
            TellChange("AvatarFrame", updateCache);
        }
        RaiseFeatureDataChanged();
        return true;
    }

    /// <summary>How the player feels, or the question after it.</summary>
    public string StatusOrQuestion =>
        Me?.metadata.emojiStatus is { Length: > 0 } status ? status : GlobalApp.Resolve<ILocalizationManager>().Get("PROFILE_EMOJI_STATUS_PLACEHOLDER");

    /// <summary>Nothing takes the status away.</summary>
    /// <inheritdoc cref="UpdateDisplayName"/>
    public async Task<bool> UpdateEmojiAsync(string? status)
    {
        status ??= "";
        if (!await Send(new() { metadata = new() { emojiStatus = status } })) return false;
        Me!.metadata.emojiStatus = status;
        TellChange("EmojiStatus", true);
        RaiseFeatureDataChanged();
        return true;
    }

    static string? NullIfEmpty(string? text) => string.IsNullOrEmpty(text) ? null : text;

    void TellChange(string property, bool updateCache)
    {
        // Counter and cache are brought up to date before listeners hear of the change, so
        // AccountCounters.HasChange already says true when they ask.
        Counter++;
        if (updateCache) PublicProfileCache.UpdateMyCache();
        RaiseChange(property);
    }

    async Task<bool> Send(UpdateUserMetadata request)
    {
        // Another user may have signed in while the request was under way. Then even a success
        // gives false, without an alert, which keeps callers from writing into the wrong Me.
        var userId = UserId;
        var call = await Api.UpdateUserMetadata(request);
        if (call.IsApiSuccess(out _, out var code)) return IsValid && UserId == userId;
        // The caller gets its false only once the alert's task has ended.
        if (GlobalApp.Resolve<IAlerts>() is { } alerts) await alerts.ShowAlert_LOC(LangCode.TITLE_ERROR, code, AlertButton.Ok);
        return false;
    }
}
