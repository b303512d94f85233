/*
 * Writes asset packs into a temporary folder, loads them through the frame loop and checks what
 * they add to the templates and sprites. Write and Load are the two halves of each round trip: the
 * entry from Write names the file that Load opens. Closing a pack must undo what it brought.
 */
using System.Security.Cryptography;
using System.Text;
using Tolvix.Engine;

namespace Tolvix.Tests;

public sealed class PackTests : IDisposable
{
    readonly World world = World.ForTests();
    readonly string folder = Directory.CreateTempSubdirectory("packs").FullName;

    public void Dispose()
    {
        world.Dispose();
        Directory.Delete(folder, true);
    }

    AssetPackEntry Write(params (string Path, string Text)[] files) =>
        AssetPacker.Write("Bag", files.Select(file => (file.Path, Encoding.UTF8.GetBytes(file.Text))), folder, "files/");

    /// <summary>
    /// Steps the world while it waits, so that work left to the frame loop can finish. After 500
    /// rounds it returns the load as it is, and the caller's assertions fail instead of the test
    /// hanging.
    /// </summary>
    AssetPackLoad Load(string file)
    {
        var load = AssetPack.Load(Path.Combine(folder, file));
        for (var i = 0; i < 500 && !load.IsDone; i++)
        {
            Thread.Sleep(1);
            world.Step();
        }
        return load;
    }

    [Fact]
    public void A_pack_brings_its_own_templates_and_drawings_and_takes_them_away()
    {
        var entry = Write(("templates/Bag.xml", """<Image sprite="packed/coin"><Use template="BagCell" name="Cell"/></Image>"""),
            ("templates/BagCell.xml", "<Object><Object/></Object>"), ("art/packed/coin.svg", """<svg width="30" height="40"></svg>"""), ("notes/data.bin", "abc"));
        var file = File.ReadAllBytes(Path.Combine(folder, entry.Path));
        Assert.Equal((Convert.ToHexStringLower(MD5.HashData(file)), file.Length), (entry.Checksum, entry.Size));
        Assert.Equal("files/" + entry.Path, entry.Url);

        var pack = Load(entry.Path).Pack!;
        Assert.Equal(["Bag", "BagCell"], pack.TemplateNames);
        Assert.Equal("abc", pack.ReadText("notes/data.bin"));
        var bag = pack.FindTemplate("Bag")!.Instantiate();
        // The one child comes from BagCell, so a template of the pack can use another one of the
        // same pack.
        Assert.Single(bag.Find("Cell")!.Children);
        Assert.Equal(30, bag.Rect.Size.X);
        pack.Close();
        Assert.Null(pack.FindTemplate("Bag"));
        Assert.False(Sprites.Exists("packed/coin"));
        // Closing takes away the names, but an object already made keeps its sprite and can still
        // ask for its size.
        Assert.Equal(40, bag.Get<Image>()!.Sprite!.Size.Y);
    }

    [Fact]
    public void What_a_pack_brings_replaces_the_programs_own_until_it_is_closed()
    {
        Templates.Add("Bag", "test", "<Object width=\"10\"/>");
        Templates.Add("Shelf", "test", """<Object><Use template="Bag" name="Bag"/></Object>""");
        Assert.Equal(10, WidthOnShelf());
        var older = Load(Write(("templates/Bag.xml", "<Object width=\"20\"/>")).Path).Pack!;
        var newer = Load(Write(("templates/Bag.xml", "<Object width=\"30\"/>")).Path).Pack!;
        older.Close();
        // Shelf was added once, yet its width changes, so the name Bag is looked up anew at each
        // instantiation. Closing the older pack must not disturb the newer one on top.
        Assert.Equal(30, WidthOnShelf());
        newer.Close();
        // Back to the program's own 10, not to the 20 of the pack closed earlier.
        Assert.Equal(10, WidthOnShelf());
        Templates.Remove("Bag");
        Templates.Remove("Shelf");

        static float WidthOnShelf() => Templates.Instantiate("Shelf").Find("Bag")!.Rect.Size.X;
    }

    [Fact]
    public void A_damaged_pack_says_so()
    {
        File.WriteAllText(Path.Combine(folder, "broken.pack"), "PK but no more");
        Assert.StartsWith("The asset pack can't be read: ", Load("broken.pack").Error);
        // A missing file is told through Error as well; Load doesn't throw.
        Assert.Contains("missing.pack", Load("missing.pack").Error);
    }
}
