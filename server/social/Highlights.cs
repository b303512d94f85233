/*
 * Lets players pin their matches to numbered places on a shelf and name them. Arrange takes the
 * whole shelf at once and checks all of it before it deletes, moves or inserts rows of highlight;
 * a match that stays keeps its row and so its id, name and creation time. Rename and Remove change
 * one row by its id, after Require has found it to be the caller's. Of reads a shelf joined with
 * the recorded matches and serves both List and Arrange. A row here also keeps Matches from
 * deleting its match.
 */
namespace Tolvix.Server;

/// <summary>Matches that players show to others, each at its place on the shelf.</summary>
static class Highlights
{
    const int ShortestName = 2;
    const int LongestName = 16;

    /// <summary>
    /// Has to stay in rising order: Arrange takes the last step that the player's level reaches,
    /// and the last limit as the size of the whole shelf. Level 3, for example, reaches the step
    /// for 2 and so has 3 places.
    /// </summary>
    static readonly MatchHighlightConfigItem[] places =
    [
        new() { vip_level = 0, limit = 2 }, new() { vip_level = 2, limit = 3 },
        new() { vip_level = 4, limit = 4 }, new() { vip_level = 6, limit = 6 },
    ];

    public static MatchHighlightConfigItem[] Places(Work work, MatchHighlightConfigRequest _) => places;

    /// <summary>By place, from 1.</summary>
    public static Dictionary<string, MatchHighlightResponse> List(Work work, MatchHighlightRequest request) => Of(work, string.IsNullOrEmpty(request.user_id) ? work.User : request.user_id);

    /// <summary>Puts the whole shelf in order: one match for each place, an empty text for none.</summary>
    public static Dictionary<string, MatchHighlightResponse> Arrange(Work work, MatchHighlightSetOrderRequest request)
    {
        // A missing list is refused, but an empty one is accepted and clears the shelf. More than
        // 6 entries are refused even if the surplus is blank.
        if (request.match_replay_ids is not { } wanted || wanted.Length > places[^1].limit) throw new Refusal("api.match_replay.no_place", "There is no such place.");
        var known = work.Db.List($"select match, place from highlight where player = {work.User}", static row => (Match: row.Text(0)!, Place: row.Int(1)));
        var open = places.Last(step => step.vip_level <= Player.Find(work, work.User).Vip).limit;
        // Blanks drop out but still count in the numbering: a, blank, b becomes a at 1 and b at 3.
        var shown = wanted.Index().Where(static place => !string.IsNullOrEmpty(place.Item)).Select(static place => (Match: place.Item, Place: place.Index + 1)).ToArray();
        // Rows are found by match alone further down, so one match can't stand at two places.
        if (shown.DistinctBy(static highlight => highlight.Match).Count() < shown.Length) throw new Refusal("REPLAY_HIGHLIGHT_ALREADY", "That match is there twice.");
        foreach (var (match, place) in shown)
        {
            // What was put there with a higher level may stay.
            if (place > open && !known.Contains((match, place))) throw new Refusal("api.match_replay.no_place", "That place isn't open yet.");
            // A match already on the shelf needs no proof. Its row in matchOfPlayer may be gone by
            // now, as Matches.Keep forgets a player's older matches.
            if (!known.Exists(highlight => highlight.Match == match) && work.Db.Value<long>($"select count(*) from matchOfPlayer where player = {work.User} and match = {match}") == 0)
                throw new Refusal("api.match_replay.not_found", "That isn't one of your matches.");
        }
        // Matches that the new order leaves out lose their row, and with it the name they were
        // given.
        foreach (var (match, _) in known.Where(highlight => !shown.Any(kept => kept.Match == highlight.Match))) work.Db.Run($"delete from highlight where player = {work.User} and match = {match}");
        foreach (var (match, place) in shown)
        {
            // A match that hasn't moved fails the last condition, so its updated time stays as it
            // was.
            if (known.Exists(highlight => highlight.Match == match)) work.Db.Run($"update highlight set place = {place}, updated = {work.Now} where player = {work.User} and match = {match} and place <> {place}");
            else work.Db.Run($"insert into highlight (id, player, place, match, created, updated) values ({Guid.NewGuid().ToString("N")}, {work.User}, {place}, {match}, {work.Now}, {work.Now})");
        }
        return Of(work, work.User);
    }

    public static EmptyResponse Rename(Work work, MatchHighlightChangeNameRequest request)
    {
        // What OneLine returns is measured, not the text as it was sent. Both ends are included: 2
        // and 16 pass, 1 and 17 don't.
        if (PlayerNames.OneLine(request.name ?? "") is not { Length: >= ShortestName and <= LongestName } name) throw new Refusal("REPLAY_HIGHLIGHT_NAME_INVALID_LENGTH", "A name has 2 to 16 characters.");
        // The update below looks only at the id, so ownership has to be settled first.
        Require(work, request.id);
        work.Db.Run($"update highlight set name = {name}, updated = {work.Now} where id = {request.id}");
        return new EmptyResponse();
    }

    public static bool Remove(Work work, MatchHighlightDeleteRequest request)
    {
        Require(work, request.id);
        work.Db.Run($"delete from highlight where id = {request.id}");
        return true;
    }

    /// <summary>
    /// Somebody else's highlight gets the same answer as one that doesn't exist.
    /// </summary>
    static void Require(Work work, string? id)
    {
        if (work.Db.Value<long>($"select count(*) from highlight where id = {id} and player = {work.User}") == 0) throw new Refusal("REPLAY_HIGHLIGHT_NOT_FOUND", "That isn't on your shelf.");
    }

    /// <summary>
    /// The keys are the places as text, such as "1" and "3", with gaps where a place is empty.
    /// ToDictionary throws when two rows share a place, so whoever writes rows must keep places
    /// distinct for a player.
    /// </summary>
    static Dictionary<string, MatchHighlightResponse> Of(Work work, string player) => work.Db.List($"""
        select highlight.id, place, match, name, created, updated, metadata, data
        from highlight join playedMatch on playedMatch.id = match where player = {player} order by place
        """, row =>
    {
        // The player's own name for the match replaces any name in the recorded metadata, but only
        // in this answer; playedMatch stays unchanged.
        var metadata = Json.Parse(row.Text(6)!);
        metadata["name"] = row.Text(3) ?? "";
        return new MatchHighlightResponse
        {
            id = row.Text(0), position = row.Int(1), match_id = row.Text(2), match_replay_id = row.Text(2), user_id = player,
            created_at = Times.Text(row.Long(4)), updated_at = Times.Text(row.Long(5)), metadata = metadata, match_data = Matches.Unpack(row.Bytes(7)),
        };
    }).ToDictionary(static highlight => $"{highlight.position}");
}
