/*
 * Finds out, the first time anyone asks, whether sound can play, by making a tiny effect, and
 * keeps the answer.
 */
using Microsoft.Xna.Framework.Audio;

namespace Tolvix.Engine;

/// <summary>The way to the loudspeakers. Without one everything plays silently.</summary>
static class AudioDevice
{
    /// <summary>
    /// Clips ask from tasks on other threads; Lazy lets Open run only once even then.
    /// </summary>
    static readonly Lazy<bool> isAvailable = new(Open);

    public static bool IsAvailable => isAvailable.Value;

    static bool Open()
    {
        try
        {
            new SoundEffect(new byte[4], Synth.Rate, AudioChannels.Mono).Dispose();
            return true;
        }
        catch (Exception exception) when (exception is NoAudioHardwareException or DllNotFoundException or TypeInitializationException)
        {
            Log.Info($"There is no sound: {exception.Message}");
            return false;
        }
    }
}
