using System.Runtime.InteropServices;

namespace Tolvix.Engine;

/// <summary>Turns recipes into samples.</summary>
sealed partial class Synth(int rate)
{
    public const int Rate = 44100;

    /// <summary>Seconds that a room goes on after the last note.</summary>
    public const float RoomTail = 0.6f;

    readonly Random random = new(1);
    float[] tones = [];

    /// <summary>An effect: 16-bit samples of one channel.</summary>
    public static byte[] Render(SoundRecipe recipe)
    {
        var synth = new Synth(Rate);
        var mix = new float[Math.Max(1, (int)(recipe.Length * Rate))];
        foreach (var voice in recipe.Voices)
            foreach (var note in voice.Notes) synth.Add([mix], voice, note);
        if (recipe.Room > 0)
        {
            var room = new Room(recipe.Room, 0, Rate);
            for (var i = 0; i < mix.Length; i++) mix[i] += room.Answer(mix[i]) * MathF.Min(1, (mix.Length - i) / (0.3f * Rate));
        }
        var samples = Array.ConvertAll(mix, sample => Round(sample * recipe.Volume));
        var end = samples.Length;
        // What nobody can hear needs no memory.
        while (end > 1 && Math.Abs((int)samples[end - 1]) < 16) end--;
        return MemoryMarshal.AsBytes(samples.AsSpan(0, end)).ToArray();
    }

    /// <summary>Loud places are rounded off instead of cut; all others stay as they are.</summary>
    public static short Round(float sample)
    {
        const float clean = 0.6f, rest = 0.3f;
        var loud = MathF.Abs(sample);
        if (loud > clean) sample = MathF.CopySign(clean + rest * MathF.Tanh((loud - clean) / rest), sample);
        return (short)(sample * short.MaxValue);
    }

    /// <summary>Adds a note to one channel, or to two that go round and round.</summary>
    /// <param name="from">The sample from which its start counts.</param>
    public void Add(float[][] sides, SoundVoice voice, Note note, int from = 0)
    {
        var length = (int)((voice.Length + note.Held) * rate) + 1;
        if (tones.Length < length) tones = new float[length];
        var tone = tones.AsSpan(0, length);
        tone.Clear();
        Play(tone, voice, note);
        Shape(tone, voice);
        var late = voice.Loose * random.NextSingle();
        var loudness = voice.Volume * note.Loudness * (voice.Loose > 0 ? 0.7f + 0.3f * random.NextSingle() : 1);
        for (var echo = 0; echo < (voice.Echo > 0 ? 4 : 1); echo++)
        {
            var start = from + (int)((note.Start + late + echo * voice.Echo) * rate);
            for (var side = 0; side < sides.Length; side++)
            {
                // An echo comes from the other side.
                var place = echo % 2 == 0 ? voice.Side : -voice.Side;
                Mix(tone, sides[side], start, loudness * (1 - MathF.Max(0, side == 0 ? place : -place)), sides.Length > 1);
            }
            loudness *= 0.35f;
        }
    }

    static void Mix(ReadOnlySpan<float> tone, float[] mix, int start, float loudness, bool wraps)
    {
        for (var from = 0; from < tone.Length;)
        {
            var at = start + from;
            if (at >= mix.Length)
            {
                if (!wraps) return;
                at %= mix.Length;
            }
            var count = Math.Min(tone.Length - from, mix.Length - at);
            var heard = tone.Slice(from, count);
            var place = mix.AsSpan(at, count);
            for (var i = 0; i < heard.Length; i++) place[i] += heard[i] * loudness;
            from += count;
        }
    }

    void Shape(Span<float> tone, SoundVoice voice)
    {
        var passed = 0f;
        var share = voice.Low > 0 ? 1 - MathF.Exp(-MathF.Tau * voice.Low / rate) : 1;
        var attack = voice.Attack > 0 ? voice.Attack : voice.Wave is Wave.Flute or Wave.Voice ? 0.025f : voice.Wave is Wave.Sine or Wave.Triangle or Wave.Square or Wave.Saw ? 0.004f : 0.001f;
        var (step, rise) = (1f / tone.Length, 1 / (rate * attack));
        var fade = MathF.Exp(-5 / (tone.Length * (1 - MathF.Min(voice.Hold, 0.99f))));
        var loudness = 1f;
        for (var i = 0; i < tone.Length; i++)
        {
            passed += share * (tone[i] - passed);
            var at = i * step;
            if (at > voice.Hold) loudness *= fade;
            // The last bit goes to nothing, or it would click.
            tone[i] = passed * loudness * MathF.Min(1, (1 - at) * 12) * MathF.Min(1, i * rise);
        }
    }
}
