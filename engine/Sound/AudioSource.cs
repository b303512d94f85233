using Microsoft.Xna.Framework.Audio;

namespace Tolvix.Engine;

/// <summary>Plays one sound at a time. It keeps its own time, so it behaves the same where nothing can be heard.</summary>
public sealed class AudioSource : Component
{
    SoundEffectInstance? instance;
    MusicFeed? music;
    AudioClip? sounding;
    AudioClip? clip;
    float time;
    bool isPaused;

    /// <summary>Another clip ends the one that plays.</summary>
    [NotAuthored]
    public AudioClip? Clip
    {
        get => clip;
        set
        {
            if (clip == value) return;
            Stop();
            clip = value;
        }
    }

    public float Volume { get; set; } = 1;

    /// <summary>Speed and height of the sound; 1 is as recorded, 2 an octave higher.</summary>
    public float Pitch { get; set; } = 1;

    public bool Loops { get; set; }

    [NotAuthored]
    public AudioGroup Group { get; set; } = AudioGroup.Effects;

    /// <summary>0 sounds the same from everywhere, 1 depends on the place.</summary>
    public float SpatialBlend { get; set; }

    /// <summary>Up to this distance from the listener the sound is full, in canvas units.</summary>
    public float MinDistance { get; set; } = 500;

    /// <summary>From here on it is silent.</summary>
    public float MaxDistance { get; set; } = 3000;

    /// <summary>False while paused.</summary>
    public bool IsPlaying { get; private set; }

    /// <summary>Seconds from the clip's beginning.</summary>
    public float Time => time;

    /// <summary>From the beginning. On an inactive object nothing happens.</summary>
    public void Play()
    {
        if (clip == null || !IsActiveAndEnabled) return;
        Silence();
        (time, isPaused, IsPlaying) = (0, false, true);
        Sound();
    }

    public void Stop()
    {
        // What has come to its end rings out: the loudspeakers are a little behind.
        if (IsPlaying || isPaused) Silence();
        (time, isPaused, IsPlaying) = (0, false, false);
    }

    public void Pause()
    {
        if (!IsPlaying) return;
        (isPaused, IsPlaying) = (true, false);
        instance?.Pause();
    }

    /// <summary>Goes on after a pause.</summary>
    public void Resume()
    {
        if (!isPaused) return;
        (isPaused, IsPlaying) = (false, true);
        Start(static instance => instance.Resume());
    }

    protected override void OnUpdate()
    {
        if (!IsPlaying || !clip!.IsReady) return;
        if (sounding != clip) Sound();
        music?.Keep();
        time += (float)World.Current.Time.UnscaledDelta * Pitch;
        if (time >= clip.Length && Loops) time %= clip.Length;
        if (time < clip.Length) Tune();
        else
        {
            // Music would go on.
            if (music != null) Silence();
            (time, IsPlaying) = (0, false);
        }
    }

    protected override void OnDeactivated() => Stop();

    protected override void OnDestroyed() => instance?.Dispose();

    void Sound()
    {
        if (!clip!.IsReady) return;
        if (sounding != clip || music != null)
        {
            instance?.Dispose();
            music = clip.OpenMusic();
            instance = music?.Instance ?? clip.CreateInstance();
            sounding = clip;
        }
        if (instance == null) return;
        if (music == null) instance.IsLooped = Loops;
        Tune();
        Start(static instance => instance.Play());
    }

    void Start(Action<SoundEffectInstance> start)
    {
        if (instance == null) return;
        try
        {
            start(instance);
        }
        catch (InstancePlayLimitException)
        {
            // So many sounds at once that one more is not missed.
        }
    }

    void Silence()
    {
        if (instance is { State: not SoundState.Stopped }) instance.Stop(true);
    }

    void Tune()
    {
        if (instance == null) return;
        var volume = Volume * Group.Volume;
        var pan = 0f;
        if (SpatialBlend > 0)
        {
            var way = Rect.Position - (AudioListener.Current.Exists() ? AudioListener.Current.Rect.Position : World.Current.CanvasSize / 2);
            var near = 1 - Math.Clamp((way.Length() - MinDistance) / MathF.Max(MaxDistance - MinDistance, 1), 0, 1);
            volume *= MathHelper.Lerp(1, near * near, SpatialBlend);
            pan = Math.Clamp(way.X / MathF.Max(MaxDistance, 1), -1, 1) * SpatialBlend;
        }
        instance.Volume = Math.Clamp(volume, 0, 1);
        instance.Pitch = Math.Clamp(MathF.Log2(MathF.Max(Pitch, 0.01f)), -1, 1);
        instance.Pan = pan;
    }
}

/// <summary>Where placed sounds are heard from; without one, from the middle of the canvas.</summary>
public sealed class AudioListener : Component
{
    internal static AudioListener? Current { get; private set; }

    protected override void OnActivated() => Current = this;

    protected override void OnDeactivated()
    {
        if (Current == this) Current = null;
    }
}
