namespace Tolvix.Core;

/// <summary>How loud sounds are, as the player has chosen.</summary>
public interface ISoundSetting
{
    /// <summary>Applies what was stored; until then everything is silent.</summary>
    Task Initialize();

    bool IsSoundOn { get; }

    AudioGroup GetMixerGroup(MixerGroup id);

    AudioGroup MusicMixerGroup { get; }

    /// <summary>Up to here a placed sound is full.</summary>
    int DistanceMin { get; }

    /// <summary>From here on it is silent.</summary>
    int DistanceMax { get; }

    /// <summary>Seconds in which music comes and goes.</summary>
    float MusicTransition { get; }
}
