/*
 * Plays the program from launch to the lobby under good and bad conditions: different resource
 * sources, newer packs, a server that stops or refuses, damaged settings, maintenance, a ban and a
 * restart during loading. The tests press buttons by name and wait until a screen appears. Tests
 * with packs call OfferPacks before Launch, and Renew works on the manifest that OfferPacks wrote.
 * A stopped server is started again within the test, at the moment when the next attempt needs it.
 */
using System.Text;

namespace Tolvix.Tests;

/// <summary>The whole program without its window, played from the first picture to the lobby.</summary>
public sealed class StartTests : ProgramTest
{
    /// <summary>
    /// Each test has a pack folder of its own, so changed packs can't reach another test.
    /// </summary>
    readonly DirectoryInfo packs = Directory.CreateTempSubdirectory("tolvix-packs-");

    public override void Dispose()
    {
        // The base cleans up first, and only then is the pack folder deleted.
        base.Dispose();
        packs.Delete(true);
    }

    [Theory]
    [InlineData(ResourceMode.BuildIn)]
    [InlineData(ResourceMode.Remote)]
    [InlineData(ResourceMode.StreamingAsset)]
    public void A_guest_is_in_the_lobby_after_three_presses_and_at_once_the_next_time(ResourceMode resources)
    {
        // The built-in mode is the only one that runs without a pack folder.
        if (resources != ResourceMode.BuildIn) OfferPacks();
        Launch(resources);
        EnterAsGuest();
        var (id, name) = (AccountData.I.UserId, AccountData.I.DisplayName);
        Assert.Equal(name, Read("@[Text] Name"));
        Assert.Equal(ResourceState.Loaded, GlobalApp.Resolve<IResourceManager>().Get("SettingController")!.State);
        UIAlertController.ShowAlert("title", "message");
        Do("Ok");

        EndProgram();
        Launch(resources);
        // No sign-in button is pressed here: the second launch must find the same account by
        // itself.
        ReturnToLobby();
        Assert.Equal((id, name), (AccountData.I.UserId, Read("@[Text] Name")));

        LoadingScene.Load(new GameSceneLoader(), false);
        Live(static () => World.Current.Scenes.Active.EndsWith(GameScenes.GameScene) && !LoadingView.I!.IsActiveAndLoading());
    }

    [Fact]
    public void Newer_packs_replace_scenes_effects_popups_and_how_things_look()
    {
        OfferPacks();
        Renew(nameof(VisualConst), "stamina_SatPhat_AdsRewarded=\"25\"", "stamina_SatPhat_AdsRewarded=\"77\"");
        Renew(nameof(AutoPopupManager), "maxShowAtOnce=\"2\"", "maxShowAtOnce=\"0\"");
        Renew(GameScenes.HomeScene, "<Use", "<Object name=\"Newer\"/><Use");
        Renew(nameof(VFXCollectAnyItems), "<Map", "<Object name=\"Newer\"/><Map");
        // The packs changed after OfferPacks had restarted the server, so it is restarted once
        // more before the launch.
        Run(Server.Restart);
        Launch(ResourceMode.Remote);
        EnterAsGuest();
        Assert.Equal((77, 0), (VisualConst.GetStaminaSatPhatAdsRewarded(), AutoPopupManager.I!.MaxShowAtOnce));
        // Only roots that belong to a scene are searched, since the object was added to the home
        // scene's template.
        Assert.True(World.Roots.Exists(static root => root.Scene != "" && root.Find("Newer") != null));
        Assert.NotNull(VFXCollectAnyItems.I!.Host.Find("Newer"));
    }

    [Fact]
    public void A_server_that_ends_in_the_middle_is_waited_for()
    {
        Launch();
        Do("@[Button] Yes");
        Live(() => Sees("@[Button] Device"));
        // The server goes away only when the sign-in button is in sight, so it is the sign-in that
        // fails. After Ok and a restart, the same button must work.
        Run(async () => await Server.Local.DisposeAsync());
        Do("@[Button] Device");
        Do("Ok");
        Run(Server.Restart);
        Do("@[Button] Device");
        ReturnToLobby();
    }

    [Fact]
    public void What_a_sign_in_could_not_fetch_is_there_in_the_lobby()
    {
        Launch();
        string[] calls = ["api/me/inventories", "api/me/metadata/read", "api/user-level"];
        foreach (var call in calls) Server.Tests.Faults.Refuse(call, ApiCode.ServerError);
        Do("@[Button] Yes");
        Do("@[Button] Device");
        // Each refused call is told in an alert of its own, so three calls need three presses of
        // Ok.
        foreach (var _ in calls) Do("Ok");
        ReturnToLobby();
        Assert.Equal((DataState.Loaded, DataState.Loaded, DataState.Loaded), (AccountData.I.State, RemoteData.I.State, LevelData.I.State));
    }

    [Fact]
    public void Damaged_settings_a_full_disk_and_a_silent_server_are_told_and_lead_on()
    {
        // A lone brace is not valid JSON. The preferences are opened again afterwards so that the
        // damage is met.
        File.WriteAllText(Path.Combine(Folder, "preferences.json"), "{");
        Preferences.Open(Folder);
        // Nothing can be written where a folder lies in the way.
        var obstacle = Directory.CreateDirectory(Path.Combine(Folder, "preferences.json.new"));
        Run(async () => await Server.Local.DisposeAsync());
        Launch();
        foreach (var message in (string[])["Your settings were damaged", $"Nothing can be saved in {Folder}", $"Nobody answers at {Server.Local.Address}"])
        {
            Live(() => Sees("Ok"));
            Assert.StartsWith(message, Read("@[Text] Message"));
            // The server has to be back before Ok is pressed, because the program goes on from
            // there and needs an answer.
            if (message.StartsWith("Nobody", StringComparison.Ordinal)) Run(Server.Restart);
            Click("Ok");
        }
        // Saving works again from here on. How many saves failed until now isn't fixed, so the
        // loop below takes errors until none is left.
        obstacle.Delete();
        while (Errors > 0) ExpectError("The preferences can't be saved");
        EnterAsGuest();
    }

    [Fact]
    public void Maintenance_holds_the_start_and_a_total_ban_leads_back_to_it()
    {
        Launch();
        var notice = Path.Combine(Server.Folder, "notice.json");
        File.WriteAllText(notice, """{ "isMaintained": true }""");
        Live(() => Sees("Ok"));
        Assert.StartsWith("We are tidying up", Read("@[Text] Message"));
        // The notice must be gone before Ok is pressed, or the next attempt would meet the
        // maintenance again.
        File.Delete(notice);
        Click("Ok");
        EnterAsGuest();

        Run(() => Server.Tests.Ban(AccountData.I.UserId, UserBanCode.BAN_ALL, TimeSpan.FromHours(2), "Too loud."));
        Live(() => Sees("Ok"));
        Assert.StartsWith("Too loud.", Read("@[Text] Message"));
        Click("Ok");
        // The ban is told twice, first in the lobby and then at the start. Waiting for the lobby
        // to be gone keeps the first alert from being taken for the second.
        Live(() => !LobbyController.I.Exists() && Sees("Ok"));
        Assert.StartsWith("Too loud.", Read("@[Text] Message"));
    }

    [Fact]
    public void A_new_start_replaces_the_load_that_is_running()
    {
        Launch();
        Do("@[Button] Yes");
        Do("@[Button] Device");
        Do("Touch");
        var loading = GlobalApp.Resolve<ILoadingManager>();
        // The restart must hit a load that is under way and visible; the silent one then takes its
        // place.
        Live(() => loading is { IsLoading: true, Silent: false });
        GlobalApp.Resolve<IConnectionScreens>().Restart(silent: true);
        Do("Touch");
        Live(() => LobbyController.I.Exists() && !loading.IsLoading);
        // The load that was replaced must not leave an alert behind.
        Assert.False(UIAlertController.IsOpen);
    }

    void OfferPacks()
    {
        GamePacks.Write(packs.FullName, "../packs/");
        // The client's streaming folder and the server's packs are the same folder, so both remote
        // and streaming modes find the same files. The server restarts after it is set.
        StreamingResourceManager.Folder = Server.Packs = packs.FullName;
        Run(Server.Restart);
    }

    /// <summary>Offers a newer version of a template.</summary>
    void Renew(string name, string old, string now)
    {
        var file = Directory.GetFiles(Assets.PathOf("templates"), $"{name}.xml", SearchOption.AllDirectories).Single();
        var text = File.ReadAllText(file);
        var place = text.IndexOf(old, StringComparison.Ordinal);
        // IndexOf gives -1 for a missing text. Without this check a changed template would fail
        // later and less clearly.
        Assert.True(place > 0);
        // Only the first occurrence is replaced, and the pack is written under the same name.
        var newer = AssetPacker.Write(name, [($"templates/{name}.xml", Encoding.UTF8.GetBytes(text.Remove(place, old.Length).Insert(place, now)))], packs.FullName, "../packs/");
        // The old entry of this pack is left out and all others are kept, so the new manifest
        // names the pack once.
        var others = WireJson.Read<BundleManifest>(File.ReadAllText(ConfigBundle.PathIn(packs.FullName)))!.Prefabs!
            .Where(pack => pack.Id != name).Select(static pack => new AssetPackEntry(pack.Id!, pack.Checksum!, pack.Path!, pack.Size, pack.Url!));
        BundleManifestFile.Write([newer, .. others], packs.FullName);
    }
}
