namespace Tolvix.Game;

/// <summary>How a character stands inside the icon of a skin that it wears.</summary>
[Authored]
public sealed class SkinThumbDefine
{
    public Vector2 offset;
    public float scale = 1;
}

/// <summary>By skin id.</summary>
public sealed class SkinThumbDefineMap : SerializableDictionary<int, SkinThumbDefine>;
