/*
 * Ties a slider and a toggle to the volume and mute values in the local store. Input is written to
 * the store, and the toggle follows the store's mute value while this object is active.
 */
namespace Tolvix.Game;

/// <summary>How loud everything is, and a button that makes it silent for a while.</summary>
public sealed class VolumeControl : UIResolver
{
    [UIOutlet("@[Slider] Volume")] Slider volumeSlider = null!;
    [UIOutlet("@[Toggle] Mute")] UIButtonToggle muteToggle = null!;

    ILocalBaseStore LocalStore => field ??= GlobalApp.Resolve<ILocalBaseStore>();

    protected override void OnCreated()
    {
        volumeSlider.Changed += value =>
        {
            LocalStore.VolumeDecibel.Value = GameSettingController.LinearToDecibel(value);
            // Whoever moves it wants to hear something.
            LocalStore.Mute.Value = false;
        };
        // The toggle is on when sound is heard, so the stored value is its opposite.
        muteToggle.OnToggleChange += isHeard => LocalStore.Mute.Value = !isHeard;
    }

    protected override void OnActivated()
    {
        LocalStore.Mute.OnChange += ShowMute;
        // Set without notice, since the handler above would otherwise write the volume back and
        // lift the mute each time this opens.
        volumeSlider.SetWithoutNotify(GameSettingController.DecibelToLinear(LocalStore.VolumeDecibel.Value));
        ShowMute(LocalStore.Mute);
    }

    protected override void OnDeactivated() => LocalStore.Mute.OnChange -= ShowMute;

    void ShowMute(IStoreProperty mute) => muteToggle.Active = !LocalStore.Mute.Value;
}
