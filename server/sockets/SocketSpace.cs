using Newtonsoft.Json.Linq;

namespace Tolvix.Server;

/// <summary>
/// What answers behind one socket address. Calls of one session come in the order in which the client sent them.
/// </summary>
abstract class SocketSpace
{
    /// <summary>Decides who a new session is; a <see cref="Refusal"/> turns it away.</summary>
    public abstract string Authenticate(JToken? credentials);

    public virtual void Joined(SocketSession session) { }

    public virtual void Left(SocketSession session) { }

    /// <summary>The answer that goes back as the acknowledgement when the client wants one.</summary>
    public abstract object? Receive(SocketSession session, string name, JToken? data);

    /// <summary>The form in which this address says no.</summary>
    public abstract object Refuse(string name, Refusal refusal);
}
