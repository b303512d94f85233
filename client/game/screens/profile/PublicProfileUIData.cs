namespace Tolvix.Game;

/// <summary>Whose public profile is to be shown.</summary>
public sealed class PublicProfileUIData(string? userId)
{
    public PublicProfileUIData(IPublicProfile profile) : this(profile.UserId) { }

    public string? UserId => userId;

    /// <summary>Null for a message that asks for something else or for nobody.</summary>
    public static PublicProfileUIData? From(PushNotificationOpenPopup_Payload? payload)
    {
        if (payload?.popup != nameof(PublicProfileController)) return null;
        var userId = payload.GetField_DataContext("userId", static value => value.ToString(), "");
        return userId == "" ? null : new PublicProfileUIData(userId);
    }
}
