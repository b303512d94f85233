using Microsoft.Xna.Framework.Audio;

namespace Tolvix.Engine;

/// <summary>A sound that sources play. An effect is made on another thread when it is first asked for, music while it plays.</summary>
public sealed class AudioClip
{
    static readonly Dictionary<string, AudioClip?> known = [];

    readonly SoundRecipe recipe;
    readonly Task<SoundEffect?> effect;

    AudioClip(SoundRecipe recipe)
    {
        this.recipe = recipe;
        effect = Task.Run(() => AudioDevice.IsAvailable && !recipe.IsLoop ? new SoundEffect(Synth.Render(recipe), Synth.Rate, AudioChannels.Mono) : null);
    }

    public static IEnumerable<string> Names => SoundRecipes.Names;

    public string Name => recipe.Name;

    /// <summary>In seconds.</summary>
    public float Length => recipe.Length;

    public bool IsReady => effect.IsCompleted;

    /// <summary>Null, and an entry in the log, when there is no such sound.</summary>
    public static AudioClip? Get(string name)
    {
        if (known.TryGetValue(name, out var clip)) return clip;
        return known[name] = SoundRecipes.Find(name) is { } recipe ? new AudioClip(recipe) : null;
    }

    /// <summary>A sound from its written recipe, which may build on the program's own sounds.</summary>
    /// <exception cref="FormatException">The recipe can't be understood.</exception>
    public static AudioClip Read(string recipe) => new(SoundRecipes.Parse(recipe));

    /// <summary>How a sound of the program's own is written; empty when there is none.</summary>
    public static string RecipeOf(string name) => SoundRecipes.TextOf(name) ?? "";

    /// <summary>Its memory is free when nothing plays it any more.</summary>
    public static void Forget(string name) => known.Remove(name);

    /// <summary>Null for music, and without a device.</summary>
    internal SoundEffectInstance? CreateInstance() => effect.Result?.CreateInstance();

    /// <summary>The music from its beginning. Null for effects, and without a device.</summary>
    internal MusicFeed? OpenMusic() => recipe.IsLoop && AudioDevice.IsAvailable ? new MusicFeed(recipe) : null;
}
