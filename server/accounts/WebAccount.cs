/*
 * Makes a short-lived link to a page that shows a player's name, short id and linked username.
 * Link stores the token's hash in the code table, and Page looks it up by that hash and deletes
 * it, so each token opens the page once.
 */
using System.Net;

namespace Tolvix.Server;

/// <summary>A page about the own account, opened in a browser by a link that works once.</summary>
static class WebAccount
{
    public const string Path = "account/";

    const string Purpose = "page";

    public static VostrelTokenResponse Link(Work work, VostrelTokenRequest _)
    {
        var token = Tokens.NewSecret();
        // A new link replaces the previous one, so only the latest works.
        work.Db.Run($"delete from code where player = {work.User} and purpose = {Purpose}");
        // Only the hash is stored; the token itself leaves in the answer. It lasts five minutes.
        work.Db.Run($"""
            insert into code (id, purpose, player, detail, code, expires)
            values ({Tokens.Hash(token)}, {Purpose}, {work.User}, '', '', {work.Now + 5 * Times.Minute})
            """);
        return new VostrelTokenResponse { token = token, redirectUrl = $"{work.Root}/{Path}{token}" };
    }

    /// <summary>Null when the link is old or was used.</summary>
    public static string? Page(Work work, string token)
    {
        var id = Tokens.Hash(token);
        // An unknown or expired code gives a null id, which matches no player.
        var player = Player.FindOrNone(work, work.Db.Value<string>($"select player from code where id = {id} and purpose = {Purpose} and expires > {work.Now}"));
        // Deleted whether or not a player was found, so expired codes go too.
        work.Db.Run($"delete from code where id = {id}");
        if (player == null) return null;
        var username = work.Db.Value<string>($"select username from ownAccount where player = {player.Id}");
        var (vietnamese, english) = username == null
            ? ("Bạn chưa có tài khoản Vostrel. Hãy liên kết trong phần Cài đặt của trò chơi.", "You have no Vostrel account yet. Link one in the game's settings.")
            : ($"Tài khoản Vostrel: {Html(username)}", $"Vostrel account: {Html(username)}");
        return AboutPages.Write(player.Name, $"Mã người chơi: {player.ShortId}<br>{vietnamese}", $"Player ID: {player.ShortId}<br>{english}");
    }

    static string Html(string text) => WebUtility.HtmlEncode(text);
}
