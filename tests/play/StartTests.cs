namespace Tolvix.Tests;

/// <summary>The whole program without its window, played from the first picture to the lobby.</summary>
public sealed class StartTests : ProgramTest
{
    readonly DirectoryInfo packs = Directory.CreateTempSubdirectory("tolvix-packs-");

    public override void Dispose()
    {
        base.Dispose();
        packs.Delete(true);
    }

    [Theory]
    [InlineData(ResourceMode.BuildIn)]
    [InlineData(ResourceMode.Remote)]
    [InlineData(ResourceMode.StreamingAsset)]
    public void A_guest_is_in_the_lobby_after_three_presses_and_at_once_the_next_time(ResourceMode resources)
    {
        if (resources != ResourceMode.BuildIn) OfferPacks();
        Launch(resources);
        Do("@[Button] Yes");
        Do("@[Button] Device");
        Do("Touch");
        Live(() => LobbyController.I.Exists());
        var (id, name) = (AccountData.I.UserId, AccountData.I.DisplayName);
        Assert.Equal(name, Read("@[Text] Name"));

        EndProgram();
        Launch(resources);
        Do("Touch");
        Live(() => LobbyController.I.Exists());
        Assert.Equal((id, name), (AccountData.I.UserId, Read("@[Text] Name")));
    }

    void OfferPacks()
    {
        GamePacks.Write(packs.FullName, "../packs/");
        StreamingResourceManager.Folder = Server.Packs = packs.FullName;
        Task.Run(Server.Restart).GetAwaiter().GetResult();
    }
}
