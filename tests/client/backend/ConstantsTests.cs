/*
 * Pins id ranges, enum numbers and the reading of server words, so that changing one of them fails
 * here.
 */
namespace Tolvix.Tests;

public class ConstantsTests
{
    /// <summary>
    /// The range includes 1,000,000 and excludes 2,000,000; both borders are tried from both sides.
    /// </summary>
    [Theory]
    [InlineData(999_999, false)]
    [InlineData(1_000_000, true)]
    [InlineData(1_999_999, true)]
    [InlineData(2_000_000, false)]
    public void Skins_own_their_range(int id, bool skin) => Assert.Equal(skin, InventoryConst.IsSkin(id));

    [Fact]
    public void Numbers_that_travel_or_are_stored_stay_put()
    {
        // A member inserted in between would shift later ones that have no number of their own.
        Assert.Equal((0, 120), ((int)SoundNames.None, (int)SoundNames.ShuffleCardsVFX));
        Assert.Equal((-1, 9, 14), ((int)SkinType.None, (int)SkinType.Cards, (int)SkinType.Appear));
        Assert.False(InventoryConst.IsCurrency(ItemIds.Elo));
        Assert.True(InventoryConst.IsMedal(InventoryConst.UNRANK_MEDAL));
        Assert.True(InventoryConst.IsHammer(ItemIds.HammerVIP));
    }

    [Fact]
    public void Words_of_the_servers_are_read_letter_for_letter()
    {
        Assert.Equal(GameMode.CardCount, TLMNMode.ToEnum("demla"));
        // Another case is another word, and an unknown word gives Basic.
        Assert.Equal(GameMode.Basic, TLMNMode.ToEnum("Demla"));
        Assert.Equal(CompetitiveType.Rank, TLMNCompetitive.ToEnum("rank"));
        Assert.Equal("personal", ShopLocation.GetLocation(["personal", 3]));
        // Only the first element is looked at; if it is no text, or there is no array, the
        // location is global.
        Assert.Equal("global", ShopLocation.GetLocation([3, "personal"]));
        Assert.Equal("global", ShopLocation.GetLocation(null));
    }
}
