/*
 * Links a player to a user name and password, checks that login, and resets a forgotten password,
 * using codes sent by e-mail. Linking and resetting each begin with SendCode, which stores a row
 * in the table code, and every later step passes CheckCode with the row's ID and the code. A link
 * waits inside that row and reaches ownAccount only when confirmed. Limits for codes and wrong
 * guesses are shared by both ways.
 */
using System.Globalization;
using System.Security.Cryptography;
using System.Text;

namespace Tolvix.Server;

/// <summary>
/// The service's own accounts: user name, password and an e-mail address that receives codes. Refusal codes name the
/// field that they are about, which is where the client shows them.
/// </summary>
static class OwnAccounts
{
    const int ShortestPassword = 6;
    /// <summary>
    /// The stored text doesn't contain this number, so after a change no existing password would
    /// match any more.
    /// </summary>
    const int Rounds = 100_000;
    /// <summary>
    /// Counted per code: after five wrong tries even the right one is refused.
    /// </summary>
    const int MostTries = 5;
    const string ToLink = "link";
    const string ToReset = "reset";
    static readonly TimeSpan CodeLifetime = TimeSpan.FromMinutes(15);

    public static VostrelLinkResponse BeginLink(Work work, VostrelLinkRequest request)
    {
        if (Exists(work, work.User)) throw new Refusal("api.auth.vostrel.username.linked", "This player has an own account already.");
        var username = Text(request.username, "username");
        var email = Text(request.email, "email");
        if (!email.Contains('@')) throw new Refusal("client.auth.vostrel.email.wrong");
        // SendCode checks this again, but here it spares the slow password hash when no code may
        // be sent anyway.
        CheckCodes(work, email);
        // Counted on the first try only, so that repeating the same work doesn't use up another.
        if (work.IsFirstTry && !work.Limits.Links.Take(work.From, work.Now)) throw TooManyCodes();
        var password = HashPassword(work, request.password);
        if (work.Db.Value<string>($"select player from ownAccount where username = {username}") != null)
            throw new Refusal("api.auth.vostrel.username.taken", "That user name is taken.");
        if (work.Db.Value<string>($"select player from ownAccount where email = {email}") != null)
            throw new Refusal("api.auth.vostrel.email.taken", "That address is in use.");
        // The row holds the hash, not the password itself.
        var id = SendCode(work, ToLink, work.User, email, Json.Write(new Login(username, email, password)));
        return new VostrelLinkResponse { id = id, userId = work.User, status = "pending" };
    }

    public static EmptyResponse ConfirmLink(Work work, VostrelLinkOTPConfirmationRequest request)
    {
        var (player, detail) = CheckCode(work, ToLink, request.id, request.token);
        // A code counts only for the player who asked for it, even if somebody else knows its ID
        // and digits.
        if (player != work.User) throw WrongCode();
        var login = Json.Read<Login>(Json.Parse(detail));
        // Name and address were free when the code was sent, but somebody else may have confirmed
        // them since. The insert then changes no row, which the next line turns into a refusal.
        var added = work.Db.Run($"""
            insert or ignore into ownAccount (player, username, email, password, created)
            values ({player}, {login.Username}, {login.Email}, {login.Password}, {work.Now})
            """);
        if (added == 0) throw new Refusal("api.auth.vostrel.username.taken", "That user name or address was taken meanwhile.");
        work.Db.Run($"delete from code where id = {request.id}");
        return new EmptyResponse();
    }

    public static VostrelForgotPasswordResponse BeginReset(Work work, VostrelForgotPasswordRequest request)
    {
        var email = Text(request.email, "email");
        var player = work.Db.Value<string>($"select player from ownAccount where email = {email}")
            ?? throw new Refusal("api.auth.vostrel.email.unknown", "No account has that address.");
        return new VostrelForgotPasswordResponse { id = SendCode(work, ToReset, player, email, "") };
    }

    public static VostrelResetOTPConfirmationResponse ConfirmReset(Work work, VostrelResetOTPConfirmationRequest request)
    {
        // The code isn't used up here, because SetPassword checks the same one again and deletes
        // it.
        CheckCode(work, ToReset, request.id, request.token);
        return new VostrelResetOTPConfirmationResponse { id = request.id };
    }

    public static EmptyResponse SetPassword(Work work, VostrelUpdatePasswordRequest request)
    {
        var (player, _) = CheckCode(work, ToReset, request.id, request.token);
        work.Db.Run($"update ownAccount set password = {HashPassword(work, request.password)} where player = {player}");
        // Whoever knew the old one is out.
        work.Db.Run($"delete from token where player = {player}");
        // Tokens and devices both go, so that neither signs anybody in after the password has
        // changed.
        work.Db.Run($"delete from device where player = {player}");
        SignIn.LockLinkedLater(work, player);
        work.After(() => work.Lines.Close(player));
        // Makes the code work only once for a new password.
        work.Db.Run($"delete from code where id = {request.id}");
        return new EmptyResponse();
    }

    public static bool Exists(Work work, string player) =>
        work.Db.Value<string>($"select username from ownAccount where player = {player}") != null;

    /// <summary>The player whom user name and password belong to.</summary>
    public static string Check(Work work, string? username, string? password)
    {
        var known = work.Db.First($"select player, password from ownAccount where username = {username?.Trim() ?? ""}",
            row => new { Player = row.Text(0)!, Password = row.Text(1)! });
        // For an unknown user name the first half is empty, so all unknown names tried from one
        // place share one count, while a known player has a count per place.
        var guess = $"{known?.Player} {work.From}";
        // Counted before it is known: many at once would keep the machine busy.
        if (work.IsFirstTry && !work.Limits.Guesses.Take(guess, work.Now)) throw new Refusal("api.auth.vostrel.password.too_many", "Too many wrong passwords. Wait a minute.");
        // An unknown name and a wrong password get the same answer, which doesn't tell which names
        // exist.
        if (known == null || !Matches(work, password ?? "", known.Password)) throw new Refusal("api.auth.vostrel.password.wrong", "User name or password is wrong.");
        // The right password gives its try back, so only wrong ones use up the limit.
        work.Limits.Guesses.Return(guess);
        return known.Player;
    }

    static string SendCode(Work work, string purpose, string player, string email, string detail)
    {
        var id = Guid.NewGuid().ToString("N");
        // Six digits with leading zeros: 42 is sent as 000042.
        var code = RandomNumberGenerator.GetInt32(1_000_000).ToString("000000", CultureInfo.InvariantCulture);
        // Others may ask for codes too. The player's own one stays valid.
        work.Db.Run($"delete from code where expires < {work.Now}");
        CheckCodes(work, email);
        work.Limits.Codes.Spend(Guess(work, email), work.Now);
        // Only a hash of ID and code is stored. The row's ID is part of it, so equal codes in two
        // rows look different.
        work.Db.Run($"""
            insert into code (id, purpose, player, email, detail, code, expires)
            values ({id}, {purpose}, {player}, {email}, {detail}, {Tokens.Hash(id + code)}, {work.Now + (long)CodeLifetime.TotalMilliseconds})
            """);
        work.Mail(email, $"Your code is {code}. It is valid for {CodeLifetime.TotalMinutes:0} minutes.", code);
        return id;
    }

    static (string Player, string Detail) CheckCode(Work work, string purpose, string? id, string? code)
    {
        // The purpose is part of the search, so a code for linking can't reset a password.
        var sent = work.Db.First($"select player, detail, code, tries, expires, email from code where id = {id ?? ""} and purpose = {purpose}",
            row => new { Player = row.Text(0)!, Detail = row.Text(1)!, Code = row.Text(2)!, Tries = row.Int(3), Expires = row.Long(4), Email = row.Text(5)! });
        if (sent == null || sent.Expires < work.Now || sent.Tries >= MostTries)
            throw new Refusal("api.auth.vostrel.otp.expired", "That code is no longer valid.");
        // Also stops who keeps asking for new codes, since this count belongs to the address and
        // not to one code.
        if (!work.Limits.WrongCodes.IsLeft(Guess(work, sent.Email), work.Now)) throw TooManyCodes();
        // Spaces around a pasted code don't matter. A missing code hashes the ID alone and counts
        // as a wrong try.
        if (sent.Code == Tokens.Hash(id + code?.Trim())) return (sent.Player, sent.Detail);
        work.Limits.WrongCodes.Spend(Guess(work, sent.Email), work.Now);
        // The refusal undoes this work, but the try has to count.
        work.AfterRefusal(next => next.Db.Run($"update code set tries = tries + 1 where id = {id}"));
        throw WrongCode();
    }

    /// <summary>
    /// Looks at both limits without using them up: one for codes sent, one for wrong entries.
    /// </summary>
    static void CheckCodes(Work work, string email)
    {
        var guess = Guess(work, email);
        if (!work.Limits.WrongCodes.IsLeft(guess, work.Now) || !work.Limits.Codes.IsLeft(guess, work.Now)) throw TooManyCodes();
    }

    /// <summary>New codes are free, so guesses count for the mailbox, and for who makes them: the owner isn't there.</summary>
    static string Guess(Work work, string email) => $"{email.ToLowerInvariant()} {work.From}";

    static Refusal TooManyCodes() => new("api.auth.vostrel.otp.too_many", "Too many codes. Try again later.");

    static Refusal WrongCode() => new("api.auth.vostrel.otp.wrong", "That isn't the code we sent.");

    static string Text(string? value, string field) =>
        value?.Trim() is { Length: > 0 and <= 100 } text ? text : throw new Refusal($"client.auth.vostrel.{field}.empty");

    static string HashPassword(Work work, string? password)
    {
        if (password is not { Length: >= ShortestPassword and <= 200 }) throw new Refusal("client.auth.vostrel.password.short");
        // Each password gets 16 random bytes of salt, so equal passwords are stored as different
        // texts.
        return work.Aside("new password", () => Hash(password, RandomNumberGenerator.GetBytes(16)));
    }

    static bool Matches(Work work, string password, string stored)
    {
        var salt = stored.Split(':')[0];
        // Hashing with the stored salt gives the same text, salt included, when the password is
        // right.
        var given = work.Aside(salt, () => Hash(password, Convert.FromHexString(salt)));
        // Takes the same time wherever the texts differ, so the delay doesn't show how much of
        // them matched.
        return CryptographicOperations.FixedTimeEquals(Encoding.ASCII.GetBytes(given), Encoding.ASCII.GetBytes(stored));
    }

    /// <summary>
    /// The form is salt, colon, hash in hexadecimal; with 16 and 32 bytes that is 32 + 1 + 64 = 97
    /// characters. Matches relies on the salt standing before the colon.
    /// </summary>
    static string Hash(string password, byte[] salt) =>
        $"{Convert.ToHexString(salt)}:{Convert.ToHexString(Rfc2898DeriveBytes.Pbkdf2(password, salt, Rounds, HashAlgorithmName.SHA256, 32))}";

    /// <summary>
    /// Travels as JSON in the code's row from BeginLink to ConfirmLink. Password is already the
    /// hash.
    /// </summary>
    sealed record Login(string Username, string Email, string Password);
}
