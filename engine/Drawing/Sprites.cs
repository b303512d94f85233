using System.Collections.Concurrent;
using System.Diagnostics;

namespace Tolvix.Engine;

/// <summary>All sprites of the program by name. Drawings become textures on other threads.</summary>
public static class Sprites
{
    static readonly Dictionary<string, SvgArt> drawings = [];
    static readonly HashSet<string> packed = [];
    static readonly Dictionary<string, Sprite> sprites = new() { ["white"] = new Sprite("white", new Vector2(4)) };
    static readonly ConcurrentQueue<(Sprite Sprite, SpriteTexture Texture, RasterImage? Image)> loaded = new();
    // Others need the threads too: the frame loop, the network, the local server.
    static readonly SemaphoreSlim painters = new(Math.Max(2, Environment.ProcessorCount / 2));
    static int loading;

    /// <summary>How long a frame may spend on new textures.</summary>
    static readonly TimeSpan uploadTime = TimeSpan.FromMilliseconds(4);

    /// <summary>A plain white area, for coloured rectangles.</summary>
    public static Sprite White => sprites["white"];

    /// <summary>
    /// Makes every texture at once at the size it is drawn, instead of waiting whether that size stays; for pictures.
    /// </summary>
    public static bool IsExact { get; set; }

    /// <summary>Whether everything that was drawn so far has its texture.</summary>
    public static bool IsReady => loading == 0;

    /// <summary>How many textures there have been.</summary>
    internal static int Finished { get; private set; }

    /// <summary>Always a sprite; where the drawing is missing or broken, one that shows so, and an entry in the log.</summary>
    public static Sprite Get(string name)
    {
        if (sprites.TryGetValue(name, out var known)) return known;
        if (FigureArt.IsName(name) && FigureArt.Open(name) is { } figure) return sprites[name] = new Sprite(name, figure);
        // Many sprites are one drawing in other colours.
        var drawing = SvgArt.DrawingOf(name);
        if (!drawings.TryGetValue(drawing, out var art)) drawings[drawing] = art = SvgArt.Open(drawing);
        return sprites[name] = new Sprite(name, art);
    }

    public static bool Exists(string name) => FigureArt.IsName(name) ? FigureArt.Open(name) != null : packed.Contains(SvgArt.DrawingOf(name)) || File.Exists(SvgArt.PathOf(name));

    /// <summary>A drawing that came in a pack; it goes before a file of that name.</summary>
    internal static void AddPacked(string name, string source)
    {
        Forget(name);
        packed.Add(name);
        drawings[name] = SvgArt.Read(name, source);
    }

    /// <summary>Takes the name away. Sprites that are in use keep their drawing.</summary>
    internal static void RemovePacked(string name)
    {
        if (packed.Remove(name)) Forget(name);
    }

    static void Forget(string drawing)
    {
        drawings.Remove(drawing);
        foreach (var name in sprites.Keys.Where(name => SvgArt.DrawingOf(name) == drawing).ToList()) sprites.Remove(name);
    }

    /// <summary>Begins to load sprites that will soon be shown in their own size.</summary>
    public static void Preload(params IEnumerable<string> names)
    {
        foreach (var name in names) Get(name).Find(usualScale, usualScale);
    }

    /// <summary>Begins to load what a world shows, before there is anything to draw it with.</summary>
    internal static void Preload(World world)
    {
        usualScale = world.Scaler.WindowSize.Y / world.CanvasSize.Y;
        foreach (var graphic in world.Roots.SelectMany(static root => root.GetAllInChildren<Graphic>()))
            if (graphic is Image image) image.Preload(usualScale);
            else if (graphic is SkeletonGraphic skeleton) skeleton.Preload();
    }

    static float usualScale = 1;

    internal static SpriteTexture Load(Sprite sprite, float scale)
    {
        var texture = new SpriteTexture(scale, Vector2.Zero, sprite.Size);
        sprite.Textures.Add(texture);
        Interlocked.Increment(ref loading);
        Task.Run(async () =>
        {
            await painters.WaitAsync();
            loaded.Enqueue((sprite, texture, ArtCache.Load(sprite.Art ?? SvgArt.Open(sprite.Name), sprite.Name, scale)));
            painters.Release();
        });
        return texture;
    }

    /// <summary>Brings finished drawings to the graphics card.</summary>
    /// <param name="isPatient">All of them, however long it takes.</param>
    internal static void Upload(Atlas atlas, float pixelsPerUnit, bool isPatient = false)
    {
        usualScale = pixelsPerUnit;
        var start = Stopwatch.GetTimestamp();
        while ((isPatient || IsExact || Stopwatch.GetElapsedTime(start) < uploadTime) && loaded.TryDequeue(out var next))
        {
            Interlocked.Decrement(ref loading);
            Finished++;
            var (sprite, texture, image) = next;
            using var _ = image;
            texture.IsLoaded = true;
            if (!sprite.Textures.Contains(texture)) continue;
            if (image != null)
            {
                texture.Region = atlas.Add(image.Pixels, image.Width, image.Height);
                texture.Min = new Vector2(image.X, image.FullHeight - image.Y - image.Height) / texture.Scale;
                texture.Max = texture.Min + new Vector2(image.Width, image.Height) / texture.Scale;
            }
        }
    }

    /// <summary>Waits until all drawings are finished, but not for ever.</summary>
    internal static void WaitForAll() => SpinWait.SpinUntil(static () => loaded.Count >= loading, 1000);

    /// <summary>Begins with an empty atlas. Sprites whose textures went with the last one come back from the cache.</summary>
    internal static void Use(Atlas atlas)
    {
        var white = new byte[6 * 6 * 4];
        Array.Fill(white, (byte)255);
        var region = atlas.Add(white, 6, 6);
        White.Textures.Clear();
        White.Textures.Add(new SpriteTexture(0, Vector2.Zero, White.Size) { Region = region with { X = region.X + 2, Y = region.Y + 2, Width = 2, Height = 2 }, IsLoaded = true });
    }
}
