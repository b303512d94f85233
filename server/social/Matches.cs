/*
 * Stores finished matches and gives them back as pages of history or as full replays. Keep writes
 * one playedMatch row with the shared data and a matchOfPlayer row for each player it can find,
 * then trims what is too old; the data must have gone through Pack before. History reads just the
 * metadata, while Load also unpacks the recorded commands. Stored JSON goes out raw, without being
 * parsed again.
 */
using System.IO.Compression;
using System.Text;
using Newtonsoft.Json.Linq;

namespace Tolvix.Server;

/// <summary>Recorded matches, with all that a replay needs.</summary>
static class Matches
{
    const int KeptForPlayer = 200;
    const int LargestPage = 100;

    /// <summary>Newest first; pages count from 1.</summary>
    public static MatchHistoryResponse[] History(Work work, MatchHistoryRequest request)
    {
        var player = string.IsNullOrEmpty(request.user_id) ? work.User : request.user_id;
        // A size of 0 or less becomes 1, and 500 becomes 100.
        var size = Math.Clamp(request.per_page, 1, LargestPage);
        // Page 3 with size 20 skips 40 rows, and pages below 1 count as 1. The 1L makes the
        // product a long, so a huge page number can't overflow into a negative offset.
        return [.. work.Db.List($"""
            select id, metadata, playedMatch.ended from matchOfPlayer join playedMatch on id = match where player = {player}
            order by matchOfPlayer.ended desc limit {size} offset {(Math.Max(request.page, 1) - 1L) * size}
            """, row => new MatchHistoryResponse { id = row.Text(0), metadata = new JRaw(row.Text(1)), user_id = player, created_at = Times.Text(row.Long(2)) })];
    }

    public static MatchSaveDataResponse Load(Work work, MatchSaveDataRequest request) =>
        work.Db.First($"select metadata, ended, data from playedMatch where id = {request.id}", row => new MatchSaveDataResponse
        {
            id = request.id, metadata = new JRaw(row.Text(0)), user_id = work.User, created_at = Times.Text(row.Long(1)), updated_at = Times.Text(row.Long(1)),
            match_data = Unpack(row.Bytes(2)),
        }) ?? throw new Refusal("api.match_replay.not_found", "That match isn't kept any more.");

    /// <param name="data">The recorded commands, in the form that replays read, as <see cref="Pack"/> has made it.</param>
    public static void Keep(Work work, string id, IEnumerable<string> players, object metadata, byte[] data)
    {
        work.Db.Run($"insert into playedMatch (id, ended, metadata, data) values ({id}, {work.Now}, {Json.Write(metadata)}, {data})");
        foreach (var player in players)
        {
            // An id without a player gets no history row.
            if (Player.FindOrNone(work, player) == null) continue;
            work.Db.Run($"insert into matchOfPlayer (player, ended, match) values ({player}, {work.Now}, {id})");
            // The inner query finds the time of the 200th newest match, and older rows go. With
            // fewer than 200 it yields null, the comparison holds for no row and nothing is
            // deleted. Rows with exactly that time stay.
            var forgotten = work.Db.List($"""
                delete from matchOfPlayer where player = {player} and ended <
                    (select ended from matchOfPlayer where player = {player} order by ended desc limit 1 offset {KeptForPlayer - 1}) returning match
                """, static row => row.Text(0));
            // One playedMatch row serves all its players and their highlights, so it may go only
            // when nothing refers to it any more.
            foreach (var match in forgotten)
                work.Db.Run($"""
                    delete from playedMatch where id = {match}
                        and not exists (select 1 from matchOfPlayer where match = {match}) and not exists (select 1 from highlight where match = {match})
                    """);
        }
    }

    public static byte[] Pack(object data)
    {
        using var packed = new MemoryStream();
        // Disposing the Brotli stream writes its last block. That has to happen before ToArray, or
        // the data would be cut short.
        using (var zip = new BrotliStream(packed, CompressionLevel.Fastest)) zip.Write(Encoding.UTF8.GetBytes(Json.Write(data)));
        return packed.ToArray();
    }

    /// <summary>
    /// Undoes Pack. The JSON isn't checked, only handed on as it was written.
    /// </summary>
    public static JRaw Unpack(byte[] packed)
    {
        using var zip = new BrotliStream(new MemoryStream(packed), CompressionMode.Decompress);
        using var text = new StreamReader(zip, Encoding.UTF8);
        return new JRaw(text.ReadToEnd());
    }
}
