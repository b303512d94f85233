/*
 * Checks that the config tables are downloaded only once: the request count rises by one for each
 * of the 18 assets, then stays the same on a second call.
 */
namespace Tolvix.Tests;

public sealed class TablesFromServerTests : PlayTest
{
    [Fact]
    public void All_tables_come_from_the_server_once_and_from_the_disk_after_that()
    {
        var config = GlobalApp.Resolve<IConfigAll>();
        var bootstrap = Await(GlobalApp.Resolve<GameApiServices>().BootstrapRequest(new() { platform = "android", version = BuildInfo.Version }));
        config.Bootstrap = bootstrap.Result!.Object!;
        Assert.Equal(18, config.Bootstrap.assets!.Length);
        var http = GlobalApp.Resolve<IHttpService>();
        // Taken after the bootstrap request, so that only downloads are counted.
        var before = http.RequestCount;

        Assert.Equal((true, null), Outcome(Await(config.DownloadLatestConfig(null))));
        Assert.Equal(before + 18, http.RequestCount);
        Assert.True(config.ConfigSkin.IsSkinSetValid(DefaultSkins.GetDefaultSet(), out _, out _));

        Assert.Equal((true, null), Outcome(Await(config.DownloadLatestConfig(null))));
        Assert.Equal(before + 18, http.RequestCount);
    }

    /// <summary>
    /// Including the message lets a failed comparison show its reason.
    /// </summary>
    static (bool, string?) Outcome(AsyncAction action) => (action.IsSuccess, action.Message);
}
