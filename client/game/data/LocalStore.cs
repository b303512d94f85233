/*
 * Keeps small pieces of state on the device in two ways: two texts are properties registered with
 * the base store, and the numbers are written as text straight into Preferences. Logout empties
 * the two texts here, but does not itself touch the numbers.
 */
using System.Globalization;

namespace Tolvix.Game;

public sealed class LocalStore : LocalBaseStore, ILocalStore
{
    public LocalStore()
    {
        AutoPopupState = SetProperty(new StringProperty("AutoPopupState", ""));
        CurrentRoomFilter = SetProperty(new StringProperty("CurrentRoomFilter", ""));
    }

    public override IDatabase Database => field ??= GlobalApp.Resolve<ILocalDatabase>();

    public StringProperty AutoPopupState { get; }

    public StringProperty CurrentRoomFilter { get; }

    /// <summary>
    /// The short keys of these numbers are what is stored on devices, so a renamed key would read
    /// as 0.
    /// </summary>
    public long UsedFreeBlockMatchingTimes { get => Read("UFBMT"); set => Write("UFBMT", value); }

    public long LastUsedFreeBlockMatching { get => Read("LUFBM"); set => Write("LUFBM", value); }

    public long BlockMatchingFromTime { get => Read("BMFT"); set => Write("BMFT", value); }

    public long IsOnBlockableMatch { get => Read("IOBM"); set => Write("IOBM", value); }

    public long BlockMatchingTime { get => Read("BMTT"); set => Write("BMTT", value); }

    public override void Logout()
    {
        base.Logout();
        AutoPopupState.Value = "";
        CurrentRoomFilter.Value = "";
    }

    /// <summary>A damaged number counts as none.</summary>
    static long Read(string key) =>
        long.TryParse(Preferences.GetString(key, "0"), NumberStyles.Integer, CultureInfo.InvariantCulture, out var value) ? value : 0;

    /// <summary>
    /// Written and read with the invariant culture, so a changed device language does not make a
    /// stored number unreadable.
    /// </summary>
    static void Write(string key, long value) => Preferences.SetString(key, value.ToString(CultureInfo.InvariantCulture));
}
