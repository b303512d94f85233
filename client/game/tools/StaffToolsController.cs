namespace Tolvix.Game;

/// <summary>Leads staff to their tools.</summary>
public sealed class StaffToolsController : UIController
{
    public void OpenConsole()
    {
        HideThis();
        Reporter.I?.Show(true);
    }
}
