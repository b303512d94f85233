/*
 * Turns the placement attributes of one template element into values for a RectTransform. Read
 * goes over the attributes twice: the first pass takes anchor and margin, the second gives each
 * attribute to SetOther, which ignores names it has no case for. Between the two it settles which
 * directions are filled, and margins are worked in last because they depend on the final pivot.
 * UseSize can then put in a natural size, and Apply copies the result to the rectangle.
 */
namespace Tolvix.Engine;

/// <summary>
/// Where an element's object lies, from the attributes that every element may have. An anchor is made of words (top,
/// bottom, left, right, center, stretch), or four numbers. "stretch" fills the parent; next to a side it fills the other
/// direction: "top-stretch" runs along the upper edge. On a filled direction size is 0 unless said, and margin
/// (one number, two, or left, bottom, right, top) keeps away from the edges.
/// </summary>
sealed class TemplatePlacement
{
    public static readonly HashSet<string> Names =
        ["name", "active", "anchor", "x", "y", "size", "width", "height", "margin", "pivot", "scale", "rotation"];

    Vector2 anchorMin = new(0.5f);
    Vector2 anchorMax = new(0.5f);
    Vector2 pivot = new(0.5f);
    Vector2 position;
    Vector2 size = new(100);
    Vector2 scale = Vector2.One;
    Vector3 rotation;

    /// <summary>The size was said, so a picture's own does not count.</summary>
    public bool HasSize { get; private set; }

    /// <summary>
    /// A value that cannot be read is reported at its attribute's place and leaves the default
    /// standing, while the other attributes still count.
    /// </summary>
    public static TemplatePlacement Read(TemplateElement element, Action<TemplatePlace, string> report)
    {
        var placement = new TemplatePlacement();
        var margin = Vector4.Zero;
        foreach (var attribute in element.Attributes)
        {
            try
            {
                if (attribute.Name == "anchor") placement.SetAnchor(attribute.Value);
                if (attribute.Name == "margin") margin = TemplateValues.Margin(attribute.Value);
            }
            catch (FormatException exception)
            {
                report(attribute.Place, $"{attribute.Name}: {exception.Message}");
            }
        }
        // A direction is filled when its two anchors differ: "stretch" fills both, "top-stretch"
        // only X. This must be known before the second pass, or clearing the size would wipe out a
        // width or height that was given.
        var (fillsX, fillsY) = (placement.anchorMin.X != placement.anchorMax.X, placement.anchorMin.Y != placement.anchorMax.Y);
        if (fillsX) placement.size.X = 0;
        if (fillsY) placement.size.Y = 0;
        // With only one direction filled the other still needs a size, so this stays false until
        // size, width or height is read.
        placement.HasSize = fillsX && fillsY;
        foreach (var attribute in element.Attributes)
        {
            try
            {
                placement.SetOther(attribute.Name, attribute.Value);
            }
            catch (FormatException exception)
            {
                report(attribute.Place, $"{attribute.Name}: {exception.Message}");
            }
        }
        // Size on a filled direction is relative to the parent, so both margins come off it, and
        // the pivot decides how far the position moves. With left 30, right 10 and pivot 0.5, the
        // size is -40 and the position 30 - 40 * 0.5 = 10. On a direction that is not filled the
        // margin has no effect.
        if (fillsX)
        {
            placement.size.X -= margin.X + margin.Z;
            placement.position.X += margin.X - (margin.X + margin.Z) * placement.pivot.X;
        }
        if (fillsY)
        {
            placement.size.Y -= margin.Y + margin.W;
            placement.position.Y += margin.Y - (margin.Y + margin.W) * placement.pivot.Y;
        }
        return placement;
    }

    /// <summary>
    /// Replaces the size on directions that are not filled, even one that was given; HasSize is not
    /// looked at here, so the caller has to ask it first.
    /// </summary>
    public void UseSize(Vector2 own)
    {
        if (anchorMin.X == anchorMax.X) size.X = own.X;
        if (anchorMin.Y == anchorMax.Y) size.Y = own.Y;
    }

    public void Apply(RectTransform rect)
    {
        rect.AnchorMin = anchorMin;
        rect.AnchorMax = anchorMax;
        rect.Pivot = pivot;
        rect.AnchoredPosition = position;
        rect.SizeDelta = size;
        rect.Scale = scale;
        rect.Rotation = rotation;
    }

    void SetOther(string name, string value)
    {
        switch (name)
        {
            case "x": position.X = TemplateValues.Number(value); break;
            case "y": position.Y = TemplateValues.Number(value); break;
            // Attributes act in the order they are written, so a width after size="40" changes
            // only X of the 40 by 40.
            case "size": size = TemplateValues.Pair(value); HasSize = true; break;
            case "width": size.X = TemplateValues.Number(value); HasSize = true; break;
            case "height": size.Y = TemplateValues.Number(value); HasSize = true; break;
            // A pivot may be words as well as numbers: "top-left" gives (0, 1), and one number
            // counts for both axes.
            case "pivot": pivot = value.Any(char.IsLetter) ? Corner(value) : TemplateValues.Pair(value); break;
            case "scale": scale = TemplateValues.Pair(value); break;
            case "rotation":
                // One number turns about Z only; three are X, Y and Z.
                var angles = TemplateValues.Numbers(value, 1, 3);
                rotation = angles.Length == 3 ? new Vector3(angles[0], angles[1], angles[2]) : new Vector3(0, 0, angles[0]);
                break;
        }
    }

    void SetAnchor(string value)
    {
        if (!value.Any(char.IsLetter))
        {
            // Two numbers are a single point for both anchors; four are the lower left anchor,
            // then the upper right.
            var numbers = TemplateValues.Numbers(value, 2, 4);
            anchorMin = new Vector2(numbers[0], numbers[1]);
            anchorMax = numbers.Length == 4 ? new Vector2(numbers[2], numbers[3]) : anchorMin;
            return;
        }
        var words = value.Split('-', ' ');
        // Corner throws on an unknown word before either anchor is assigned, so a misspelt anchor
        // stays in the centre.
        anchorMin = anchorMax = Corner(value);
        if (!words.Contains("stretch")) return;
        // "center" counts as a side for Y only, so "center-stretch" runs across at half height,
        // while "left-stretch" runs up the left edge. "top-left-stretch" has a side in both
        // directions and fills neither.
        var hasSideX = words.Contains("left") || words.Contains("right");
        var hasSideY = words.Contains("top") || words.Contains("bottom") || words.Contains("center");
        if (!hasSideX) (anchorMin.X, anchorMax.X) = (0, 1);
        if (!hasSideY) (anchorMin.Y, anchorMax.Y) = (0, 1);
    }

    static Vector2 Corner(string value)
    {
        var corner = new Vector2(0.5f);
        foreach (var word in value.Split('-', ' '))
        {
            switch (word)
            {
                case "left": corner.X = 0; break;
                case "right": corner.X = 1; break;
                case "bottom": corner.Y = 0; break;
                case "top": corner.Y = 1; break;
                case "center" or "stretch": break;
                default: throw new FormatException($"{word} is no side; there are left, right, top, bottom, center and stretch");
            }
        }
        return corner;
    }
}
