using Tolvix.Desktop;

namespace Tolvix.Tests;

public sealed class TemplateCheckTests
{
    [Fact]
    public void Every_name_in_every_template_exists()
    {
        using var world = World.ForTests();
        // The client's components must be known by then.
        Assert.NotEmpty(Entries.All);
        Assert.Empty(Templates.Check());
    }
}
