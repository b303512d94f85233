namespace Tolvix.Core;

/// <summary>The sockets that belong to a signed-in user, the lobby's first.</summary>
public interface IReconnectableSockets
{
    IReadOnlyList<IReconnectableSocket> All { get; }
}
