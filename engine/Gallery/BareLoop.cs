/*
 * Copies the quads of a drawn moment once, in the constructor, and turns each into the arguments
 * of a sprite batch call. Draw then replays that fixed list in a single batch, so later changes to
 * the scene do not show.
 */
using Microsoft.Xna.Framework.Graphics;

namespace Tolvix.Engine;

/// <summary>
/// The yardstick for drawing: what a world shows at one moment, sprite by sprite and letter by letter, in motion
/// through MonoGame's own sprite batch without any engine around it.
/// </summary>
public sealed class BareLoop
{
    readonly GraphicsDevice device;
    readonly SpriteBatch batch;
    readonly Item[] items;
    int frame;

    /// <param name="renderer">Has just drawn that moment.</param>
    public BareLoop(GraphicsDevice device, Renderer renderer)
    {
        this.device = device;
        batch = new SpriteBatch(device);
        items = [.. renderer.Batch.GetQuads().Select(Read)];
    }

    public void Draw()
    {
        device.Clear(Color.Black);
        // Deferred keeps the order of the calls, so overlapping quads cover each other as they did
        // in the renderer.
        batch.Begin(SpriteSortMode.Deferred, BlendState.AlphaBlend, SamplerState.LinearClamp, DepthStencilState.None, RasterizerState.CullNone);
        // Swings 3 pixels to each side, once in about 63 frames.
        var sway = MathF.Sin(frame++ * 0.1f) * 3;
        foreach (ref readonly var item in items.AsSpan())
            batch.Draw(item.Texture, new Vector2(item.Position.X + sway, item.Position.Y), item.Source, item.Color, item.Rotation, Vector2.Zero, item.Scale, SpriteEffects.None, 0);
        batch.End();
    }

    static Item Read((Texture2D Texture, VertexPositionColorTexture[] Corners) quad)
    {
        var (texture, corners) = quad;
        Vector2 At(int corner) => new(corners[corner].Position.X, corners[corner].Position.Y);
        var size = new Vector2(texture.Width, texture.Height);
        Vector2 from = corners[1].TextureCoordinate * size, to = corners[3].TextureCoordinate * size;
        // At least one pixel, because the scale below divides by it.
        var source = new Rectangle((int)from.X, (int)from.Y, Math.Max(1, (int)(to.X - from.X)), Math.Max(1, (int)(to.Y - from.Y)));
        // Corner 1 is the origin, 2 lies along the top edge and 0 down the side. A 50 pixel source
        // on a 100 long edge gives a scale of 2.
        var right = At(2) - At(1);
        return new Item(texture, source, At(1), MathF.Atan2(right.Y, right.X),
            new Vector2(right.Length() / source.Width, Vector2.Distance(At(0), At(1)) / source.Height), corners[0].Color);
    }

    readonly record struct Item(Texture2D Texture, Rectangle Source, Vector2 Position, float Rotation, Vector2 Scale, Color Color);
}
