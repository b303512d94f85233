namespace Tolvix.Engine;

/// <summary>A picture that graphics show, at any size. Its texture is made when it is first drawn.</summary>
public sealed class Sprite(string name, Vector2 size, Vector4 border = default)
{
    /// <summary>The drawing's path below assets/art without its ending, with its colours: "hair/long?main=#8A4B22".</summary>
    public string Name { get; } = name;

    /// <summary>The drawing's own size, in canvas units.</summary>
    public Vector2 Size { get; } = size;

    /// <summary>Left, bottom, right and top parts that keep their size when the sprite is stretched.</summary>
    public Vector4 Border { get; } = border;
}
