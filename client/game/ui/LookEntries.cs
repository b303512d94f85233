namespace Vostrel.Game;

/// <summary>The look as a whole, to be held against the picture that it was drawn after.</summary>
static class LookEntries
{
    [GalleryEntry("look")]
    static void Show(SceneObject stage) => Templates.Instantiate("SampleLook", stage);

    [GalleryEntry("drawings", "icons", "ui", "cards", "scene", "throw", "emoji", "character")]
    static void ShowDrawings(SceneObject stage, string folder)
    {
        GallerySheet.Fill(stage, "#4A2A72");
        var root = Assets.PathOf("art");
        var names = Directory.EnumerateFiles(Path.Combine(root, folder), "*.svg", SearchOption.AllDirectories)
            .Select(file => Path.ChangeExtension(Path.GetRelativePath(root, file), null).Replace('\\', '/')).Order().ToArray();
        var columns = (int)MathF.Ceiling(MathF.Sqrt(names.Length * 2.2f));
        var cell = new Vector2(2340f / columns, 1060f / ((names.Length + columns - 1) / columns));
        for (var i = 0; i < names.Length; i++)
        {
            var place = new Vector2((i % columns + 0.5f) * cell.X - 1170, 530 - (i / columns + 0.5f) * cell.Y);
            var image = new SceneObject(names[i], stage) { Rect = { AnchoredPosition = place + new Vector2(0, 10) } }.Add<Image>();
            image.Sprite = Sprites.Get(names[i]);
            image.KeepsAspect = true;
            image.Rect.SizeDelta = Vector2.Min(cell - new Vector2(10, 40), image.Sprite.Size);
            GallerySheet.AddName(stage, place, cell, names[i][(folder.Length + 1)..]);
        }
    }
}
