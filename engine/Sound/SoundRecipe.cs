using System.Globalization;

namespace Tolvix.Engine;

enum Wave
{
    /// <summary>Pure tones, from mild to sharp.</summary>
    Sine, Triangle, Square, Saw,

    /// <summary>Air around the pitch.</summary>
    Noise,

    /// <summary>A card that slides or falls.</summary>
    Paper,

    /// <summary>A string of a zither. A glide bends it right after it was plucked.</summary>
    Pluck,

    Bell, Wood, Coin, Gong, Flute, Drum,

    /// <summary>Somebody, or a pig.</summary>
    Voice,
}

/// <summary>One note of a voice. A glide ends at another pitch than it begins; a held note is longer than its voice's others.</summary>
readonly record struct Note(float Start, float Pitch, float EndPitch, float Loudness)
{
    public float Held { get; init; }
}

/// <summary>One instrument of a sound. Times are seconds, pitches hertz.</summary>
sealed class SoundVoice
{
    public Wave Wave;
    public float Volume = 0.4f;
    public float Length;

    /// <summary>0 is what suits the instrument.</summary>
    public float Attack;

    /// <summary>How much of the length stays loud; the rest fades.</summary>
    public float Hold;

    public float Vibrato;

    /// <summary>Tones above it are taken away.</summary>
    public float Low;

    /// <summary>Seconds until the sound comes back, weaker.</summary>
    public float Echo;

    /// <summary>Seconds by which a note may come late; it is more or less loud then, too.</summary>
    public float Loose;

    /// <summary>From -1, left, to 1, right. Only music has sides.</summary>
    public float Side;

    /// <summary>Of noise: how far it spreads around its pitch.</summary>
    public float Width;

    /// <summary>Of a voice: what it says, and how much of it is air.</summary>
    public string Vowels = "";

    public float Breath;

    public readonly List<Note> Notes = [];
}

/// <summary>
/// A sound as people write it. The first line is its name and what counts for all of it; then one line for each voice,
/// indented: the instrument, its settings, a colon and the notes. See assets/sounds/README.md.
/// </summary>
sealed class SoundRecipe
{
    static readonly int[] letters = [9, 11, 0, 2, 4, 5, 7];

    public required string Name { get; init; }

    public List<SoundVoice> Voices { get; } = [];

    /// <summary>In seconds, with everything that rings on.</summary>
    public float Length { get; private set; }

    public float Volume { get; private set; } = 1;

    /// <summary>How much comes back from the walls.</summary>
    public float Room { get; private set; }

    /// <summary>What rings on beyond the end is heard at the beginning, so that it can be repeated without a gap.</summary>
    public bool IsLoop { get; private set; }

    /// <param name="find">Gives the lines of another sound.</param>
    /// <exception cref="FormatException">A word can't be understood.</exception>
    public static SoundRecipe Parse(string name, string[] lines, Func<string, string[]?> find)
    {
        var recipe = new SoundRecipe { Name = name };
        recipe.Add(lines, find, 0, 1, 0);
        return recipe;
    }

    void Add(string[] lines, Func<string, string[]?> find, float up, float speed, int depth)
    {
        float step = 0.1f, beat = 1;
        foreach (var word in Words(lines[0]).Skip(1))
        {
            var (key, value) = Setting(word);
            switch (key)
            {
                case "tempo":
                    beat = 60 / Number(value);
                    step = beat / 2;
                    break;
                case "beats": Length = Number(value) * beat; break;
                case "loop": IsLoop = true; break;
                case "up": up += Number(value); break;
                case "speed": speed *= Number(value); break;
                case "volume": Volume *= Number(value); break;
                case "room": Room = Number(value); break;
                case "like": break;
                default: throw new FormatException($"a sound can't have {word}");
            }
        }
        if (Words(lines[0]).FirstOrDefault(static word => word.StartsWith("like=")) is { } like)
            Add((depth < 8 ? find(like[5..]) : null) ?? throw new FormatException($"there is no other sound {like[5..]}"), find, up, speed, depth + 1);
        foreach (var line in lines.Skip(1)) Voices.Add(ReadVoice(line, step, beat, up, speed));
        if (IsLoop && !(Length > 0)) throw new FormatException("music needs its beats");
        if (!IsLoop)
            foreach (var voice in Voices)
                Length = MathF.Max(Length, (voice.Notes.Count > 0 ? voice.Notes.Max(static note => note.Start + note.Held) : 0) + voice.Loose + voice.Length + voice.Echo * 3 + (Room > 0 ? Synth.RoomTail : 0));
    }

    static SoundVoice ReadVoice(string line, float step, float beat, float up, float speed)
    {
        var halves = line.Split(':', 2);
        var words = Words(halves[0]);
        if (halves.Length < 2 || !Enum.TryParse<Wave>(words[0], true, out var wave)) throw new FormatException($"\"{line.Trim()}\" should be an instrument, a colon and notes");
        var voice = new SoundVoice { Wave = wave };
        float at = 0, ring = 0;
        var repeat = 1;
        foreach (var word in words.Skip(1))
        {
            var (key, text) = Setting(word);
            if (key == "vowels")
            {
                voice.Vowels = text.All("aeiou".Contains) ? text : throw new FormatException($"\"{text}\" are no vowels");
                continue;
            }
            var value = Number(text);
            switch (key)
            {
                case "step": step = value * beat; break;
                case "at": at = value * beat; break;
                case "volume": voice.Volume = value; break;
                case "length": ring = value * beat; break;
                case "attack": voice.Attack = value; break;
                case "hold": voice.Hold = value; break;
                case "vibrato": voice.Vibrato = value; break;
                case "low": voice.Low = value; break;
                case "echo": voice.Echo = value; break;
                case "loose": voice.Loose = value; break;
                case "side": voice.Side = value; break;
                case "width": voice.Width = value; break;
                case "breath": voice.Breath = value; break;
                case "up": up += value; break;
                case "repeat": repeat = (int)value; break;
                default: throw new FormatException($"a voice can't have {word}");
            }
        }
        voice.Length = (ring == 0 ? step : ring) / speed;
        var time = at;
        var notes = Words(halves[1]).Where(static word => word != "|").ToArray();
        var latest = 0;
        for (var round = 0; round < repeat; round++)
            foreach (var word in notes)
            {
                if (word == "-")
                    for (var i = latest; i < voice.Notes.Count; i++) voice.Notes[i] = voice.Notes[i] with { Held = voice.Notes[i].Held + step / speed };
                else latest = voice.Notes.Count;
                if (word is not ("." or "-"))
                    foreach (var tone in word.Split('+'))
                    {
                        var ends = tone.Split('>');
                        voice.Notes.Add(new Note(time / speed, Pitch(ends[0], up), Pitch(ends[^1], up), char.IsLower(tone[0]) ? 0.5f : 1));
                    }
                time += step;
            }
        return voice;
    }

    /// <summary>"A4" is 440 Hz, "F#3" and "Eb5" lie between the white keys. "a4" is soft.</summary>
    static float Pitch(string note, float up)
    {
        var letter = note.Length < 2 ? -1 : char.ToUpperInvariant(note[0]) - 'A';
        var sign = note.Length < 2 ? 0 : note[1] switch { '#' => 1, 'b' => -1, _ => 0 };
        if (letter is < 0 or > 6 || !int.TryParse(note[(sign == 0 ? 1 : 2)..], out var octave)) throw new FormatException($"\"{note}\" is no note; A4, F#3 and Eb5 are");
        return 440 * MathF.Pow(2, (letters[letter] + sign + octave * 12 - 57 + up) / 12);
    }

    static string[] Words(string line) => line.Split([' ', '\t'], StringSplitOptions.RemoveEmptyEntries);

    static (string Key, string Value) Setting(string word) => word.Split('=', 2) is [var key, var value] ? (key, value) : (word, "1");

    static float Number(string text) => float.TryParse(text, CultureInfo.InvariantCulture, out var number) ? number : throw new FormatException($"\"{text}\" is no number");
}
