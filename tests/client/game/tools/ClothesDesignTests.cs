/*
 * Checks how clothes designs are edited, merged and exported. The first two tests work through
 * ClothesDesignController on the screen and then read the stored result back with ClothesSet.Load,
 * while the last calls ClothesSet.GetCsv directly.
 */
namespace Tolvix.Tests;

public sealed class ClothesDesignTests : UITest
{
    const string Worn = "1000000;1020020;1030020;1060000;1070041;1090000";

    /// <summary>
    /// The stored bot-01 replaces the authored design of that name in its place, the null entry
    /// vanishes, "mine" follows the authored ones, and the design added here comes last.
    /// </summary>
    [Fact]
    public void A_design_follows_the_character_and_is_kept()
    {
        SampleServer.SignIn();
        var authored = ClothesSet.Load();
        // One that nobody can wear stays what it is when it is only looked at.
        Preferences.SetString(ClothesSet.KEY_CLOTHES_DESIGN, """[{"uuid":"bot-01","set":[7]},null,{"uuid":"mine","set":[1]}]""");
        var screen = UI.Show<ClothesDesignController>()!;
        Play(1);
        Click("Add");
        // A whole dress takes the place of top and bottom at once.
        var dress = screen.Host.GetAllInChildren<UICollection>().Single(static list => list.Mode == SelectionMode.Multi);
        dress.SelectCell(dress.GetData().First(static cell => ((UICellShopSkinItemData)cell).Id == 1060001), true);
        screen.HideThis();
        Play(1);

        var kept = ClothesSet.Load();
        Assert.Equal([.. authored.Select(static one => one.uuid), "mine"], kept.SkipLast(1).Select(static one => one.uuid));
        Assert.Equal([7], kept[0].set);
        Assert.Contains(1060001, kept[^1].set);
        Assert.DoesNotContain(DefaultSkins.Top, kept[^1].set);
    }

    /// <summary>
    /// Row a is added; b has the same outfit, and the rows after it are malformed. The same row
    /// without a header adds nothing, nor does text that is not base64, nor a name that is already
    /// there.
    /// </summary>
    [Theory]
    [InlineData("ID,UUID,SET\n0,a," + Worn + "\r\n1,b," + Worn + "\n2,a,b,c\n3,c,x;12", true, 1)]
    [InlineData("0,a," + Worn, true, 0)]
    [InlineData("no base64!", false, 0)]
    [InlineData("ID,UUID,SET\n0,bot-01," + Worn, true, 0)]
    public void Pasted_designs_come_in_once_and_only_if_they_can_be_worn(string pasted, bool isCsv, int added)
    {
        SampleServer.SignIn();
        var before = ClothesSet.Load().Count;
        var screen = UI.Show<ClothesDesignController>()!;
        Play(0.5);
        See("@[Input] Source").Get<TextInput>()!.Text = pasted;
        See("@[Toggle] IsCsv").Get<Toggle>()!.IsOn = isCsv;
        screen.DoMergeSources();
        Assert.Equal(before + added, ClothesSet.Load().Count);
    }

    /// <summary>
    /// The outfit of b repeats that of a, so b is left out and c moves up to number 1, with an
    /// empty field for its missing set.
    /// </summary>
    [Fact]
    public void The_exported_text_has_each_outfit_once() => Assert.Equal(
        "ID,UUID,SET\n0,a,1;2\n1,c,\n",
        ClothesSet.GetCsv([new() { uuid = "a", set = [1, 2] }, new() { uuid = "b", set = [1, 2] }, new() { uuid = "c" }]));
}
