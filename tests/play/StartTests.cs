namespace Tolvix.Tests;

/// <summary>The whole program without its window, played from the first picture to the lobby.</summary>
public sealed class StartTests : ProgramTest
{
    [Fact]
    public void A_guest_is_in_the_lobby_after_three_presses_and_at_once_the_next_time()
    {
        Do("@[Button] Yes");
        Do("@[Button] Device");
        Do("Touch");
        Live(() => LobbyController.I.Exists());
        var (id, name) = (AccountData.I.UserId, AccountData.I.DisplayName);
        Assert.Equal(name, Read("@[Text] Name"));

        EndProgram();
        Launch();
        Do("Touch");
        Live(() => LobbyController.I.Exists());
        Assert.Equal((id, name), (AccountData.I.UserId, Read("@[Text] Name")));
    }
}
