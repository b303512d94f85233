namespace Tolvix.Core;

/// <summary>
/// The keychain in which phones keep an id when the program is removed. A desktop has none: what is saved here is
/// dropped, and the device's own id stands in.
/// </summary>
public static class UUIDToolExtern
{
    public static string getUUIDInKeychain() => GlobalApp.Resolve<ISystemInfo>().DeviceId;

    public static string getUUIDInKeychainIfCan() => getUUIDInKeychain();

    public static bool isUUIDCreated() => true;

    public static void saveUUID(string uuid)
    {
    }

    public static void saveStr(string key, string val)
    {
    }

    public static string loadStr(string key) => "";
}
