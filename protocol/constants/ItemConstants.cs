/*
 * Classifies items by their id alone, without looking anything up. The predicates of
 * InventoryConst compare an id with inclusive ranges or with single ids, and ItemIds supplies the
 * ids that other code mentions directly. A new item therefore has to get an id inside the range of
 * its kind, or the predicates will not recognise it.
 */
namespace Tolvix.Protocol;

/// <summary>The item id says what an item is: every kind owns a range.</summary>
public static class InventoryConst
{
    public const int MIN_MEDAL_ID = 6000;
    public const int MAX_MEDAL_ID = 6999;
    public const int MIN_AVATAR_ID = 9000;
    public const int MAX_AVATAR_ID = 9999;
    /// <summary>
    /// The whole frame range is the rank frames, 10000 to 10999, followed by the normal ones, 11000
    /// to 11999; moving one border means moving the others.
    /// </summary>
    public const int MIN_FRAME_ID = 10000;
    public const int MAX_FRAME_ID = 11999;
    public const int MIN_FRAME_RANK_ID = 10000;
    public const int MAX_FRAME_RANK_ID = 10999;
    public const int MIN_FRAME_NORMAL_ID = 11000;
    public const int MAX_FRAME_NORMAL_ID = 11999;
    public const int MIN_SKIN_ID = 1000000;
    public const int MAX_SKIN_ID = 1999999;
    public const int MIN_RANK_MEDAL_ID = 8000;
    public const int MAX_RANK_MEDAL_ID = 8999;
    /// <summary>
    /// Lies inside the rank medal range, so IsMedalRank accepts it like any other rank medal.
    /// </summary>
    public const int UNRANK_MEDAL = 8020;
    public const int DELTAL_RANK_MEDAL_SMALL = 50;
    /// <summary>
    /// Adding this to an id in the rank medal range lands in the rank frame range: 8020 becomes
    /// 10020, and 8999 becomes 10999.
    /// </summary>
    public const int DELTAL_RANK_MEDAL_TO_FRAME = 2000;

    /// <summary>What a player without a rank shows.</summary>
    public const int RankedDefaultMedal = 8070;

    /// <inheritdoc cref="RankedDefaultMedal"/>
    public const string RankedDefaultFrame = "11000";
    public const int MIN_EVENT_ITEM_ID = 12000;
    public const int MAX_EVENT_ITEM_ID = 12999;
    public const int HAMMER_ID = 12;
    public const int EGG_ID = 13;
    public const int MIN_SPECIAL_HAMMER_ID = 14000;
    public const int MAX_SPECIAL_HAMMER_ID = 14999;

    public static bool IsSkin(int id) => id is >= MIN_SKIN_ID and <= MAX_SKIN_ID;

    public static bool IsFrameNormal(int id) => id is >= MIN_FRAME_NORMAL_ID and <= MAX_FRAME_NORMAL_ID;

    public static bool IsFrameRank(int id) => id is >= MIN_FRAME_RANK_ID and <= MAX_FRAME_RANK_ID;

    public static bool IsMedalNormal(int id) => id is >= MIN_MEDAL_ID and <= MAX_MEDAL_ID;

    public static bool IsMedalRank(int id) => id is >= MIN_RANK_MEDAL_ID and <= MAX_RANK_MEDAL_ID;

    /// <summary>
    /// The two medal ranges are not adjacent, so one range check would wrongly take in 7000 to
    /// 7999.
    /// </summary>
    public static bool IsMedal(int id) => IsMedalNormal(id) || IsMedalRank(id);

    public static bool IsAvatar(int id) => id is >= MIN_AVATAR_ID and <= MAX_AVATAR_ID;

    /// <summary>
    /// Currencies have no range; each is listed singly, so a new one must be added here. Elo, with
    /// id 4, does not count.
    /// </summary>
    public static bool IsCurrency(int id) => id is ItemIds.Vora or ItemIds.Gold or ItemIds.Tolvine or ItemIds.Silver;

    /// <summary>
    /// The "and" binds tighter than the "or": 12 passes by itself, 14010 passes by the range, and
    /// 13 fails.
    /// </summary>
    public static bool IsHammer(int id) => id is HAMMER_ID or >= MIN_SPECIAL_HAMMER_ID and <= MAX_SPECIAL_HAMMER_ID;
}

/// <summary>Items that the code itself names.</summary>
public static class ItemIds
{
    public const int Vora = 1;
    public const int Gold = 2;
    public const int Tolvine = 3;
    public const int Elo = 4;
    public const int NoAds = 5;
    public const int CreateSRoom = 11;
    public const int Hammer = 12;
    public const int Egg = 13;
    public const int X2DailyLogin = 14;
    public const int HiddenBox = 15;
    public const int Vora10Login = 16;
    public const int Vora25Login = 17;
    public const int HiddenBoxGray = 18;
    public const int HiddenBoxGreen = 19;
    public const int HiddenBoxBlue = 20;
    public const int HiddenBoxPurple = 21;
    public const int Stamina = 5;
    public const int LuckyWheelPremium = 26;
    public const int Silver = 7;
    public const int Stamina2 = 8;
    public const int BattlePassPoint = 44;
    public const int Exp = 9;
    public const int Tourney = 100;
    public const int Cup = 56;
    /// <summary>
    /// Falls in the special hammer range, which is how IsHammer accepts it.
    /// </summary>
    public const int HammerVIP = 14010;
}

public static class ItemType
{
    public const string BattlePassBox = nameof(BattlePassBox);
}

public enum ItemRarity
{
    Gray,
    Green,
    Blue,
    Purple,
    Orange,
}

public enum AvatarFrameType
{
    None,
    Rank,
    Buy,
}
