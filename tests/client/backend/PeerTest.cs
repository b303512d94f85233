namespace Tolvix.Tests;

/// <summary>A client whose server says what the test has told it to.</summary>
public abstract class PeerTest : BackendTest
{
    protected readonly HttpPeer peer = new();

    protected PeerTest()
    {
        App.Serve<INetworkApiConfig>(NetworkApiConfig.For(peer.Url));
        App.Serve<IHttpService, HttpService>(() => new SceneObject("Http").Add<HttpService>());
        App.Serve(new GameApiServices());
    }

    public override void Dispose()
    {
        peer.Dispose();
        base.Dispose();
    }
}
