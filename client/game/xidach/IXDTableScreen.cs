namespace Vostrel.Game;

/// <summary>The screen around the table.</summary>
public interface IXDTableScreen
{
    /// <summary>Makes the table's scene, in place of an older one.</summary>
    void ShowTable();

    /// <summary>Ends the scene and goes back to the lobby.</summary>
    void DestroyGame();
}
