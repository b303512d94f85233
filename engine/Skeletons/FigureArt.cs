using SkiaSharp;

namespace Tolvix.Engine;

/// <summary>
/// A figure at rest as one drawing, cut to what it shows: "character:hair-long-dark" is a wig, and several skins dress it,
/// "character:skin-tan+tee-red". Small things keep some room around them, so that side by side all have lines of much the same weight.
/// </summary>
sealed class FigureArt : DrawnArt
{
    /// <summary>As a share of the figure's frame.</summary>
    const float SmallestShare = 0.46f;

    readonly List<(Sprite Sprite, SKMatrix Place)> parts = [];

    FigureArt(SkeletonData data, Skin outfit)
    {
        var (min, max) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        for (var i = 0; i < data.Slots.Count; i++)
        {
            var slot = data.Slots[i];
            // Only what is worn counts, not what every figure can do with its face.
            if (slot.Attachment is not { } usual || outfit.Find(i, usual) is not { Sprite: { Art: not null } sprite }) continue;
            var left = slot.IsMirrored ? data.Size.X - sprite.Origin.X - sprite.Size.X : sprite.Origin.X;
            var corner = new Vector2(left, sprite.Origin.Y);
            min = Vector2.Min(min, corner);
            max = Vector2.Max(max, corner + sprite.Size);
            parts.Add((sprite, slot.IsMirrored ? new SKMatrix(-1, 0, left + sprite.Size.X, 0, 1, corner.Y, 0, 0, 1) : SKMatrix.CreateTranslation(left, corner.Y)));
        }
        if (parts.Count == 0) (min, max) = (Vector2.Zero, Vector2.One);
        var room = Vector2.Max(Vector2.Zero, new Vector2(data.Size.X * SmallestShare) - (max - min)) / 2;
        // Only what is small both ways would be drawn larger than the rest.
        if (room.X > 0 && room.Y > 0) (min, max) = (min - room, max + room);
        Origin = min;
        Size = max - min;
    }

    /// <summary>Whether a sprite's name is that of a figure.</summary>
    public static bool IsName(string name) => name.Contains(':');

    /// <summary>Null when there is no such skeleton, or a skin of the name is missing.</summary>
    public static FigureArt? Open(string name)
    {
        var colon = name.IndexOf(':');
        if (!SkeletonData.Exists(name[..colon]) || SkeletonData.Get(name[..colon]) is not { } data) return null;
        var outfit = new Skin("outfit");
        foreach (var part in name[(colon + 1)..].Split('+'))
        {
            if (data.FindSkin(part) is not { } skin) return null;
            outfit.Add(skin);
        }
        return new FigureArt(data, outfit);
    }

    public override string Describe(string name) =>
        string.Concat(parts.Select(static part => $"{part.Place.ScaleX} {part.Place.TransX} {part.Place.TransY} {part.Sprite.Art!.Describe(part.Sprite.Name)}"));

    public override void Draw(string name, SKCanvas canvas)
    {
        foreach (var (sprite, place) in parts)
        {
            canvas.Save();
            canvas.Translate(-Origin.X, -Origin.Y);
            canvas.Concat(place);
            sprite.Art!.Draw(sprite.Name, canvas);
            canvas.Restore();
            IsBroken |= sprite.Art.IsBroken;
        }
    }
}
