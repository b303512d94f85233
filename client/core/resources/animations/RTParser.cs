using System.Globalization;
using Microsoft.Xna.Framework.Graphics;

namespace Tolvix.Core;

/// <summary>An animation that came packed: its pictures by the name of the drawing they stand for, and its skeleton.</summary>
public sealed class RTParser : Component
{
    public IReadOnlyDictionary<string, Sprite> rtAtlas { get; set; } = new Dictionary<string, Sprite>();

    /// <summary>Null for a pack of pictures alone.</summary>
    public SkeletonData? rtData { get; set; }

    /// <param name="atlas">A picture a line: drawing, texture, x, y, width, height, and where it lies on the frame (x, y).</param>
    public void Create(string name, string? json, string atlas, IReadOnlyDictionary<string, Texture2D> textures)
    {
        rtAtlas = atlas.Split('\n', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries)
            .Select(line => ReadPicture(line, textures)).ToDictionary(static sprite => sprite.Name);
        if (json == null) return;
        rtData = SkeletonData.Parse(name, json, problem => Log.Error($"{name}{problem}")) ?? throw new FormatException($"{name} has no skeleton");
        foreach (var skin in rtData.Skins)
            foreach (var ((slot, attachment), shown) in skin.Attachments.ToArray())
                if (shown != null && rtAtlas.TryGetValue(shown.SpriteName, out var sprite)) skin.Set(slot, attachment, new Attachment(attachment, sprite));
    }

    static Sprite ReadPicture(string line, IReadOnlyDictionary<string, Texture2D> textures)
    {
        var fields = line.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        var numbers = Array.ConvertAll(fields[2..], static field => int.Parse(field, CultureInfo.InvariantCulture));
        return new Sprite(fields[0], textures[fields[1]], new Rectangle(numbers[0], numbers[1], numbers[2], numbers[3]), new Vector2(numbers[4], numbers[5]));
    }
}
