/*
 * Packs the program's resources into a temporary folder and loads them again by two ways: from the
 * test server through RemoteResourceManager, and straight from the folder through
 * StreamingResourceManager. The constructor writes the packs, and the tests then spoil, replace or
 * remove some of them. Open hands the folder to the server, restarts it and fetches bootstrap and
 * config before it makes a manager, so change the manifest before calling Open. Serves checks that
 * loaded packs yield items, sounds, bins and avatars.
 */
namespace Tolvix.Tests;

/// <summary>The program's own resources out of packs, as the pack verb makes them.</summary>
public sealed class AssetPackTests : PlayTest
{
    readonly string packs = Directory.CreateTempSubdirectory("tolvix-packs-").FullName;

    public AssetPackTests()
    {
        GamePacks.Write(packs, "../packs/");
        App.Serve<RTReader>(new SceneObject("Reader").Add<RTReader>());
    }

    public override void Dispose()
    {
        // The base goes first, so the folder is still there while the rest shuts down.
        base.Dispose();
        Directory.Delete(packs, true);
    }

    [Fact]
    public void What_the_server_offers_is_downloaded_once_and_serves_like_the_programs_own()
    {
        var resources = Open();
        // Shows that the packs really are missing at first; otherwise the zero below would prove
        // nothing.
        Assert.True(resources.GetMissingDownloadSize() > 100_000);
        var progress = new ProgressReporter();
        Assert.Equal((true, "OK"), Outcome(resources.DownloadAll(progress)));
        Assert.Equal((0, resources.Resources.Count), (resources.GetMissingDownloadSize(), progress.Completed));
        Assert.Equal(1, progress.Progress, 0.001);
        Serves(resources);

        var again = Open();
        // Counted only after Open, which makes requests of its own. The equal count below then
        // means that the second DownloadAll asked the server for nothing.
        var requests = GlobalApp.Resolve<IHttpService>().RequestCount;
        // The files are on the disk by now, yet a new manager refuses to load until its own
        // DownloadAll has run.
        Assert.Equal((false, "Bundle AssetCards is not dowloaded to load."), Outcome(again.Load(null, "AssetCards")));
        Assert.Equal((true, "OK"), Outcome(again.DownloadAll()));
        Assert.Equal(requests, GlobalApp.Resolve<IHttpService>().RequestCount);
    }

    [Fact]
    public void Packs_beside_the_program_need_no_server()
    {
        // Folder is static, so it has to be set before the manager is initialized.
        StreamingResourceManager.Folder = packs;
        IResourceManager resources = new SceneObject("Beside").Add<StreamingResourceManager>();
        Assert.True(resources.Initialize().IsSuccess);
        Assert.Equal((0, true), (resources.GetMissingDownloadSize(), resources.DownloadAll().IsDone));
        // A name that no pack bears doesn't make the whole Load fail.
        Assert.Equal((true, "OK"), Outcome(resources.Load(null, "AssetCards", "no such pack")));
        Assert.NotNull(resources.GetComponentOnPrefabResource<AssetCards>());
        resources.Unload("AssetCards");
        Assert.Null(resources.GetComponentOnPrefabResource<AssetCards>());
    }

    [Fact]
    public void A_pack_that_arrives_damaged_or_not_at_all_is_told_and_the_earlier_one_stays()
    {
        var resource = Open().Get("AssetCards")!;
        Assert.True(Await(resource.Download()).IsSuccess);
        // The preference holds the path of the downloaded file, which the checks below look for on
        // the disk.
        var earlier = Preferences.GetString("KEY_BUNDLE_AssetCards");

        // The new pack has the same name but another content, a root named New, by which the last
        // checks tell it from the earlier one.
        var newer = AssetPacker.Write("AssetCards", [("templates/AssetCards.xml", "<AssetCards name=\"New\"/>"u8.ToArray())], packs, "../packs/");
        BundleManifestFile.Write([newer], packs);
        // What no manifest lists any more only takes space.
        Assert.Equal(newer.Path, Path.GetFileName(Assert.Single(Directory.GetFiles(packs, "*.pack"))));
        var file = Path.Combine(packs, newer.Path);
        var sound = File.ReadAllBytes(file);
        // Nine bytes are cut off the end, while the file's name and the manifest stay as they
        // were.
        File.WriteAllBytes(file, sound[..^9]);
        resource = Open().Get("AssetCards")!;
        // Both downloads are asked for before either is awaited, so the second call has to join
        // the first and return the same action.
        var both = new[] { resource.Download(), resource.Download() };
        Assert.StartsWith("File is broken", Await(both[0]).Message);
        Assert.Same(both[0], both[1]);

        File.Delete(file);
        // The file is gone from the server too, but the lack of space is what has to be told.
        RemoteResource.FreeSpace = _ => 0;
        Assert.Equal("DOWNLOAD_NO_SPACE", Await(resource.Download()).Message);
        // FreeSpace is static, and the download below needs room again.
        RemoteResource.FreeSpace = _ => long.MaxValue;
        Assert.True(File.Exists(earlier));

        File.WriteAllBytes(file, sound);
        Assert.True(Await(resource.Download()).IsSuccess);
        Assert.True(Await(resource.Load()).IsSuccess);
        Assert.Equal("New", resource.GetPrefab()!.Name);
        // The earlier file outlived both failures and goes only now that a sound one has taken its
        // place.
        Assert.False(File.Exists(earlier));
    }

    [Fact]
    public void A_manifest_names_no_files_elsewhere()
    {
        // The pack is written under a proper name and only its entry is changed, so the manifest
        // points out of its folder.
        var outside = AssetPacker.Write("Outside", [("a.txt", [])], packs) with { Path = "../Outside.pack" };
        BundleManifestFile.Write([outside], packs);
        Assert.Null(Open().Get("Outside"));
        ExpectError("no proper file name");
    }

    void Serves(IResourceManager resources)
    {
        App.Serve(resources);
        Assert.Null(resources.GetComponentOnPrefabResource<AssetItems>());
        // One sound is named twice on purpose: a repeated name must not spoil the Load.
        Assert.Equal((true, "OK"), Outcome(resources.Load(null, "AssetItems", "AssetAvatars", "AssetBins", "AssetSounds", "SOUND_ButtonClick", "SOUND_ButtonClick")));
        Assert.NotNull(resources.GetComponentOnPrefabResource<AssetItems>()!.GetItem(ItemIds.Gold));
        Assert.Equal("ButtonClick", (resources.Get("SOUND_ButtonClick")!.GetPrefabComponent<AssetAnyHolder>()!.Asset as AudioClip)?.Name);
        // Two questions for the same bin, the second before the first is answered, must share one
        // result.
        var medals = Task.WhenAll(AssetBins.I!.GetAsync("medals"), AssetBins.I.GetAsync("medals"));
        Await(() => medals.IsCompleted);
        Assert.Same(medals.Result[0], medals.Result[1]!);
        SkeletonData? avatar = null;
        resources.GetComponentOnPrefabResource<AssetAvatars>()!.Initialize();
        resources.GetComponentOnPrefabResource<AssetAvatars>()!.Get("9008", skeleton => avatar = skeleton);
        Await(() => avatar != null);
        // The avatars' pack is found under a prefix and the MD5 hash of "avatars", and has to be
        // idle once the avatar is there.
        var pack = resources.Get("tolbin_a_" + new Checksum().HashMd5String("avatars"))!;
        Assert.Equal(ResourceState.Idle, pack.State);
        Assert.Equal(128, avatar!.FindSkin("9008")!.Attachments.Values.Single()!.Sprite.Size.X);
    }

    /// <summary>As at the start of the program.</summary>
    IResourceManager Open()
    {
        // Set before the restart, so that the server comes up with these packs.
        Server.Packs = packs;
        Task.Run(Server.Restart).GetAwaiter().GetResult();
        var config = GlobalApp.Resolve<IConfigAll>();
        config.Bootstrap = Await(GlobalApp.Resolve<GameApiServices>().BootstrapRequest(new() { platform = "android", version = BuildInfo.Version })).Result!.Object!;
        Assert.True(Await(config.DownloadLatestConfig(null)).IsSuccess);
        IResourceManager resources = new SceneObject("Resources").Add<RemoteResourceManager>();
        Assert.True(resources.Initialize().IsSuccess);
        return resources;
    }

    (bool, string?) Outcome(AsyncAction action) => (Await(action).IsSuccess, action.Message);
}
