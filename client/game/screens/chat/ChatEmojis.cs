namespace Tolvix.Game;

/// <summary>The pictures that chat lines may hold. They travel as tags with a number, so their order never changes.</summary>
public static class ChatEmojis
{
    /// <summary>Lower numbers are not for players.</summary>
    public const int First = 21;

    const int Longest = 400;

    static readonly string[] names =
    [
        "grin", "laugh", "smile", "wink", "tongue", "cool", "love", "kiss", "shy", "star", "money", "smirk", "think", "flat", "sweat",
        "worried", "sad", "cry", "angry", "shock", "dizzy", "sick", "cold", "sleep", "thumb", "fire", "broken-heart", "pig", "tears-of-joy",
    ];

    static ChatEmojis() => Label.InlineSprites = static number => number >= First && number < First + names.Length ? Sprites.Get($"emoji/{names[number - First]}") : null;

    public static IReadOnlyList<string> Names => names;

    public static string TagOf(string name) => $"<sprite={First + Array.IndexOf(names, name)}>";

    /// <summary>
    /// What somebody has written, as a rich text may show it: pictures stay, all other tags go. Nobody fills the screen with more than
    /// can be typed.
    /// </summary>
    public static string Clean(string? text)
    {
        if (string.IsNullOrEmpty(text)) return "";
        if (text.Length > Longest) text = text[..Longest];
        if (text.Any(char.IsControl)) text = string.Concat(text.Select(static letter => char.IsControl(letter) ? ' ' : letter));
        return GlobalApp.Resolve<IChatManager>().RemoveTMPTag(text);
    }

    /// <summary>Whether a cleaned text is nothing but a few pictures, which may be large then.</summary>
    public static bool IsAlone(string text)
    {
        const int most = 3;
        var tags = text.Split('>', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries);
        return tags.Length is > 0 and <= most && text.TrimEnd().EndsWith('>') && tags.All(static tag => tag.StartsWith("<sprite=", StringComparison.Ordinal));
    }
}
