/*
 * Builds small object trees, lays them out and compares sizes and corners with numbers worked out
 * by hand. Layout runs either at once through Layout.Rebuild or as part of a world step, and both
 * ways are covered. Words stands in for real text, so that wrapping follows from a letter count
 * alone.
 */
using Microsoft.Xna.Framework;
using Tolvix.Engine;

namespace Tolvix.Tests;

public sealed class LayoutTests : IDisposable
{
    readonly World world = World.ForTests();

    public void Dispose() => world.Dispose();

    /// <summary>Letters of 10 × 20 units.</summary>
    sealed class Words : Component, IPreferredSize
    {
        public int Letters { get; set; }

        public Vector2 GetPreferredSize(float widthLimit)
        {
            // Whole letters that fit in the limit: 45 letters at 300 units give 30 in a line and
            // (45 + 29) / 30 = 2 lines, so 300 × 40.
            var inLine = (int)Math.Min(Letters, widthLimit / 10);
            return new Vector2(inLine * 10, (Letters + inLine - 1) / Math.Max(1, inLine) * 20);
        }
    }

    static SceneObject Child(SceneObject parent, float width, float height) => new("child", parent) { Rect = { Size = new Vector2(width, height) } };

    /// <summary>
    /// The lower left corner, as y grows upward. Scale and rotation are left out, so this holds for
    /// objects that set neither.
    /// </summary>
    static Vector2 Corner(SceneObject child) => child.Rect.Position - child.Rect.Size * child.Rect.Pivot;

    [Fact]
    public void A_speech_bubble_wraps_its_text_and_grows_around_it_in_the_same_call()
    {
        var bubble = new SceneObject("bubble", active: false);
        var group = bubble.Add<VerticalLayout>();
        (group.Padding, group.Spacing, group.ChildWidth, group.ChildHeight) = (new Vector4(15, 10, 25, 30), 5, ChildSize.Preferred, ChildSize.Preferred);
        bubble.Add<FitContent>().MaxWidth = 340;
        var words = new SceneObject("text", bubble).Add<Words>();
        words.Letters = 45;
        new SceneObject("name", bubble).Add<Words>().Letters = 4;

        Layout.Rebuild(bubble);
        Assert.Equal(new Vector2(300, 40), words.Rect.Size);
        // The width is capped at 340, which leaves the text 300 after 15 and 25 of padding. The
        // height is 10 below, 20 for the name, 5 between, 40 for the text and 30 above.
        Assert.Equal(new Vector2(340, 105), bubble.Rect.Size);
        Assert.Equal(Corner(bubble) + new Vector2(15, 35), Corner(words.Host));

        bubble.SetActive(true);
        words.Letters = 10;
        world.Step();
        // Ten letters need 100 × 20, so the bubble shrinks to 100 + 40 by 20 + 5 + 20 + 40 without
        // a call to Rebuild.
        Assert.Equal(new Vector2(140, 85), bubble.Rect.Size);
    }

    [Fact]
    public void Rows_align_share_and_leave_out()
    {
        var row = new SceneObject("row") { Rect = { Size = new Vector2(500, 100) } };
        var group = row.Add<HorizontalLayout>();
        (group.Spacing, group.Alignment) = (10, Alignment.Right);
        var (first, ignored, second) = (Child(row, 100, 40), Child(row, 70, 70), Child(row, 50, 60));
        ignored.Add<LayoutItem>().Ignore = true;
        Child(row, 99, 99).SetActive(false);
        Layout.Rebuild(row);
        // Only two children count: the second ends at 500 and starts at 450, the first starts at
        // 450 - 10 - 100 = 340. Across the row they are centred: (100 - 40) / 2 = 30.
        Assert.Equal([new Vector2(340, 30), new Vector2(450, 20)], [Corner(first) - Corner(row), Corner(second) - Corner(row)]);

        group.ChildWidth = ChildSize.Fill;
        Layout.Rebuild(row);
        Assert.Equal((245, 245), (first.Rect.Size.X, second.Rect.Size.X));

        (group.ChildWidth, second.GetOrAdd<LayoutItem>().Grow, second.Get<LayoutItem>()!.Width) = (ChildSize.Preferred, 1, 50);
        first.Add<LayoutItem>().Width = 100;
        Layout.Rebuild(row);
        // Of 500, the widths 100 and 50 and the gap of 10 leave 340, which all goes to the one
        // that grows: 50 + 340 = 390.
        Assert.Equal((100, 390), (first.Rect.Size.X, second.Rect.Size.X));

        // What grew gives the room back.
        second.Get<LayoutItem>()!.Width = 0;
        row.Rect.Size = new Vector2(300, 100);
        Layout.Rebuild(row);
        Assert.Equal((100, 190), (first.Rect.Size.X, second.Rect.Size.X));
    }

    [Fact]
    public void A_grid_fills_rows_and_tells_its_height()
    {
        var grid = new SceneObject("grid") { Rect = { Size = new Vector2(330, 10) } };
        var group = grid.Add<GridLayout>();
        (group.CellSize, group.Spacing, group.Padding) = (new Vector2(100, 50), new Vector2(10), new Vector4(5));
        grid.Add<FitContent>().Width = false;
        var cells = Enumerable.Range(0, 5).Select(_ => Child(grid, 1, 1)).ToArray();
        world.Step();
        Assert.Equal(new Vector2(330, 120), grid.Rect.Size);
        Assert.Equal(new Vector2(5, 65), Corner(cells[0]) - Corner(grid));
        // Three columns fit in 330, so five cells make two rows and a height of 5 + 50 + 10 + 50 +
        // 5 = 120. The last cell is second in the lower row: 5 + 110 = 115.
        Assert.Equal(new Vector2(115, 5), Corner(cells[4]) - Corner(grid));

        group.Enabled = false;
        cells[0].Rect.AnchoredPosition = Vector2.Zero;
        world.Step();
        Assert.Equal(Vector2.Zero, cells[0].Rect.AnchoredPosition);
    }
}
