/*
 * Reads a table number and passes it to the open FriendModeController, which searches while this
 * overlay closes. Text that is no int brings a toast and leaves the overlay open.
 */
using System.Globalization;

namespace Tolvix.Game;

/// <summary>Finds a friends' table by its number.</summary>
public sealed class InputRoomNumberController : UIController
{
    [UIOutlet("@[Input] RoomNumber")] TextInput fieldRoomNumber = null!;
    [UIOutlet("@[Button] Submit")] Button btnSubmit = null!;

    public void OnSubmit()
    {
        if (FriendModeController.Instance is not { } rooms) return;
        // Spaces around the number and a leading sign are accepted, whatever the device's
        // language.
        if (int.TryParse(fieldRoomNumber.Text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number))
        {
            rooms.TLMN2_FetchByNumber(number);
            HideThis();
        }
        else UIToast.I?.Show_LOC("INVALID_ROOM_NUMBER_INPUT");
    }

    protected override void OnStarted()
    {
        base.OnStarted();
        btnSubmit.Clicked += OnSubmit;
        fieldRoomNumber.Submitted += _ => OnSubmit();
    }

    protected override void OnAfterAppear()
    {
        base.OnAfterAppear();
        // Clears the number left from the last time.
        fieldRoomNumber.SetWithoutNotify("");
        fieldRoomNumber.Focus();
    }
}
