namespace Tolvix.Game;

/// <summary>On a button: a click opens a web page in the system's browser.</summary>
public sealed class UIWebButton : Component
{
    public string Url { get; set; } = "";

    public void OpenUrl()
    {
        if (Url != "") Device.OpenLink(Url);
    }

    protected override void OnStarted() => Get<Button>()?.Clicked += OpenUrl;
}
