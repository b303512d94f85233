/*
 * Loads tables from short texts and checks how cells, records and look-ups behave, including input
 * that is incomplete or makes no sense. The Load helper prepares a text as the table expects it
 * and is shared by the tests that bring their own text. The outfit tests read the authored skin
 * table instead, because they need real pieces and the character's skeleton. The test of constants
 * also uses the local store, where the state of a matching block is kept between calls.
 */
namespace Tolvix.Tests;

public sealed class ConfigTableTests : ClientTest
{
    [Fact]
    public void A_record_goes_on_until_the_required_column_is_filled_again()
    {
        var shop = new ConfigShop();
        // Two header lines come first. Row 7 opens a record, and the rows with an empty id add
        // Hammer and Gold to its items, even across blank rows. The IGNORE row is dropped, and 8
        // begins a new record whose missing cells take their defaults.
        Assert.True(Load(shop, """
            Id,Name
            id,name
            7,Pack,,Internal,Day,2,Gold,"12,500",,Egg,3,13,TRUE
            ,,,,,,,,,Hammer,1,12
            ,,,,,,,,,,,

            ,,,,,,,,,Gold,100,2
            IGNORE,Old
            8,Single
            """));
        Assert.Equal([7, 8], shop.Records.Select(product => product.Id));
        var pack = shop.Records[0];
        Assert.Equal([13, 12, 2], pack.Items.Select(item => item.ItemId));
        Assert.Equal((ShopCategory.Internal, LimitType.Day, PriceType.Gold, 12_500, true), (pack.Category, pack.LimitType, pack.CurrencyType, pack.CurrencyAmount, pack.Active));
        Assert.Equal(PriceType.None, shop.Records[1].CurrencyType);

        // A row that continues a record needs one before it. The index counts from zero and
        // includes both headers, hence 2. The failed load also drops the records that were loaded
        // earlier.
        Assert.False(Load(shop, "Id\nid\n,,,,,,,,,Lost,1,2"));
        ExpectError("the csv contains invalid composed row at index: 2");
        Assert.Equal((false, 0), (shop.IsReady, shop.Rows));
    }

    [Fact]
    public void Cells_that_make_no_sense_count_as_empty()
    {
        var vip = new ConfigVip();
        // "many" becomes 0 and "yes" becomes false, as does "1": of these cells only "True" counts
        // as true. Commas are dropped as thousands separators, so "1,000" is 1000 and "0,5" is 5,
        // not a half.
        Assert.True(Load(vip, "Id\n1,many,\"1,000\",1.25,yes,True\n2,-5,2,\"0,5\",1,FALSE"));
        Assert.Equal([(0, 1000, 1.25f, false, true), (-5, 2, 5f, false, false)],
            vip.Records.Select(tier => (tier.FromScore, tier.ToScore, tier.ShopGoldPackageMul, tier.TextEffect, tier.ShopVip)));

        var anims = new ConfigCharacterAnim();
        // An enum can be given by name or by number, so 3 is BeHit. Names mind their case: "kiss"
        // is logged as an error and falls back to Idle.
        Assert.True(Load(anims, "Name\nKiss,k\n3,hit\nkiss,x"));
        ExpectError("Failed to parse enum: kiss");
        Assert.Equal([CharacterAnimType.Kiss, CharacterAnimType.BeHit, CharacterAnimType.Idle], anims.Records.Select(anim => anim.Name));
        // There is no record for Sad, so the answer comes from the first record, not from the one
        // for Idle.
        Assert.Equal("k", anims.GetAnim(CharacterAnimType.Sad));
    }

    [Fact]
    public void Look_ups_follow_a_table_that_was_loaded_again()
    {
        var items = new ConfigItem();
        Load(items, "Id,Name\nid,name\n5,Old");
        // This look-up before the second load matters: an index built now and kept too long would
        // still answer "Old" afterwards.
        Assert.Equal("Old", items.GetConfigItemById(5)!.Name);
        Load(items, "Id,Name\nid,name\n5,New");
        // Merge adds to the loaded records, so 5 is still found beside 6, whereas loading replaces
        // them.
        items.Merge([new ConfigItemRecord { Id = 6 }]);
        Assert.Equal(("New", 6), (items.GetConfigItemById(5)!.Name, items.GetConfigItemById(6)!.Id));

        var tiers = new ConfigVip();
        Load(tiers, "Id\n1,10");
        Assert.True(tiers.Map.TryGet(1, out _));
        Load(tiers, "Id\n2,10");
        Assert.False(tiers.Map.TryGet(1, out _));
    }

    [Fact]
    public void Constants_are_read_as_the_game_asks()
    {
        var time = GlobalApp.Resolve<ITime>();
        var store = new LocalStore();
        App.Serve<ILocalStore>(store);
        var constants = new ConfigConstants();
        Load(constants, """
            a
            b
            RankedBetAmount,2.5
            RankedBetAmount,9
            StaminaRankCost,-0.5
            MIN_USER_GOLD_MUL_NORMAL,10
            BlockSpamMatching,1
            BlockSpamTimeoutInSec,,60;x; 300 ;3600
            BoxIds,, 5 ;;5;box;7
            ImplementedAds,,daily_kit; daily_quest
            TLMN2_Ranked_Impl,1
            """);
        // Fractions are rounded down, so 2.5 gives 2 and -0.5 gives -1. Of two rows with the same
        // name the first counts, and a missing constant yields the default passed in, here 4.
        Assert.Equal((2, 2, -1, 4), (constants.GetLong(ConstantEnums.RankedBetAmount), constants.GetInt(ConstantEnums.RankedBetAmount), constants.GetInt(ConstantEnums.StaminaRankCost), constants.GetInt(ConstantEnums.TourneyBanTimeMs, 4)));
        // The gold needed is the bet times the multiplier, 50 * 10 = 500. Exactly that much is
        // enough, and 499 is not.
        Assert.True(constants.CheckGoldJoinMatch(GameMode.NhatAnTat, 500, 50, out var needed));
        Assert.Equal(500, needed);
        Assert.False(constants.CheckGoldJoinMatch(GameMode.Basic, 499, 50, out _));
        // Blank, repeated and non-numeric entries are skipped. That 0 is no box shows that "box"
        // is not read as zero.
        Assert.True(constants.IsBoxItemId(5) && constants.IsBoxItemId(7) && !constants.IsBoxItemId(0));
        // Entries are compared whole after trimming, so "daily" does not match "daily_kit".
        Assert.True(constants.IsAdsImplemented("daily_quest") && !constants.IsAdsImplemented("daily"));
        Assert.True(constants.CheckTLMN2Impl("ranked") && !constants.CheckTLMN2Impl("casual"));

        Assert.False(constants.IsOnBlockMatching(out _));
        // The list is in seconds and the results in milliseconds. Each call moves one step on,
        // leaving out "x", and the last step repeats once the list is used up.
        Assert.Equal([60_000, 300_000, 3_600_000, 3_600_000], Enumerable.Range(0, 4).Select(_ => constants.SetBlockMatching()));
        store.BlockMatchingTime = 100_000;
        // 100 seconds lie between the steps of 60 and 300, so the next block is the 300.
        Assert.Equal(300_000, constants.GetNextBlockMatching());
        Assert.True(constants.IsOnBlockMatching(out var remain));
        // The range leaves room for the time that passes between storing and asking.
        Assert.InRange(remain, 90_000, 100_000);
        constants.RemoveBlockMatching();
        Assert.False(constants.IsOnBlockMatching(out _));
        // The store keeps the time under this key, and text that is no number must read as no
        // block.
        Preferences.SetString("BMTT", "damaged");
        Assert.Equal(0, store.BlockMatchingTime);
    }

    /// <summary>
    /// Only one reason is given, though several may apply: the set with two hats also lacks shoes,
    /// yet the duplicate is reported. The first set has 1040000 without its partner 1050000, and
    /// the fourth lacks the shoes, 1070000.
    /// </summary>
    [Theory]
    [InlineData("1000000 1020000 1030000 1040000 1070000 1090000", "Require both top-bottom skin.")]
    [InlineData("1000000 1020000 1030000 1040000 1050000 1060000 1070000 1090000", "Clothes can not be used at the same time with Top or Bottom")]
    [InlineData("1010000 1010010", "Duplicate Skin item: Hat")]
    [InlineData("1000000 1020000 1030000 1060000 1090000", "Shoes is required.")]
    [InlineData("1000000 1999999", "Skin id: 1999999 not found.")]
    [InlineData("", "Skin set is null or empty.")]
    public void An_outfit_that_does_not_work_says_why(string skins, string reason)
    {
        var table = new ConfigSkin();
        table.LoadManual(ConfigFiles.Read(table, Assets.Root));
        Assert.False(table.IsSkinSetValid([.. skins.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(int.Parse)], out _, out var error));
        Assert.Equal(reason, error);
    }

    [Fact]
    public void A_hat_leaves_only_the_hair_below_it()
    {
        var table = new ConfigSkin();
        table.LoadManual(ConfigFiles.Read(table, Assets.Root));
        var figure = new SceneObject("Figure").Add<SkeletonGraphic>();
        int[] outfit = DefaultSkins.GetDefaultSet();
        Assert.True(table.ApplySkinToSkeleton(figure, SkeletonData.Get("character"), outfit, out _));
        Assert.NotNull(figure.Skeleton!.FindSlot("hair")!.Attachment);
        // The same figure is dressed again, so the hair shown a moment ago must be taken off,
        // while the fringe stays visible under the hat.
        Assert.True(table.ApplySkinToSkeleton(figure, SkeletonData.Get("character"), [.. outfit, DefaultSkins.Hat], out _));
        Assert.Null(figure.Skeleton!.FindSlot("hair")!.Attachment);
        Assert.NotNull(figure.Skeleton.FindSlot("fringe")!.Attachment);
        Assert.False(table.ApplySkinToSkeleton(figure, null, outfit, out var error));
        Assert.Equal("The SkeletonData is null.", error);
    }

    /// <summary>
    /// Protected tables must be given protected text. Line endings are made uniform first, as a raw
    /// string carries those of its source file.
    /// </summary>
    internal static bool Load(IConfigBase table, string text) => table.LoadManual(table.IsProtected ? Utils.ProtectString(text.ReplaceLineEndings("\n")) : text);
}
