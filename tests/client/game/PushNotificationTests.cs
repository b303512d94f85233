/*
 * Checks how push notifications are set up, for whom the device is registered, and which message
 * decides what to open. A fake Firebase service shows whether it was started and lets the tests
 * deliver messages by hand, while the peer counts the registrations.
 */
namespace Tolvix.Tests;

public sealed class PushNotificationTests : PeerTest
{
    readonly FirebaseService service = new();

    public PushNotificationTests()
    {
        App.Serve<IFirebaseService>(service);
        App.Serve<IFeatureDataManager, FeatureDataManager>(() => new SceneObject("Features").Add<FeatureDataManager>());
        GlobalApp.Resolve<IFeatureDataManager>();
    }

    [Fact]
    public void The_device_is_registered_for_whoever_is_signed_in()
    {
        var data = PushNotificationData.I;
        Authentication.IsLogin = false;
        // Without a signed-in user the service starts only when it is forced to.
        data.InitializeIfNeed(false);
        Assert.False(service.IsReady);
        data.InitializeIfNeed(true);
        Assert.True(service.IsReady);
        Assert.Equal(DataState.Loaded, data.State);

        foreach (var user in (string[])["linh", "linh", "minh"])
        {
            Authentication.UserId = user;
            Authentication.Login(LoginMode.Guest, null, null);
        }
        // Three logins make two requests, because the second login of linh is already registered.
        Await(() => peer.Requests.Count == 2);
        Assert.Single(peer.Requests, static request => request.Contains("linh"));
    }

    [Fact]
    public void The_first_message_says_what_to_open()
    {
        var data = PushNotificationData.I;
        data.InitializeIfNeed(true);
        // A message without data must not count as the first one.
        service.Receive(new("0", null));
        service.Receive(new("1", new Dictionary<string, string> { ["tolvix_params"] = """{"type":"open_popup","payload":{"popup":"EggController","data_context":{"legendSetId":"3"}}}""" }));
        service.Receive(new("2", new Dictionary<string, string> { ["tolvix_params"] = """{"type":"other"}""" }));
        Assert.Equal(("open_popup", "other"), (data.InitPayload!.type, data.LatestPayload!.type));
        var popup = data.InitPayload.payload!.ToObject<PushNotificationOpenPopup_Payload>()!;
        // The stored text 3 is converted, while the missing userId gives the default -1 and not
        // the 1 that its converter would return.
        Assert.Equal((3, -1), (popup.GetField_DataContext("legendSetId", value => int.Parse(value.ToString()), -1), popup.GetField_DataContext("userId", value => 1, -1)));

        service.Receive(new("3", new Dictionary<string, string> { ["tolvix_params"] = "{" }));
        ExpectError("");
        // Broken parameters are reported as an error and leave the last good payload in place.
        Assert.Equal("other", data.LatestPayload.type);
    }
}
