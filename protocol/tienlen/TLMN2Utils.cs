/*
 * Translates between the table server's notation and that of the rules and screens, for card ids,
 * game modes and wins at the deal. The server keeps a card's suit in the last decimal digit, the
 * rules keep it in the hundreds, so division and remainder are enough both ways. Words that a
 * mapping doesn't know end in its default branch instead of throwing.
 */
namespace Tolvix.Protocol;

/// <summary>The wins at the deal, as the table shows them.</summary>
public enum WinImmediateType : sbyte
{
    /// <summary>
    /// None is 0, so it is also the value of an unset field.
    /// </summary>
    None, FourSame_Ba, ThreePairsChain_Tolvix, Chain_Dragon, SixPairsChain, FivePairsChain, SixPairs, FourSame_Heo, Red, Black,
}

/// <summary>
/// The table server's words in those of the rules and screens. On the wire a card is value × 10 + suit: 154 is the two of hearts.
/// </summary>
public static class TLMN2Utils
{
    /// <summary>A card that lies face down, on the wire.</summary>
    public const int FaceDown = 10;

    public static int ToLegacy_CardId(int newId) => Card.GetCardId(newId % 10, newId / 10);

    public static int ToLegacy_CardId(int newId, out int kind, out int value)
    {
        (kind, value) = (newId % 10, newId / 10);
        return Card.GetCardId(kind, value);
    }

    /// <summary>
    /// Null gives an empty array. Order and length are kept, so results match their input by index.
    /// </summary>
    public static int[] ToLegacy_CardIds(int[]? newIds) => [.. (newIds ?? []).Select(ToLegacy_CardId)];

    /// <summary>
    /// The id of the rules is kind × 100 + value: 415 splits into 4 and 15, and 15 × 10 + 4 gives
    /// 154.
    /// </summary>
    public static int FromLegacy_CardId(int legacyId) => FromKV(legacyId / 100, legacyId % 100);

    public static int FromLegacy_CardId(int legacyId, out int kind, out int value)
    {
        (kind, value) = (legacyId / 100, legacyId % 100);
        return FromKV(kind, value);
    }

    public static int FromKV(int kind, int value) => value * 10 + kind;

    public static int FromKV(CardKind kind, CardValue value) => FromKV((int)kind, (int)value);

    /// <summary>
    /// Null and unknown words become Basic, just as the normal mode's own word does.
    /// </summary>
    public static GameMode ToLegacy_GameMode(string? mode) => mode switch
    {
        TLMN2Mode.NhatAnTat => GameMode.NhatAnTat,
        TLMN2Mode.DemLa => GameMode.CardCount,
        TLMN2Mode.SatPhat => GameMode.Annihilation,
        _ => GameMode.Basic,
    };

    public static string ToLegacy_GameModeStr(string? mode) => mode switch
    {
        TLMN2Mode.NhatAnTat => GameModeStr.NhatAnTat,
        TLMN2Mode.DemLa => GameModeStr.DemLa,
        TLMN2Mode.SatPhat => GameModeStr.HuyDiet,
        _ => GameModeStr.Normal,
    };

    public static string ToNew_GameMode(GameMode mode) => mode switch
    {
        GameMode.CardCount => TLMN2Mode.DemLa,
        GameMode.Annihilation => TLMN2Mode.SatPhat,
        GameMode.NhatAnTat => TLMN2Mode.NhatAnTat,
        _ => TLMN2Mode.Normal,
    };

    /// <summary>
    /// Two words share FivePairsChain, so the server's word can't be regained from the result.
    /// </summary>
    public static WinImmediateType ToLegacy_InstantWinType(string? newType) => newType switch
    {
        "SameColor" => WinImmediateType.Black,
        "FourHeo" => WinImmediateType.FourSame_Heo,
        "FiveChainPairs" or "SanhXamChi" => WinImmediateType.FivePairsChain,
        "DragonChain" => WinImmediateType.Chain_Dragon,
        "TolvixBomb" => WinImmediateType.FourSame_Ba,
        "SixPairs" => WinImmediateType.SixPairs,
        _ => WinImmediateType.None,
    };
}
