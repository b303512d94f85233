using Microsoft.Xna.Framework.Audio;

namespace Tolvix.Engine;

/// <summary>Hands music to the loudspeakers. Another thread makes it, some seconds ahead, so that a long frame leaves no gap.</summary>
sealed class MusicFeed
{
    const int Ahead = 12;

    readonly MusicStream music;
    Task<byte[]> making;

    public MusicFeed(SoundRecipe recipe)
    {
        music = new MusicStream(recipe);
        making = Task.Run(music.Read);
    }

    public DynamicSoundEffectInstance Instance { get; } = new(MusicStream.Rate, AudioChannels.Stereo);

    /// <summary>To be called in each frame.</summary>
    public void Keep()
    {
        if (!making.IsCompleted || Instance.PendingBufferCount >= Ahead) return;
        Instance.SubmitBuffer(making.Result);
        making = Task.Run(music.Read);
    }
}
