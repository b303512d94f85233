namespace Tolvix.Core;

/// <summary>What lost and regained connections ask of the screens.</summary>
public interface IConnectionScreens
{
    /// <summary>The screens opened or closed.</summary>
    event Action? Changed;

    /// <summary>From the first time that the player has reached it.</summary>
    bool IsLobbyReady { get; }

    /// <inheritdoc cref="Busy.Cover"/>
    IDisposable Cover();

    /// <summary>Lets open talks go on, after a lost lobby has come back.</summary>
    void RenewChat();

    void HideAll();

    /// <summary>Begins again with the start scene, without the loading screen when <paramref name="silent"/>.</summary>
    void Restart(bool silent);
}
