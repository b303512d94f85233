namespace Tolvix.Game;

/// <summary>Explains the ways to play among friends.</summary>
public sealed class CustomGameController : UIController
{
    [UIOutlet("@[Button] Back")] Button btnBack = null!;

    protected override void OnStarted()
    {
        base.OnStarted();
        btnBack.Clicked += HideThis;
    }
}
