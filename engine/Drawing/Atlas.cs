using Microsoft.Xna.Framework.Graphics;

namespace Tolvix.Engine;

/// <summary>A part of a texture.</summary>
public readonly record struct TextureRegion(Texture2D Texture, int X, int Y, int Width, int Height)
{
    public Vector2 UvMin => new(X / (float)Texture.Width, Y / (float)Texture.Height);

    public Vector2 UvMax => new((X + Width) / (float)Texture.Width, (Y + Height) / (float)Texture.Height);
}

/// <summary>
/// Packs sprites and letters side by side into few large textures, so that what is drawn one after the other mostly
/// comes from one texture. Regions are given out in rows and never taken back one by one, but a texture that nobody
/// has seen for a while can go as a whole. When what is seen lies scattered over too many, it moves together in new ones.
/// </summary>
sealed class Atlas(GraphicsDevice device) : IDisposable
{
    const int PageSize = 2048;

    /// <summary>Larger pictures are let go one by one.</summary>
    const int LargestShared = 512;
    const int Gap = 1;
    const int LongUnseen = 3000;
    const long Scattered = 24 << 20;

    readonly List<Page> pages = [];

    /// <summary>On their way to the graphics card, which takes only arrays.</summary>
    readonly byte[] rows = new byte[LargestShared * LargestShared * 4];

    /// <summary>What was needed when all lay together.</summary>
    long compact;

    /// <summary>What nobody needed any more since then.</summary>
    long gone;
    bool isMoving;

    /// <summary>Of the graphics card's memory.</summary>
    public long Bytes { get; private set; }

    /// <summary>Pixels are premultiplied, four bytes each, row by row. What is large gets a texture of its own.</summary>
    public TextureRegion Add(ReadOnlySpan<byte> pixels, int width, int height)
    {
        if (width > LargestShared || height > LargestShared)
        {
            var single = new Texture2D(device, width, height);
            Fill(new TextureRegion(single, 0, 0, width, height), pixels);
            pages.Add(new Page(single) { IsShared = false, SeenAt = Environment.TickCount64 });
            Bytes += width * height * 4;
            return new TextureRegion(single, 0, 0, width, height);
        }
        var place = Place(width, height);
        See(place.Texture, Environment.TickCount64);
        Fill(place, pixels);
        return place;
    }

    /// <summary>To be told of every texture that is drawn from.</summary>
    /// <param name="now">By the machine's clock, in milliseconds.</param>
    public static void See(Texture2D texture, long now)
    {
        if (texture.Tag is Page page) page.SeenAt = now;
    }

    /// <summary>Whether the texture will stay; otherwise what it shows is to be loaded again, and can be drawn from it until then.</summary>
    public static bool Keeps(Texture2D? texture) => texture is not ({ IsDisposed: true } or { Tag: Page { IsLeaving: true } });

    /// <summary>Gives back what was not seen for the longest time, until there is less than <paramref name="most"/>. Says whether anything went or is leaving.</summary>
    public bool LetGo(long most, long now)
    {
        var before = Bytes;
        while (Bytes > most)
        {
            // The first page has the white that every coloured area is made of.
            var oldest = 1;
            for (var i = 2; i < pages.Count; i++)
                if (pages[i].SeenAt < pages[oldest].SeenAt) oldest = i;
            if (oldest >= pages.Count || now - pages[oldest].SeenAt < LongUnseen) break;
            var texture = pages[oldest].Texture;
            var size = texture.Width * texture.Height * 4;
            Bytes -= size;
            if (!pages[oldest].IsLeaving) gone += size;
            texture.Dispose();
            pages.RemoveAt(oldest);
        }
        return MoveTogether(most) || Bytes < before;
    }

    bool MoveTogether(long most)
    {
        if (isMoving && pages.Exists(static page => page.IsLeaving)) return false;
        if (isMoving) (compact, gone) = (Bytes, 0);
        // A busy table that has ended says nothing about the lobby.
        else compact = gone < Scattered ? Math.Min(compact, Bytes) : 0;
        isMoving = Bytes > Math.Max(most, compact) + Scattered;
        if (isMoving)
            foreach (var page in pages.Skip(1)) page.IsLeaving = page.IsShared;
        return isMoving;
    }

    public void Dispose()
    {
        foreach (var page in pages) page.Texture.Dispose();
        pages.Clear();
    }

    void Fill(TextureRegion region, ReadOnlySpan<byte> pixels)
    {
        var atOnce = rows.Length / (region.Width * 4);
        for (var y = 0; y < region.Height; y += atOnce)
        {
            var part = new Rectangle(region.X, region.Y + y, region.Width, Math.Min(atOnce, region.Height - y));
            var size = part.Width * part.Height * 4;
            pixels.Slice(y * region.Width * 4, size).CopyTo(rows);
            region.Texture.SetData(0, part, rows, 0, size);
        }
    }

    TextureRegion Place(int width, int height)
    {
        foreach (var page in pages)
            if (page.TryPlace(width, height) is { } found) return found;
        var added = new Page(new Texture2D(device, PageSize, PageSize));
        pages.Add(added);
        Bytes += PageSize * PageSize * 4;
        return added.TryPlace(width, height)!.Value;
    }

    sealed class Page
    {
        readonly Texture2D texture;
        readonly List<Row> rows = [];
        int top;

        public Page(Texture2D texture)
        {
            this.texture = texture;
            texture.Tag = this;
        }

        public long SeenAt { get; set; }

        public Texture2D Texture => texture;

        public bool IsShared { get; init; } = true;

        /// <summary>Takes nothing more and goes as soon as nobody shows anything from it.</summary>
        public bool IsLeaving { get; set; }

        public TextureRegion? TryPlace(int width, int height)
        {
            if (!IsShared || IsLeaving) return null;
            Row? best = null;
            foreach (var row in rows)
                if (row.Height >= height && row.Used + width <= texture.Width && (best == null || row.Height < best.Height)) best = row;
            // A row much higher than needed would waste more than a new one costs.
            if ((best == null || best.Height > height * 1.3f + 4) && top + height <= texture.Height)
            {
                best = new Row { Y = top, Height = height };
                rows.Add(best);
                top += height + Gap;
            }
            if (best == null) return null;
            var region = new TextureRegion(texture, best.Used, best.Y, width, height);
            best.Used += width + Gap;
            return region;
        }
    }

    sealed class Row
    {
        public int Y;
        public int Height;
        public int Used;
    }
}
