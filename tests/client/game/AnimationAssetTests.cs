/*
 * Checks the holders of animated pictures and the loading of binary animations behind them.
 * Holders find an animation by skin id and hand it to a callback, possibly some frames later, so
 * the tests step the world until the answer is there. AssetBins finds its entries by a hash of the
 * name, and the tests plant entries in its map to bring about each kind of failure. The authored
 * tables are served first, since they say which skins and animations must exist.
 */
namespace Tolvix.Tests;

public sealed class AnimationAssetTests : ClientTest
{
    readonly ConfigAll config;

    public AnimationAssetTests()
    {
        config = ServeAuthoredTables();
        App.Serve<IChecksum>(new Checksum());
        App.Serve<IResourceManager>(new SceneObject("Resources").Add<BuildInResourceManager>());
    }

    [Fact]
    public void Animated_pictures_have_a_skin_for_each_id_and_the_animation_that_is_played()
    {
        (AssetSkinSkeletonBase Holder, string Animation)[] kinds =
        [
            (AssetAvatars.I!, config.ConfigCharacterAnim.GetAnim(CharacterAnimType.Idle)), (AssetAvatarFrames.I!, "animation"), (AssetMedals.I!, "animation"),
            (AssetRankMedals.I!, "animation"), (AssetCharacterBackgrounds.I!, config.ConfigCharacterAnim.GetAnim(CharacterAnimType.Idle)), (AssetCharacterForegrounds.I!, "AppearFx"),
        ];
        // The order of the list matters: the check of effects below takes the last two,
        // backgrounds and foregrounds, by position.
        foreach (var (holder, animation) in kinds)
            foreach (var id in holder.Items.SelectMany(item => item.Skins))
            {
                // Cleared for each id, so that an earlier answer can't pass for this one.
                SkeletonData? found = null;
                holder.Get(id, skeleton => found = skeleton);
                PlayUntil(() => found != null, 1);
                Assert.True(found!.FindSkin(id) != null && found.FindAnimation(animation) != null, $"{holder.GetType().Name} can't show {id}");
            }
        var effects = config.ConfigSkin.Records.Where(skin => skin.Type is SkinType.Effects or SkinType.Appear).Select(skin => skin.SpineSkin);
        // Comparing the sorted lists finds a missing skin as well as one too many or one listed
        // twice.
        Assert.Equal(effects.Order(), kinds[4..].SelectMany(kind => kind.Holder.Items).SelectMany(item => item.Skins).Order());
        // One for all: a default that moved would be shown for whatever does not.
        var asked = false;
        AssetAvatars.I!.GetDefaultAvatar(skeleton => asked = skeleton == null);
        Assert.True(asked);
    }

    [Fact]
    public void A_missing_animation_is_told_to_everyone_who_asked_and_tried_again()
    {
        AssetMedals.I!.Items.Add(new SkeletonModal { ResourceName = "MEDAL_nothing_SkeletonData", Skins = ["1", "6001"] });
        // The holder must be initialized again before it finds skins that were added to Items.
        AssetMedals.I.Initialize();
        var answers = 0;
        for (var attempt = 1; attempt <= 2; attempt++)
        {
            for (var i = 0; i < 2; i++)
            {
                // A null adds 1 and an animation would add 100, so the total of 2, then 4, proves
                // that each caller was told of the failure in both attempts.
                AssetMedals.I.Get("1", skeleton => answers += skeleton == null ? 1 : 100);
                ExpectError("No bin found for: MEDAL_nothing_SkeletonData");
            }
            Play(0.2);
            Assert.Equal(2 * attempt, answers);
        }
        // The broken entry claims 6001 too, yet an animation arrives: it must not displace the one
        // that already serves this id.
        AssetMedals.I.Get("6001", skeleton => answers = skeleton == null ? 0 : -1);
        PlayUntil(() => answers == -1, 1);
    }

    [Fact]
    public void Whoever_asks_for_an_animation_learns_why_there_is_none()
    {
        var bins = AssetBins.I!;
        Assert.Null(AssetSkeletons.GetCharacterSkeleton());
        // The empty name comes first to show that it doesn't keep "character" from loading.
        var loader = new AssetBinsLoader(["", "character"]).Run(new AsyncAction());
        World.StartRoutine(loader);
        PlayUntil(() => AssetSkeletons.GetCharacterSkeleton() != null, 1);

        // This entry is found under the hash with "a_" before it, and the one in the next test
        // under the hash alone. Its resource does not exist, which gives "not found bundle"
        // instead of "not found".
        bins.Map["a_" + new Checksum().HashMd5String("puppet")] = new BinData { Resource = "PuppetPack" };
        var errors = new List<string?>();
        void Note(RTParser? animation, string? error) => errors.Add(error ?? animation!.rtData!.Name);
        bins.GetAsync("puppet", Note).Forget();
        bins.GetAsync("nobody", Note).Forget();
        bins.GetAsync("", Note).Forget();
        Play(0.1);
        // Sorted, because the order in which the three requests finish is not part of what is
        // promised.
        Assert.Equal(["name is null or empty", "not found", "not found bundle"], errors.Order());
        // A name without an entry is left out of the result and is no error.
        Assert.Equal(["PuppetPack"], bins.GetResourceIds("nobody", "puppet"));
    }

    [Fact]
    public void Those_who_ask_at_once_share_one_reading()
    {
        Templates.Add("TestPuppet", "test", "<AssetAnyHolder/>");
        // Twenty zero bytes are no animation, so the reader is reached but fails to parse them.
        GlobalApp.Resolve<IResourceManager>().Get("TestPuppet")!.GetPrefabComponent<AssetAnyHolder>()!.Asset = new byte[20];
        App.Serve(new SceneObject("Reader").Add<RTReader>());
        AssetBins.I!.Map[new Checksum().HashMd5String("puppet")!] = new BinData { Resource = "TestPuppet", Metadata = "damaged" };
        var errors = new List<string?>();
        // No frame passes between the three requests, so they are waiting together when the
        // reading ends.
        for (var i = 0; i < 3; i++) AssetBins.I.GetAsync("puppet", (_, error) => errors.Add(error)).Forget();
        Await(() => errors.Count == 3);
        Assert.All(errors, error => Assert.Equal("RTReader: exception when parse bytes.", error));
        // Once: a second reading would have complained as well.
        ExpectError("The animation puppet");
        // Templates are shared between tests, so what was added has to be taken out again.
        Templates.Remove("TestPuppet");
    }
}
