namespace Tolvix.Tests;

/// <summary>The whole UI with its services, for people to play with.</summary>
public abstract class UITest : PersonTest
{
    protected UITest()
    {
        GlobalApp.I = null;
        UI = SampleApp.OpenUI();
        Services = SampleApp.Open();
    }

    protected UIManager UI { get; }

    /// <summary>More services for the screens under test.</summary>
    protected SampleApp Services { get; }
}
