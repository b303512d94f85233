using Newtonsoft.Json.Linq;

namespace Tolvix.Server;

/// <summary>
/// Clients name themselves by their public user id; the bearer token that they send beside it proves it.
/// </summary>
abstract class SignedInSpace(Ledger ledger) : SocketSpace
{
    protected Ledger Ledger { get; } = ledger;

    public override void Authenticate(SocketSession session, JToken? credentials)
    {
        var given = Json.Read<SocketCredentials>(credentials);
        // In one step, so that a sign-out finds either no token here or the session.
        Ledger.Do(work =>
        {
            var owner = Tokens.Owner(work, given.bearer);
            if (owner == null || owner != given.token) throw Refusal.NotSignedIn();
            session.SignIn(owner, Tokens.Device(work, given.bearer!));
            work.Lines.Add(session);
        });
    }

    public override void Left(SocketSession session) => Ledger.Do(work => work.Lines.Remove(session));
}
