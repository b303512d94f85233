using System.Collections;

namespace Tolvix.Core;

/// <summary>
/// All sounds, each in a resource of its own. Screens load the phases that they need and free them when they close; a
/// sound that several phases need stays.
/// </summary>
public sealed class AssetSounds : Component
{
    static AssetSounds? instance;

    readonly HashSet<string> multiplePhaseSounds = [];
    Dictionary<string, List<Wrap>>? soundByPhases;

    public static AssetSounds? I => instance.Exists() ? instance : instance = AssetHolder.Find<AssetSounds>();

    /// <summary>The resources of sounds that are not named like theirs.</summary>
    public Dictionary<string, string> ResourceIds { get; set; } = [];

    static IResourceManager Resources => GlobalApp.Resolve<IResourceManager>();

    static ConfigAudioRecord[] Records => GlobalApp.Resolve<IConfigAll>().ConfigAudio.Records;

    /// <summary>Plays an effect, if its sound is loaded.</summary>
    public static void Play(SoundNames sound)
    {
        if (sound != SoundNames.None) SoundManager.I?.PlaySound(I?.GetSound(sound, MixerGroup.SoundEffect));
    }

    /// <inheritdoc cref="Play(SoundNames)"/>
    public static void Play(string sound) => SoundManager.I?.PlaySound(I?.GetSound(sound, MixerGroup.SoundEffect));

    public bool GetSoundListByPhase(string phase, out List<Wrap> sounds)
    {
        soundByPhases ??= GroupByPhase();
        return (sounds = soundByPhases.GetValueOrDefault(phase, [])).Count > 0;
    }

    /// <summary>Ends when the sounds are loaded.</summary>
    public IEnumerator PreloadPhase(params string[] phaseList)
    {
        string[] ids = [.. phaseList.SelectMany(SoundsOf).Select(static sound => sound.ResourceId)];
        if (ids.Length > 0) yield return Resources.Load(null, ids);
    }

    /// <summary>The phase "Default" stays.</summary>
    public void UnloadPhase(params string[] phase) => UnloadPhasesExcept(phase);

    public void UnloadPhasesExcept(string[] phase, params SoundNames[] exclusive)
    {
        var kept = exclusive.Select(NameOf).Select(ResourceOf).ToHashSet();
        string[] ids =
        [
            .. from sound in phase.Where(static name => name != SoundPhase.Default).SelectMany(SoundsOf)
               where !multiplePhaseSounds.Contains(sound.Record.Name) && !kept.Contains(sound.ResourceId)
               select sound.ResourceId,
        ];
        if (ids.Length > 0) Resources.Unload(ids);
    }

    public void UnloadSounds(params SoundNames[] sounds) => Resources.Unload([.. sounds.Select(NameOf).Select(ResourceOf).OfType<string>()]);

    /// <summary>Null while the sound is not loaded; then it can be asked to load.</summary>
    public AudioClip? GetSound(string? name, bool preloadIfNot)
    {
        if (ResourceOf(name) is not { } id || Resources.Get(id) is not { } resource) return null;
        if (resource.State == ResourceState.Loaded) return resource.GetPrefabComponent<AssetAnyHolder>()?.Asset as AudioClip;
        if (resource.State == ResourceState.Idle && preloadIfNot) resource.Load();
        return null;
    }

    public AudioClip? GetSound(SoundNames name, bool preloadIfNot) => GetSound(NameOf(name), preloadIfNot);

    /// <summary>Ready to be played. Null while the sound is not loaded, which begins now.</summary>
    public Sound? GetSound(SoundNames name, MixerGroup group) => GetSound(NameOf(name), group);

    /// <inheritdoc cref="GetSound(SoundNames, MixerGroup)"/>
    public Sound? GetSound(string? name, MixerGroup group) => GetSound(name, true) is { } clip ? new Sound { Audio = clip, MixerGroupId = group } : null;

    /// <summary>Loads the sound if necessary. An unknown one calls nobody back.</summary>
    public void GetSound(SoundNames name, Action<AudioClip?> callback)
    {
        if (GetSound(name, false) is { } clip) callback(clip);
        else if (ResourceOf(NameOf(name)) is { } id) GlobalCoroutine.I.StartCoroutine(Load(id));

        IEnumerator Load(string id)
        {
            yield return Resources.Load(null, id);
            callback(GetSound(name, false));
        }
    }

    /// <summary>Until the tables have come, a sound is called like its id.</summary>
    static string? NameOf(SoundNames id) => Records.Length == 0 ? $"{id}" : Array.Find(Records, record => record.Id == id)?.Name;

    string? ResourceOf(string? name) =>
        string.IsNullOrEmpty(name) ? null : ResourceIds.TryGetValue(name, out var id) ? id : Resources.Get($"SOUND_{name}")?.Id;

    List<Wrap> SoundsOf(string phase) => GetSoundListByPhase(phase, out var sounds) ? sounds : [];

    Dictionary<string, List<Wrap>> GroupByPhase()
    {
        var phases = new Dictionary<string, List<Wrap>>();
        var names = new HashSet<string>();
        foreach (var record in Records)
        {
            if (record.Name != "" && !names.Add(record.Name)) multiplePhaseSounds.Add(record.Name);
            if (ResourceOf(record.Name) is not { } id) continue;
            var phase = record.LoadingPhase == "" ? SoundPhase.Default : record.LoadingPhase;
            if (!phases.TryGetValue(phase, out var sounds)) phases[phase] = sounds = [];
            sounds.Add(new Wrap(record, id));
        }
        return phases;
    }

    public sealed record Wrap(ConfigAudioRecord Record, string ResourceId);
}
