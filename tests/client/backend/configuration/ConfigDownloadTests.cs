/*
 * Follows a table from the bootstrap's offer through download, checksum and local store into its
 * records. Offer announces a table with its address and checksum, while the peer is told
 * separately what to answer, so the two can be made to disagree. The store lies on a test
 * database, which lets a test damage what was kept. The last test needs no download and checks how
 * skins are merged into the item, shop and text tables.
 */
namespace Tolvix.Tests;

public sealed class ConfigDownloadTests : PeerTest
{
    const string Vips = "Id\n1,100";

    readonly TestDatabase disk = new();
    readonly ConfigAll config;

    public ConfigDownloadTests()
    {
        App.Serve<ILocalBaseStore>(new TestStore(disk));
        config = new SceneObject("Config").Add<ConfigAll>();
    }

    [Fact]
    public void A_table_is_downloaded_once_for_each_version()
    {
        var text = Utils.ProtectString(Vips);
        peer.Then(text);
        // The name is given in capitals on purpose: it must find ConfigVip regardless of case.
        Offer("CONFIGVIP", text);
        Assert.True(Await(config.DownloadLatestConfig(null)).IsSuccess);
        Assert.Equal([100], config.ConfigVip.Records.Select(tier => tier.FromScore));
        Assert.False(File.Exists(Path.Combine(CorePaths.FileService, "ConfigVip")));

        Assert.True(Await(config.DownloadLatestConfig(null)).IsSuccess);
        // The second load found the stored copy with the offered checksum and sent no request.
        Assert.Single(peer.Requests);

        // What was damaged on the disk is not trusted.
        GlobalApp.Resolve<ILocalBaseStore>().GetConfig("ConfigVip")!.Content.Value = Utils.ProtectString("Id\n2,7");
        // The altered copy is properly protected but no longer fits the checksum. It has to be
        // fetched again, giving a second request and the score 100 instead of 7.
        peer.Then(text);
        Assert.True(Await(config.DownloadLatestConfig(null)).IsSuccess);
        Assert.Equal((2, 100), (peer.Requests.Count, config.ConfigVip.Records[0].FromScore));
    }

    [Fact]
    public void A_table_that_can_not_be_had_fails_the_whole_and_can_be_tried_again()
    {
        Offer("ConfigVip", Utils.ProtectString(Vips));
        // This answer doesn't match the offered checksum, so it is refused and the table stays
        // unready.
        peer.Then("something else");
        var failed = Await(config.DownloadLatestConfig(null));
        Assert.False(failed.IsSuccess);
        Assert.StartsWith("File is broken: ", failed.Message);
        Assert.False(config.ConfigVip.IsReady);

        // The offer is unchanged, so a failed attempt must leave nothing behind that blocks the
        // next one.
        peer.Then(Utils.ProtectString(Vips));
        Assert.True(Await(config.DownloadLatestConfig(null)).IsSuccess);
    }

    [Fact]
    public void Outfit_pieces_become_items_that_have_names_and_prices()
    {
        config.Bootstrap = new();
        var authoredItems = Read(new ConfigItem()).Rows;
        var authoredProducts = Read(new ConfigShop()).Rows;
        // Loading twice shows that the pieces are not added a second time; otherwise the counts
        // below would be too high.
        for (var time = 0; time < 2; time++) Assert.True(Await(config.DownloadLatestConfig(null)).IsSuccess);

        var skins = config.ConfigSkin.Records;
        Assert.Equal(authoredItems + skins.Length, config.ConfigItem.Rows);
        // Merged items stand behind the authored ones, so Take keeps to the authored items. Skins
        // are counted by their price instead, which avoids counting a piece twice.
        var forSale = skins.Count(skin => skin.PriceType != PriceType.None) + config.ConfigItem.Records.Take(authoredItems).Count(item => item.ShopActive);
        Assert.Equal(authoredProducts + forSale, config.ConfigShop.Rows);
        Assert.Equal("Equipment", config.ConfigItem.GetConfigItemById(DefaultSkins.Hair)!.Type);
        Assert.Contains(config.ConfigLocalization.Records, text => text.Id == $"SKIN_{DefaultSkins.Hair}");
    }

    static T Read<T>(T table) where T : IConfigBase
    {
        Assert.True(table.LoadManual(ConfigFiles.Read(table, Assets.Root)));
        return table;
    }

    /// <summary>
    /// The checksum is taken from the protected text, as it travels, and not from the plain table.
    /// </summary>
    void Offer(string table, string text) => config.Bootstrap = new()
    {
        assets = [new() { type = table, url = $"{peer.Url}/tables/{table}", checksum = Utils.StringToMD5(text) }],
    };
}
