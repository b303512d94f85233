/*
 * Lines up a group's children in one row or one column, with the same code for both axes through
 * Along. Measure works out the size the group wants, and Apply places the children in the size it
 * has. Both take child sizes from SizeOf, so they agree on what each child asks for. LayoutRunner
 * repeats Apply while a layout reports a change, up to its pass limit.
 */
namespace Tolvix.Engine;

/// <summary>Children side by side, from left to right.</summary>
public sealed class HorizontalLayout() : LinearLayout(false);

/// <summary>Children below each other, from top to bottom.</summary>
public sealed class VerticalLayout() : LinearLayout(true);

public abstract class LinearLayout : LayoutGroup
{
    readonly bool isVertical;

    private protected LinearLayout(bool isVertical) => this.isVertical = isVertical;

    public float Spacing { get; set; }

    public ChildSize ChildWidth { get; set; }

    public ChildSize ChildHeight { get; set; }

    ChildSize AlongMode => isVertical ? ChildHeight : ChildWidth;

    internal override Vector2 Measure(float widthLimit)
    {
        var (along, across, count) = (0f, 0f, 0);
        var limit = widthLimit - PaddingSize.X;
        foreach (var child in Host.Children)
        {
            if (!Counts(child)) continue;
            var size = SizeOf(child, limit);
            along += Along(size);
            across = MathF.Max(across, Along(new Vector2(size.Y, size.X)));
            count++;
            // In a row, each child is offered only the width that those before it left; in a
            // column the limit stays whole.
            if (!isVertical) limit -= size.X + Spacing;
        }
        along += Spacing * Math.Max(0, count - 1);
        return (isVertical ? new Vector2(across, along) : new Vector2(along, across)) + PaddingSize;
    }

    internal override bool Apply()
    {
        var room = Rect.Size - PaddingSize;
        var (used, grow, count) = (0f, 0f, 0);
        var limit = room.X;
        foreach (var child in Host.Children)
        {
            if (!Counts(child)) continue;
            count++;
            grow += child.Get<LayoutItem>()?.Grow ?? 0;
            var size = SizeOf(child, limit);
            used += Along(size);
            if (!isVertical) limit -= size.X + Spacing;
        }
        if (count == 0) return false;

        var gaps = Spacing * (count - 1);
        var isEqual = AlongMode == ChildSize.Fill && grow == 0;
        var rest = Along(room) - used - gaps;
        var equal = MathF.Max(0, (Along(room) - gaps) / count);
        // Too little room makes rest negative: nothing grows then, the children keep their
        // lengths, and the alignment decides at which end they run over.
        var isFull = isEqual || (grow > 0 && rest > 0);
        var share = Alignment.ToShare();
        var hasChanged = false;
        // Runs from the left, or from the top down.
        var at = isFull ? 0 : isVertical ? rest * (1 - share.Y) : rest * share.X;
        // The second walk must start from the same limit as the first, or its sizes would not add
        // up to used.
        limit = room.X;
        foreach (var child in Host.Children)
        {
            if (!Counts(child)) continue;
            var size = SizeOf(child, limit);
            if (!isVertical) limit -= size.X + Spacing;
            var length = isEqual ? equal : Along(size);
            // With room 300, spacing 10 and two children of 50, rest is 190; Grow values of 1 and
            // 3 make the lengths 97.5 and 192.5.
            if (grow > 0 && rest > 0) length += rest * (child.Get<LayoutItem>()?.Grow ?? 0) / grow;
            if (isVertical)
            {
                size = new Vector2(ChildWidth == ChildSize.Fill ? room.X : size.X, length);
                // Here at counts down from the top while y grows upward, so the lower edge is what
                // remains below: room 100, at 0 and length 30 give 70, plus the padding.
                hasChanged |= Place(child, new Vector2(Padding.X + (room.X - size.X) * share.X, Padding.Y + room.Y - at - length), size);
            }
            else
            {
                size = new Vector2(length, ChildHeight == ChildSize.Fill ? room.Y : size.Y);
                hasChanged |= Place(child, new Vector2(Padding.X + at, Padding.Y + (room.Y - size.Y) * share.Y), size);
            }
            at += length + Spacing;
        }
        return hasChanged;
    }

    float Along(Vector2 size) => isVertical ? size.Y : size.X;

    Vector2 SizeOf(SceneObject child, float widthLimit)
    {
        if (ChildWidth == ChildSize.Own && ChildHeight == ChildSize.Own) return child.Rect.Size;
        var own = child.Rect.Size;
        // A child that keeps its own width is measured against that width, not against the room on
        // offer.
        var wanted = Layout.PreferredSize(child, ChildWidth == ChildSize.Own ? own.X : widthLimit);
        if (OnlyGrows(child)) wanted = isVertical ? wanted with { Y = 0 } : wanted with { X = 0 };
        return new Vector2(ChildWidth == ChildSize.Own ? own.X : wanted.X, ChildHeight == ChildSize.Own ? own.Y : wanted.Y);
    }

    /// <summary>Its size is only what it was given before. Asking for that again, it would never give room back.</summary>
    bool OnlyGrows(SceneObject child) =>
        child.Get<LayoutItem>() is { Grow: > 0 } item && (isVertical ? item.Height : item.Width) == 0
        && child.Get<LayoutGroup>() is not { Enabled: true } && child.Get<IPreferredSize>() == null;
}
