using System.Text;

namespace Tolvix.Core;

/// <summary>Vietnamese from plain letters: "aa" is â, "ow" is ơ, "dd" is đ, and s, f, r, x, j at a word's end set its tone.</summary>
public static class Telex
{
    const string Vowels = "aeiouy";
    const string ToneKeys = "sfrxjz";
    const char Circumflex = '\u0302', Breve = '\u0306', Horn = '\u031B';

    // Acute, grave, hook above, tilde, dot below; z takes the tone away.
    const string Tones = "\u0301\u0300\u0309\u0303\u0323";

    /// <summary>The text after a key. Typing a mark twice takes it back and writes the letter.</summary>
    public static string Type(string text, char key)
    {
        if (!char.IsLetter(key)) return text + key;
        var start = text.Length;
        while (start > 0 && char.IsLetter(text[start - 1])) start--;
        var word = Split(text[start..], out var tone);
        var lower = char.ToLowerInvariant(key);
        var toneNumber = ToneKeys.IndexOf(lower);
        var isMark = toneNumber >= 0 ? SetTone(word, ref tone, toneNumber) : lower switch
        {
            'd' => SetStroke(word),
            'w' => SetHorn(word),
            'a' or 'e' or 'o' => SetMark(word, lower, Circumflex),
            _ => false,
        };
        if (!isMark) Append(word, key);
        return text[..start] + Join(word, tone);
    }

    /// <summary>Letters with their marks, but without the word's tone.</summary>
    static List<string> Split(string word, out char tone)
    {
        var letters = new List<string>();
        tone = '\0';
        foreach (var sign in word.Normalize(NormalizationForm.FormD))
        {
            if (Tones.Contains(sign)) tone = sign;
            else if (char.IsLetter(sign) || letters.Count == 0) letters.Add($"{sign}");
            else letters[^1] += sign;
        }
        return letters;
    }

    static string Join(List<string> word, char tone)
    {
        if (tone != '\0' && FindToneVowel(word) is >= 0 and var place) word[place] += tone;
        return string.Concat(word).Normalize(NormalizationForm.FormC);
    }

    static void Append(List<string> word, char key)
    {
        // A word may end with "uơ", as "thuở" does; with more behind it both vowels have horns, as in "thương".
        if (word.Count > 1 && Base(word[^1]) == 'o' && word[^1].Contains(Horn) && word[^2] is "u" or "U" && !IsAfterQ(word, word.Count - 2)) word[^2] += Horn;
        word.Add($"{key}");
    }

    static bool SetTone(List<string> word, ref char tone, int number)
    {
        if (FindToneVowel(word) < 0) return false;
        var wanted = number < Tones.Length ? Tones[number] : '\0';
        var isNew = tone != wanted;
        tone = isNew ? wanted : '\0';
        return isNew;
    }

    static bool SetStroke(List<string> word)
    {
        var place = word.FindLastIndex(static letter => letter is "d" or "D" or "đ" or "Đ");
        if (place < 0) return false;
        var isNew = word[place] is "d" or "D";
        word[place] = word[place] switch { "d" => "đ", "D" => "Đ", "đ" => "d", _ => "D" };
        return isNew;
    }

    static bool SetHorn(List<string> word)
    {
        var place = word.FindLastIndex(static letter => Base(letter) is 'a' or 'o' or 'u');
        if (place < 0) return false;
        // With more behind it, "uo" takes two horns at once.
        if (place > 0 && place < word.Count - 1 && Base(word[place]) == 'o' && word[place - 1] is "u" or "U" && !IsAfterQ(word, place - 1)) word[place - 1] += Horn;
        return Toggle(word, place, Base(word[place]) == 'a' ? Breve : Horn);
    }

    static bool SetMark(List<string> word, char vowel, char mark)
    {
        var place = word.FindLastIndex(letter => Base(letter) == vowel);
        return place >= 0 && Toggle(word, place, mark);
    }

    static bool Toggle(List<string> word, int place, char mark)
    {
        var isNew = !word[place].Contains(mark);
        word[place] = isNew ? $"{word[place][0]}{mark}" : word[place][..1];
        return isNew;
    }

    /// <summary>The last vowel with a mark; else the second of the vowels when more follows or they are "oa", "oe", "uy"; else the first.</summary>
    static int FindToneVowel(List<string> word)
    {
        var end = word.FindLastIndex(static letter => Vowels.Contains(Base(letter))) + 1;
        if (end == 0) return -1;
        var start = end;
        while (start > 0 && Vowels.Contains(Base(word[start - 1]))) start--;
        // The u of "qu" and the i of "gi" belong to the consonant.
        if (end - start > 1 && (IsAfterQ(word, start) || start == 1 && Base(word[0]) == 'g' && Base(word[1]) == 'i')) start++;
        var marked = word.FindLastIndex(end - 1, end - start, static letter => letter.Length > 1);
        if (marked >= 0) return marked;
        if (end - start == 1) return start;
        var isSecond = end < word.Count || end - start > 2 || $"{Base(word[start])}{Base(word[start + 1])}" is "oa" or "oe" or "uy";
        return isSecond ? start + 1 : start;
    }

    static bool IsAfterQ(List<string> word, int place) => place > 0 && Base(word[place]) == 'u' && Base(word[place - 1]) == 'q';

    static char Base(string letter) => char.ToLowerInvariant(letter[0]);
}
