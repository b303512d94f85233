using System.Runtime.InteropServices;

namespace Tolvix.Engine;

/// <summary>Turns recipes into samples.</summary>
static class Synth
{
    public const int Rate = 44100;

    /// <summary>16-bit samples of one channel.</summary>
    public static byte[] Render(SoundRecipe recipe)
    {
        var mix = new float[Math.Max(1, (int)(recipe.Length * Rate))];
        foreach (var voice in recipe.Voices) Add(mix, voice, recipe.IsLoop);
        var samples = new short[mix.Length];
        // Loud places are rounded off instead of cut.
        for (var i = 0; i < mix.Length; i++) samples[i] = (short)(MathF.Tanh(mix[i]) * short.MaxValue);
        return MemoryMarshal.AsBytes(samples.AsSpan()).ToArray();
    }

    static void Add(float[] mix, SoundVoice voice, bool wraps)
    {
        var tone = new float[(int)(voice.Length * Rate) + 1];
        var random = new Random(1);
        var echoes = voice.Echo > 0 ? 4 : 1;
        foreach (var note in voice.Notes)
        {
            Array.Clear(tone);
            if (voice.Wave == Wave.Pluck) Pluck(tone, note, random);
            else Play(tone, voice, note, random);
            Shape(tone, voice);
            for (var echo = 0; echo < echoes; echo++)
            {
                var start = (int)((note.Start + echo * voice.Echo) * Rate);
                var volume = voice.Volume * MathF.Pow(0.35f, echo);
                for (var i = 0; i < tone.Length; i++)
                {
                    var at = start + i;
                    if (at >= mix.Length)
                    {
                        if (!wraps) break;
                        at %= mix.Length;
                    }
                    mix[at] += tone[i] * volume;
                }
            }
        }
    }

    static void Play(float[] tone, SoundVoice voice, Note note, Random random)
    {
        double phase = 0;
        float low = 0, band = 0;
        for (var i = 0; i < tone.Length; i++)
        {
            var time = (float)i / Rate;
            var share = (float)i / tone.Length;
            var pitch = note.Pitch * MathF.Pow(note.EndPitch / note.Pitch, share);
            if (voice.Wave == Wave.Drum) pitch *= 1 + 1.5f * MathF.Exp(-time * 45);
            var shake = voice.Vibrato + (voice.Wave == Wave.Flute ? 0.006f : 0);
            if (shake > 0) pitch *= 1 + shake * MathF.Sin(time * 34) * MathF.Min(1, time * 4);
            phase += pitch / Rate;
            var turn = (float)(phase - Math.Floor(phase));
            var angle = turn * MathF.Tau;
            switch (voice.Wave)
            {
                case Wave.Sine: tone[i] = MathF.Sin(angle); break;
                case Wave.Triangle: tone[i] = 1 - 4 * MathF.Abs(turn - 0.5f); break;
                case Wave.Square: tone[i] = MathF.Tanh(MathF.Sin(angle) * 4) * 0.7f; break;
                // A few overtones only, so that nothing folds back from above the highest pitch.
                case Wave.Saw:
                    for (var k = 1; k <= 10 && pitch * k < Rate / 2.5f; k++) tone[i] += MathF.Sin(angle * k) / k * 0.6f;
                    break;
                case Wave.Noise:
                    var tuning = 2 * MathF.Sin(MathF.PI * MathF.Min(pitch, Rate / 7f) / Rate);
                    low += tuning * band;
                    band += tuning * (random.NextSingle() * 2 - 1 - low - 0.5f * band);
                    tone[i] = band * 2.5f;
                    break;
                case Wave.Bell:
                    tone[i] = MathF.Sin(angle + 1.8f * MathF.Exp(-share * 6) * MathF.Sin(angle * 3.5f)) * 0.8f + 0.25f * MathF.Sin(angle * 2) * MathF.Exp(-share * 4);
                    break;
                case Wave.Wood:
                    tone[i] = MathF.Sin(angle) + 0.5f * MathF.Sin(angle * 3.93f) * MathF.Exp(-time * 60) + 0.25f * MathF.Sin(angle * 9.2f) * MathF.Exp(-time * 140);
                    break;
                case Wave.Flute:
                    band += 0.25f * (random.NextSingle() * 2 - 1 - band);
                    tone[i] = MathF.Sin(angle) + 0.22f * MathF.Sin(angle * 2) + 0.06f * MathF.Sin(angle * 3) + band * 0.12f;
                    break;
                default: tone[i] = MathF.Sin(angle); break;
            }
        }
    }

    /// <summary>A burst that runs up and down a string, milder each time.</summary>
    static void Pluck(float[] tone, Note note, Random random)
    {
        // Averaging two neighbours takes half a sample, the rest that is no whole one is left to the last filter.
        var period = Rate / note.Pitch - 0.5f;
        var whole = (int)period;
        var bend = (1 - (period - whole)) / (1 + period - whole);
        var damping = MathF.Pow(0.001f, 1 / (note.Pitch * 2.5f));
        float burst = 0, lastMild = 0, lastBent = 0;
        for (var i = 0; i < tone.Length; i++)
        {
            if (i <= whole)
            {
                tone[i] = burst += 0.4f * ((random.NextSingle() * 2 - 1) * 1.6f - burst);
                continue;
            }
            var mild = damping * 0.5f * (tone[i - whole] + tone[i - whole - 1]);
            lastBent = bend * (mild - lastBent) + lastMild;
            lastMild = mild;
            tone[i] = lastBent;
        }
    }

    static void Shape(float[] tone, SoundVoice voice)
    {
        var passed = 0f;
        var share = voice.Low > 0 ? 1 - MathF.Exp(-MathF.Tau * voice.Low / Rate) : 1;
        for (var i = 0; i < tone.Length; i++)
        {
            passed += share * (tone[i] - passed);
            var at = (float)i / tone.Length;
            var loudness = at <= voice.Hold ? 1 : MathF.Exp(-5 * (at - voice.Hold) / (1 - voice.Hold));
            // The last bit goes to nothing, or it would click.
            loudness *= MathF.Min(1, (1 - at) * 12) * MathF.Min(1, (float)i / Rate / MathF.Max(voice.Attack, 0.0005f));
            tone[i] = passed * loudness;
        }
    }
}
