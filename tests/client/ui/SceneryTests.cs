/*
 * Checks that StillPicture switches its child layers off once they have been drawn, that the drawn
 * result stays the same, and that switching the scenery off gives the layers back.
 */
namespace Tolvix.Tests;

public sealed class SceneryTests : ClientTest
{
    [Fact]
    public void Layers_that_never_move_become_one_picture()
    {
        // Without a headless device the test passes without checking anything.
        if (Headless.Missing != null) return;
        var scenery = new SceneObject("scenery") { Rect = { SizeDelta = World.CanvasSize } };
        scenery.Add<StillPicture>();
        var layers = new SceneObject("layers", scenery) { Rect = { SizeDelta = World.CanvasSize } };
        layers.Add<Image>().Color = Color.Red;
        World.Step();
        Assert.True(layers.ActiveSelf);
        Draw();
        World.Step();
        Assert.False(layers.ActiveSelf);
        Draw();

        scenery.SetActive(false);
        Assert.True(layers.ActiveSelf);

        void Draw()
        {
            using var window = Headless.Draw(World, 80, 40);
            var pixels = new Color[80 * 40];
            window.GetData(pixels);
            // Row 20, column 40 of the 80 by 40 picture: index 20 * 80 + 40 = 1640, its middle.
            Assert.Equal(Color.Red, pixels[20 * 80 + 40]);
        }
    }
}
