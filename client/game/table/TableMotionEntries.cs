/*
 * Registers a gallery entry that fills a stage with a table of fixed content, its amounts and
 * positions worked out from loop indexes. The still things go straight onto the stage, while the
 * 52 cards get a host of their own, because the component on that host moves each of its children
 * on every update. Anything else put under that host would circle along with the cards.
 */
namespace Tolvix.Game;

/// <summary>The heaviest thing a table can show, to be measured: four dressed characters, a whole pack in motion, texts and panels.</summary>
static class TableMotionEntries
{
    static readonly string[] suits = ["spade", "club", "diamond", "heart"];
    static readonly string[] values = ["A", "2", "3", "4", "5", "6", "7", "8", "9", "10", "J", "Q", "K"];
    /// <summary>
    /// Taken by player number, so there must be an entry for each player that is added.
    /// </summary>
    static readonly string[] outfits = ["girl", "boy", "festival", "skin-tan hair-spiky-silver face-cool hoodie-violet jeans-blue boots-black cap-red"];

    [GalleryEntry("table-motion")]
    static void Show(SceneObject stage)
    {
        var back = Add(stage, "white", 0, 0, 2368, 1080);
        back.Color = Colors.Parse("#3A1650");
        var felt = Add(stage, "ui/panel?top=#2FB98A&bottom=#0C5F55&foot=#6E2A2C", 0, -40, 1700, 700);
        felt.Host.Name = "felt";
        for (var player = 0; player < 4; player++) AddPlayer(stage, player);
        var cards = new SceneObject("cards", stage).Add<Motion>();
        for (var card = 0; card < 52; card++)
        {
            // Thirteen cards to a suit: card 30 gives suits[2] and values[4], the 5 of diamonds,
            // and being past 25 it gets the red ink.
            var suit = suits[card / 13];
            Add(cards.Host, $"cards/face?value={values[card % 13]}&suit={suit}{(card >= 26 ? "&ink=#D92B3F" : "")}", 0, 0, 150, 210);
        }
        for (var text = 0; text < 32; text++)
        {
            // Eight to a row: text 31 has the number 1247 and stands in column 7 of row 3, at
            // (1054, 392).
            var label = AddText(stage, $"{values[text % 13]} · Bàn {text * 37 + 100}", -1060 + text % 8 * 302, 500 - text / 8 * 36, 26);
            label.Color = Colors.Parse("#FFF4DC");
        }
    }

    static void AddPlayer(SceneObject stage, int player)
    {
        // Gives -840, -280, 280 and 840.
        var x = -840 + player * 560;
        var character = new SceneObject("character", stage) { Rect = { AnchoredPosition = new Vector2(x, 110), SizeDelta = new Vector2(300, 420) } }.Add<SkeletonGraphic>();
        character.Source = "character";
        // Must come before the dressing, which takes the nullable skeleton as present.
        character.Initialize();
        CharacterEntries.Dress(character.Skeleton!, outfits[player]);
        character.Play("Idle", true);
        Add(stage, "ui/panel", x, -130, 330, 120);
        Add(stage, "ui/panel?top=#FFE07A&bottom=#F7A21B&foot=#B9640C", x + 190, -130, 90, 90);
        Add(stage, "icons/gold", x - 130, -150, 48, 48);
        var name = AddText(stage, $"Người chơi {player + 1}", x, -105, 30);
        (name.Face, name.OutlineWidth) = (TextFace.Black, 4);
        AddText(stage, "1.250.000", x, -152, 30).Color = Colors.Parse("#FFE07A");
        AddText(stage, (player * 3 + 2).ToString(), x + 190, -127, 44).Color = Colors.Parse("#5A2410");
        // Player 2 gets "Ván 4: +23" as the last line, at y -332.
        for (var line = 0; line < 4; line++) AddText(stage, $"Ván {line + 1}: +{line * 7 + player}", x, -230 - line * 34, 26);
    }

    static Image Add(SceneObject parent, string sprite, float x, float y, float width, float height)
    {
        var image = new SceneObject(sprite, parent) { Rect = { AnchoredPosition = new Vector2(x, y), SizeDelta = new Vector2(width, height) } }.Add<Image>();
        image.Sprite = Sprites.Get(sprite);
        return image;
    }

    static Label AddText(SceneObject parent, string text, float x, float y, float size)
    {
        var label = new SceneObject("text", parent) { Rect = { AnchoredPosition = new Vector2(x, y), SizeDelta = new Vector2(300, 50) } }.Add<Label>();
        (label.Text, label.FontSize) = (text, size);
        return label;
    }

    sealed class Motion : Component
    {
        protected override void OnUpdate()
        {
            var now = (float)World.Current.Time.Now;
            var cards = Host.Children;
            for (var i = 0; i < cards.Count; i++)
            {
                // Worked out from the time itself and not added up, so the frame rate doesn't
                // change the speed. A round takes Tau / 0.6, about 10.5 seconds, and 52 cards
                // stand evenly on it.
                var turn = now * 0.6f + i * MathF.Tau / 52;
                var (sin, cos) = MathF.SinCos(turn);
                // An ellipse around (0, -220). The card turns by twice its angle, so it spins two
                // times in a round.
                cards[i].Rect.AnchoredPosition = new Vector2(cos * 780, sin * 250 - 220);
                cards[i].Rect.Rotation = new Vector3(0, 0, MathHelper.ToDegrees(turn * 2));
            }
        }
    }
}
