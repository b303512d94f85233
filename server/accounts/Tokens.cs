using System.Security.Cryptography;
using System.Text;

namespace Tolvix.Server;

/// <summary>Bearer tokens. The file keeps their hashes only, so that a copy of it signs nobody in.</summary>
static class Tokens
{
    const int KeptForDevice = 3;
    static readonly TimeSpan Lifetime = TimeSpan.FromDays(60);

    /// <summary>Requests under way with the device's last tokens still count.</summary>
    public static string Issue(Work work, string player, string device)
    {
        var token = NewSecret();
        var expired = work.Now - (long)Lifetime.TotalMilliseconds;
        work.Db.Run($"""
            delete from token where player = {player} and (issued < {expired} or device = {device} and hash not in
                (select hash from token where player = {player} and device = {device} order by issued desc limit {KeptForDevice}))
            """);
        work.Db.Run($"insert into token (hash, player, device, issued) values ({Hash(token)}, {player}, {device}, {work.Now})");
        return token;
    }

    /// <summary>The player whom a token signs in, or null.</summary>
    public static string? Owner(Work work, string? token)
    {
        if (string.IsNullOrEmpty(token)) return null;
        var oldest = work.Now - (long)Lifetime.TotalMilliseconds;
        return work.Db.Value<string>($"select player from token where hash = {Hash(token)} and issued >= {oldest}");
    }

    /// <summary>The device that a token was given to.</summary>
    public static string Device(Work work, string token) => work.Db.Value<string>($"select device from token where hash = {Hash(token)}")!;

    public static string NewSecret() => Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(32));

    public static string Hash(string secret) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(secret)));
}
