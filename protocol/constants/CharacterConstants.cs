namespace Tolvix.Protocol;

/// <summary>The slots of an outfit. At most one piece per slot is worn.</summary>
public enum SkinType
{
    None = -1, SkinColor, Hat, Hair, Face, Top, Bottom, Clothes, Shoes, Accessory, Cards, BackPage, Glasses, Effects,
    Backgrounds, Appear,
}

/// <summary>Words with a meaning of their own where a skin names the hair slots it hides.</summary>
public static class SkinComponent
{
    public const string None = nameof(None);
    public const string All = nameof(All);
    public const string Empty = "";
}

public enum DefaultSkinType
{
    None,
    Force,
    Chose,
}

public enum CharacterAnimType
{
    Idle, SmileSinister, SmileLOL, BeHit, HurryUp, Kiss, ThrowLeft, ThrowRight, ThrowMid, Surprise, GetItem, Sad,
    Impatient, Victory, TauntClaps, GiveGift, PlayCard, Turn, Thinking, Cheer, Lose, Sulk, Greeting,
}

public enum CharacterAnimTrigger
{
    None,
    Random,
    FirstLogin,
    NewItem,
    WinWin,
    Rankup,
    Longtimenologin,
    Rankdown,
    VipUp,
}
