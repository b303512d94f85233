/*
 * Keeps the lines of every sound from the text files of the sounds folder, which are read once,
 * when the first name is looked up. Find and Parse make a new recipe on each call, as only the
 * lines are kept. Both hand LinesOf to SoundRecipe, so that "like=" in a text can refer to a sound
 * from the files.
 */
namespace Tolvix.Engine;

/// <summary>All sounds that can be made, from the texts in assets/sounds.</summary>
static class SoundRecipes
{
    /// <exception cref="FormatException">It can't be understood.</exception>
    public static SoundRecipe Parse(string text)
    {
        var lines = text.ReplaceLineEndings("\n").Split('\n', StringSplitOptions.RemoveEmptyEntries);
        return SoundRecipe.Parse(lines.Length == 0 ? "" : lines[0].Split(' ')[0], lines, LinesOf);
    }

    /// <summary>A sound's own lines.</summary>
    public static string? TextOf(string name) => LinesOf(name) is { } lines ? string.Join('\n', lines) : null;

    static Dictionary<string, (string File, int Line, string[] Lines)>? sources;

    static Dictionary<string, (string File, int Line, string[] Lines)> Sources => sources ??= Read(Assets.PathOf("sounds"));

    public static IEnumerable<string> Names => Sources.Keys;

    /// <summary>Null, and an entry in the log, when there is none or it can't be understood.</summary>
    public static SoundRecipe? Find(string name)
    {
        if (!Sources.TryGetValue(name, out var source))
        {
            Log.Warn($"There is no sound {name}");
            return null;
        }
        try
        {
            return SoundRecipe.Parse(name, source.Lines, LinesOf);
        }
        catch (FormatException exception)
        {
            Log.Error($"{source.File}({source.Line}): {name}: {exception.Message}");
            return null;
        }
    }

    /// <summary>
    /// An unknown name gives a default tuple whose Lines are null; SoundRecipe makes its
    /// FormatException of that.
    /// </summary>
    static string[]? LinesOf(string name) => Sources.GetValueOrDefault(name).Lines;

    static Dictionary<string, (string File, int Line, string[] Lines)> Read(string folder)
    {
        var found = new Dictionary<string, (string, int, string[])>();
        if (!Directory.Exists(folder)) return found;
        foreach (var file in Directory.EnumerateFiles(folder, "*.txt").Order())
        {
            var lines = File.ReadAllLines(file);
            for (var i = 0; i < lines.Length; i++)
            {
                // Only a line that begins at the margin opens a sound. Indented ones were already
                // taken with the sound above.
                if (lines[i].Length == 0 || lines[i][0] is ' ' or '\t' or '#') continue;
                var end = i + 1;
                while (end < lines.Length && lines[end].Length > 0 && lines[end][0] is ' ' or '\t') end++;
                // The first sound of a name wins. Files are sorted so that the winner doesn't
                // depend on the folder's order.
                if (!found.TryAdd(lines[i].Split(' ')[0], (file, i + 1, lines[i..end]))) Log.Error($"{file}({i + 1}): there already is a sound {lines[i].Split(' ')[0]}");
            }
        }
        return found;
    }
}
