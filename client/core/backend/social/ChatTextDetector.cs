using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;

namespace Tolvix.Core;

/// <summary>Finds banned words and phone numbers in what people are about to say. Both patterns come with the configuration.</summary>
public sealed class ChatTextDetector
{
    const string Filling = @"[\s\.\-_]*";

    // The pattern comes from outside and meets what players type, so it may not hold up the frame for long.
    static readonly TimeSpan longestSearch = TimeSpan.FromMilliseconds(100);

    Regex? keywordsPattern;
    Regex? accentedPattern;
    Regex? phonePattern;

    public static ChatTextDetector I { get; } = new();

    /// <param name="phonePattern_base64">Without a readable one, the earlier pattern stays.</param>
    /// <exception cref="ArgumentException">There is no keyword; nothing was changed.</exception>
    public void SetKeywords(string? phonePattern_base64, string[]? keywords)
    {
        var words = (keywords ?? []).Where(static keyword => !string.IsNullOrWhiteSpace(keyword)).ToLookup(static keyword => Tool.RemoveDiacritics(keyword) == keyword);
        if (words.Count == 0) throw new ArgumentException("Không có từ khóa nào.");
        keywordsPattern = words[true].Any() ? new Regex(Tool.CreateFlexibleRegex([.. words[true]])) : null;
        accentedPattern = words[false].Any() ? new Regex(Tool.CreateFlexibleRegex([.. words[false]])) : null;
        if (string.IsNullOrEmpty(phonePattern_base64)) return;
        try
        {
            phonePattern = new Regex(Utils.Base64ToString(phonePattern_base64), RegexOptions.IgnoreCase, longestSearch);
        }
        catch (Exception exception) when (exception is FormatException or ArgumentException)
        {
            GameLogger.I.LogWarning($"The phone pattern can't be read: {exception.Message}");
        }
    }

    public bool IsTextContainsInvalidPatterns(string inputText, out bool hasMatchedKeyword)
    {
        var text = inputText.ToLower().Normalize();
        hasMatchedKeyword = keywordsPattern?.IsMatch(Tool.RemoveDiacritics(text)) == true || accentedPattern?.IsMatch(text) == true;
        return hasMatchedKeyword || HasPhoneNumber(inputText);
    }

    bool HasPhoneNumber(string text)
    {
        try
        {
            foreach (Match match in phonePattern?.Matches(text) ?? Enumerable.Empty<Match>())
            {
                var number = Regex.Replace(match.Value, @"[\s\.\-]", "");
                if (number.Length <= 8) continue;
                GameLogger.I.Log($"Phone: {number}");
                return true;
            }
        }
        catch (RegexMatchTimeoutException)
        {
            // Nobody is accused of what could not be checked.
        }
        return false;
    }

    public static class Tool
    {
        /// <summary>Any of the words, also with blanks, dots, hyphens or underscores between their letters.</summary>
        public static string CreateFlexibleRegex(string[] keywords) => $@"\b({string.Join('|', keywords.Select(ToFlexiblePattern))})\b";

        /// <summary>Many write without accents. Other accents make another word: who is away sells no gold.</summary>
        public static string ToFlexiblePattern(string keyword) => string.Join(Filling, keyword.Normalize().ToLowerInvariant().Where(static letter => !char.IsWhiteSpace(letter))
            .Select(static letter => RemoveDiacritics($"{letter}") is var plain && plain[0] != letter ? $"[{letter}{plain}]" : Regex.Escape(plain)));

        public static string RemoveDiacritics(string text)
        {
            var letters = text.Normalize(NormalizationForm.FormD).Where(static letter => CharUnicodeInfo.GetUnicodeCategory(letter) != UnicodeCategory.NonSpacingMark);
            return string.Concat(letters).Normalize(NormalizationForm.FormC).Replace('đ', 'd').Replace('Đ', 'D');
        }
    }
}
