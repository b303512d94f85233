namespace Tolvix.Core;

/// <summary>Keeps the levels of the sound groups as the player's settings say, and lets them fade when these change.</summary>
public sealed class SoundSetting : Component, ISoundSetting
{
    const float LoudestStored = 0.0001f;

    /// <summary>In decibels. What is turned on again begins here: below it nobody would hear anything for a while.</summary>
    const float Faint = -30;

    readonly Dictionary<AudioGroup, Tween> fades = [];
    Task? initializing;
    ILocalBaseStore? store;

    public Vector2 Distance { get; set; } = new(400, 2400);

    public float MusicTransition { get; set; } = 1;

    /// <summary>The levels of music and sounds when they are on, in decibels.</summary>
    public float MusicLevel { get; set; }

    public float SoundLevel { get; set; }

    public int DistanceMin => (int)Distance.X;

    public int DistanceMax => (int)Distance.Y;

    public AudioGroup MusicMixerGroup => AudioGroup.Music;

    public bool IsSoundOn => Store.SoundOn.Value;

    ILocalBaseStore Store => store ??= GlobalApp.Resolve<ILocalBaseStore>();

    float MasterLevel => Store.Mute.Value ? AudioGroup.Silence : Math.Clamp((float)Store.VolumeDecibel.Value, AudioGroup.Silence, LoudestStored);

    float WantedMusicLevel => Store.MusicOn.Value ? MusicLevel : AudioGroup.Silence;

    float WantedSoundLevel => Store.SoundOn.Value ? SoundLevel : AudioGroup.Silence;

    public AudioGroup GetMixerGroup(MixerGroup id) => id switch
    {
        MixerGroup.UI => AudioGroup.Interface,
        MixerGroup.Environment => AudioGroup.Environment,
        _ => AudioGroup.Effects,
    };

    public Task Initialize() => initializing ??= Apply();

    protected override void OnCreated() => AudioGroup.Master.Level = AudioGroup.Silence;

    protected override void OnDestroyed()
    {
        foreach (var fade in fades.Values) fade.Kill();
        if (store == null || initializing == null) return;
        store.VolumeDecibel.OnChange -= OnVolumeChanged;
        store.Mute.OnChange -= OnMuteChanged;
        store.MusicOn.OnChange -= OnMusicChanged;
        store.SoundOn.OnChange -= OnSoundChanged;
    }

    Task Apply()
    {
        AudioGroup.Master.Level = MasterLevel;
        AudioGroup.Music.Level = WantedMusicLevel;
        AudioGroup.Sound.Level = WantedSoundLevel;
        Store.VolumeDecibel.OnChange += OnVolumeChanged;
        Store.Mute.OnChange += OnMuteChanged;
        Store.MusicOn.OnChange += OnMusicChanged;
        Store.SoundOn.OnChange += OnSoundChanged;
        return Task.CompletedTask;
    }

    // Whoever moves the slider wants to hear it at once; whoever has muted hears nothing.
    void OnVolumeChanged(IStoreProperty property) => Fade(AudioGroup.Master, MasterLevel, 0);

    void OnMuteChanged(IStoreProperty property) => Fade(AudioGroup.Master, MasterLevel, MusicTransition / 2);

    void OnMusicChanged(IStoreProperty property) => Fade(AudioGroup.Music, WantedMusicLevel, MusicTransition);

    void OnSoundChanged(IStoreProperty property) => Fade(AudioGroup.Sound, WantedSoundLevel, MusicTransition);

    /// <summary>The newest change of a group wins.</summary>
    void Fade(AudioGroup group, float level, float seconds)
    {
        if (fades.Remove(group, out var earlier)) earlier.Kill();
        if (level > group.Level) group.Level = Math.Clamp(Faint, group.Level, level);
        if (seconds <= 0) group.Level = level;
        else fades[group] = Tween.Float(this, () => group.Level, value => group.Level = value, level, seconds).SetEase(Ease.Linear).SetUnscaled();
    }
}
