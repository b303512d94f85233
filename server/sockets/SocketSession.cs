namespace Tolvix.Server;

/// <summary>One signed-in client at one socket address.</summary>
sealed class SocketSession(SocketLink link, string address, string userId)
{
    public string Id { get; } = Guid.NewGuid().ToString("N");

    public string Address { get; } = address;

    public string UserId { get; } = userId;

    public SocketLink Link { get; } = link;

    public void Welcome() => Link.Welcome(this);

    public void Emit(string name, object? data) => Link.Send(SocketEvents.Encode(Address, name, data));

    /// <summary>Sends a message that was written once for many sessions.</summary>
    public void Send(ReadOnlyMemory<byte> encoded) => Link.Send(encoded);

    public void Close() => Link.Dismiss(this);
}
