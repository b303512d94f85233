using System.Text;

namespace Tolvix.Server;

/// <summary>One signed-in client at one socket address.</summary>
sealed class SocketSession(SocketLink link, string address)
{
    readonly Lock order = new();
    List<ReadOnlyMemory<byte>>? held;

    public string Id { get; } = Guid.NewGuid().ToString("N");

    public string Address { get; } = address;

    public string UserId { get; private set; } = "";

    /// <summary>The device that the player signed in on, in the form in which the file keeps it.</summary>
    public string Device { get; private set; } = "";

    /// <summary>The chat channels that it has joined. They belong to the ledger, like what was said last.</summary>
    public HashSet<string> Rooms { get; } = [];

    public List<(string Text, long At)> Said { get; } = [];

    public SocketLink Link { get; } = link;

    public void SignIn(string userId, string device) => (UserId, Device) = (userId, device);

    public void Welcome() => Link.Welcome(this);

    public void Emit(string name, object? data) => Send(Encoding.UTF8.GetBytes(SocketEvents.Encode(Address, name, data)));

    /// <summary>Sends a message that was written once for many sessions.</summary>
    public void Send(ReadOnlyMemory<byte> encoded)
    {
        lock (order)
        {
            if (held == null) Link.Send(encoded);
            else held.Add(encoded);
        }
    }

    /// <summary>
    /// Keeps events back until a call is answered. To be called where it is decided: its answer goes behind all that it
    /// knows of, and before all that it brings about.
    /// </summary>
    public void Hold()
    {
        lock (order) held ??= [];
    }

    public void Release()
    {
        lock (order)
        {
            foreach (var message in held ?? []) Link.Send(message);
            held = null;
        }
    }

    public void Close() => Link.Dismiss(this);
}
