using Microsoft.Xna.Framework.Graphics;

namespace Tolvix.Engine;

/// <summary>
/// A picture that graphics show, at any size. A drawing is turned into a texture when it is first seen, at the size
/// it has on the screen, and again when that size changes for good.
/// </summary>
public sealed class Sprite
{
    // A texture is shown as it is while it is at most this much too small or too large.
    const float TooSmall = 0.96f;
    const float TooLarge = 1.5f;
    const int SettlingFrames = 8;
    const float LargestTexture = 4000;

    /// <summary>The sizes that were missing last, with how often. There are several: one screen may show a picture in more than one.</summary>
    readonly (float Scale, int Times)[] missing = new (float, int)[4];
    int newest;
    SpriteTexture? waitingFor;

    public Sprite(string name, Vector2 size, Vector4 border = default)
    {
        Name = name;
        Size = size;
        Border = border;
    }

    internal Sprite(string name, DrawnArt art) : this(name, art.Size, art.Border) => (Art, Origin) = (art, art.Origin);

    /// <summary>A sprite that shows a texture of the caller, who also disposes of it.</summary>
    public Sprite(Texture2D texture, Vector2? size = null) : this("", size ?? new Vector2(texture.Width, texture.Height)) =>
        Textures.Add(new SpriteTexture(0, Vector2.Zero, Size) { Region = new TextureRegion(texture, 0, 0, texture.Width, texture.Height), IsLoaded = true });

    /// <summary>A part of a texture of the caller. The origin is that of <see cref="Origin"/>.</summary>
    public Sprite(string name, Texture2D texture, Rectangle part, Vector2 origin) : this(name, part.Size.ToVector2())
    {
        Origin = origin;
        Textures.Add(new SpriteTexture(0, Vector2.Zero, Size) { Region = new TextureRegion(texture, part.X, part.Y, part.Width, part.Height), IsLoaded = true });
    }

    /// <summary>
    /// The drawing's path below assets/art without its ending, with its colours: "hair/long?main=#8A4B22". Or a skeleton
    /// with the skins that it wears, as it stands at rest: "character:hair-long-dark+hat-red".
    /// </summary>
    public string Name { get; }

    /// <summary>The drawing's own size, in canvas units.</summary>
    public Vector2 Size { get; }

    /// <summary>Left, bottom, right and top parts that keep their size when the sprite is stretched.</summary>
    public Vector4 Border { get; }

    /// <summary>Where the drawing lies on a frame that it shares with others: its upper left corner, y growing downward.</summary>
    public Vector2 Origin { get; }

    public bool IsNinePart => Border != Vector4.Zero;

    /// <summary>Nothing can be seen through it, so what lies below needn't be drawn.</summary>
    public bool IsOpaque { get; init; }

    /// <summary>Where textures come from; null if there is only the one it began with.</summary>
    internal DrawnArt? Art { get; }

    /// <summary>What there is of it, in several sizes if it is shown so.</summary>
    internal List<SpriteTexture> Textures { get; } = [];

    /// <summary>The best there is for that many pixels a unit, null while there is none yet.</summary>
    internal SpriteTexture? Find(float wanted, float usual)
    {
        // Squeezed to nothing; a texture made for that would pass for the only one.
        if (wanted <= 0) return null;
        wanted = MathF.Min(wanted, LargestTexture / MathF.Max(Size.X, Size.Y));
        SpriteTexture? best = null;
        for (var i = Textures.Count - 1; i >= 0; i--)
        {
            var texture = Textures[i];
            if (texture.Scale == 0) return texture;
            if (texture.Region.Texture is { IsDisposed: true })
            {
                Textures.RemoveAt(i);
                continue;
            }
            if (!texture.IsLoaded) continue;
            if (best == null || Difference(texture.Scale, wanted) < Difference(best.Scale, wanted)) best = texture;
        }
        if (best != null && best.Scale >= wanted * TooSmall && best.Scale <= wanted * TooLarge && Atlas.Keeps(best.Region.Texture)) return best;
        Request(wanted, usual, best != null);
        return best;
    }

    static float Difference(float scale, float wanted) => scale < wanted ? wanted / scale * 1.5f : scale / wanted;

    /// <summary>Sprites mostly grow and shrink on their way to their usual size; only what stays different counts.</summary>
    void Request(float wanted, float usual, bool hasOther)
    {
        if (waitingFor is { IsLoaded: false }) return;
        if (!Sprites.IsExact)
        {
            if (!hasOther) wanted = MathF.Max(wanted, usual);
            else if (!HasSettled(wanted)) return;
        }
        waitingFor = Sprites.Load(this, wanted);
    }

    bool HasSettled(float wanted)
    {
        for (var i = 0; i < missing.Length; i++)
        {
            if (MathF.Abs(wanted - missing[i].Scale) > wanted * 0.01f) continue;
            if (++missing[i].Times < SettlingFrames) return false;
            missing[i].Times = 0;
            return true;
        }
        newest = (newest + 1) % missing.Length;
        missing[newest] = (wanted, 0);
        return false;
    }
}

/// <summary>
/// A sprite at one size. What is transparent around the drawing is cut off, so the texture covers the part of it
/// from <paramref name="min"/> to <paramref name="max"/>, in the drawing's own units from its lower left corner.
/// </summary>
sealed class SpriteTexture(float scale, Vector2 min, Vector2 max)
{
    /// <summary>Pixels a unit; 0 if there is only this one.</summary>
    public float Scale => scale;

    public Vector2 Min { get; set; } = min;

    public Vector2 Max { get; set; } = max;

    /// <summary>Without a texture until it is loaded, and for good when nothing of the drawing can be seen.</summary>
    public TextureRegion Region { get; set; }

    public bool IsLoaded { get; set; }
}
