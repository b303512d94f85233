/*
 * Loads the authored tables once for each test and checks them against each other and against the
 * skeletons, sprites and default outfits that the code relies on. The constructor does the loading
 * and fails at once if it does not succeed, so the tests can read the records straight away. Most
 * failures therefore point to a mistake in the data, and the messages name the record at fault.
 */
using System.Reflection;
using System.Text.RegularExpressions;

namespace Tolvix.Tests;

/// <summary>What is authored must fit together: ids, outfits, skins and animations of the skeleton, texts.</summary>
public sealed class AuthoredTablesTests : ClientTest
{
    readonly ConfigAll config;

    public AuthoredTablesTests()
    {
        config = new SceneObject("Config").Add<ConfigAll>();
        // An empty bootstrap offers no assets to download, so the tables come from the local files
        // and loading can be checked without waiting.
        config.Bootstrap = new();
        var loading = config.DownloadLatestConfig(null);
        Assert.Equal((true, null), (loading.IsSuccess, loading.Message));
    }

    [Fact]
    public void All_tables_can_be_read_and_none_is_empty()
    {
        // The number has to be raised or lowered whenever a table is added to the map or taken
        // out.
        Assert.Equal(18, config.GetConfigMap().Count);
        Assert.All(config.GetConfigMap().Values, table => Assert.True(table.IsReady, table.Name));
        // Rows is looked up by reflection because it isn't reached through the map's value type
        // here. A table without that property yields null, which differs from 0 and passes.
        Assert.All(config.GetConfigMap().Values, table => Assert.NotEqual(0, table.GetType().GetProperty("Rows")?.GetValue(table)));
    }

    [Fact]
    public void Every_piece_can_be_seen_on_the_character()
    {
        var character = SkeletonData.Get("character")!;
        foreach (var skin in config.ConfigSkin.Records)
        {
            // The kind of a skin is also contained in its id, and the two must agree: 1010000, for
            // example, is a hat and must be listed as one.
            Assert.True(Utils.ExtractSkinId(skin.Id, out var slot, out _) && slot == skin.Type, $"{skin.Id} is no {skin.Type}");
            // Effects and entrances are figures of their own, beside the character.
            var figure = skin.Type is SkinType.Effects or SkinType.Appear ? SkeletonData.Get(skin.SpineSkin) : character;
            Assert.True(figure?.FindSkin(skin.SpineSkin) != null, $"There is no skin {skin.SpineSkin}");
            // An empty component or All names no single slot and is skipped. The remaining ones
            // are looked up on the character, even when the skin itself is a figure of its own.
            Assert.All(skin.Exclusives.Where(hidden => hidden.Component is not ("" or SkinComponent.All)),
                hidden => Assert.True(character.FindSlot(hidden.Component) >= 0, $"The character has no slot {hidden.Component}"));
        }
        Assert.All(Enum.GetValues<CharacterAnimType>(), type =>
            Assert.True(character.FindAnimation(config.ConfigCharacterAnim.GetAnim(type)) != null, $"The character can't {type}"));
    }

    /// <summary>
    /// Items of type Equipment are left out because they are made from skins, whose thumbnails are
    /// checked in their place.
    /// </summary>
    [Fact]
    public void Everything_has_a_picture() =>
        Assert.All(config.ConfigItem.Records.Where(item => item.Type != "Equipment").Select(item => item.Thumb).Concat(config.ConfigSkin.Records.Select(skin => skin.Thumbnail)),
            picture => Assert.True(Sprites.Exists(picture), $"There is no picture {picture}"));

    [Fact]
    public void Every_outfit_is_complete()
    {
        // Outfits from bots, legend sets and the defaults are gathered in one list, so they have
        // to pass the same validation.
        var outfits = config.ConfigBotClothes.Records.Select(bot => bot.SkinSet.SplitNumbers<int>()).ToList();
        foreach (var set in config.ConfigLegendSet.Records)
        {
            Assert.True(config.ConfigLegendSet.GetLegendSets(set.Id, out _, out var full));
            outfits.Add(full!);
        }
        outfits.Add(DefaultSkins.GetDefaultSet());
        outfits.Add(DefaultSkins.GetDefaultSetWithClothes());
        Assert.All(outfits, outfit => Assert.True(config.ConfigSkin.IsSkinSetValid(outfit, out _, out var error), error));
        // Negative values of SkinType are passed over, as they need no default piece.
        Assert.All(Enum.GetValues<SkinType>().Where(type => type >= 0),
            type => Assert.True(config.ConfigSkin.Map.TryGet(DefaultSkins.GetDefault(type), out _), $"No default for {type}"));
    }

    [Fact]
    public void Everything_given_or_sold_is_an_item()
    {
        var items = config.ConfigItem.Records.Select(item => item.Id).ToList();
        // Distinct keeps the first of each id in order, so the two lists are equal only if no id
        // occurs twice.
        Assert.Equal(items.Distinct(), items);
        var given = config.ConfigShop.Records.SelectMany(product => product.Items).Select(item => item.ItemId)
            .Concat(config.ConfigLevelReward.Records.SelectMany(reward => (int[])[reward.ItemId, .. reward.VisualItemId.SplitNumbers<int>()]))
            .Concat(config.ConfigVipReward.Records.Select(reward => reward.ItemId))
            .Concat(config.ConfigAvatarFrame.Records.Select(frame => frame.Id))
            .Concat(config.ConfigLegendSet.Records.Select(set => set.VisualAvatar));
        // Except leaves the ids that are handed out somewhere but missing from the item table, so
        // a failure lists just those.
        Assert.Empty(given.Except(items));
        Assert.DoesNotContain(config.ConfigConstants.Records, constant => constant.EnumName == ConstantEnums.Empty);
    }

    [Fact]
    public void Every_key_that_the_code_names_has_a_text_in_both_languages()
    {
        var texts = config.ConfigLocalization.Records;
        Assert.Empty(texts.GroupBy(text => text.Id).Where(same => same.Count() > 1).Select(same => same.Key));
        Assert.Empty(texts.Where(text => text.English == "" || text.Vietnamese == "" || Places(text.English) != Places(text.Vietnamese)).Select(text => text.Id));
        // GetRawConstantValue works on const fields only. A public static field that is not const
        // would make it throw, so these two classes must hold nothing but string constants.
        var needed = ((Type[])[typeof(LangCode), typeof(ApiCode)]).SelectMany(type => type.GetFields(BindingFlags.Public | BindingFlags.Static))
            .Select(field => (string)field.GetRawConstantValue()!)
            .Concat(config.ConfigCharacterAutoAnim.Records.Select(reaction => reaction.RefName));
        Assert.Empty(needed.Except(texts.Select(text => text.Id)));

        // Reduces a text to its set of placeholders: "{1} of {0}, {1}" becomes "{0},{1}".
        // Translations may thus reorder or repeat them, but not drop or add one. Only a single
        // digit between braces is recognised.
        static string Places(string text) => string.Join(',', Regex.Matches(text, @"\{\d\}").Select(place => place.Value).Distinct().Order());
    }
}
