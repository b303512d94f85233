using System.Security.Cryptography;
using System.Text;

namespace Tolvix.Core;

public enum Platform { PC, iOS, Android, WebGL, Other }

public interface ISystemInfo
{
    /// <summary>The same at every start of this profile; sent with the sign-in.</summary>
    string DeviceId { get; }

    /// <summary>Tells devices apart where others can read it. The id itself signs the player in.</summary>
    string DeviceMark => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(DeviceId)))[..12];

    /// <summary>From now on this is another device, which nobody has signed in on.</summary>
    void RenewDeviceId();

    string DeviceName { get; }

    Platform Platform { get; }

    /// <summary>The two letters of the language that the device speaks.</summary>
    string GetSystemLanguage();
}

public sealed class EngineSystemInfo : ISystemInfo
{
    SecureString uuid = "";

    public string DeviceId
    {
        get
        {
            if (uuid.Value is { Length: > 0 } known) return known;
            // Each profile is a device of its own, so that two can play against each other on one machine.
            var id = Preferences.GetString("deviceid");
            if (id == "") RenewDeviceId();
            else uuid = id;
            return uuid.Value!;
        }
    }

    public string DeviceName => Environment.MachineName;

    public Platform Platform => Platform.PC;

    public void RenewDeviceId()
    {
        uuid = Guid.NewGuid().ToString();
        Preferences.SetString("deviceid", uuid.Value!);
        Preferences.Save();
    }

    public string GetSystemLanguage() => Device.Language;
}
