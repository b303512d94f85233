/*
 * Registers a template whose root is an AssetMap with a single entry and reads it through
 * BuildInResourceManager as a prefab resource, where repeated requests share one instance and
 * unknown names, keys and indexes give null.
 */
namespace Tolvix.Tests;

public sealed class ResourceTests : ClientTest
{
    public sealed class TestIcons : AssetMap<Sprite>;

    [Fact]
    public void Templates_are_resources_and_carry_what_was_authored_with_them()
    {
        Templates.Add("TestIcons", "test", """<TestIcons><Map member="Storage"><Item key="7" value="cards/back"/></Map></TestIcons>""");
        IResourceManager resources = new SceneObject("resources").Add<BuildInResourceManager>();
        var icons = resources.GetComponentOnPrefabResource<TestIcons>();
        Assert.Same(icons, resources.GetComponentOnPrefabResource<TestIcons>());
        Assert.Same(Sprites.Get("cards/back"), icons?.GetById("7"));
        Assert.Null(icons!.GetById("8"));
        // The only entry has the key 7 but the index 0, so index 1 is already past the end.
        Assert.Same(Sprites.Get("cards/back"), icons.GetByIndex(0));
        Assert.Null(icons.GetByIndex(1));
        Assert.Null(resources.Get("nothing of that name"));
        Assert.Equal(0, resources.GetMissingDownloadSize());
        Templates.Remove("TestIcons");
    }
}
