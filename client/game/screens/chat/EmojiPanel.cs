/*
 * Lets the player pick a picture and reports its name and tag through onEmojiClick. Show builds
 * the buttons on first use and refills the recent row each time; a click counts the picture,
 * raises the event and hides the panel. The counts live in emojiUsedCounter while the panel is in
 * use and go to the preferences when it hides, whereas the last pick is stored at the click.
 */
using Newtonsoft.Json;

namespace Tolvix.Game;

/// <summary>The pictures to choose from, with those above that the player uses most.</summary>
public sealed class EmojiPanel : UIResolver
{
    const string RecentKey = "PREF_Recently_Emojies";
    const string LastKey = "PREF_last_Emojies";
    const int RecentSlots = 5;

    readonly Dictionary<string, Button> buttons = [];
    readonly List<Button> recentlyButtons = [];
    /// <summary>
    /// The name behind each slot, empty where none is shown. Click handlers read it only when
    /// clicked, so UpdateRecent can refill a slot without wiring it again.
    /// </summary>
    readonly string[] recent = new string[RecentSlots];
    Dictionary<string, long> emojiUsedCounter = [];
    bool isInitialized;

    /// <summary>With the picture's name and its tag.</summary>
    public event Action<string, string>? onEmojiClick;

    [UIOutlet("Emoji")] public Button EmojiButtonTemplate { get; set; } = null!;

    [UIOutlet("@[Button] Close Emojis", true)] public Button? ButtonClose { get; set; }

    [UIOutlet("Grid")] public SceneObject Grid { get; set; } = null!;

    [UIOutlet("Recent")] public SceneObject ObjRecentlyUsed { get; set; } = null!;

    /// <summary>What lies above the grid when there is something to show there.</summary>
    public float PaddingRecentlyUsed { get; set; } = 220;

    public float PaddingNoRecentlyUsed { get; set; }

    public void Init()
    {
        // A second run would clone the buttons again and fail on the names that the dictionary
        // already holds.
        if (isInitialized) return;
        isInitialized = true;
        try
        {
            emojiUsedCounter = JsonConvert.DeserializeObject<Dictionary<string, long>>(Preferences.GetString(RecentKey, "{}")) ?? [];
        }
        catch (JsonException)
        {
            // Unreadable counts are dropped and counting starts anew; the panel still opens.
            emojiUsedCounter = [];
        }
        for (var i = 0; i < RecentSlots; i++)
        {
            // The handler needs a copy, because all turns of a for loop share one i, which would
            // stand at RecentSlots by the time of a click.
            var slot = i;
            if (FindSubView<Button>($"@Recently_{i}") is not { } button) continue;
            button.Clicked += () => OnEmojiButtonClicked(recent[slot]);
            recentlyButtons.Add(button);
        }
        foreach (var name in ChatEmojis.Names)
        {
            // The template itself becomes the first button and only the later ones are clones, so
            // no spare template is left to hide.
            var button = buttons.Count == 0 ? EmojiButtonTemplate : EmojiButtonTemplate.Host.Clone(EmojiButtonTemplate.Host.Parent).Get<Button>()!;
            buttons.Add(name, button);
            button.Host.Name = name;
            button.Host.GetInChildren<Image>(true)!.Sprite = Sprites.Get($"emoji/{name}");
            button.Clicked += () => OnEmojiButtonClicked(name);
        }
        ButtonClose?.Clicked += Hide;
    }

    public void Show()
    {
        Host.SetActive(true);
        Init();
        UpdateRecent();
    }

    public void Hide()
    {
        if (!Host.ActiveSelf) return;
        Host.SetActive(false);
        // Before Init the counter is still empty, and writing it then would wipe the stored
        // counts.
        if (isInitialized) Preferences.SetString(RecentKey, JsonConvert.SerializeObject(emojiUsedCounter));
    }

    void OnEmojiButtonClicked(string? name)
    {
        if (string.IsNullOrEmpty(name)) return;
        Preferences.SetString(LastKey, name);
        emojiUsedCounter[name] = emojiUsedCounter.GetValueOrDefault(name) + 1;
        onEmojiClick?.Invoke(name, ChatEmojis.TagOf(name));
        Hide();
    }

    /// <summary>The last one first, then by use.</summary>
    void UpdateRecent()
    {
        // With grin used 5 times, love 3 times and love picked last, the row reads love, grin:
        // Distinct keeps the first of the two loves. Names without a button fall out before Take,
        // so they use up no slot.
        var names = emojiUsedCounter.Where(static used => used.Value > 0).OrderByDescending(static used => used.Value).Select(static used => used.Key)
            .Prepend(Preferences.GetString(LastKey)).Distinct().Where(buttons.ContainsKey).Take(recentlyButtons.Count).ToArray();
        for (var i = 0; i < recentlyButtons.Count; i++)
        {
            var isUsed = i < names.Length;
            recent[i] = isUsed ? names[i] : "";
            recentlyButtons[i].Host.SetActive(isUsed);
            if (isUsed) recentlyButtons[i].Host.GetInChildren<Image>(true)!.Sprite = Sprites.Get($"emoji/{names[i]}");
        }
        ObjRecentlyUsed.SetActive(names.Length > 0);
        // A negative Y lowers the grid's upper edge to make room for the recent row, by 220 unless
        // PaddingRecentlyUsed is set otherwise.
        Grid.Rect.OffsetMax = Grid.Rect.OffsetMax with { Y = -(names.Length > 0 ? PaddingRecentlyUsed : PaddingNoRecentlyUsed) };
    }
}
