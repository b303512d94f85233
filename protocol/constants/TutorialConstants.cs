/*
 * Holds the string keys by which the tutorial's buttons, steps, groups, claims and completions are
 * told apart. Nearly all come from nameof, so the key is the identifier itself and a rename
 * changes it; the claim types alone are lower-case literals. These are plain strings, so the
 * compiler doesn't notice a key of one class passed where another's is meant.
 */
namespace Tolvix.Protocol;

/// <summary>Buttons that the tutorial points at.</summary>
public static class TutorialButtonNames
{
    public const string TUT_OPEN_PANEL = nameof(TUT_OPEN_PANEL);
    public const string TUT_OPEN_SHOP = nameof(TUT_OPEN_SHOP);
    /// <summary>
    /// The trailing underscore is part of the value, so a key without it doesn't match.
    /// </summary>
    public const string TUT_OPEN_EGG_ = nameof(TUT_OPEN_EGG_);
}

public static class TutorialStepNames
{
    public const string Tutorial_SetClothes = nameof(Tutorial_SetClothes);
    public const string Tutorial_UpdateDisplayName = nameof(Tutorial_UpdateDisplayName);
    public const string Tutorial_PresentCharacter = nameof(Tutorial_PresentCharacter);
    public const string Tutorial_HelloFromVostrel = nameof(Tutorial_HelloFromVostrel);
    public const string Tutorial_ButtonLocation = nameof(Tutorial_ButtonLocation);
    public const string Tutorial_OpenDirection = nameof(Tutorial_OpenDirection);
    public const string Tutorial_DirectionShop = nameof(Tutorial_DirectionShop);
    public const string Tutorial_LobbyToShop = nameof(Tutorial_LobbyToShop);
    public const string Tutorial_ShopClothes = nameof(Tutorial_ShopClothes);
}

public static class TutorialGroupNames
{
    public const string SETUP = nameof(SETUP);
    public const string SHOP = nameof(SHOP);
    public const string EGG = nameof(EGG);
    public const string NORMAL = nameof(NORMAL);
    public const string INTRODUCTION = nameof(INTRODUCTION);
    public const string VOSTREL = nameof(VOSTREL);
}

public static class TutorialClaimType
{
    /// <summary>
    /// Written out because the value differs from the identifier: this is "shop" while
    /// TutorialGroupNames.SHOP is "SHOP", and a case-sensitive comparison of the two fails.
    /// </summary>
    public const string SHOP = "shop";
    public const string EGG = "egg";
    public const string MATCH = "match";
    public const string LINK = "link";
}

public static class TutorialCompletionKeys
{
    public const string TUT_CONFIRM_PURCHASE_COMPLETION = nameof(TUT_CONFIRM_PURCHASE_COMPLETION);
    public const string TUT_BREAK_ONE_EGG_SELECT_COMPLETION = nameof(TUT_BREAK_ONE_EGG_SELECT_COMPLETION);
    public const string TUT_MATCH_NORMAL_PLAY_COMPLETION = nameof(TUT_MATCH_NORMAL_PLAY_COMPLETION);
}
