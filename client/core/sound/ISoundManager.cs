namespace Tolvix.Core;

/// <summary>Plays sounds and music. All calls return at once.</summary>
public interface ISoundManager
{
    /// <summary>Dropped when sounds are off, or when ten are playing already.</summary>
    void PlaySound(Sound? sound);

    void PlaySound(Sound? sound, Vector2 position);

    /// <summary>The sound moves along with the object.</summary>
    void PlaySound(Sound? sound, SceneObject target);

    /// <summary>Repeats the sound while the condition holds.</summary>
    void PlaySoundLoop(Sound? sound, Func<bool> loopCondition);

    /// <summary>Goes over to another track. The last call counts, whatever is loaded first.</summary>
    void PlayMusic(SoundNames clip);

    void StopMusic();

    void PauseMusic(bool pause);
}
