namespace Tolvix.Protocol;

public static class SkinIds
{
    /// <summary>Takes a skin's id apart: in 1,050,302 the type is 05 and the variant 2.</summary>
    public static bool TryRead(int skinId, out SkinType sType, out int sVariant)
    {
        var isSkin = skinId is >= 1_000_000 and <= 9_999_999;
        sType = isSkin ? (SkinType)(skinId / 10_000 % 100) : SkinType.None;
        sVariant = isSkin ? skinId % 10 : -1;
        return isSkin;
    }
}
