/*
 * Gives tests a device whose id can be set, or renewed by adding a suffix.
 */
namespace Tolvix.Tests;

sealed class TestDevice : ISystemInfo
{
    public string DeviceId { get; set; } = "device-1";
    public string DeviceName => "Test";
    public Platform Platform => Platform.PC;
    public void RenewDeviceId() => DeviceId += "-renewed";
    public string GetSystemLanguage() => "vi";
}
