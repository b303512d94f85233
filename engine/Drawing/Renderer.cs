using System.Runtime.InteropServices;
using Microsoft.Xna.Framework.Graphics;

namespace Tolvix.Engine;

/// <summary>Draws a world: what lies deeper in the tree comes later, and so on top.</summary>
public sealed class Renderer
{
    readonly GraphicsDevice device;
    readonly Atlas atlas;

    public Renderer(GraphicsDevice device)
    {
        this.device = device;
        atlas = new Atlas(device);
        Batch = new DrawBatch(device, new GlyphCache(atlas));
        Sprites.Use(atlas);
    }

    internal DrawBatch Batch { get; }

    public int CallCount => Batch.CallCount;

    /// <summary>Covers the current target, which has the given size in pixels.</summary>
    public void Draw(World world, int width, int height)
    {
        device.Clear(Color.Black);
        Sprites.Upload(atlas, height / world.CanvasSize.Y);
        Batch.Begin(width, height, world.CanvasSize);
        foreach (var root in CollectionsMarshal.AsSpan(world.Roots)) Draw(root);
        Batch.End();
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
