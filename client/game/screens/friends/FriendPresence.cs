/*
 * Turns a friend's online status into a state, a text, a colour and an opacity for a row. Of looks
 * the status up for both Show and Sort. Sort only splits those online from the rest; within each
 * group the given order stays.
 */
namespace Tolvix.Game;

/// <summary>Says in a row whether a friend is here, and in which words and colour.</summary>
public sealed class FriendPresence : UIResolver
{
    const string STATE_ONLINE = "@[State] Online";
    const string STATE_PLAYING = "@[State] Playing";
    const string STATE_OFFLINE = "@[State] Offline";

    const float FadedOpacity = 0.85f;

    [UIOutlet("@[Text] Status", true)] public Label? TextStatus { get; set; }

    /// <summary>Fades while the friend is away.</summary>
    public CanvasGroup? Fades { get; set; }

    public Color ColorOnline { get; set; } = new(0x5F, 0xE0, 0xAC);

    public Color ColorOffline { get; set; } = new(0xD9, 0xC4, 0xF0);

    public Color ColorPlaying { get; set; } = new(0xFF, 0xC9, 0x4A);

    /// <summary>
    /// May give null, without the service for instance; Show and Sort then treat the friend as
    /// offline.
    /// </summary>
    public static IFriendOnlineState? Of(string? friendId) => GlobalApp.Resolve<IOnlineStatus>()?.GetStatus(friendId);

    /// <summary>Those who are here come first.</summary>
    public static IEnumerable<T> Sort<T>(IEnumerable<T> friends, Func<T, string?> idOf) => friends.OrderByDescending(friend => Of(idOf(friend)) is { Online: true });

    public void Show(string? friendId)
    {
        // Playing is tried first, because a friend in a match is online too and would match the
        // second arm. InMatch without Online counts as offline.
        var (state, key, color) = Of(friendId) switch
        {
            { Online: true, InMatch: true } => (STATE_PLAYING, "FRIEND_PLAYING", ColorPlaying),
            { Online: true } => (STATE_ONLINE, "FRIEND_ONLINE", ColorOnline),
            _ => (STATE_OFFLINE, "FRIEND_OFFLINE", ColorOffline),
        };
        State = state;
        // Offline rows are drawn at 0.85, the others in full.
        Fades?.Opacity = state == STATE_OFFLINE ? FadedOpacity : 1;
        TextStatus?.Text = GlobalApp.Resolve<ILocalizationManager>().Get(key);
        TextStatus?.Color = color;
    }
}
