namespace Tolvix.Engine;

/// <summary>A plain ground for entries that show many things at once.</summary>
public static class GallerySheet
{
    /// <summary>Covers the stage with one colour.</summary>
    public static void Fill(SceneObject stage, string color)
    {
        var back = new SceneObject("back", stage).Add<Image>();
        back.Rect.Stretch();
        back.Color = Colors.Parse(color);
    }

    /// <summary>Writes a name at the lower edge of a cell around that place.</summary>
    public static void AddName(SceneObject stage, Vector2 place, Vector2 cell, string text)
    {
        var label = new SceneObject("name", stage) { Rect = { AnchoredPosition = place - new Vector2(0, cell.Y / 2 - 12), SizeDelta = new Vector2(cell.X - 4, 24) } }.Add<Label>();
        (label.Text, label.FontSize, label.SmallestFontSize) = (text, 18, 10);
    }
}
