using System.Numerics;
using Vector2 = Microsoft.Xna.Framework.Vector2;
using Vector3 = Microsoft.Xna.Framework.Vector3;

namespace Tolvix.Engine;

/// <summary>
/// Where an object lies on the canvas and how large it is. Lengths are canvas units, y grows upward, and the world's
/// origin is the canvas's bottom left corner. Everything is worked out when read, so values are always current.
/// </summary>
public sealed class RectTransform
{
    readonly SceneObject host;
    Vector2 anchorMin = new(0.5f);
    Vector2 anchorMax = new(0.5f);
    Vector2 pivot = new(0.5f);
    Vector2 anchoredPosition;
    Vector2 sizeDelta = new(100);
    Vector3 rotation;
    Vector2 scale = Vector2.One;

    // A dirty rectangle has only dirty ones below it.
    bool isDirty = true;
    Vector2 size;
    Vector2 localPosition;
    Matrix3x2 matrix;

    internal RectTransform(SceneObject host) => this.host = host;

    /// <summary>The part of the parent that the rectangle hangs on, from (0, 0) bottom left to (1, 1) top right.</summary>
    public Vector2 AnchorMin { get => anchorMin; set => Set(ref anchorMin, value); }

    public Vector2 AnchorMax { get => anchorMax; set => Set(ref anchorMax, value); }

    /// <summary>The point that position, rotation and scale refer to, as a share of the size.</summary>
    public Vector2 Pivot { get => pivot; set => Set(ref pivot, value); }

    /// <summary>The pivot's place, seen from the anchors.</summary>
    public Vector2 AnchoredPosition { get => anchoredPosition; set => Set(ref anchoredPosition, value); }

    /// <summary>How much larger than the space between its anchors the rectangle is; its size when they are one point.</summary>
    public Vector2 SizeDelta { get => sizeDelta; set => Set(ref sizeDelta, value); }

    /// <summary>Degrees about x, y and z, drawn without perspective.</summary>
    public Vector3 Rotation
    {
        get => rotation;
        set
        {
            if (rotation == value) return;
            rotation = value;
            MarkDirty();
        }
    }

    public Vector2 Scale { get => scale; set => Set(ref scale, value); }

    /// <summary>The distances of the corners from their anchors.</summary>
    public Vector2 OffsetMin
    {
        get => anchoredPosition - sizeDelta * pivot;
        set => SetOffsets(value, OffsetMax);
    }

    public Vector2 OffsetMax
    {
        get => anchoredPosition + sizeDelta * (Vector2.One - pivot);
        set => SetOffsets(OffsetMin, value);
    }

    /// <summary>Setting it keeps the anchors.</summary>
    public Vector2 Size
    {
        get
        {
            Refresh();
            return size;
        }
        set => SizeDelta = value - ParentSize * (anchorMax - anchorMin);
    }

    /// <summary>The lower left corner, seen from the pivot.</summary>
    public Vector2 Min => -pivot * Size;

    /// <summary>The pivot's place, seen from the parent's pivot.</summary>
    public Vector2 LocalPosition
    {
        get
        {
            Refresh();
            return localPosition;
        }
        set => AnchoredPosition = value - AnchorPoint;
    }

    /// <summary>The pivot's place in the world.</summary>
    public Vector2 Position
    {
        get
        {
            Refresh();
            return new Vector2(matrix.M31, matrix.M32);
        }
        set
        {
            var local = host.Parent == null ? value : host.Parent.Rect.ToLocal(value);
            LocalPosition = local;
        }
    }

    /// <summary>From the rectangle's own space, with the pivot as its origin, to the world.</summary>
    public Matrix3x2 Matrix
    {
        get
        {
            Refresh();
            return matrix;
        }
    }

    public float WorldRotation => rotation.Z + (host.Parent?.Rect.WorldRotation ?? 0);

    public Vector2 WorldScale => scale * (host.Parent?.Rect.WorldScale ?? Vector2.One);

    Vector2 ParentSize => host.Parent?.Rect.Size ?? World.Current.CanvasSize;

    Vector2 AnchorPoint
    {
        get
        {
            var anchor = anchorMin + (anchorMax - anchorMin) * pivot;
            return host.Parent == null ? anchor * World.Current.CanvasSize : host.Parent.Rect.Min + anchor * host.Parent.Rect.Size;
        }
    }

    public Vector2 ToWorld(Vector2 local)
    {
        var m = Matrix;
        return new Vector2(local.X * m.M11 + local.Y * m.M21 + m.M31, local.X * m.M12 + local.Y * m.M22 + m.M32);
    }

    /// <summary>A rectangle that is squeezed to nothing has no inside; then the result is its pivot.</summary>
    public Vector2 ToLocal(Vector2 world)
    {
        if (!Matrix3x2.Invert(Matrix, out var m) || !float.IsFinite(m.M11)) return Vector2.Zero;
        return new Vector2(world.X * m.M11 + world.Y * m.M21 + m.M31, world.X * m.M12 + world.Y * m.M22 + m.M32);
    }

    public bool Contains(Vector2 world)
    {
        if (Matrix.GetDeterminant() == 0) return false;
        var at = ToLocal(world) - Min;
        return at.X >= 0 && at.Y >= 0 && at.X <= size.X && at.Y <= size.Y;
    }

    /// <summary>Bottom left, top left, top right, bottom right.</summary>
    public void GetWorldCorners(Span<Vector2> corners)
    {
        var min = Min;
        var max = min + size;
        corners[0] = ToWorld(min);
        corners[1] = ToWorld(new Vector2(min.X, max.Y));
        corners[2] = ToWorld(max);
        corners[3] = ToWorld(new Vector2(max.X, min.Y));
    }

    /// <summary>Covers the parent, with the same margin at every side.</summary>
    public void Stretch(float margin = 0)
    {
        AnchorMin = Vector2.Zero;
        AnchorMax = Vector2.One;
        SetOffsets(new Vector2(margin), new Vector2(-margin));
    }

    void SetOffsets(Vector2 min, Vector2 max)
    {
        SizeDelta = max - min;
        AnchoredPosition = min + sizeDelta * pivot;
    }

    internal void MarkDirty()
    {
        if (isDirty) return;
        isDirty = true;
        foreach (var child in host.Children) child.Rect.MarkDirty();
    }

    internal (Vector2 Position, float Rotation, Vector2 Scale, bool IsFlat) RememberWorldPlace()
    {
        var above = host.Parent?.Rect.WorldScale ?? Vector2.One;
        return (Position, WorldRotation, WorldScale, above.X == 0 || above.Y == 0);
    }

    /// <summary>Out of or into a parent squeezed to nothing there is no place to keep; then the local values stay.</summary>
    internal void RestoreWorldPlace((Vector2 Position, float Rotation, Vector2 Scale, bool IsFlat) place)
    {
        var above = host.Parent?.Rect.WorldScale ?? Vector2.One;
        if (place.IsFlat || above.X == 0 || above.Y == 0) return;
        Scale = place.Scale / above;
        Rotation = new Vector3(rotation.X, rotation.Y, place.Rotation - (host.Parent?.Rect.WorldRotation ?? 0));
        Position = place.Position;
    }

    void Set(ref Vector2 field, Vector2 value)
    {
        if (field == value) return;
        field = value;
        MarkDirty();
    }

    void Refresh()
    {
        if (!isDirty) return;
        size = sizeDelta + ParentSize * (anchorMax - anchorMin);
        localPosition = AnchorPoint + anchoredPosition;
        matrix = LinearPart();
        matrix.M31 = localPosition.X;
        matrix.M32 = localPosition.Y;
        if (host.Parent != null) matrix *= host.Parent.Rect.Matrix;
        isDirty = false;
    }

    /// <summary>Turned about z, then x, then y, and seen from the front.</summary>
    Matrix3x2 LinearPart()
    {
        if (rotation == Vector3.Zero) return new Matrix3x2(scale.X, 0, 0, scale.Y, 0, 0);
        var (sx, cx) = MathF.SinCos(MathHelper.ToRadians(rotation.X));
        var (sy, cy) = MathF.SinCos(MathHelper.ToRadians(rotation.Y));
        var (sz, cz) = MathF.SinCos(MathHelper.ToRadians(rotation.Z));
        return new Matrix3x2(
            (cy * cz + sy * sx * sz) * scale.X, cx * sz * scale.X,
            (sy * sx * cz - cy * sz) * scale.Y, cx * cz * scale.Y,
            0, 0);
    }
}
