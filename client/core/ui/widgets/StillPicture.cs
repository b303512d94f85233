using Microsoft.Xna.Framework.Graphics;

namespace Tolvix.Core;

/// <summary>
/// For scenery in many layers that never moves: draws its only child once and from then on shows that picture, until
/// the window gets another size.
/// </summary>
public sealed class StillPicture : Graphic
{
    RenderTarget2D? texture;
    Sprite? picture;
    Vector2 drawnSize;
    bool wasSeen;

    /// <summary>Nothing can be seen through the layers.</summary>
    public bool IsOpaque { get; set; }

    SceneObject Layers => Host.Children[0];

    protected override void OnUpdate()
    {
        var scale = World.Current.Scaler.WindowSize / World.Current.CanvasSize;
        var size = Rect.Size * scale;
        if (size == drawnSize || size.X < 1 || size.Y < 1) return;
        Forget();
        // Until all drawings are there, the layers are shown as they come.
        if (!wasSeen || !Sprites.IsReady) return;
        // As many whole pixels as it will cover, so that it is shown just as it is.
        var corner = Rect.ToWorld(Rect.Min) * scale;
        texture = Pictures.TryDraw(Layers, Pixels(corner.X, size.X), Pixels(corner.Y, size.Y));
        if (texture == null) return;
        (picture, drawnSize) = (new Sprite(texture) { IsOpaque = IsOpaque }, size);
        Layers.SetActive(false);
    }

    protected override void OnDeactivated()
    {
        // Coming back takes a frame's time even without this picture.
        wasSeen = false;
        Forget();
    }

    protected override void Draw(DrawBatch batch)
    {
        wasSeen = true;
        if (picture != null) batch.Draw(picture, Rect.Matrix, Rect.Min, Rect.Size, Color, Vector2.Zero, Vector2.One, true);
    }

    static int Pixels(float from, float length) => Math.Max(1, (int)(MathF.Round(from + length) - MathF.Round(from)));

    void Forget()
    {
        if (picture == null) return;
        (picture, drawnSize) = (null, default);
        texture!.Dispose();
        if (Host.Exists()) Layers.SetActive(true);
    }
}
