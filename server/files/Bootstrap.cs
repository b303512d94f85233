/*
 * Answers from the notice and the served tables alone, without looking at who asks.
 */
namespace Tolvix.Server;

/// <summary>What a client asks before anybody has signed in.</summary>
static class Bootstrap
{
    /// <summary>
    /// Follows the root and a slash, and the table's name is appended directly, so the closing
    /// slash is needed.
    /// </summary>
    public const string TablesPath = "files/tables/";
    public const string PacksPath = "files/packs/";

    public static TrustedTimeResponse Time(Work work, TrustedTimeRequest _) => new() { time = work.Now };

    /// <summary>
    /// Versions are compared for equality, not order: with an update forced to 1.2, both 1.1 and
    /// 1.3 must update.
    /// </summary>
    public static BootstrapResponse Answer(Work work, BootstrapRequest request) => new()
    {
        id = "local",
        version = request.version,
        platform = request.platform,
        isMaintained = work.Notice.IsMaintained,
        isForcedUpdate = work.Notice.IsForcedUpdate && request.version != work.Notice.NewVersion,
        updateLink = work.Notice.UpdateLink,
        useFallbackNetConfig = work.Notice.UseFallback,
        assets = [.. work.Tables.Served.Select(table => new BootstrapResponse.ConfigVersion
        {
            type = table.Name,
            checksum = table.Checksum,
            url = $"{work.Root}/{TablesPath}{table.Name}",
        })],
    };
}
