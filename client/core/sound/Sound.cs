namespace Tolvix.Core;

/// <summary>Sounds whose loudness is set together.</summary>
public enum MixerGroup
{
    SoundEffect = 0,
    Environment = 1,
    UI = 2,
}

/// <summary>A sound and how it is played.</summary>
[Authored]
public sealed class Sound
{
    public AudioClip? Audio { get; set; }

    /// <summary>Whether it is heard from its place.</summary>
    public bool Sound3D { get; set; }

    /// <summary>From 0 to 1.</summary>
    public float Volumn { get; set; } = 1;

    /// <summary>Between which pitches one is chosen each time.</summary>
    public Vector2 Pitch { get; set; } = Vector2.One;

    public MixerGroup MixerGroupId { get; set; }

    public float PitchMin => Pitch.X;

    public float PitchMax => Pitch.Y;

    /// <exception cref="InvalidOperationException">It can't be played like this.</exception>
    public void Validate()
    {
        if (Audio == null) throw new InvalidOperationException("Audio can not be null!");
        if (!(PitchMin >= 0 && PitchMin <= PitchMax && PitchMax <= 1)) throw new InvalidOperationException("Invalid Min - Max pitch values!");
    }
}
