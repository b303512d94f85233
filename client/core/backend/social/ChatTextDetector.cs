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
    Regex? phonePattern;

    public static ChatTextDetector I { get; } = new();

    /// <param name="phonePattern_base64">Without a readable one, the earlier pattern stays.</param>
    /// <exception cref="ArgumentException">There is no keyword; nothing was changed.</exception>
    public void SetKeywords(string? phonePattern_base64, string[]? keywords)
    {
        keywordsPattern = new Regex(Tool.CreateFlexibleRegex(keywords ?? []));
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
        hasMatchedKeyword = keywordsPattern?.IsMatch(Tool.RemoveDiacritics(inputText.ToLower())) ?? false;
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
        public static string CreateFlexibleRegex(string[] keywords)
        {
            var patterns = keywords.Where(static keyword => !string.IsNullOrWhiteSpace(keyword)).Select(ToFlexiblePattern).ToArray();
            if (patterns.Length == 0) throw new ArgumentException("Không có từ khóa nào.");
            return $@"\b({string.Join('|', patterns)})\b";
        }

        public static string ToFlexiblePattern(string keyword) =>
            string.Join(Filling, keyword.ToLowerInvariant().Where(static letter => !char.IsWhiteSpace(letter)).Select(static letter => Regex.Escape($"{letter}")));

        public static string RemoveDiacritics(string text)
        {
            var letters = text.Normalize(NormalizationForm.FormD).Where(static letter => CharUnicodeInfo.GetUnicodeCategory(letter) != UnicodeCategory.NonSpacingMark);
            return string.Concat(letters).Normalize(NormalizationForm.FormC).Replace('đ', 'd').Replace('Đ', 'D');
        }
    }
}
