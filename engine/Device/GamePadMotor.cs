/*
 * Runs both motors of the first player's pad for a given real time, as a routine of the current
 * world that switches them off when it ends.
 */
using System.Collections;
using Microsoft.Xna.Framework.Input;

namespace Tolvix.Engine;

/// <summary>Shakes a game pad, if one is connected that can.</summary>
public static class GamePadMotor
{
    const float Strength = 0.7f;

    static Routine? shaking;

    public static bool IsConnected => GamePad.GetCapabilities(PlayerIndex.One) is { IsConnected: true, HasLeftVibrationMotor: true };

    public static void Shake(float seconds)
    {
        if (!IsConnected) return;
        // Left running, the earlier routine would reach its end and silence the motors in the
        // middle of the new shaking.
        shaking?.Stop();
        shaking = World.Current.StartRoutine(Run());

        IEnumerator Run()
        {
            try
            {
                GamePad.SetVibration(PlayerIndex.One, Strength, Strength);
                yield return Wait.RealSeconds(seconds);
            }
            finally
            {
                GamePad.SetVibration(PlayerIndex.One, 0, 0);
            }
        }
    }
}
