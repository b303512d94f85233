/*
 * Keeps a handle in step with a scroll area in both directions. Late in each update the area's
 * sizes and position become the handle's anchors, and a press or drag turns the pointer's place
 * back into the area's position. Follow writes only to the area, so the handle itself moves at the
 * next OnLateUpdate.
 */
namespace Tolvix.Engine;

/// <summary>Shows which part of a scroll area can be seen, and moves it. The handle runs inside its parent.</summary>
public sealed class ScrollBar : Component, IPressTarget, IDragTarget
{
    /// <summary>A handle must stay large enough to be caught.</summary>
    const float SmallestShare = 0.08f;

    public ScrollArea? Area { get; set; }

    public SceneObject? Handle { get; set; }

    public bool IsVertical { get; set; } = true;

    protected override void OnLateUpdate()
    {
        if (!Area.Exists() || !Area.Content.Exists() || !Handle.Exists()) return;
        var (view, content) = (Along(Area.Rect.Size), Along(Area.Content.Rect.Size));
        // Content that overhangs the view by half a unit or less counts as fitting, and the handle
        // is hidden.
        Handle.SetActive(content > view + 0.5f);
        if (!Handle.ActiveSelf) return;
        // A view of 200 over content of 1000 gives 0.2; over 10000 it would give 0.02 and is
        // raised to 0.08.
        var length = Math.Clamp(view / content, SmallestShare, 1);
        // The handle travels only the room it leaves free: position 0.5 with length 0.2 starts at
        // 0.4 and ends at 0.6.
        var start = Math.Clamp(Along(Area.Position), 0, 1) * (1 - length);
        var rect = Handle.Rect;
        (rect.AnchorMin, rect.AnchorMax) = IsVertical
            ? (rect.AnchorMin with { Y = start }, rect.AnchorMax with { Y = start + length })
            : (rect.AnchorMin with { X = start }, rect.AnchorMax with { X = start + length });
    }

    public void OnPointerDown(PointerMove pointer) => Follow(pointer);

    public void OnDragBegin(PointerMove pointer) => Follow(pointer);

    public void OnDrag(PointerMove pointer) => Follow(pointer);

    void Follow(PointerMove pointer)
    {
        if (!Area.Exists() || Handle?.Parent is not { } way) return;
        var length = Along(Handle.Rect.AnchorMax - Handle.Rect.AnchorMin);
        // A handle that fills the way has nowhere to go, and the division by 1 - length below
        // would be by zero.
        if (length >= 1) return;
        var at = Along((way.Rect.ToLocal(pointer.Position) - way.Rect.Min) / Vector2.Max(way.Rect.Size, Vector2.One));
        // Inverse of the start in OnLateUpdate, with the handle's middle put under the pointer: at
        // 0.5 and length 0.2, (0.5 - 0.1) / 0.8 = 0.5.
        var share = Math.Clamp((at - length / 2) / (1 - length), 0, 1);
        Area.Position = IsVertical ? Area.Position with { Y = share } : Area.Position with { X = share };
    }

    float Along(Vector2 value) => IsVertical ? value.Y : value.X;
}
