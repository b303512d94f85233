using System.Numerics;
using System.Runtime.CompilerServices;
using Microsoft.Xna.Framework.Graphics;
using Vector2 = Microsoft.Xna.Framework.Vector2;
using Vector3 = Microsoft.Xna.Framework.Vector3;

namespace Tolvix.Engine;

/// <summary>
/// Collects what a frame shows, in few calls to the graphics card: everything that follows one another with the same
/// texture and clip rectangle is one call. Sprites and letters share textures.
/// </summary>
public sealed class DrawBatch
{
    const int QuadsPerCall = 16384;

    /// <summary>Parts of a pixel that can't be seen.</summary>
    const float Nearly = 0.01f;

    static readonly short[] indices = MakeIndices();

    readonly GraphicsDevice device;
    readonly SpriteEffect effect;
    readonly List<Call> calls = [];
    readonly RasterizerState withClip = new() { CullMode = CullMode.None, ScissorTestEnable = true };
    VertexPositionColorTexture[] vertices = new VertexPositionColorTexture[4096];
    int used;
    Rectangle screen;
    Matrix3x2 view;

    internal DrawBatch(GraphicsDevice device, GlyphCache glyphs)
    {
        this.device = device;
        Glyphs = glyphs;
        effect = new SpriteEffect(device);
    }

    /// <summary>How many pixels a canvas unit has.</summary>
    public float PixelsPerUnit { get; private set; }

    /// <summary>Calls to the graphics card in the last frame.</summary>
    public int CallCount { get; private set; }

    internal GlyphCache Glyphs { get; set; }

    /// <summary>What the groups above leave of a graphic's own opacity.</summary>
    internal float Opacity { get; set; } = 1;

    /// <summary>What the groups above leave of a graphic's light.</summary>
    internal float Brightness { get; set; } = 1;

    /// <summary>The part of the screen that may be drawn on, in pixels from the upper left corner.</summary>
    internal Rectangle Clip { get; set; }

    /// <summary>Whether the sprite can be drawn; otherwise it begins to load.</summary>
    internal bool IsReady(Sprite sprite, in Matrix3x2 matrix) => ScaleOf(ToScreen(matrix)) is var scale && (scale <= 0 || sprite.Find(scale, PixelsPerUnit) != null);

    /// <summary>A sprite over the rectangle that begins at <paramref name="min"/> in the space of <paramref name="matrix"/>.</summary>
    public void Draw(Sprite sprite, in Matrix3x2 matrix, Vector2 min, Vector2 size, Color color) =>
        Draw(sprite, matrix, min, size, color, Vector2.Zero, Vector2.One);

    /// <summary>The same, but only the part between two corners that are given as shares of the rectangle.</summary>
    /// <param name="isStill">Moves the edges onto whole pixels, which makes them sharp but would make slow movements jerk.</param>
    public void Draw(Sprite sprite, in Matrix3x2 matrix, Vector2 min, Vector2 size, Color color, Vector2 cutMin, Vector2 cutMax, bool isStill = false)
    {
        var tint = Tint(color);
        if (tint.A == 0 || size.X <= 0 || size.Y <= 0) return;
        var toScreen = ToScreen(matrix);
        if (Find(sprite, ScaleOf(toScreen), PixelsPerUnit, size) is not { Region.Texture: not null } texture) return;
        if (isStill && toScreen is { M12: 0, M21: 0, M11: > 0, M22: < 0 })
        {
            var corner = Transform(toScreen, min.X, min.Y);
            var pixel = new Vector2(MathF.Round(corner.X), MathF.Round(corner.Y));
            toScreen.M31 += pixel.X - corner.X;
            toScreen.M32 += pixel.Y - corner.Y;
            if (sprite.IsNinePart || texture.Scale == 0)
                size = new Vector2((MathF.Round(corner.X + size.X * toScreen.M11) - pixel.X) / toScreen.M11, (MathF.Round(corner.Y + size.Y * toScreen.M22) - pixel.Y) / toScreen.M22);
        }
        if (sprite.IsOpaque && tint.A == 255 && Clip == screen && CoversScreen(toScreen, min, size)) Forget();
        Span<float> xs = stackalloc float[4], ys = stackalloc float[4], us = stackalloc float[4], vs = stackalloc float[4];
        var region = texture.Region;
        var border = sprite.Border;
        // Where there is no room for the borders they shrink together, so that round corners stay round.
        var shrink = MathF.Min(1, MathF.Min(size.X / MathF.Max(border.X + border.Z, 1e-3f), size.Y / MathF.Max(border.Y + border.W, 1e-3f)));
        var columns = Part(texture.Min.X, texture.Max.X, border.X, border.Z, sprite.Size.X, size.X, shrink, cutMin.X, cutMax.X, xs, us);
        var rows = Part(texture.Min.Y, texture.Max.Y, border.Y, border.W, sprite.Size.Y, size.Y, shrink, cutMin.Y, cutMax.Y, ys, vs);
        Vector2 uvMin = region.UvMin, uvSize = region.UvMax - uvMin;
        for (var i = 0; i < columns; i++) us[i] = uvMin.X + us[i] * uvSize.X;
        for (var i = 0; i < rows; i++) vs[i] = uvMin.Y + (1 - vs[i]) * uvSize.Y;
        // The stretched parts begin and end in the middle of a pixel, or the colour of the borders would spread into them.
        Vector2 half = new(0.5f / region.Texture.Width, 0.5f / region.Texture.Height);
        for (var row = 0; row + 1 < rows; row++)
            for (var column = 0; column + 1 < columns; column++)
            {
                var inset = new Vector2(columns == 4 && column == 1 ? half.X : 0, rows == 4 && row == 1 ? -half.Y : 0);
                float left = min.X + xs[column], right = min.X + xs[column + 1], bottom = min.Y + ys[row], top = min.Y + ys[row + 1];
                if (left >= right || bottom >= top) continue;
                Quad(region.Texture,
                    Transform(toScreen, left, bottom), Transform(toScreen, left, top), Transform(toScreen, right, top), Transform(toScreen, right, bottom),
                    new Vector2(us[column], vs[row]) + inset, new Vector2(us[column + 1], vs[row + 1]) - inset, tint);
            }
    }

    /// <summary>What there is to draw the sprite in that size, in canvas units.</summary>
    internal static SpriteTexture? Find(Sprite sprite, float scale, float pixelsPerUnit, Vector2 size)
    {
        var stretch = sprite.IsNinePart ? Vector2.One : size / sprite.Size;
        var longest = MathF.Max(stretch.X, stretch.Y);
        return sprite.Find(scale * longest, pixelsPerUnit * longest);
    }

    /// <summary>A sprite between four free corners in the world: bottom left, top left, top right, bottom right.</summary>
    public void Draw(Sprite sprite, ReadOnlySpan<Vector2> corners, Color color)
    {
        var tint = Tint(color);
        if (tint.A == 0) return;
        Span<Vector2> at = stackalloc Vector2[4];
        for (var i = 0; i < 4; i++) at[i] = Transform(view, corners[i].X, corners[i].Y);
        var scale = MathF.Max(MathF.Max(Vector2.Distance(at[0], at[3]), Vector2.Distance(at[1], at[2])) / sprite.Size.X, Vector2.Distance(at[0], at[1]) / sprite.Size.Y);
        if (sprite.Find(scale, PixelsPerUnit) is not { Region.Texture: not null } texture) return;
        Vector2 uvMin = texture.Region.UvMin, uvSize = texture.Region.UvMax - uvMin;
        Vector2 from = texture.Min / sprite.Size, span = (texture.Max - texture.Min) / sprite.Size;
        // Unless opposite sides are parallel, two triangles alone would bend the picture along their common edge.
        var steps = Vector2.DistanceSquared(at[0] + at[2], at[1] + at[3]) < 1 ? 1 : 12;
        for (var row = 0; row < steps; row++)
            for (var column = 0; column < steps; column++)
            {
                Vector2 low = new Vector2(column, row) / steps, high = new Vector2(column + 1, row + 1) / steps;
                Quad(texture.Region.Texture,
                    Between(at, from + span * low), Between(at, from + span * new Vector2(low.X, high.Y)),
                    Between(at, from + span * high), Between(at, from + span * new Vector2(high.X, low.Y)),
                    uvMin + uvSize * new Vector2(low.X, 1 - low.Y), uvMin + uvSize * new Vector2(high.X, 1 - high.Y), tint);
            }
    }

    /// <summary>The part of a sprite that a clock's hand has passed since twelve.</summary>
    internal void DrawSector(Sprite sprite, in Matrix3x2 matrix, Vector2 min, Vector2 size, Color color, float amount, bool clockwise)
    {
        var tint = Tint(color);
        if (tint.A == 0 || amount <= 0 || size.X <= 0 || size.Y <= 0) return;
        var toScreen = ToScreen(matrix);
        var stretch = MathF.Max(size.X / sprite.Size.X, size.Y / sprite.Size.Y);
        if (sprite.Find(ScaleOf(toScreen) * stretch, PixelsPerUnit * stretch) is not { Region.Texture: not null } texture) return;
        Vector2 uvMin = texture.Region.UvMin, uvSize = texture.Region.UvMax - uvMin;
        var middle = new Vector2(0.5f);
        // Pieces end at the corners, so that each is a triangle.
        for (var from = 0f; from < amount;)
        {
            var to = MathF.Min(amount, (MathF.Floor(from * 8 + 0.001f) + 1) / 8);
            Vector2 a = OnEdge(from, clockwise), b = OnEdge(to, clockwise);
            Quad(texture.Region.Texture, Place(middle), Place(a), Place(b), Place(middle), Uv(middle), Uv(a), Uv(b), Uv(middle), tint);
            from = to;
        }

        Vector2 Place(Vector2 share)
        {
            var at = min + (texture.Min + share * (texture.Max - texture.Min)) / sprite.Size * size;
            return Transform(toScreen, at.X, at.Y);
        }

        Vector2 Uv(Vector2 share) => uvMin + uvSize * new Vector2(share.X, 1 - share.Y);
    }

    /// <summary>Where a ray from the middle of a unit square leaves it.</summary>
    static Vector2 OnEdge(float turn, bool clockwise)
    {
        var (sin, cos) = MathF.SinCos(turn * MathF.Tau);
        var reach = 0.5f / MathF.Max(MathF.Abs(sin), MathF.Abs(cos));
        return new Vector2(0.5f + (clockwise ? sin : -sin) * reach, 0.5f + cos * reach);
    }

    /// <param name="toScreen">From the world to pixels, y downward.</param>
    internal void Begin(int width, int height, in Matrix3x2 toScreen)
    {
        screen = Clip = new Rectangle(0, 0, width, height);
        view = toScreen;
        PixelsPerUnit = ScaleOf(view);
        Opacity = Brightness = 1;
        used = 0;
        calls.Clear();
    }

    internal void End()
    {
        device.BlendState = BlendState.AlphaBlend;
        device.DepthStencilState = DepthStencilState.None;
        device.RasterizerState = withClip;
        CallCount = 0;
        var now = Environment.TickCount64;
        for (var i = 0; i < calls.Count; i++)
        {
            var call = calls[i];
            device.ScissorRectangle = call.Clip;
            device.SamplerStates[0] = IsPixelOnPixel(call) ? SamplerState.PointClamp : SamplerState.LinearClamp;
            effect.CurrentTechnique.Passes[0].Apply();
            device.Textures[0] = call.Texture;
            Atlas.See(call.Texture, now);
            for (var first = 0; first < call.Count; first += QuadsPerCall)
            {
                var count = Math.Min(call.Count - first, QuadsPerCall);
                device.DrawUserIndexedPrimitives(PrimitiveType.TriangleList, vertices, (call.First + first) * 4, count * 4, indices, 0, count * 2);
                CallCount++;
            }
        }
        device.ScissorRectangle = screen;
    }

    /// <summary>Whether a large picture is shown just as it is. Smoothing would change nothing and take most of the time.</summary>
    bool IsPixelOnPixel(in Call call)
    {
        const int few = 4;
        if (call.Count > few) return false;
        for (var quad = call.First; quad < call.First + call.Count; quad++)
        {
            var corners = vertices.AsSpan(quad * 4, 4);
            ref readonly var low = ref corners[1];
            ref readonly var high = ref corners[3];
            var pixels = (high.TextureCoordinate - low.TextureCoordinate) * new Vector2(call.Texture.Width, call.Texture.Height);
            if (corners[0].Position.X != low.Position.X || corners[0].Position.Y != high.Position.Y || corners[2].Position.X != high.Position.X
                || !IsWhole(low.Position.X) || !IsWhole(low.Position.Y)
                || MathF.Abs(high.Position.X - low.Position.X - pixels.X) > Nearly || MathF.Abs(high.Position.Y - low.Position.Y - pixels.Y) > Nearly) return false;
        }
        return true;

        static bool IsWhole(float place) => MathF.Abs(place - MathF.Round(place)) <= Nearly;
    }

    bool CoversScreen(in Matrix3x2 toScreen, Vector2 min, Vector2 size)
    {
        if (toScreen is not { M12: 0, M21: 0 }) return false;
        Vector2 a = Transform(toScreen, min.X, min.Y), b = Transform(toScreen, min.X + size.X, min.Y + size.Y);
        return MathF.Min(a.X, b.X) <= Nearly && MathF.Min(a.Y, b.Y) <= Nearly && MathF.Max(a.X, b.X) >= screen.Width - Nearly && MathF.Max(a.Y, b.Y) >= screen.Height - Nearly;
    }

    /// <summary>Takes back all that was drawn so far, because nobody would see it.</summary>
    void Forget()
    {
        // It may come to light in any frame.
        foreach (var call in calls) Atlas.See(call.Texture, Environment.TickCount64);
        calls.Clear();
        used = 0;
    }

    /// <summary>All that the last frame showed.</summary>
    internal IEnumerable<(Texture2D Texture, VertexPositionColorTexture[] Corners)> GetQuads() =>
        from call in calls
        from quad in Enumerable.Range(call.First, call.Count)
        select (call.Texture, vertices[(quad * 4)..(quad * 4 + 4)]);

    internal Matrix3x2 ToScreen(in Matrix3x2 matrix) => matrix * view;

    internal static float ScaleOf(in Matrix3x2 toScreen) => MathF.Sqrt(MathF.Max(
        toScreen.M11 * toScreen.M11 + toScreen.M12 * toScreen.M12,
        toScreen.M21 * toScreen.M21 + toScreen.M22 * toScreen.M22));

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    internal static Vector2 Transform(in Matrix3x2 matrix, float x, float y) =>
        new(x * matrix.M11 + y * matrix.M21 + matrix.M31, x * matrix.M12 + y * matrix.M22 + matrix.M32);

    /// <summary>Premultiplied, with the opacity of the groups above.</summary>
    internal Color Tint(Color color)
    {
        var alpha = color.A * Opacity / 255;
        var light = alpha * Brightness;
        return new Color((int)(color.R * light + 0.5f), (int)(color.G * light + 0.5f), (int)(color.B * light + 0.5f), (int)(255 * alpha + 0.5f));
    }

    /// <summary>Corners on the screen: bottom left, top left, top right, bottom right. The uv values belong to the first and the third.</summary>
    internal void Quad(Texture2D texture, Vector2 a, Vector2 b, Vector2 c, Vector2 d, Vector2 uvA, Vector2 uvC, Color tint) =>
        Quad(texture, a, b, c, d, uvA, new Vector2(uvA.X, uvC.Y), uvC, new Vector2(uvC.X, uvA.Y), tint);

    internal void Quad(Texture2D texture, Vector2 a, Vector2 b, Vector2 c, Vector2 d, Vector2 uvA, Vector2 uvB, Vector2 uvC, Vector2 uvD, Color tint)
    {
        if (MathF.Max(MathF.Max(a.X, b.X), MathF.Max(c.X, d.X)) <= Clip.Left || MathF.Min(MathF.Min(a.X, b.X), MathF.Min(c.X, d.X)) >= Clip.Right
            || MathF.Max(MathF.Max(a.Y, b.Y), MathF.Max(c.Y, d.Y)) <= Clip.Top || MathF.Min(MathF.Min(a.Y, b.Y), MathF.Min(c.Y, d.Y)) >= Clip.Bottom) return;
        if (calls.Count == 0 || calls[^1].Texture != texture || calls[^1].Clip != Clip) calls.Add(new Call(texture, Clip, used / 4));
        calls[^1] = calls[^1] with { Count = calls[^1].Count + 1 };
        if (used + 4 > vertices.Length) Array.Resize(ref vertices, vertices.Length * 2);
        var at = vertices.AsSpan(used, 4);
        at[0] = new VertexPositionColorTexture(new Vector3(a.X, a.Y, 0), tint, uvA);
        at[1] = new VertexPositionColorTexture(new Vector3(b.X, b.Y, 0), tint, uvB);
        at[2] = new VertexPositionColorTexture(new Vector3(c.X, c.Y, 0), tint, uvC);
        at[3] = new VertexPositionColorTexture(new Vector3(d.X, d.Y, 0), tint, uvD);
        used += 4;
    }

    /// <summary>
    /// Where the parts of a sprite begin and end along one axis, and which shares of its texture belong there.
    /// </summary>
    static int Part(float min, float max, float low, float high, float own, float size, float shrink, float cutMin, float cutMax, Span<float> places, Span<float> shares)
    {
        var isPlain = low == 0 && high == 0;
        var count = isPlain ? 2 : 4;
        (float, float, float, float) stops = (min, Math.Clamp(low, min, max), Math.Clamp(own - high, min, max), max);
        for (var i = 0; i < count; i++)
        {
            var at = i switch { 0 => stops.Item1, 1 when !isPlain => stops.Item2, 2 => stops.Item3, _ => stops.Item4 };
            shares[i] = (at - min) / (max - min);
            if (isPlain) places[i] = at * size / own;
            else if (at <= low) places[i] = at * shrink;
            else if (at >= own - high) places[i] = size - (own - at) * shrink;
            else places[i] = low * shrink + (at - low) * (size - (low + high) * shrink) / (own - low - high);
        }
        if (cutMin > 0 || cutMax < 1) Cut(places, shares, count, cutMin * size, cutMax * size);
        return count;
    }

    static void Cut(Span<float> places, Span<float> shares, int count, float from, float to)
    {
        Span<float> oldPlaces = stackalloc float[4], oldShares = stackalloc float[4];
        places.CopyTo(oldPlaces);
        shares.CopyTo(oldShares);
        for (var i = 0; i < count; i++)
        {
            places[i] = Math.Clamp(oldPlaces[i], from, to);
            if (places[i] == oldPlaces[i]) continue;
            // The share at the cut, on the piece that it goes through.
            for (var piece = 0; piece + 1 < count; piece++)
            {
                var length = oldPlaces[piece + 1] - oldPlaces[piece];
                if (places[i] >= oldPlaces[piece] && places[i] <= oldPlaces[piece + 1] && length > 0)
                    shares[i] = MathHelper.Lerp(oldShares[piece], oldShares[piece + 1], (places[i] - oldPlaces[piece]) / length);
            }
        }
    }

    static Vector2 Between(ReadOnlySpan<Vector2> corners, Vector2 at) =>
        Vector2.Lerp(Vector2.Lerp(corners[0], corners[3], at.X), Vector2.Lerp(corners[1], corners[2], at.X), at.Y);

    static short[] MakeIndices()
    {
        var made = new short[QuadsPerCall * 6];
        for (var quad = 0; quad < QuadsPerCall; quad++)
            for (var i = 0; i < 6; i++)
                made[quad * 6 + i] = (short)(quad * 4 + "012023"[i] - '0');
        return made;
    }

    readonly record struct Call(Texture2D Texture, Rectangle Clip, int First)
    {
        public int Count { get; init; }
    }
}
