namespace Tolvix.Engine;

/// <summary>Sounds whose loudness is set together.</summary>
public sealed class AudioGroup(string name, AudioGroup? parent)
{
    public const float Silence = -80;

    float level;

    public static AudioGroup Master { get; } = new("master", null);

    public static AudioGroup Music { get; } = new("music", Master);

    /// <summary>Everything but the music.</summary>
    public static AudioGroup Sound { get; } = new("sound", Master);

    public static AudioGroup Effects { get; } = new("effects", Sound);

    public static AudioGroup Environment { get; } = new("environment", Sound);

    public static AudioGroup Interface { get; } = new("interface", Sound);

    public string Name => name;

    /// <summary>In decibels: 0 is as recorded, -80 silent.</summary>
    public float Level
    {
        get => level;
        set
        {
            level = value;
            OwnVolume = value <= Silence ? 0 : MathF.Pow(10, value / 20);
        }
    }

    /// <summary>What is left of a sound's loudness, as a factor.</summary>
    public float Volume => OwnVolume * (parent?.Volume ?? 1);

    float OwnVolume { get; set; } = 1;
}
