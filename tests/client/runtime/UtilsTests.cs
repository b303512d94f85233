/*
 * Checks plain helpers by input and expected output: number and time formats, text comparison, CSV
 * and text tables, and the chat filter. No world or frames are needed, and each test builds the
 * objects it uses. The chat filter and the text table do keep state between calls, so the order of
 * calls matters in their tests, which also check what is left after a failed call.
 */
namespace Tolvix.Tests;

public sealed class UtilsTests
{
    /// <summary>
    /// At most two decimals are shown, without closing zeros. The unit is chosen before rounding,
    /// so 999,999 becomes 999.999 thousand and reads "1000K", not "1M". A negative sum picks its
    /// unit by its size without the sign.
    /// </summary>
    [Theory]
    [InlineData(0, "0")]
    [InlineData(999, "999")]
    [InlineData(1_000, "1K")]
    [InlineData(999_999, "1000K")]
    [InlineData(1_234_567, "1.23M")]
    [InlineData(-1_500, "-1.5K")]
    [InlineData(2_000_000_000, "2B")]
    public void Money_reads_short(double value, string text) => Assert.Equal(text, Utils.FormatMoneyBKM(value));

    [Fact]
    public void Quantities_read_in_full_unless_they_are_money()
    {
        // Gold is shortened like money, while another item is written in full with separators.
        Assert.Equal("x1.5K", Utils.FormatItemQuantity(ItemIds.Gold, 1500, "x"));
        Assert.Equal("x1,500", Utils.FormatItemQuantity(3, 1500, "x"));
        Assert.Equal("5000", Utils.FormatMoneyBKM_x(5000));
        Assert.Equal("1,234.50", Utils.RoundToDecimals(1234.5));
    }

    /// <summary>
    /// Rounding goes down and keeps more leading digits as the sum grows: one for 12, two for 999
    /// and three from 98,765 on. A single digit stays as it is.
    /// </summary>
    [Theory]
    [InlineData(7, 7)]
    [InlineData(12, 10)]
    [InlineData(999, 990)]
    [InlineData(98_765, 98_700)]
    [InlineData(123_456, 123_000)]
    [InlineData(9_999_999, 9_990_000)]
    public void Bets_are_round(long money, long rounded) => Assert.Equal(rounded, Utils.SmartRoundMoney(money));

    /// <summary>
    /// At most three units are shown, starting from the largest that is not zero. reduceZero cuts
    /// zeros at the end only: 86,460,000 ms is a day and a minute, and its "0h" in the middle
    /// stays. Parts of a second are dropped.
    /// </summary>
    [Theory]
    [InlineData(3_600_000, true, "1h")]
    [InlineData(3_600_000, false, "1h 0m 0s")]
    [InlineData(86_460_000, true, "1d 0h 1m")]
    [InlineData(90_500, false, "1m 30s")]
    [InlineData(-5_000, true, "-5s")]
    public void Spans_read_in_three_units(long milliseconds, bool reduceZero, string text) =>
        Assert.Equal(text, Utils.FormatTimeSpan(milliseconds, reduceZero));

    /// <summary>
    /// Anything from one minute up to an hour reads only as "&lt;1h"; from an hour on the two
    /// largest units are told.
    /// </summary>
    [Theory]
    [InlineData(59_000, "<1m")]
    [InlineData(60_000, "<1h")]
    [InlineData(3_660_000, "1h 1m")]
    public void Spans_read_roughly(long milliseconds, string text) => Assert.Equal(text, Utils.FormatTimeSpanSimple(milliseconds));

    [Fact]
    public void Texts_are_protected_compared_and_recognised()
    {
        Assert.Equal("Tiến lên", Utils.UnProtectString(Utils.ProtectString("Tiến lên")));
        // Two empty texts count as equal, though there is no length to divide by.
        Assert.Equal(100, Utils.CalculateSimilarityPercentage("", ""));
        // One edit in three letters leaves two thirds.
        Assert.Equal(66.67f, Utils.CalculateSimilarityPercentage("abc", "abd"), 0.01f);
        Assert.Equal(3, Utils.LevenshteinDistance("kitten", "sitting"));
        // These two bytes open a JPEG, and they are enough for the check.
        Assert.True(Utils.IsImage([0xFF, 0xD8]));
        Assert.False(Utils.IsImage([0xFF, 0]));
        // 0xC3 opens a two-byte UTF-8 character, and 0x28 cannot be its second byte.
        Assert.False(Utils.IsText([0xC3, 0x28]));
        Assert.False(Utils.TryCreateUrl("file:///etc/passwd", out _));
        Assert.True(Utils.ExtractSkinId(1_050_302, out var type, out var variant));
        Assert.Equal((SkinType.Bottom, 2), (type, variant));
    }

    [Fact]
    public void Numbers_between_values_and_round_the_ring()
    {
        // The ratio is multiplied by the count of values: 0.25 * 2 falls halfway between 0 and 10,
        // 0.5 already reaches the last value, and beyond that the last one is kept.
        Assert.Equal([5, 10, 10], new[] { 0.25f, 0.5f, 1 }.Select(ratio => Utils.LerpArray([0, 10], ratio)));
        // Negative shifts wrap round more than once: -7 on a ring of 5 is -2, which is index 3. An
        // empty ring gives 0.
        Assert.Equal([4, 3, 0], new[] { Utils.ShiftIndex(0, -1, 5), Utils.ShiftIndex(0, -7, 5), Utils.ShiftIndex(3, 1, 0) });
    }

    /// <summary>
    /// Empty cells count at the start and in the middle, but one after a closing comma is lost. A
    /// carriage return at the end adds an empty cell.
    /// </summary>
    [Theory]
    [InlineData("a,,b", "a||b")]
    [InlineData(",a", "|a")]
    [InlineData("a,", "a")]
    [InlineData("\"x,y\",z", "x,y|z")]
    [InlineData("a,b\r", "a|b|")]
    public void Lines_fall_into_cells(string line, string cells) => Assert.Equal(cells, string.Join('|', CSVReader.SplitCsvLine(line)));

    [Fact]
    public void A_grid_has_one_column_and_row_to_spare()
    {
        var grid = CSVReader.SplitCsvGrid("a,b\nc");
        Assert.Equal((3, 3), (grid.GetLength(0), grid.GetLength(1)));
        // The first index is the column. Column 2 and row 2 are the spare ones, and the missing
        // cell after "c" joins as empty text.
        Assert.Equal("a|b||c||", string.Join('|', grid[0, 0], grid[1, 0], grid[2, 0], grid[0, 1], grid[1, 1], grid[0, 2]));
        Assert.Equal("say \"hi\"", CSVReader.SplitCsvGrid("\"say \"\"hi\"\"\"")[0, 0]);
    }

    sealed class Word : TextRecord
    {
        public string Text = "";
        protected override void Initialize() => Text = GetString(1);
    }

    [Fact]
    public void A_text_table_loads_whole_or_not_at_all()
    {
        var table = new TextTable<Word>(2, 0, true);
        Assert.Throws<FormatException>(() => table.Load("key\ttext\na\tone\nb"));
        Assert.Throws<FormatException>(() => table.Load("key\ttext\na\tone\na\ttwo"));
        // Both texts began with a good row before the short row or the repeated key, so an empty
        // table shows that nothing is kept from a failed load.
        Assert.Empty(table.Rows);
        table.Load("key\ttext\r\na\tone\r\n\r\nb\ttwo");
        Assert.True(table.GetRecordByKey("b", out var word));
        Assert.Equal("two", word.Text);
    }

    [Fact]
    public void Banned_words_are_found_in_disguise()
    {
        var filter = new ChatTextDetector();
        // Until keywords are set the filter finds nothing.
        Assert.False(filter.IsTextContainsInvalidPatterns("xyz 0912 345 678", out _));
        // The phone pattern is handed over in Base64. The blank keyword has to be ignored, or it
        // would match nearly every text.
        filter.SetKeywords(Utils.StringToBase64(@"[\d][\d\s\.\-]+"), ["xyz", " "]);
        // The last text holds both a keyword and a number, and the keyword decides what isWord
        // says.
        foreach (var text in new[] { "X.Y-Z", "x y z", "Xỳz", "hey xyz 0912 345 678" })
            Assert.True(filter.IsTextContainsInvalidPatterns(text, out var isWord) && isWord, text);
        Assert.True(filter.IsTextContainsInvalidPatterns("call 0912 345 678", out var hasWord));
        Assert.False(hasWord);
        // A keyword inside a longer word does not count, and the eight digits are let through
        // although they fit the pattern.
        foreach (var text in new[] { "xyzabc", "1234 5678", "" }) Assert.False(filter.IsTextContainsInvalidPatterns(text, out _), text);
        Assert.Throws<ArgumentException>(() => filter.SetKeywords(null, [" "]));
        // The refused call above must leave the earlier keywords in force.
        Assert.True(filter.IsTextContainsInvalidPatterns("xyz", out _));
    }

    [Fact]
    public void The_phrases_of_our_own_table_are_found_and_ordinary_talk_is_not()
    {
        var constants = new ConfigConstants();
        ConfigTableTests.Load(constants, File.ReadAllText(Assets.PathOf("tables/ConfigConstants.csv")));
        var filter = new ChatTextDetector();
        var phrases = WireJson.Read<string[]>(constants.GetString(ConstantEnums.ChatFilterKeywordPattern)!)!;
        filter.SetKeywords(constants.GetString(ConstantEnums.ChatFilterPhonePattern), phrases);
        Assert.All(phrases, phrase => Assert.True(filter.IsTextContainsInvalidPatterns($"Ai {phrase.ToUpper()} không?", out var isWord) && isWord, phrase));
        foreach (var text in new[] { "ban v.a.n.g gia re", "0912 345 678", "gọi +84 912.345.678 nhé", "024 3825 1234" }) Assert.True(filter.IsTextContainsInvalidPatterns(text, out _), text);
        // Without its accents "bạn vắng" reads like the "ban v.a.n.g" caught above, so this text
        // checks that accents are heeded. The others are sums, scores and dates full of digits.
        foreach (var text in new[] { "Hôm nay bạn vắng nhà à?", "thắng 500.000.000 vàng", "còn 1,098,765,432", "1000000000", "0-0-0", "ván 2026-12-25 08:30" })
            Assert.False(filter.IsTextContainsInvalidPatterns(text, out _), text);
    }

    [Fact]
    public void A_phone_pattern_that_searches_for_ever_finds_nothing()
    {
        var filter = new ChatTextDetector();
        // Nested repeats make the search try a huge number of ways to split 60 digits before the x
        // rules them all out. The filter must give up and report nothing, without hanging or
        // throwing.
        filter.SetKeywords(Utils.StringToBase64(@"^(\d+)+$"), ["xyz"]);
        Assert.False(filter.IsTextContainsInvalidPatterns(new string('1', 60) + "x", out _));
    }
}
