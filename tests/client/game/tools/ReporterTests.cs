/*
 * Checks the log window for staff through its own buttons, and the masking of secrets in log text.
 * Reporter.Offer switches the window on and off, and LogSecrets.Mask is tested alone, with a known
 * device id as its second argument.
 */
namespace Tolvix.Tests;

public sealed class ReporterTests : UITest
{
    [Fact]
    public void Staff_read_filter_and_clear_the_log_and_others_see_nothing()
    {
        Reporter.Offer(true);
        Log.Warn("late");
        // Gives 998 different cards and "dealt" twice, so collapsing leaves 998 + 1 = 999 entries
        // beside the one warning.
        for (var i = 0; i < 1000; i++) Log.Info(i < 998 ? $"card {i}" : "dealt");
        Play(0.1);
        Click("Open");
        Play(0.1);
        // Who opens it sees the end, and only a few rows exist.
        Assert.Contains("card 997", Rows());
        Assert.InRange(Rows().Length, 5, 30);
        Click("@[Toggle] Collapse");
        Play(0.1);
        Assert.Equal(("999", "1"), (Read("@[Text] Logs"), Read("@[Text] Warnings")));
        Assert.Equal("dealt", Rows()[^1]);
        Click("@[Toggle] Logs");
        Play(0.1);
        Assert.Equal(["late"], Rows());
        Click("@[Button] Clear");
        Play(0.1);
        Assert.Empty(Rows());

        Reporter.Offer(false);
        Play(0.1);
        Assert.Null(Reporter.I);

        // Sorted by height, so the first is the topmost row and the last the newest.
        static string[] Rows() => [.. Reporter.I!.Host.GetAllInChildren<ReporterLogItem>().OrderByDescending(static row => row.Rect.Position.Y).Select(static row => row.Entry!.Text)];
    }

    /// <summary>
    /// Covers plain and escaped JSON, a header, a query value that ends at the ampersand, and the
    /// device id in another letter case. Text without a secret stays as it is.
    /// </summary>
    [Theory]
    [InlineData("""data: {"accessToken":"s3cret","turn":1}""", """data: {"accessToken":***,"turn":1}""")]
    [InlineData("""{"body":"{\"password\":\"s3cret, really\"}","turn":1}""", """{"body":"{\"password\":***}","turn":1}""")]
    [InlineData("Authorization: Bearer s3cret.s-3cret", "Authorization: *** ***")]
    [InlineData("GET http://host/file?token=s3cret&size=3", "GET http://host/file?token=***&size=3")]
    [InlineData("The device S3CRET-1 is known", "The device *** is known")]
    [InlineData("Nobody's turn: 3", "Nobody's turn: 3")]
    public void No_entry_keeps_a_secret(string written, string kept) => Assert.Equal(kept, LogSecrets.Mask(written, "s3cret-1"));
}
