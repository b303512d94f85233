using System.Runtime.InteropServices;

namespace Tolvix.Engine;

/// <summary>
/// Music, made while it is heard: it begins at once, needs little memory, and what rings on at its end is heard when it
/// begins anew. It has two channels and half the rate of effects.
/// </summary>
sealed class MusicStream
{
    public const int Rate = Synth.Rate / 2;

    readonly SoundRecipe recipe;
    readonly Synth synth = new(Rate);
    readonly (SoundVoice Voice, Note Note)[] notes;
    readonly float[][] sides = new float[2][];
    readonly Room[] rooms;
    readonly int length;
    int next, place, at;

    public MusicStream(SoundRecipe recipe)
    {
        this.recipe = recipe;
        length = (int)(recipe.Length * Rate);
        notes =
        [
            .. from voice in recipe.Voices
               from note in voice.Notes
               let start = note.Start % recipe.Length
               orderby start
               select (voice, note with { Start = start }),
        ];
        var longest = notes.Length == 0 ? 0 : notes.Max(static item => item.Voice.Length + item.Note.Held + item.Voice.Loose + item.Voice.Echo * 3);
        for (var side = 0; side < sides.Length; side++) sides[side] = new float[(int)((longest + 1) * Rate)];
        rooms = [new Room(recipe.Room, 0, Rate), new Room(recipe.Room, 1, Rate)];
    }

    /// <summary>The next part of a second: 16-bit samples, those of both channels in turn.</summary>
    public byte[] Read()
    {
        const int count = Rate / 4;
        while (notes.Length > 0 && notes[next] is var (voice, note) && (int)(note.Start * Rate) < at + count)
        {
            synth.Add(sides, voice, note, place - at);
            if (++next == notes.Length) (next, at) = (0, at - length);
        }
        at += count;
        var data = new byte[count * 2 * sizeof(short)];
        var samples = MemoryMarshal.Cast<byte, short>(data.AsSpan());
        for (var i = 0; i < samples.Length; i += 2)
        {
            for (var side = 0; side < 2; side++)
            {
                ref var sum = ref sides[side][place];
                samples[i + side] = Synth.Round((sum + rooms[side].Answer(sum)) * recipe.Volume);
                sum = 0;
            }
            if (++place == sides[0].Length) place = 0;
        }
        return data;
    }
}
