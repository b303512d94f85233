namespace Vostrel.Core;

public enum Platform { PC, iOS, Android, WebGL, Other }

public interface ISystemInfo
{
    /// <summary>Stays the same for this installation.</summary>
    string DeviceId { get; }

    string DeviceName { get; }

    Platform Platform { get; }
}
