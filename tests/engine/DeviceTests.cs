/*
 * Checks that Device.IsWebAddress accepts http and https addresses and returns them in normal
 * form, a space as "%20", while other input is refused with an empty link.
 */
using Tolvix.Engine;

namespace Tolvix.Tests;

public sealed class DeviceTests
{
    [Theory]
    [InlineData("https://example.org/a?b=c d", "https://example.org/a?b=c%20d")]
    [InlineData("http://example.org", "http://example.org/")]
    [InlineData("file:///etc/passwd", null)]
    [InlineData("javascript:alert(1)", null)]
    [InlineData("--help", null)]
    [InlineData("example.org", null)]
    public void Only_web_addresses_are_opened(string address, string? link) =>
        Assert.Equal((link != null, link ?? ""), (Device.IsWebAddress(address, out var found), found));
}
