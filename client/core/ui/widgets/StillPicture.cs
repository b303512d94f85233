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

    SceneObject Layers => Host.Children[0];

    protected override void OnUpdate()
    {
        var scaler = World.Current.Scaler;
        var size = Rect.Size * scaler.WindowSize / World.Current.CanvasSize;
        if (size == drawnSize || size.X < 1 || size.Y < 1) return;
        Forget();
        // Until all drawings are there, the layers are shown as they come.
        if (!wasSeen || !Sprites.IsReady) return;
        texture = Pictures.TryDraw(Layers, (int)MathF.Round(size.X), (int)MathF.Round(size.Y));
        if (texture == null) return;
        (picture, drawnSize) = (new Sprite(texture), size);
        Layers.SetActive(false);
    }

    protected override void OnDeactivated() => Forget();

    protected override void Draw(DrawBatch batch)
    {
        wasSeen = true;
        if (picture != null) batch.Draw(picture, Rect.Matrix, Rect.Min, Rect.Size, Color, Vector2.Zero, Vector2.One, true);
    }

    void Forget()
    {
        if (picture == null) return;
        (picture, drawnSize) = (null, default);
        texture!.Dispose();
        if (Host.Exists()) Layers.SetActive(true);
    }
}
