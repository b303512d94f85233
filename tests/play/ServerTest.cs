namespace Tolvix.Tests;

/// <summary>A client whose user is signed in at a real server.</summary>
public abstract class ServerTest : BackendTest
{
    protected ServerTest()
    {
        Server = Run(TestServer.Start);
        App.Serve<INetworkApiConfig>(NetworkApiConfig.For(Server.Local.Address));
        App.Serve<IHttpService, HttpService>(() => new SceneObject("Http").Add<HttpService>());
        App.Serve(new GameApiServices());

        var me = Run(Server.Guest);
        (Authentication.UserId, Authentication.AccessToken) = (me.Id, me.Token!);
    }

    private protected TestServer Server { get; }

    public override void Dispose()
    {
        base.Dispose();
        Run(async () =>
        {
            await Server.DisposeAsync();
            return true;
        });
    }

    /// <summary>Lets the server's side work while no frame is played.</summary>
    protected static T Run<T>(Func<Task<T>> work) => Task.Run(work).GetAwaiter().GetResult();

    protected T Await<T>(Task<T> task)
    {
        Await(() => task.IsCompleted);
        return task.Result;
    }
}
