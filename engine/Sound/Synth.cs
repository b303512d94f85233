using System.Runtime.InteropServices;

namespace Tolvix.Engine;

/// <summary>Turns recipes into samples. An effect has one channel; music has two and half the rate, so it takes no more memory.</summary>
sealed partial class Synth
{
    public const int Rate = 44100;

    /// <summary>Seconds that a room goes on after the last note.</summary>
    public const float RoomTail = 0.6f;

    readonly Random random = new(1);
    readonly int rate;

    Synth(int rate) => this.rate = rate;

    public static int RateOf(SoundRecipe recipe) => recipe.IsLoop ? Rate / 2 : Rate;

    /// <summary>16-bit samples, those of two channels in turn.</summary>
    public static byte[] Render(SoundRecipe recipe)
    {
        var synth = new Synth(RateOf(recipe));
        var length = Math.Max(1, (int)(recipe.Length * synth.rate));
        var sides = new float[recipe.IsLoop ? 2 : 1][];
        for (var side = 0; side < sides.Length; side++) sides[side] = new float[length];
        foreach (var voice in recipe.Voices) synth.Add(sides, voice);
        var data = new byte[length * sides.Length * sizeof(short)];
        var samples = MemoryMarshal.Cast<byte, short>(data.AsSpan());
        for (var side = 0; side < sides.Length; side++)
        {
            var mix = sides[side];
            if (recipe.Room > 0) synth.AddRoom(mix, recipe.Room, side, recipe.IsLoop);
            // Loud places are rounded off instead of cut.
            for (var i = 0; i < length; i++) samples[i * sides.Length + side] = (short)(MathF.Tanh(mix[i] * recipe.Volume) * short.MaxValue);
        }
        var end = samples.Length;
        // What nobody can hear needs no memory.
        while (!recipe.IsLoop && end > 1 && Math.Abs((int)samples[end - 1]) < 16) end--;
        return end < samples.Length ? data[..(end * sizeof(short))] : data;
    }

    void Add(float[][] sides, SoundVoice voice)
    {
        if (voice.Notes.Count == 0) return;
        var tones = new float[(int)((voice.Length + voice.Notes.Max(static note => note.Held)) * rate) + 1];
        var echoes = voice.Echo > 0 ? 4 : 1;
        foreach (var note in voice.Notes)
        {
            var tone = tones.AsSpan(0, Math.Min((int)((voice.Length + note.Held) * rate) + 1, tones.Length));
            tone.Clear();
            Play(tone, voice, note);
            Shape(tone, voice);
            var late = voice.Loose * random.NextSingle();
            var loudness = voice.Volume * note.Loudness * (voice.Loose > 0 ? 0.7f + 0.3f * random.NextSingle() : 1);
            for (var echo = 0; echo < echoes; echo++)
            {
                var start = (int)((note.Start + late + echo * voice.Echo) * rate);
                for (var side = 0; side < sides.Length; side++)
                {
                    // An echo comes from the other side.
                    var place = echo % 2 == 0 ? voice.Side : -voice.Side;
                    Mix(tone, sides[side], start, loudness * (1 - MathF.Max(0, side == 0 ? place : -place)), sides.Length > 1);
                }
                loudness *= 0.35f;
            }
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

    /// <summary>The walls of a small room: sound that runs in circles of different lengths, duller each time.</summary>
    void AddRoom(float[] mix, float share, int side, bool wraps)
    {
        int[] lengths = [1116 + side * 23, 1277 - side * 31, 1422 + side * 37, 1617 - side * 19, 556 + side * 11, 225 + side * 7];
        var lines = Array.ConvertAll(lengths, length => new float[length * rate / Rate]);
        var places = new int[lines.Length];
        var dull = new float[4];
        var deep = 0f;
        // Music comes to its beginning with the room still full of its end.
        for (var i = wraps ? -Math.Min(mix.Length, rate * 2) : 0; i < mix.Length; i++)
        {
            var dry = mix[i < 0 ? i + mix.Length : i];
            deep += 0.03f * (dry - deep);
            var wet = 0f;
            for (var k = 0; k < 4; k++)
            {
                ref var held = ref lines[k][places[k]];
                dull[k] += 0.55f * (held - dull[k]);
                wet += held;
                held = dry - deep + dull[k] * 0.82f;
                if (++places[k] == lines[k].Length) places[k] = 0;
            }
            for (var k = 4; k < lines.Length; k++)
            {
                ref var held = ref lines[k][places[k]];
                var late = held;
                held = wet + late * 0.5f;
                wet = late - held * 0.5f;
                if (++places[k] == lines[k].Length) places[k] = 0;
            }
            if (i >= 0) mix[i] = dry + wet * share * 0.35f * (wraps ? 1 : MathF.Min(1, (mix.Length - i) / (0.3f * rate)));
        }
    }
}
