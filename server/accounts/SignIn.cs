/*
 * Turns a device id, a provider's token or a password into a player and hands out an access token.
 * Each way in finds or creates the player and ends in Enter, which binds the device, drops surplus
 * devices and issues the token. Device ids and provider tokens are hashed before any query, so the
 * tables are searched by hash. The identity table ties a provider's account to a player; a locked
 * row no longer signs in until it is linked again.
 */
namespace Tolvix.Server;

/// <summary>
/// Every way into an account. A successful sign-in binds the device to the account, and the device alone signs in
/// from then on, until a sign-out unbinds it.
/// </summary>
static class SignIn
{
    /// <summary>
    /// Device and Auto refuse an unbound device with the same code.
    /// </summary>
    const string Unbound = "api.auth.device.unknown";

    /// <summary>Nobody has so many. Others make them up to fill the disk.</summary>
    const int MostDevices = 50;

    /// <summary>
    /// A bound device enters its account whatever the create flag says; the flag matters only when
    /// no player is bound.
    /// </summary>
    public static LoginResponse Device(Work work, LoginDeviceRequest request)
    {
        var device = DeviceId(request.deviceId);
        var player = BoundPlayer(work, device);
        if (player == null)
        {
            if (!request.create) throw new Refusal(Unbound, "Nobody has signed in on this device.");
            player = Welcome(work);
        }
        return Enter(work, player, device);
    }

    /// <summary>
    /// Never creates a player, unlike Device.
    /// </summary>
    public static LoginResponse Auto(Work work, LoginAuto request)
    {
        var device = DeviceId(request.deviceId);
        return Enter(work, BoundPlayer(work, device) ?? throw new Refusal(Unbound, "Nobody has signed in on this device."), device);
    }

    public static LoginResponse Facebook(Work work, LoginFacebookRequest request) =>
        Provider(work, LoginProviderType.Facebook, request.token, request.deviceId);

    public static LoginResponse Google(Work work, LoginGoogleRequest request) =>
        Provider(work, LoginProviderType.Google, request.token, request.deviceId);

    public static LoginResponse Apple(Work work, LoginAppleRequest request) =>
        Provider(work, LoginProviderType.Apple, request.token, request.deviceId);

    public static LoginResponse Own(Work work, LoginVostrelRequest request)
    {
        var device = DeviceId(request.deviceId);
        return Enter(work, OwnAccounts.Check(work, request.username, request.password), device);
    }

    public static EmptyResponse LinkFacebook(Work work, LinkFacebookRequest request) =>
        Link(work, LoginProviderType.Facebook, request.token);

    public static EmptyResponse LinkGoogle(Work work, LinkGoogleRequest request) =>
        Link(work, LoginProviderType.Google, request.token);

    public static EmptyResponse LinkApple(Work work, LinkAppleRequest request) =>
        Link(work, LoginProviderType.Apple, request.token);

    public static EmptyResponse Logout(Work work, LogoutRequest request)
    {
        var device = DeviceId(request.deviceId);
        // Both deletions name the player too, so a device that has since moved to another account
        // keeps that binding.
        work.Db.Run($"delete from device where id = {device} and player = {work.User}");
        work.Db.Run($"delete from token where player = {work.User} and device = {device}");
        var player = work.User;
        work.After(() => work.Lines.Close(player, device));
        return new EmptyResponse();
    }

    /// <summary>
    /// The device is always listed first. Locked identities are left out, since they can't sign in.
    /// </summary>
    public static string[] Providers(Work work, string player)
    {
        var linked = work.Db.List($"select provider from identity where player = {player} and locked = 0 order by provider", row => row.Text(0)!);
        if (OwnAccounts.Exists(work, player)) linked.Add(LoginProviderType.Vostrel);
        return [LoginProviderType.Device, .. linked];
    }

    /// <summary>
    /// The outside providers are stand-ins on the player's machine: the token is the secret of one of their accounts,
    /// always the same one, and knowing it is the proof.
    /// </summary>
    static LoginResponse Provider(Work work, string provider, string? token, string? deviceId)
    {
        // The device id and the token are checked before Welcome, so that a malformed request uses
        // up none of the newcomers' allowance.
        var device = DeviceId(deviceId);
        var subject = Subject(token);
        var known = work.Db.First($"select player, locked from identity where provider = {provider} and subject = {subject}", static row => new { Player = row.Text(0)!, IsLocked = row.Bool(1) });
        // Refused rather than treated as unknown, or the owner would end up in a fresh, empty
        // account.
        if (known?.IsLocked == true) throw new Refusal("api.auth.link.locked", "The password has changed. Sign in with it and link this account again.");
        var player = known?.Player ?? Welcome(work);
        if (known == null) AddIdentity(work, provider, subject, player);
        return Enter(work, player, device);
    }

    static EmptyResponse Link(Work work, string provider, string? token)
    {
        var subject = Subject(token);
        // Locked rows count here too, so another player can't claim an account by linking it while
        // it is locked.
        var owner = work.Db.Value<string>($"select player from identity where provider = {provider} and subject = {subject}");
        if (owner != null && owner != work.User) throw new Refusal("api.auth.link.used", "That account belongs to another player.");
        var linked = work.Db.Value<string>($"select subject from identity where provider = {provider} and player = {work.User} and locked = 0");
        // Linking the same account again succeeds and changes nothing, so a repeated request does
        // no harm.
        if (linked == subject) return new EmptyResponse();
        if (linked != null) throw new Refusal("api.auth.link.exists", "Another account of this provider is linked already.");
        // Only locked rows of this provider can be left at this point. Removing them lets the
        // player link the same account again or another one in its place.
        work.Db.Run($"delete from identity where provider = {provider} and player = {work.User}");
        AddIdentity(work, provider, subject, work.User);
        return new EmptyResponse();
    }

    /// <summary>
    /// The time matters: LockLinkedLater compares it with the creation of the password account to
    /// decide which links to lock.
    /// </summary>
    static void AddIdentity(Work work, string provider, string subject, string player) =>
        work.Db.Run($"insert into identity (provider, subject, player, linked) values ({provider}, {subject}, {player}, {work.Now})");

    /// <summary>
    /// For a new password: a thief may have linked accounts of his own. Those that were there before the password did stay,
    /// for he could as well have set that up.
    /// </summary>
    public static void LockLinkedLater(Work work, string player) =>
        work.Db.Run($"update identity set locked = 1 where player = {player} and linked >= (select created from ownAccount where player = {player})");

    /// <summary>
    /// The allowance is counted by where the request comes from and is taken before the player is
    /// created.
    /// </summary>
    static string Welcome(Work work) => work.Limits.Newcomers.Take(work.From, work.Now)
        ? Newcomers.Create(work)
        : throw new Refusal("api.auth.newcomers.too_many", "Too many new players from one address. The server's option --people allows more.");

    static LoginResponse Enter(Work work, string player, string device)
    {
        // A device belongs to one player at a time, so signing in to another account moves it.
        work.Db.Run($"insert into device (id, player) values ({device}, {player}) on conflict (id) do update set player = excluded.player");
        // Keeps the 50 newest rows by rowid, which is the order of binding, not of use, as the
        // update above leaves the rowid alone. The current device is exempt for that reason: if it
        // is the oldest of 51, nothing is deleted and all 51 stay. Tokens of dropped devices go
        // with them.
        foreach (var old in work.Db.List($"""
            delete from device where player = {player} and id <> {device} and id not in (select id from device where player = {player} order by rowid desc limit {MostDevices}) returning id
            """, static row => row.Text(0)))
            work.Db.Run($"delete from token where player = {player} and device = {old}");
        work.Db.Run($"update player set seen = {work.Now} where id = {player}");
        return new LoginResponse { accessToken = Tokens.Issue(work, player, device) };
    }

    /// <summary>
    /// Null when nobody is bound; the callers decide whether that means a refusal or a new player.
    /// </summary>
    static string? BoundPlayer(Work work, string device) =>
        work.Db.Value<string>($"select player from device where id = {device}");

    /// <summary>The id alone signs in, so only its hash is kept.</summary>
    static string DeviceId(string? id) =>
        id is { Length: > 0 and <= 200 } ? Tokens.Hash(id) : throw Refusal.BadInput("A device id is missing.");

    /// <summary>
    /// The same token always gives the same hash, which is how a returning player is found. Tokens
    /// outside 16 to 4000 characters are refused.
    /// </summary>
    static string Subject(string? token) =>
        token is { Length: >= 16 and <= 4000 }
            ? Tokens.Hash(token)
            : throw new Refusal(ApiCode.TokenExpired, "The provider's token isn't valid.");
}
