using System.Diagnostics;
using System.Numerics;
using System.Runtime.InteropServices;
using Microsoft.Xna.Framework.Graphics;
using Vector2 = Microsoft.Xna.Framework.Vector2;

namespace Tolvix.Engine;

/// <summary>Draws a world: what lies deeper in the tree comes later, and so on top.</summary>
public sealed class Renderer
{
    /// <summary>Of the graphics card. What is on the screen may need more.</summary>
    const long UsualMemory = 48 << 20;

    static readonly Vector2 markMargin = new(14);

    readonly int thread = Environment.CurrentManagedThreadId;
    Atlas atlas;
    bool isFirst = true;
    SceneObject? marked;

    public Renderer(GraphicsDevice device)
    {
        Current = this;
        Device = device;
        atlas = new Atlas(device);
        Batch = new DrawBatch(device, new GlyphCache(atlas));
        Sprites.Use(atlas);
    }

    /// <summary>The program's only one; null while nothing can be drawn, and on other threads, which would wait for ever.</summary>
    public static Renderer? Current
    {
        get => field?.thread == Environment.CurrentManagedThreadId ? field : null;
        private set;
    }

    public GraphicsDevice Device { get; }

    internal DrawBatch Batch { get; }

    public int CallCount => Batch.CallCount;

    /// <summary>Covers the current target, which has the given size in pixels.</summary>
    public void Draw(World world, int width, int height)
    {
        if (atlas.Bytes > UsualMemory && atlas.LetGo(UsualMemory, Environment.TickCount64)) Batch.Glyphs.ForgetLost();
        var start = Stopwatch.GetTimestamp();
        do
        {
            // Rather one long frame than one full of holes.
            if (isFirst) Sprites.WaitForAll();
            DrawOnce(world, width, height);
            isFirst = isFirst && !Sprites.IsReady && Stopwatch.GetElapsedTime(start).TotalSeconds < 1;
        }
        while (isFirst);
    }

    /// <summary>Gives back the memory of all that was ever shown; what is still to be seen is loaded again.</summary>
    internal void Renew()
    {
        atlas.Dispose();
        atlas = new Atlas(Device);
        Batch.Glyphs = new GlyphCache(atlas);
        Sprites.Use(atlas);
    }

    void DrawOnce(World world, int width, int height)
    {
        Device.Clear(Color.Black);
        Sprites.Upload(atlas, height / world.CanvasSize.Y, isFirst);
        Batch.Begin(width, height, new Matrix3x2(width / world.CanvasSize.X, 0, 0, -height / world.CanvasSize.Y, 0, height));
        // Around the whole window only crumbs of a frame would show, in the corners.
        marked = world.Keyboard.Marked is { } target && (target.Rect.Size.X < world.CanvasSize.X || target.Rect.Size.Y < world.CanvasSize.Y) ? target : null;
        foreach (var root in CollectionsMarshal.AsSpan(world.Roots)) Draw(root);
        marked = null;
        Batch.End();
    }

    /// <summary>Calls for a picture until nothing of it is missing any more.</summary>
    /// <param name="waits">Otherwise gives null while something is missing.</param>
    internal RenderTarget2D? DrawWhole(int width, int height, Action draw, bool waits)
    {
        var wasExact = Sprites.IsExact;
        Sprites.IsExact = true;
        var target = MakeTarget(width, height);
        draw();
        while (waits && !Sprites.IsReady)
        {
            Sprites.WaitForAll();
            draw();
        }
        Device.SetRenderTarget(null);
        Sprites.IsExact = wasExact;
        if (Sprites.IsReady) return target;
        target.Dispose();
        return null;
    }

    internal RenderTarget2D DrawWindow(World world)
    {
        var size = world.Scaler.WindowSize.ToPoint();
        var target = MakeTarget(size.X, size.Y);
        DrawOnce(world, size.X, size.Y);
        Device.SetRenderTarget(null);
        return target;
    }

    RenderTarget2D MakeTarget(int width, int height)
    {
        var target = new RenderTarget2D(Device, width, height, false, SurfaceFormat.Color, DepthFormat.None, 0, RenderTargetUsage.PreserveContents);
        Device.SetRenderTarget(target);
        // The window's clip area counts from below. One of the same numbers would not be set again for the picture.
        Device.ScissorRectangle = default;
        return target;
    }

    internal RenderTarget2D DrawWhole(int width, int height, Action draw) => DrawWhole(width, height, draw, true)!;

    internal RenderTarget2D? Draw(SceneObject sceneObject, int width, int height, bool waits)
    {
        var rect = sceneObject.Rect;
        if (!Matrix3x2.Invert(rect.Matrix, out var toLocal)) throw new InvalidOperationException($"{sceneObject.Path} has no size");
        var scale = new Vector2(width, height) / rect.Size;
        var view = toLocal * new Matrix3x2(scale.X, 0, 0, -scale.Y, -rect.Min.X * scale.X, height + rect.Min.Y * scale.Y);
        return DrawWhole(width, height, () =>
        {
            Device.Clear(Color.Transparent);
            Sprites.Upload(atlas, scale.Y);
            Batch.Begin(width, height, view);
            Draw(sceneObject);
            Batch.End();
        }, waits);
    }

    void Draw(SceneObject sceneObject)
    {
        if (!sceneObject.ActiveSelf) return;
        var (opacity, brightness, clip) = (Batch.Opacity, Batch.Brightness, Batch.Clip);
        var components = CollectionsMarshal.AsSpan(sceneObject.ComponentList);
        foreach (var component in components)
        {
            if (component is not CanvasGroup { Enabled: true } group) continue;
            Batch.Opacity *= Math.Clamp(group.Opacity, 0, 1);
            Batch.Brightness *= Math.Clamp(group.Brightness, 0, 1);
        }
        foreach (var component in components)
        {
            if (!component.Enabled) continue;
            if (component is Graphic graphic) Draw(graphic);
            else if (component is ClipArea) Batch.Clip = Rectangle.Intersect(clip, OnScreen(sceneObject.Rect));
        }
        if (Batch.Opacity > 0.002f && Batch.Clip is { Width: > 0, Height: > 0 })
            foreach (var child in CollectionsMarshal.AsSpan(sceneObject.ChildList)) Draw(child);
        if (sceneObject == marked)
            Batch.Draw(Sprites.Get("ui/selected"), sceneObject.Rect.Matrix, sceneObject.Rect.Min - markMargin, sceneObject.Rect.Size + markMargin * 2, Color.White);
        (Batch.Opacity, Batch.Brightness, Batch.Clip) = (opacity, brightness, clip);
    }

    void Draw(Graphic graphic)
    {
        try
        {
            graphic.Draw(Batch);
        }
        catch (Exception exception)
        {
            // It would fail again in every frame.
            graphic.Enabled = false;
            Log.Exception(exception, $"{graphic.GetType().Name} on {graphic.Host.Path} can't be drawn");
        }
    }

    Rectangle OnScreen(RectTransform rect)
    {
        var toScreen = Batch.ToScreen(rect.Matrix);
        Vector2 min = rect.Min, max = min + rect.Size;
        var a = DrawBatch.Transform(toScreen, min.X, min.Y);
        var b = DrawBatch.Transform(toScreen, min.X, max.Y);
        var c = DrawBatch.Transform(toScreen, max.X, max.Y);
        var d = DrawBatch.Transform(toScreen, max.X, min.Y);
        Vector2 low = Vector2.Min(Vector2.Min(a, b), Vector2.Min(c, d)), high = Vector2.Max(Vector2.Max(a, b), Vector2.Max(c, d));
        int left = (int)MathF.Round(low.X), top = (int)MathF.Round(low.Y);
        return new Rectangle(left, top, (int)MathF.Round(high.X) - left, (int)MathF.Round(high.Y) - top);
    }
}
