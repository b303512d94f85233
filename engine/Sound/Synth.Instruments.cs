/*
 * Makes the raw samples of one note, before Shape gives them their attack and fade. Play picks the
 * method by the voice's wave; each writes into the span that Add has cleared, and Strike relies on
 * that because it adds its parts up. Noise draws from the synth's one random sequence, so the
 * order in which notes are played affects their samples. Band is the filter behind breath, paper
 * and speech, while Pluck makes its string from samples it has already written.
 */
using Vector4 = System.Numerics.Vector4;

namespace Tolvix.Engine;

sealed partial class Synth
{
    /// <summary>The tones of what is struck: how far above the pitch, how loud, and how fast each fades, a second.</summary>
    static readonly (float Ratio, float Loudness, float Fading)[] bell = [(1, 0.8f, 0), (1.004f, 0.2f, 0), (2.76f, 0.28f, 5), (5.4f, 0.12f, 14)],
        wood = [(1, 0.85f, 0), (2.57f, 0.4f, 45), (4.95f, 0.25f, 110)],
        coin = [(1, 0.5f, 0), (1.73f, 0.5f, 3), (2.33f, 0.4f, 6), (3.91f, 0.22f, 18)],
        gong = [(1, 0.7f, 0), (1.007f, 0.3f, 0), (1.52f, 0.3f, 0.6f), (2.04f, 0.4f, 1), (2.71f, 0.25f, 1.8f), (3.76f, 0.16f, 3), (5.3f, 0.1f, 6)];

    /// <summary>What the mouth lets through.</summary>
    static readonly Dictionary<char, (float Throat, float Tongue)> vowels = new() { ['a'] = (900, 1450), ['e'] = (560, 2100), ['i'] = (340, 2700), ['o'] = (520, 950), ['u'] = (360, 760) };

    void Play(Span<float> tone, SoundVoice voice, Note note)
    {
        switch (voice.Wave)
        {
            case Wave.Pluck: Pluck(tone, voice, note); break;
            case Wave.Bell: Strike(tone, note, bell); break;
            case Wave.Wood: Strike(tone, note, wood); break;
            case Wave.Coin: Strike(tone, note, coin); break;
            case Wave.Gong: Strike(tone, note, gong); break;
            case Wave.Noise or Wave.Paper: Blow(tone, voice, note); break;
            case Wave.Voice: Speak(tone, voice, note); break;
            default: Swing(tone, voice, note); break;
        }
    }

    void Swing(Span<float> tone, SoundVoice voice, Note note)
    {
        double turns = 0;
        var breath = new Band();
        breath.Tune(note.Pitch * 2, 1, rate);
        var pitch = note.Pitch;
        // The same factor for each sample, so that a glide is even to the ear: from 440 to 880 Hz
        // it is at about 622 halfway.
        var glide = MathF.Pow(note.EndPitch / note.Pitch, 1f / tone.Length);
        for (var i = 0; i < tone.Length; i++, pitch *= glide)
        {
            var time = (float)i / rate;
            var bent = pitch * Shake(voice, time);
            // A drum starts at 1.9 times its pitch and falls quickly: one of 100 Hz begins at 190
            // and is at about 133 after 25 milliseconds.
            if (voice.Wave == Wave.Drum) bent *= 1 + 0.9f * MathF.Exp(-time * 40);
            // Turns are summed up instead of multiplying pitch by time, so a changing pitch never
            // makes the wave jump.
            turns += bent / rate;
            var turn = (float)(turns - Math.Floor(turns));
            var angle = turn * MathF.Tau;
            tone[i] = voice.Wave switch
            {
                Wave.Triangle => 1 - 4 * MathF.Abs(turn - 0.5f),
                Wave.Square => MathF.Tanh(MathF.Sin(angle) * 4) * 0.7f,
                Wave.Saw => Saw(turn, bent / rate) * 0.6f,
                Wave.Flute => MathF.Sin(angle) + 0.2f * MathF.Sin(angle * 2) + 0.09f * MathF.Sin(angle * 3) + breath.Pass(Noise()) * (0.12f + 0.5f * MathF.Exp(-time * 30)),
                // The skin has tones of its own, and the stick is heard for a moment.
                Wave.Drum => MathF.Sin(angle) + MathF.Exp(-time * 28) * (0.45f * MathF.Sin((float)(turns * 1.59 % 1) * MathF.Tau) + 0.3f * MathF.Sin((float)(turns * 2.3 % 1) * MathF.Tau)) + 0.35f * Noise() * MathF.Exp(-time * 260),
                _ => MathF.Sin(angle),
            };
        }
    }

    /// <summary>Tones that only fade need no sines: each sample follows from the two before.</summary>
    void Strike(Span<float> tone, Note note, (float Ratio, float Loudness, float Fading)[] parts)
    {
        foreach (var (ratio, loudness, fading) in parts)
        {
            var angle = MathF.Tau * note.Pitch * ratio / rate;
            // Parts above 0.45 of the rate, about 19,650 Hz at 44100, are left out; beyond half
            // the rate they would fold back as wrong tones.
            if (angle > 2.8f) continue;
            // A fading of 0 gives 1 here: such a part keeps its strength until Shape fades it.
            var fade = MathF.Exp(-fading / rate);
            var (next, last) = (2 * fade * MathF.Cos(angle), fade * fade);
            // The sample before the first, as if the sine had already been running. With it the
            // recurrence gives loudness * fade^i * sin(i * angle), starting at 0.
            float before = -loudness * MathF.Sin(angle) / fade, now = 0;
            for (var i = 0; i < tone.Length; i++)
            {
                tone[i] += now;
                (before, now) = (now, next * now - last * before);
            }
        }
    }

    /// <summary>Air, or the fibres of paper, which crackle.</summary>
    void Blow(Span<float> tone, SoundVoice voice, Note note)
    {
        var isPaper = voice.Wave == Wave.Paper;
        var width = voice.Width > 0 ? voice.Width : isPaper ? 1.4f : 0.8f;
        var band = new Band();
        var loudness = 0f;
        for (var i = 0; i < tone.Length; i++)
        {
            // The power and the tangent are worked out only every 16 samples. The first sample is
            // one of them, so the band is tuned before it is used.
            if (i % 16 == 0)
            {
                var pitch = note.Pitch * MathF.Pow(note.EndPitch / note.Pitch, (float)i / tone.Length);
                band.Tune(pitch, width, rate);
                // As loud at every pitch.
                loudness = 0.35f * MathF.Sqrt(rate / (pitch * width));
            }
            var noise = Noise();
            // Twice the fifth power, sign kept: 1 becomes 2, but 0.5 only 0.06. Few samples stand
            // out, and those are the crackle.
            if (isPaper) noise *= noise * noise * noise * noise * 2;
            tone[i] = band.Pass(noise) * loudness;
        }
    }

    /// <summary>A throat and a mouth that goes from vowel to vowel.</summary>
    void Speak(Span<float> tone, SoundVoice voice, Note note)
    {
        // Each letter must be a key of vowels, or the lookup below throws; ReadVoice lets no
        // others in.
        var mouth = voice.Vowels.Length == 0 ? "a" : voice.Vowels;
        Band throat = new(), tongue = new(), teeth = new();
        double turns = 0;
        var (pitch, drift) = (note.Pitch, 0f);
        var glide = MathF.Pow(note.EndPitch / note.Pitch, 1f / tone.Length);
        for (var i = 0; i < tone.Length; i++, pitch *= glide)
        {
            if (i % 16 == 0)
            {
                // With "aei" this runs from 0 to nearly 2 and is 1, at the "e", halfway. A single
                // vowel stays at 0, and Math.Min keeps its neighbour inside the text.
                var place = (float)i / tone.Length * (mouth.Length - 1);
                var (from, to) = (vowels[mouth[(int)place]], vowels[mouth[Math.Min((int)place + 1, mouth.Length - 1)]]);
                throat.Tune(float.Lerp(from.Throat, to.Throat, place % 1), 0.18f, rate);
                tongue.Tune(float.Lerp(from.Tongue, to.Tongue, place % 1), 0.12f, rate);
                teeth.Tune(3300, 0.15f, rate);
            }
            // Goes a hundredth of the way to a new random value each time, which makes a slow
            // wander around 0. More breath makes the pitch less steady.
            drift += 0.01f * (Noise() - drift);
            var bent = pitch * Shake(voice, (float)i / rate) * (1 + drift * (0.1f + voice.Breath * 3));
            turns += bent / rate;
            var turn = (float)(turns - Math.Floor(turns));
            // Breath 0 is only the saw, 1 only air. The air is strongest as each turn begins and
            // dies towards its end, so it still carries the pitch.
            var source = float.Lerp(Saw(turn, bent / rate), Noise() * (1 - turn) * 2.5f, voice.Breath);
            tone[i] = (throat.Pass(source) + 0.7f * tongue.Pass(source) + 0.3f * teeth.Pass(source)) * 1.6f;
        }
    }

    /// <summary>What the nail has done to the string runs up and down it, milder each time. The other hand can bend the string.</summary>
    void Pluck(Span<float> tone, SoundVoice voice, Note note)
    {
        var bend = MathF.Log2(note.EndPitch / note.Pitch);
        // The share of the sample before in what returns. At full Rate it is 0.45 for 100 Hz and
        // 0.1 for 450 Hz: a high string goes round more often and must lose less each time.
        var mild = MathF.Min(0.45f, 45 / note.Pitch * rate * rate / Rate / Rate);
        // Falls to a thousandth after 4 * sqrt(pitch * 220) rounds: 880 rounds or 4 seconds at 220
        // Hz, 1760 rounds or 2 seconds at 880 Hz.
        var damping = MathF.Pow(0.001f, 1 / (4 * MathF.Sqrt(note.Pitch * 220)));
        var softness = 1 - MathF.Exp(-MathF.Tau * 7000 / rate);
        // Samples in one round. For 440 Hz at 44100 they are about 100.2: the nail pushes 15
        // samples up by 0.851 and 86 down by 0.149, which cancel out.
        var first = MathF.Max(4, rate / note.Pitch);
        // Around nothing, or the string would stay bent to one side.
        var nail = MathF.Ceiling(0.14f * first) / MathF.Ceiling(first);
        float burst = 0, last = 0;
        var isBent = bend != 0 || voice.Vibrato > 0;
        // Mixing in the sample before delays the sound by about mild samples; without taking them
        // off here the string would be too low.
        var back = first - mild;
        var weights = Between(back);
        for (var i = 0; i < tone.Length; i++)
        {
            if (isBent)
            {
                var time = (float)i / rate;
                // The bend starts after 0.09 seconds and is complete after 0.22, however long the
                // note is. Below 2, the four samples read would include some not yet written.
                back = MathF.Max(2, first / (MathF.Pow(2, bend * Math.Clamp((time - 0.09f) / 0.13f, 0, 1)) * Shake(voice, time)) - mild);
                weights = Between(back);
            }
            // Two samples of silence first: what returns is read from between four.
            var struck = i >= 2 && i - 2 < first ? (i - 2 < 0.14f * first ? 1 - nail : -nail) * 1.4f + Noise() * 0.12f : 0;
            burst += softness * (struck - burst);
            // For a back of 100.3 the four begin at i - 102, and the wanted place lies between the
            // second and the third.
            var at = i - (int)back - 2;
            var returned = at < 0 ? 0 : Vector4.Dot(weights, new Vector4(tone.Slice(at, 4)));
            tone[i] = burst + damping * ((1 - mild) * returned + mild * last);
            last = returned;
        }
    }

    /// <summary>How much each of four samples counts for the one that lies so far back.</summary>
    static Vector4 Between(float back)
    {
        // A Catmull-Rom curve, with x the way from the second sample to the third. A whole back
        // gives x = 1, which takes just the third.
        var x = 1 - back % 1;
        return new Vector4(x * (x * (2 - x) - 1), x * x * (3 * x - 5) + 2, x * (x * (4 - 3 * x) + 1), x * x * (x - 1)) / 2;
    }

    static float Shake(SoundVoice voice, float time)
    {
        var shake = voice.Vibrato + (voice.Wave == Wave.Flute ? 0.005f : 0);
        // About 5.4 swings a second. They set in after 0.1 seconds and are full at 0.35, so a note
        // begins on its pitch.
        return shake == 0 ? 1 : 1 + shake * MathF.Sin(time * 34) * Math.Clamp(time * 4 - 0.4f, 0, 1);
    }

    /// <summary>Its edge is rounded, or tones would fold back from above the highest pitch.</summary>
    static float Saw(float turn, float step)
    {
        // Step is the part of a turn that one sample takes. Within one step of the jump the curve
        // is pulled to 0, so it doesn't leap from 1 to -1.
        var edge = turn < step ? turn / step - 1 : turn > 1 - step ? (turn - 1) / step + 1 : 0;
        return 2 * turn - 1 + (turn < step ? edge * edge : -edge * edge);
    }

    float Noise() => random.NextSingle() * 2 - 1;

    /// <summary>Lets through what is near a pitch.</summary>
    struct Band
    {
        /// <summary>
        /// First and second carry the sound from sample to sample. Tune leaves them alone, so a
        /// band can be retuned while it runs.
        /// </summary>
        float slope, width, share, first, second;

        public void Tune(float pitch, float width, int rate)
        {
            // The tangent grows without end towards half the rate, so the pitch stops at 0.45 of
            // it.
            slope = MathF.Tan(MathF.PI * MathF.Min(pitch / rate, 0.45f));
            this.width = width;
            share = 1 / (1 + slope * (slope + width));
        }

        public float Pass(float sample)
        {
            var near = share * (first + slope * (sample - second));
            var below = second + slope * near;
            first = 2 * near - first;
            second = 2 * below - second;
            // At the tuned pitch near is 1 / width times the sample. This brings it back to 1, so
            // width changes the spread but not the peak.
            return near * width;
        }
    }
}
