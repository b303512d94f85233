/*
 * Binds the music and sound toggles to the local store: read before each appearance, written at
 * each change. Two static helpers convert between decibels and linear volume.
 */
namespace Tolvix.Game;

/// <summary>What can be heard, for whoever sits at a table.</summary>
public sealed class GameSettingController : UIController
{
    const float Silence = -144;

    [UIOutlet("@[Toggle] Music")] UIButtonToggle musicToggle = null!;
    [UIOutlet("@[Toggle] Sound")] UIButtonToggle soundToggle = null!;

    ILocalBaseStore LocalStore => field ??= GlobalApp.Resolve<ILocalBaseStore>();

    /// <summary>
    /// -20 dB gives 0.1, and 0 dB gives 1.
    /// </summary>
    public static float DecibelToLinear(double dB) => (float)Math.Pow(10, dB / 20);

    /// <summary>
    /// The logarithm has no finite value at zero, so zero and below become Silence; 0.5 gives about
    /// -6.
    /// </summary>
    public static double LinearToDecibel(float linear) => linear > 0 ? 20 * Math.Log10(linear) : Silence;

    protected override void OnBeforeAppear()
    {
        base.OnBeforeAppear();
        musicToggle.Active = LocalStore.MusicOn.Value;
        soundToggle.Active = LocalStore.SoundOn.Value;
    }

    protected override void OnStarted()
    {
        base.OnStarted();
        musicToggle.OnToggleChange += isOn => LocalStore.MusicOn.Value = isOn;
        soundToggle.OnToggleChange += isOn => LocalStore.SoundOn.Value = isOn;
    }
}
