/*
 * Checks that an authored outfit reads its lists of ids despite spaces and empty entries, and that
 * only the special pieces count as its own.
 */
namespace Tolvix.Tests;

public sealed class OutfitPreviewTests
{
    [Fact]
    public void An_authored_outfit_shows_its_own_pieces_and_wears_the_ordinary_ones_too()
    {
        var outfit = new SkinSetPreviewConfig { name = "NAME", specialIds = " 1010000;;1020000 ", defaultIds = "1000000" }.GetData();
        Assert.Equal([1010000, 1020000], outfit.VisibleListSet);
        Assert.Equal([1010000, 1020000, 1000000], outfit.CharacterFullSet);
        Assert.Equal((true, false), (outfit.Contains(1020000), outfit.Contains(1000000)));
    }
}
