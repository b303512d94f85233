namespace Tolvix.Protocol;

/// <summary>
/// Accounts that see the staff tools, and devices for trying things out. It decides only what is shown: what staff may do,
/// the server decides.
/// </summary>
public sealed class ConfigTester() : CsvConfigBase<ConfigTesterRecord>(headerRowCount: 1, requiredColumn: 3, isProtected: true)
{
    HashSet<string>? testerUsers;
    HashSet<string>? testerDevices;

    public bool IsTester(string? userId) => userId != null && (testerUsers ??= ActiveSet(static record => record.UserId)).Contains(userId);

    public bool IsModerator(string? userId) => IsTester(userId);

    public bool IsTesterDevice(string? deviceId) => deviceId != null && (testerDevices ??= ActiveSet(static record => record.DeviceId)).Contains(deviceId);

    HashSet<string> ActiveSet(Func<ConfigTesterRecord, string> id) => [.. Records.Where(static record => record.IsActive).Select(id).Where(static id => id != "")];

    protected override void DropLookups() => testerUsers = testerDevices = null;
}

public sealed class ConfigTesterRecord : CsvConfigRow
{
    [Column(0)] public string UserId = "";
    [Column(1)] public string DeviceId = "";
    [Column(2)] public string Note = "";
    [Column(3)] public bool IsActive;
}
