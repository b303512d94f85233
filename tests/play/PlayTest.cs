using Tolvix.Server;

namespace Tolvix.Tests;

/// <summary>The client's real services against the real server.</summary>
public abstract class PlayTest : ClientTest
{
    readonly string serverFolder = Directory.CreateTempSubdirectory("tolvix-play-").FullName;
    readonly TestDevice device = new();

    protected PlayTest()
    {
        Server = LocalServer.Start(new ServerOptions { Data = serverFolder, Assets = Assets.Root, ForTests = true, Seed = 1 }).GetAwaiter().GetResult();
        App.Serve<INetworkApiConfig>(NetworkApiConfig.For(Server.Address));
        App.Serve<IHttpService, HttpService>(() => new SceneObject("Http").Add<HttpService>());
        App.Serve<IChecksum>(new Checksum());
        App.Serve<ISystemInfo>(device);
        App.Serve(new GameApiServices());
        App.Serve<ILocalDatabase>(new LocalDatabase(CorePaths.LocalDatabase));
        var store = new LocalStore();
        App.Serve<ILocalStore>(store);
        App.Serve<ILocalBaseStore>(store);
        App.Serve<IConfigAll, ConfigAll>(() => new SceneObject("Config").Add<ConfigAll>());
        App.Serve<IFeatureDataManager, FeatureDataManager>(() => new SceneObject("Features").Add<FeatureDataManager>());
        App.Serve<IFacebookService>(new FacebookService());
        App.Serve<IGoogleGameSigin>(new GoogleGameSigin());
        App.Serve<IAppleSignInService>(new AppleSignInService());
        App.Serve<IProviderDialog>(Dialog);
        App.Serve<IAuthentication>(Authentication);
        GlobalApp.Resolve<IFeatureDataManager>();
    }

    protected LocalServer Server { get; }

    protected Authentication Authentication { get; } = new();

    protected TestDialog Dialog { get; } = new();

    protected string DeviceId { set => device.DeviceId = value; }

    public override void Dispose()
    {
        Server.DisposeAsync().AsTask().GetAwaiter().GetResult();
        Directory.Delete(serverFolder, true);
        base.Dispose();
    }

    protected sealed class TestDialog : IProviderDialog
    {
        public string? Name { get; set; }

        public Task<string?> AskForName(string provider, IReadOnlyList<string> knownNames) => Task.FromResult(Name);

        public Task<bool> AskToShare(string provider, string link, string title) => Task.FromResult(Name != null);
    }

    sealed class TestDevice : ISystemInfo
    {
        public string DeviceId { get; set; } = "device-1";
        public string DeviceName => "Test";
        public Platform Platform => Platform.PC;
        public string GetSystemLanguage() => "vi";
    }
}
