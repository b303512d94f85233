/*
 * Names the game modes and the words that describe a match. TLMNMode turns GameMode into its
 * string and back; both directions fall back to the basic mode instead of failing. The remaining
 * classes are plain constants that are compared as exact strings.
 */
namespace Tolvix.Protocol;

/// <summary>The four ways to play Tien Len.</summary>
public enum GameMode
{
    Basic,
    CardCount,
    Annihilation,
    NhatAnTat,
}

public static class GameModeStr
{
    public const string Normal = "normal";
    public const string DemLa = "demla";
    public const string HuyDiet = "huydiet";
    public const string NhatAnTat = "nhatantat";
}

/// <summary><see cref="GameMode"/> as the servers write it.</summary>
public static class TLMNMode
{
    public const string Normal = "normal";
    public const string DemLa = "demla";
    public const string HuyDiet = "huydiet";
    public const string NhatAnTat = "nhatantat";
    /// <summary>
    /// Has no GameMode: ToEnum("none") gives Basic, which FromEnum writes as "normal", so the word
    /// does not survive a round trip.
    /// </summary>
    public const string None = "none";

    public static string FromEnum(GameMode mode) => mode switch
    {
        GameMode.CardCount => DemLa,
        GameMode.Annihilation => HuyDiet,
        GameMode.NhatAnTat => NhatAnTat,
        _ => Normal,
    };

    /// <summary>
    /// Null and unknown text become Basic, so a mode missing here is played as the basic one
    /// without notice.
    /// </summary>
    public static GameMode ToEnum(string? mode) => mode switch
    {
        DemLa => GameMode.CardCount,
        HuyDiet => GameMode.Annihilation,
        NhatAnTat => GameMode.NhatAnTat,
        _ => GameMode.Basic,
    };
}

public static class MatchBlockType
{
    /// <summary>
    /// Capitalised through nameof, so it is not equal to TLMNMode.None.
    /// </summary>
    public const string None = nameof(None);
    public const string Block = nameof(Block);
}

public static class MatchGameplay
{
    public const string TLMN = "tlmn";
}

public static class MatchHistorySerializer
{
    public const string Legacy = "legacy";
    public const string TLMN2 = "tlmn2";
}

public static class WaitingOpponentContext
{
    public const string Normal = "normal";
    public const string ShuffleGlobally = "shuffleGlobally";
    public const string ShuffleLocally = "shuffleLocally";
}
