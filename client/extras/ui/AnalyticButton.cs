/*
 * Turns each click of the button on its object into one analytics event, built afresh from the
 * name and the data as they stand at that moment.
 */
namespace Tolvix.Extras;

public enum AnalyticProvider { None, All, Firebase, MixPanel }

/// <summary>Beside a button: counts its clicks. Whoever is named, all providers get the event.</summary>
[PartOfParent]
public sealed class AnalyticButton : Component
{
    public string eventName = "";
    public SerializableDictionary<string, string> eventData = [];
    public AnalyticProvider provider;

    protected override void OnStarted()
    {
        if (Host.Get<Button>() is { } button) button.Clicked += Count;
    }

    void Count()
    {
        // Without a name nothing is sent. None switches the report off; between the other values
        // this code makes no difference.
        if (eventName == "" || provider == AnalyticProvider.None) return;
        var log = new LogEvent(eventName);
        foreach (var (key, value) in eventData) log.AddData(key, value);
        GlobalApp.Resolve<IAnalyticsManager>()?.Log(log);
    }
}
