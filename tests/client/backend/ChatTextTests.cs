/*
 * Checks which tags the chat's filter leaves in typed text.
 */
namespace Tolvix.Tests;

public class ChatTextTests
{
    /// <summary>
    /// In the second case, removing the inner tags joins the rest into a new size tag, which must
    /// go too.
    /// </summary>
    [Theory]
    [InlineData("<b>bold</b> word", "bold word")]
    [InlineData("<<b>size=900>boo<</b>/size>", "boo")]
    [InlineData("<sprite=21<size=900>boo", "boo")]
    [InlineData("<sprite=25> <SPRITE index=21>", "<sprite=25> <SPRITE index=21>")]
    [InlineData("<sprite=20></sprite=25><sprite name=\"x\"><sprite=99999999999>", "")]
    public void Only_the_open_pictures_survive_in_what_people_type(string typed, string shown) => Assert.Equal(shown, new NodejsChatManager().RemoveTMPTag(typed));
}
