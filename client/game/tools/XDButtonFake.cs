namespace Tolvix.Game;

/// <summary>Makes the button beside it lead straight to a Xi Dach table with the lowest stakes.</summary>
public sealed class XDButtonFake : Component
{
    protected override void OnStarted() => Get<Button>()?.Clicked += static () => XDGameSpawner.PlayGame(new XDBet(3000, 0), 1);
}
