/*
 * Checks signing in, linking and signing out with the client's Authentication against a real
 * server. Most calls go through Await, which lets the client work until the answer is there.
 * Results read without it have to be ready at once. AccountData shows which account is open, so
 * comparing its UserId before and after tells whether an account was found again or a new one
 * made.
 */
namespace Tolvix.Tests;

public sealed class SignInTests : PlayTest
{
    readonly List<string> events = [];

    public SignInTests()
    {
        Authentication.OnPostLogin += () => events.Add("in");
        // The name is read from the session, so this event has to come before the session is
        // cleared.
        Authentication.OnPreLogout += () => events.Add($"out {Authentication.Session!.Me.displayName}");
    }

    [Fact]
    public void A_guest_has_an_account_that_this_device_opens_until_the_sign_out()
    {
        Assert.Equal("AUTH_NO_LOGGED_PLAYER", Authentication.GetMe().CodeStr);
        // Guest opens an account that the device already has and makes none. GuestCreate makes
        // one.
        Assert.Equal("api.auth.device.unknown", Await(Authentication.Login(LoginMode.Guest, null, null)).CodeStr);

        Assert.Equal("OK", Await(Authentication.Login(LoginMode.GuestCreate, null, null)).Message);
        var account = AccountData.I;
        Assert.True(account.IsValid && account.Gold > 0 && account.Silver > 0);
        Assert.Equal([LoginProviderType.Device], account.Me!.providers);
        Assert.Equal(DefaultSkins.GetDefaultSet(), InventoryData.I.GetUserEquipedSkins(false));
        var store = GlobalApp.Resolve<ILocalStore>();
        // The saved login holds the word "saved" in place of the access token.
        Assert.Equal("""{"Mode":1,"AccessToken":"saved"}""", store.LastLogin.Value);
        var id = account.UserId;

        // With false the device keeps its account, so the next Guest login finds the same id. With
        // true, further down, the saved login is emptied and the device is unknown again.
        Await(Authentication.Logout(false));
        // The same AccountData object is emptied at the sign-out and filled again later, so the
        // reference taken above stays good.
        Assert.Equal((false, "", 0), (account.IsValid, account.UserId, (long)account.Gold));
        Assert.Equal("Already logout.", Authentication.Logout(true).Message);
        Await(Authentication.Login(LoginMode.Guest, null, null));
        Assert.Equal(id, account.UserId);

        var name = account.DisplayName;
        Await(Authentication.Logout(true));
        Assert.Equal("", store.LastLogin.Value);
        Assert.Equal("api.auth.device.unknown", Await(Authentication.Login(LoginMode.Guest, null, null)).CodeStr);
        // Two sign-ins and two sign-outs make four entries. The refused logins and the second
        // sign-out add none.
        Assert.Equal(["in", $"out {name}", "in", $"out {name}"], events);

        // Where nobody answers, the password is not to blame.
        Task.Run(async () => await Server.Local.DisposeAsync()).GetAwaiter().GetResult();
        var login = Authentication.Login(LoginMode.VostrelId, "linh", "secret");
        Await(() =>
        {
            // Between two tries time has to pass.
            World.Step(0.005);
            Thread.Sleep(1);
            return login.IsDone;
        });
        Assert.Equal(LangCode.code_network_connection, login.CodeStr);
    }

    [Fact]
    public void Who_signs_out_while_the_server_is_away_leaves_the_account_to_nobody()
    {
        Await(Authentication.Login(LoginMode.GuestCreate, null, null));
        var left = AccountData.I.UserId;
        // The server refuses the sign-out twice. The next guest must still get a new account
        // instead of the one left behind.
        Server.Tests.Faults.Refuse("api/auth/logout", "api.error", 2);
        Await(Authentication.Logout(true));
        Await(Authentication.Login(LoginMode.GuestCreate, null, null));
        Assert.NotEqual(left, AccountData.I.UserId);
    }

    [Fact]
    public void A_provider_account_is_linked_and_found_again_on_another_device()
    {
        // Dialog.Name is still null here, so the provider gives nobody and the login fails.
        Assert.Equal("AUTH_FACEBOOK_SERVICE_RETURN_FAILED", Await(Authentication.Login(LoginMode.Facebook, null, null)).CodeStr);
        Await(Authentication.Login(LoginMode.GuestCreate, null, null));
        var id = AccountData.I.UserId;

        Dialog.Name = "Linh";
        Assert.True(Await(Authentication.LinkGoogle()).IsSuccess);
        Assert.Equal("Platform is not supported.", Await(Authentication.LinkApple()).Message);
        // Asks for the account again, so that AccountData knows of the new link before it is
        // checked.
        Await(Authentication.GetMe());
        Assert.True(AccountData.I.IsHardLinked());

        Await(Authentication.Logout(true));
        // Under another device id the account can't be found by the device, so the same id has to
        // come from the Google link.
        DeviceId = "device-2";
        Assert.True(Await(Authentication.Login(LoginMode.Google, null, null)).IsSuccess);
        Assert.Equal(id, AccountData.I.UserId);

        // Another name stands for another Google user, who gets a different account even though
        // the first is still signed in.
        Dialog.Name = "Somebody else";
        Assert.True(Await(Authentication.Login(LoginMode.Google, null, null)).IsSuccess);
        Assert.NotEqual(id, AccountData.I.UserId);
    }

    [Fact]
    public void What_can_not_be_sent_says_so_at_once()
    {
        // These results are read without Await, so the refusal has to be there as soon as the call
        // returns.
        Assert.Equal("client.auth.vostrel.empty.input", Authentication.Login(LoginMode.VostrelId, "linh", "").Message);
        Assert.Equal("Not supported login mode: 6", Authentication.Login((LoginMode)6, null, null).Message);
        ExpectError("Not supported login mode: 6");
        Assert.Equal("AUTH_NO_LOGGED_PLAYER_TO_RECONNECT", Authentication.Reconnect(3, 1).CodeStr);
        Await(Authentication.Login(LoginMode.GuestCreate, null, null));
        // With no tries left the reconnection fails even though somebody is signed in. Before the
        // login it failed for want of a player.
        Assert.Equal("Too many retries.", Await(Authentication.Reconnect(0, 1)).Message);
        // An unknown name gets the code for a wrong password.
        Assert.Equal("api.auth.vostrel.password.wrong", Await(Authentication.Login(LoginMode.VostrelId, "nobody", "secret")).CodeStr);
    }
}
