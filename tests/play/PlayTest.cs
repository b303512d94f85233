/*
 * Gives a test the client's services, wired to a real server but without the program's screens.
 * The constructor starts the server first, because its address goes into the network
 * configuration, and then registers the services that tests resolve. Device id and provider dialog
 * are doubles that a test sets through DeviceId and Dialog. Dispose ends the server before the
 * client.
 */
namespace Tolvix.Tests;

/// <summary>The client's real services against the real server.</summary>
public abstract class PlayTest : ClientTest
{
    readonly TestDevice device = new();

    protected PlayTest()
    {
        // A constructor can't await, so the start runs on the thread pool and this thread blocks
        // until it is done.
        Server = Task.Run(TestServer.Start).GetAwaiter().GetResult();
        App.Serve<INetworkApiConfig>(NetworkApiConfig.For(Server.Local.Address));
        App.Serve<IHttpService, HttpService>(() => new SceneObject("Http").Add<HttpService>());
        App.Serve<IChecksum>(new Checksum());
        App.Serve<ISystemInfo>(device);
        App.Serve(new GameApiServices());
        App.Serve<ILocalDatabase>(new LocalDatabase(CorePaths.LocalDatabase));
        // One object serves both interfaces, so what is written through one can be read through
        // the other.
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

    private protected TestServer Server { get; }

    protected Authentication Authentication { get; } = new();

    protected TestDialog Dialog { get; } = new();

    protected string DeviceId { set => device.DeviceId = value; }

    public override void Dispose()
    {
        Task.Run(async () => await Server.DisposeAsync()).GetAwaiter().GetResult();
        base.Dispose();
    }

    protected sealed class TestDialog : IProviderDialog
    {
        public string? Name { get; set; }

        /// <summary>
        /// A null name stands for a person who gives none, and the same null makes AskToShare
        /// answer false.
        /// </summary>
        public Task<string?> AskForName(string provider, IReadOnlyList<string> knownNames) => Task.FromResult(Name);

        public Task<bool> AskToShare(string provider, string link, string title) => Task.FromResult(Name != null);
    }
}
