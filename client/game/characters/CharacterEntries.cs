/*
 * Draws two gallery pages of the "character" skeleton: the listed outfits in idle, and its
 * animations one by one with their names beneath. Both pages go through Add, which works out a
 * cell, makes a graphic, dresses it and starts a looping animation. Dress merges several skins
 * into one, and the rest of the assembly can call it too.
 */
namespace Tolvix.Game;

static class CharacterEntries
{
    static readonly string[] outfits =
    [
        "girl", "boy", "festival",
        "skin-light hair-long-chestnut face-cheerful tee-amber skirt-cream sneakers-white conical-straw",
        "skin-tan hair-spiky-silver face-cool hoodie-violet jeans-blue boots-black cap-red",
        "skin-fair hair-tails-dark face-starry dress-pink pumps-red ears-cat",
        "skin-brown hair-curly-gold face-freckled dungarees-blue sneakers-red round-dark",
        "skin-light hair-swept-black face-bold robe-gold golden-shoes crown-gold cape-red",
        "skin-fair hair-buns-black face-dreamy baba-violet trousers-black sandals-wood scarf-sea",
        "skin-dark hair-ponytail-dark face-lively tank-gold tutu-pink slippers-rabbit hearts-pink wings-white",
        "skin-light hair-swept-brown face-cheeky suit-black boots-black tophat-black shades-black",
        "skin-light hair-spiky-red face-fierce star-flag shorts-brown sneakers-white lion-red lantern-red",
    ];

    [GalleryEntry("characters")]
    static void ShowOutfits(SceneObject stage)
    {
        GallerySheet.Fill(stage, "#6B4A8E");
        // The twelve outfits fill the 6 by 2 grid exactly; a thirteenth would start a third row
        // below it.
        for (var i = 0; i < outfits.Length; i++) Add(stage, i, outfits[i], "Idle", 6, 2);
    }

    [GalleryEntry("character-animations")]
    static void ShowAnimations(SceneObject stage)
    {
        GallerySheet.Fill(stage, "#6B4A8E");
        var animations = SkeletonData.Get("character")!.Animations;
        for (var i = 0; i < animations.Count; i++)
        {
            // Outfits repeat when animations outnumber them, so animation 12 wears outfit 0 again.
            // The grid has 26 cells.
            var graphic = Add(stage, i, outfits[i % outfits.Length], animations[i].Name, 13, 2);
            var title = new SceneObject("title", graphic.Host) { Rect = { AnchorMin = new Vector2(0.5f, 0), AnchorMax = new Vector2(0.5f, 0), AnchoredPosition = new Vector2(0, -14) } }.Add<Label>();
            (title.Text, title.FontSize) = (animations[i].Name, 26);
        }
    }

    /// <summary>Several skins, separated by spaces, as one.</summary>
    internal static void Dress(Skeleton skeleton, string skins)
    {
        var outfit = new Skin("outfit");
        // An unknown name is logged and left out; the others are still worn.
        foreach (var name in skins.Split(' '))
            if (skeleton.Data.FindSkin(name) is { } skin) outfit.Add(skin);
            else Log.Warn($"There is no skin {name}");
        skeleton.SetSkin(outfit);
    }

    static SkeletonGraphic Add(SceneObject stage, int index, string skins, string animation, int columns, int rows)
    {
        var cell = new Vector2(2300f / columns, 1040f / rows);
        // Cells run left to right, then down, about the origin. With 6 columns and 2 rows a cell
        // is about 383 by 520, so index 7 is column 1, row 1, at (-575, -260).
        var place = new Vector2((index % columns + 0.5f) * cell.X - 1150, 520 - (index / columns + 0.5f) * cell.Y);
        var graphic = new SceneObject(animation, stage) { Rect = { AnchoredPosition = place + new Vector2(0, -20), SizeDelta = cell * new Vector2(1, 0.8f) } }.Add<SkeletonGraphic>();
        graphic.Source = "character";
        graphic.Initialize();
        // Dress needs the skeleton, so Source and Initialize have to come first.
        Dress(graphic.Skeleton!, skins);
        graphic.Play(animation, true);
        return graphic;
    }
}
