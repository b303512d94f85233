/*
 * Checks that the asset providers have a sprite for what the tables and the card rules can name,
 * and what they answer when they have none. Some answer directly, others through a callback or an
 * action that finishes after some frames, and for those the tests step the world. The constructor
 * serves the authored tables and then the resource manager.
 */
namespace Tolvix.Tests;

public sealed class AssetProviderTests : ClientTest
{
    readonly ConfigAll config;

    public AssetProviderTests()
    {
        config = ServeAuthoredTables();
        App.Serve<IResourceManager>(new SceneObject("Resources").Add<BuildInResourceManager>());
    }

    [Fact]
    public void Whatever_people_can_own_has_a_picture()
    {
        // No fallback is passed, so a null reveals an item without a picture, and a failure lists
        // the ids.
        Assert.Empty(config.ConfigItem.Records.Where(item => AssetItems.GetAnyItemFromId(item.Id) == null).Select(item => item.Id));
        Assert.Empty(config.ConfigLegendSet.Records.Where(set => AssetLegendSetThumbnails.I!.GetItem(set.Id) == null).Select(set => set.Id));
        Assert.All((Sprite?[])[AssetItems.I!.GetDefaultAvatar(), AssetItems.I.GetDefaultAvatarFrame(), AssetItems.I.GetDefaultRankMedal(), AssetItems.I.GetDefaultRankMedalSmall()], Assert.NotNull);
    }

    [Fact]
    public void Ids_that_name_nothing_leave_the_choice_to_the_caller()
    {
        var other = Sprites.Get("icons/gift");
        // No item, a number too short and one too long for a skin, and a skin of a kind that does not exist.
        Assert.All((int[])[0, 999_999, 10_000_000, 1_150_000], id => Assert.Same(other, AssetItems.GetAnyItemFromId(id, other)));
    }

    [Fact]
    public void All_cards_differ()
    {
        // A card is suit * 100 + value, with suits 1 to 4 and values 3 to 15, which makes 4 * 13 =
        // 52.
        var faces = Enumerable.Range(1, 4).SelectMany(suit => Enumerable.Range(3, 13).Select(value => AssetCards.GetCard(suit * 100 + value))).ToList();
        Assert.DoesNotContain(null, faces);
        // The back is added and then subtracted again: 53 different sprites are needed, so no face
        // may look like the back either.
        Assert.Equal(52, faces.Append(AssetCards.GetBackCard()).Distinct().Count() - 1);
        // Value 15 is the two, which ranks above the ace here: 115 is the two of spades.
        Assert.Equal("cards/face?value=2&suit=spade", AssetCards.GetCard(115)?.Name);
        // 102 and 116 lie just outside the values, 503 has a fifth suit, and -105 is negative.
        Assert.All((int[])[102, 116, 503, -105], card => Assert.Null(AssetCards.GetCard(card)));
    }

    [Fact]
    public void The_VIP_shops_pictures_are_there_for_all_who_ask()
    {
        var shown = new List<string?>();
        foreach (var name in (string[])["bay", "nothing", "market"]) AssetBackgroundShopVip.GetBackground(name, sprite => shown.Add(sprite?.Name));
        PlayUntil(() => shown.Count == 3, 1);
        // An unknown name is answered with null and not left without an answer, and the answers
        // come in the order of asking.
        Assert.Equal(["backdrop/bay", null, "backdrop/market"], shown);
    }

    [Fact]
    public void Backgrounds_are_made_from_their_resource_or_say_why_not()
    {
        Templates.Add("TestBackground", "test", "<Object/>");
        var made = AssetBackgrounds.GetBackground("TestBackground", new SceneObject("parent"), false);
        var missing = AssetBackgrounds.GetBackground("Nowhere", null, true);
        PlayUntil(() => made.IsDone && missing.IsDone);
        // The new object hangs below the given parent, and the false passed above leaves it
        // inactive.
        Assert.Equal(("parent", false), (made.Result?.Parent?.Name, made.Result?.ActiveSelf));
        Assert.Equal((false, "BACKGROUND_NOT_FOUND"), (missing.IsSuccess, missing.CodeStr));
        Templates.Remove("TestBackground");
    }
}
