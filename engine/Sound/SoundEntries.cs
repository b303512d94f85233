/*
 * Fills a gallery sheet with a button for each sound name, all playing through one shared
 * AudioSource, so a press ends what sounded before.
 */
namespace Tolvix.Engine;

static class SoundEntries
{
    /// <summary>Each button plays its sound; music goes on until something else is pressed.</summary>
    [GalleryEntry("sounds")]
    static void Show(SceneObject stage)
    {
        GallerySheet.Fill(stage, "#3A1650");
        var source = new SceneObject("source", stage).Add<AudioSource>();
        const int columns = 10;
        var index = 0;
        foreach (var name in AudioClip.Names)
        {
            // Ten columns, centred: x runs from -1053 to 9 * 234 - 1053 = 1053. Index 12 is column
            // 2, row 1, at (-585, 408).
            var place = new Vector2(index % columns * 234 - 1053, 490 - index / columns * 82);
            var button = new SceneObject(name, stage) { Rect = { AnchoredPosition = place, SizeDelta = new Vector2(226, 78) } }.Add<Image>();
            button.Sprite = Sprites.Get(name.Contains("Music") || name.EndsWith("Bg") ? "ui/row?main=#15906A" : "ui/row");
            var label = new SceneObject("name", button.Host).Add<Label>();
            label.Rect.Stretch(10);
            (label.Text, label.FontSize, label.SmallestFontSize) = (name, 24, 12);
            button.Host.Add<Button>().Clicked += () => Play(source, name);
            index++;
        }
    }

    static void Play(AudioSource source, string name)
    {
        source.Clip = AudioClip.Get(name);
        // Set before Play, which hands it on to the sound. An unknown name gives a null clip, and
        // Play then does nothing.
        source.Loops = source.Clip is { Length: > 10 };
        source.Play();
    }
}
