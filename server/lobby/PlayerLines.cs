namespace Tolvix.Server;

/// <summary>
/// The lobby connection of each player who is online, and all connections that somebody has signed in on. Used only while
/// the ledger works.
/// </summary>
sealed class PlayerLines
{
    readonly Dictionary<string, SocketSession> sessions = [];
    readonly HashSet<SocketSession> all = [];
    readonly HashSet<string> residents = [];

    /// <summary>The notifications for those who live here: the player, the type and what it says.</summary>
    public event Action<string, string, object>? ResidentNotified;

    public bool IsOnline(string player) => sessions.ContainsKey(player) || residents.Contains(player);

    /// <summary>One of the server's own players needs no connection to be here.</summary>
    public void House(string player) => residents.Add(player);

    public SocketSession? Of(string player) => sessions.GetValueOrDefault(player);

    /// <summary>The session that this one replaces, if the player was connected already.</summary>
    public SocketSession? Open(SocketSession session)
    {
        var earlier = Of(session.UserId);
        sessions[session.UserId] = session;
        return earlier;
    }

    /// <summary>False when a later session has taken the player's place.</summary>
    public bool Left(SocketSession session) =>
        Of(session.UserId) == session && sessions.Remove(session.UserId);

    public void Notify(string player, string type, object payload)
    {
        if (residents.Contains(player)) ResidentNotified?.Invoke(player, type, payload);
        else Of(player)?.Emit(LobbyEvents.Notification, SocketNotification.Of(type, payload));
    }

    public void Add(SocketSession session) => all.Add(session);

    public void Remove(SocketSession session) => all.Remove(session);

    /// <param name="device">Whose connections; those of all devices without one.</param>
    public void Close(string player, string? device = null)
    {
        foreach (var session in all)
            if (session.UserId == player && (device == null || session.Device == device)) session.Close();
    }
}
