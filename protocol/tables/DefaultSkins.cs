namespace Tolvix.Protocol;

/// <summary>What everybody has, one piece for each slot.</summary>
public static class DefaultSkins
{
    public const int SkinColor = 1000000;
    public const int Hat = 1010000;
    public const int Hair = 1020000;
    public const int Face = 1030000;
    public const int Top = 1040000;
    public const int Bottom = 1050000;
    public const int Clothes = 1060000;
    public const int Shoes = 1070000;
    public const int Accessory = 1080000;
    public const int Cards = 1090000;
    public const int BackPage = 1100000;
    public const int Glasses = 1110000;
    public const int Effects = 1120000;
    public const int Backgrounds = 1130000;
    public const int Appear = 1140000;

    public static int[] GetDefaultSet() => [SkinColor, Hair, Face, Top, Bottom, Shoes, Cards];

    public static int[] GetDefaultSetWithClothes() => [SkinColor, Hair, Face, Clothes, Shoes, Cards];

    /// <summary>The piece for a slot; without a hat there is hair. -1 for what is no slot.</summary>
    public static int GetDefault(SkinType type) => type switch
    {
        SkinType.Hat => Hair,
        >= SkinType.SkinColor and <= SkinType.Appear => SkinColor + 10_000 * (int)type,
        _ => -1,
    };
}
