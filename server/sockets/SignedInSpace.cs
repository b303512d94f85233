using Newtonsoft.Json.Linq;

namespace Tolvix.Server;

/// <summary>
/// Clients name themselves by their public user id; the bearer token that they send beside it proves it.
/// </summary>
abstract class SignedInSpace(Ledger ledger) : SocketSpace
{
    protected Ledger Ledger { get; } = ledger;

    public override string Authenticate(JToken? credentials)
    {
        var given = Json.Read<SocketCredentials>(credentials);
        var owner = Ledger.Do(work => Tokens.Owner(work, given.bearer));
        return owner != null && owner == given.token ? owner : throw Refusal.NotSignedIn();
    }
}
