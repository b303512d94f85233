using System.Security.Cryptography;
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
        void Write(string path, string text)
        {
            Directory.CreateDirectory(Path.GetDirectoryName(Path.Combine(folder, path))!);
            File.WriteAllText(Path.Combine(folder, path), text);
        }
        Write("templates/Bag.xml", """<Image sprite="packed/coin"><Use template="BagCell" name="Cell"/></Image>""");
        Write("templates/BagCell.xml", "<Object><Object/></Object>");
        Write("art/packed/coin.svg", """<svg width="30" height="40"></svg>""");
        Write("notes/data.bin", "abc");
        Write("packs.json", """{"Prefabs": {"Bag": ["templates/Bag.xml", "templates/*.xml", "art/packed/*.svg", "notes/data.bin"]}}""");
        AssetPacker.WriteAll(folder, folder, "http://127.0.0.1/");
        var file = Path.GetFileName(Directory.GetFiles(folder, "*.pack").Single());
        var manifest = File.ReadAllText(Path.Combine(folder, "ConfigBundle.json"));
        Assert.Contains(Convert.ToHexStringLower(MD5.HashData(File.ReadAllBytes(Path.Combine(folder, file)))), manifest);

        var pack = Load(file).Pack!;
        Assert.Equal(["Bag", "BagCell"], pack.TemplateNames);
        Assert.Equal("abc", pack.ReadText("notes/data.bin"));
        Assert.Null(Templates.Find("BagCell"));
        var bag = pack.FindTemplate("Bag")!.Instantiate();
        Assert.Single(bag.Find("Cell")!.Children);
        Assert.Equal(30, bag.Rect.Size.X);
        pack.Close();
        Assert.Null(pack.FindTemplate("Bag"));
        Assert.False(Sprites.Exists("packed/coin"));
        Assert.Equal(40, bag.Get<Image>()!.Sprite!.Size.Y);
    }

    [Fact]
    public void A_damaged_pack_says_so()
    {
        File.WriteAllText(Path.Combine(folder, "broken.pack"), "PK but no more");
        Assert.StartsWith("The asset pack can't be read: ", Load("broken.pack").Error);
        Assert.Contains("missing.pack", Load("missing.pack").Error);
    }
}
