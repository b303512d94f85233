using Microsoft.Xna.Framework.Audio;

namespace Tolvix.Engine;

/// <summary>A sound that sources play. It is made on another thread when it is first asked for.</summary>
public sealed class AudioClip
{
    static readonly Dictionary<string, AudioClip?> known = [];

    readonly Task<SoundEffect?> effect;

    AudioClip(SoundRecipe recipe)
    {
        Name = recipe.Name;
        Length = recipe.Length;
        effect = Task.Run(() =>
        {
            var samples = Synth.Render(recipe);
            return AudioDevice.IsAvailable ? new SoundEffect(samples, Synth.RateOf(recipe), recipe.IsLoop ? AudioChannels.Stereo : AudioChannels.Mono) : null;
        });
    }

    public static IEnumerable<string> Names => SoundRecipes.Names;

    public string Name { get; }

    /// <summary>In seconds.</summary>
    public float Length { get; }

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

    /// <summary>Null without a device.</summary>
    internal SoundEffectInstance? CreateInstance() => effect.Result?.CreateInstance();
}
