namespace Tolvix.Game;

/// <summary>Lights up the place on the table of whose turn it is.</summary>
public sealed class XDTurnHighlight : UIResolver
{
    /// <param name="index">The place on the screen.</param>
    public void Show(int index) => State = $"@[State] {index}";

    public void Hide() => State = "@[State] None";
}
