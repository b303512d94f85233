/*
 * Plays sound effects through a fixed pool of audio sources and hands music over to a MusicManager
 * that it creates. A sound takes a source from the pool, a coroutine watches it to its end, and
 * the source then goes back. The pool is filled only after the settings have been initialized, so
 * sounds asked for earlier are dropped. Music requests are numbered, because their clips may
 * arrive in another order than they were asked for.
 */
using System.Collections;

namespace Tolvix.Core;

public sealed class SoundManager : Component, ISoundManager
{
    const int PoolSize = 10;

    /// <summary>In seconds. What begins this close together is heard as one sound, only louder.</summary>
    const float AtOnce = 0.03f;

    readonly Queue<AudioSource> sourcePool = [];
    readonly Dictionary<AudioSource, SceneObject> followers = [];
    ISoundSetting setting = null!;
    MusicManager? musicManager;
    /// <summary>
    /// Number of the newest music request. A stop raises it too, so that a clip still loading can't
    /// start music afterwards.
    /// </summary>
    long counter;

    public static SoundManager? I { get; private set; }

    /// <summary>Two who call for the same sound at once get one.</summary>
    public void PlaySound(Sound? sound)
    {
        if (!HasJustBegun(sound?.Audio)) Play(sound, null, null, null);
    }

    public void PlaySound(Sound? sound, Vector2 position) => Play(sound, position, null, null);

    public void PlaySound(Sound? sound, SceneObject target) => Play(sound, null, target, null);

    /// <param name="getPlayedAudioSource">Gets the source before it starts; it is the caller's until the sound ends.</param>
    public void PlaySound(Sound? sound, Action<AudioSource> getPlayedAudioSource) => Play(sound, null, null, getPlayedAudioSource);

    public void PlaySoundLoop(Sound? sound, Func<bool> loopCondition)
    {
        if (Take(sound) is not { } source) return;
        source.Loops = true;
        source.Play();
        StartRoutine(Loop());

        IEnumerator Loop()
        {
            try
            {
                while (loopCondition()) yield return null;
            }
            finally
            {
                // Take doesn't set Loops, so it must be cleared here; otherwise the next sound on
                // this source would never end and never give it back.
                source.Loops = false;
                Return(source);
            }
        }
    }

    public void PlayMusic(SoundNames clip)
    {
        var request = ++counter;
        AssetSounds.I?.GetSound(clip, audio =>
        {
            // If track A is request 1 and B is request 2, A arriving last finds 1 != 2 and is
            // ignored.
            if (request == counter) musicManager?.Play(audio);
        });
    }

    public void StopMusic()
    {
        counter++;
        musicManager?.Stop();
    }

    public void PauseMusic(bool pause)
    {
        if (pause) musicManager?.PauseMusic();
        else musicManager?.ResumeMusic();
    }

    protected override void OnCreated()
    {
        I = this;
        Selectable.Used += PlayClick;
        Prepare().Forget();
    }

    protected override void OnLateUpdate()
    {
        // When its target is gone, a sound plays on where it last was.
        foreach (var (source, target) in followers)
            if (target.Exists()) source.Rect.Position = target.Rect.Position;
    }

    protected override void OnDestroyed()
    {
        Selectable.Used -= PlayClick;
        // Another manager may have taken the place meanwhile; its entry stays.
        if (I == this) I = null;
    }

    async Task Prepare()
    {
        setting = GlobalApp.Resolve<ISoundSetting>();
        await setting.Initialize();
        // The object can be destroyed during the wait; then nothing more is built.
        if (IsDestroyed) return;
        var music = new SceneObject("$MusicManager", Host, false);
        music.Add<AudioListener>();
        musicManager = music.Add<MusicManager>();
        musicManager.Initialize(NewSource("music-src"), setting);
        music.SetActive(true);
        for (var i = 0; i < PoolSize; i++) sourcePool.Enqueue(NewSource($"sound-src-{i}"));
    }

    AudioSource NewSource(string name) => new SceneObject(name, Host, false).Add<AudioSource>();

    void Play(Sound? sound, Vector2? position, SceneObject? target, Action<AudioSource>? getPlayedAudioSource)
    {
        if (Take(sound) is not { } source) return;
        // A living target goes before a fixed position; with neither, the source stays at the
        // local zero set by Take.
        if ((target.Exists() ? target.Rect.Position : position) is { } place) source.Rect.Position = place;
        if (target.Exists()) followers.Add(source, target);
        StartRoutine(PlayToEnd());

        IEnumerator PlayToEnd()
        {
            try
            {
                getPlayedAudioSource?.Invoke(source);
                source.Play();
                while (source.IsPlaying) yield return null;
            }
            finally
            {
                // Must come before the return to the pool: Add throws if a reused source is still
                // listed.
                followers.Remove(source);
                Return(source);
            }
        }
    }

    /// <summary>
    /// With the same clip 0.02 seconds in, the answer is true; at 0.05 it is false and the sound
    /// gets a source of its own.
    /// </summary>
    bool HasJustBegun(AudioClip? clip)
    {
        foreach (var child in Host.Children)
            if (child.Get<AudioSource>() is { IsPlaying: true, Time: < AtOnce } source && source.Clip == clip) return true;
        return false;
    }

    /// <summary>An idle source, set up for the sound; null when it is not to be heard.</summary>
    AudioSource? Take(Sound? sound)
    {
        // Dequeuing comes last, so a refused sound costs no source.
        if (sound?.Audio == null || setting?.IsSoundOn != true || !sourcePool.TryDequeue(out var source)) return null;
        source.Host.SetActive(true);
        source.Rect.LocalPosition = Vector2.Zero;
        source.Clip = sound.Audio;
        // Pitch limits 0.8 and 1 with a draw of 0.5 give 0.9.
        source.Pitch = MathHelper.Lerp(sound.PitchMin, sound.PitchMax, Random.Shared.NextSingle());
        source.Group = setting.GetMixerGroup(sound.MixerGroupId);
        (source.MinDistance, source.MaxDistance) = (setting.DistanceMin, setting.DistanceMax);
        source.Volume = sound.Volumn;
        source.SpatialBlend = sound.Sound3D ? 1 : 0;
        return source;
    }

    void Return(AudioSource source)
    {
        // A destroyed source is not put back, or a later sound would draw it.
        if (!source.Exists()) return;
        source.Clip = null;
        source.Host.SetActive(false);
        sourcePool.Enqueue(source);
    }

    /// <summary>What is pressed clicks by itself, unless it says how it sounds.</summary>
    void PlayClick(Selectable control)
    {
        if (control is Button or Toggle or Dropdown && control.Get<SoundClick>() == null) PlaySound(AssetSounds.I?.GetSound(SoundNames.ButtonClick, MixerGroup.UI));
    }
}
