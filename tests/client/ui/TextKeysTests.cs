/*
 * Scans the templates and the client's source for text keys and fails with the place of each one
 * that the Vietnamese language package lacks. Lines yields the text and place of each line, and
 * one regular expression for templates and one for code pick out the keys. Lines are matched one
 * at a time, so a tag is only recognised if its start and its key stand on the same line.
 */
using System.Text.RegularExpressions;

namespace Tolvix.Tests;

/// <summary>A key without a text is what a player would read.</summary>
public sealed partial class TextKeysTests : ClientTest
{
    [Fact]
    public void Every_key_in_templates_and_code_has_a_text()
    {
        App.Serve<IConfigAll>(new SceneObject("config").Add<ConfigAll>());
        var texts = new LocalizationServer().GetMinimalLanguagePackage(Language.Vietnamese).ToDictionary(text => text.Key, text => text.Text);
        Assert.Equal("Có", texts["BUTTON_YES"]);

        var client = Path.Combine(Assets.Root, "..", "client");
        var used = Lines(Assets.PathOf("templates"), "*.xml").SelectMany(line => KeyOfTemplate().Matches(line.Text).Select(key => (Key: key.Groups[1].Value, line.Place)))
            .Concat(Lines(client, "*.cs").Where(line => !NoText().IsMatch(line.Text)).SelectMany(line => KeyInCode().Matches(line.Text).Select(key => (Key: key.Groups[1].Value, line.Place))));
        Assert.Empty(used.Where(use => !texts.ContainsKey(use.Key)).Select(use => $"{use.Place}: {use.Key}"));
    }

    /// <summary>
    /// A missing folder gives no lines instead of an error, so without the client's source only the
    /// templates are checked.
    /// </summary>
    static IEnumerable<(string Text, string Place)> Lines(string folder, string files) =>
        !Directory.Exists(folder) ? [] : Directory.EnumerateFiles(folder, files, SearchOption.AllDirectories)
            .Where(path => !path.Contains($"{Path.DirectorySeparatorChar}obj{Path.DirectorySeparatorChar}"))
            .SelectMany(path => File.ReadLines(path).Select((text, i) => (text, $"{Path.GetRelativePath(folder, path)}:{i + 1}")));

    /// <summary>
    /// Item is left out because its key names an entry of a map, as in key="7", and not a text.
    /// </summary>
    [GeneratedRegex("""<(?!Item\b)[^>]*\skey="([^"]+)["]""")]
    private static partial Regex KeyOfTemplate();

    /// <summary>
    /// Takes quoted capitals with at least one underscore: "BUTTON_YES" is found, "OK" is not.
    /// </summary>
    [GeneratedRegex("""["]([A-Z][A-Z0-9]+(?:_[A-Z0-9]+)+)["]""")]
    private static partial Regex KeyInCode();

    // Names of other things in the same spelling: constants say what they are, changes and log entries are not shown.
    [GeneratedRegex("""const string|HOLDER_FILE_PREFIX|RaiseChange\(|LogTraffic\(|Preferences\.|SaveKey =>|await Ask<""")]
    private static partial Regex NoText();
}
