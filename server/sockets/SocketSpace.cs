using Newtonsoft.Json.Linq;

namespace Tolvix.Server;

/// <summary>
/// What answers behind one socket address. Calls of one session come in the order in which the client sent them.
/// </summary>
abstract class SocketSpace
{
    /// <summary>Signs a new session in; a <see cref="Refusal"/> turns it away.</summary>
    public abstract void Authenticate(SocketSession session, JToken? credentials);

    /// <summary>
    /// Welcomes the session. Where others can write to it, that happens in one step with making it known: an event before
    /// the welcome would break the protocol, and one missed right after it would be lost.
    /// </summary>
    public virtual void Joined(SocketSession session) => session.Welcome();

    public virtual void Left(SocketSession session) { }

    /// <summary>The answer that goes back as the acknowledgement when the client wants one.</summary>
    public abstract object? Receive(SocketSession session, string name, JToken? data);

    /// <summary>The form in which this address says no.</summary>
    public abstract object Refuse(string name, Refusal refusal);
}
