/*
 * Loads, caches and edits the highlighted matches of players, and tells how many slots a VIP level
 * opens. GetMatchHighlights answers from map while an entry is fresh and otherwise asks the
 * server. Deleting and renaming first look in the user's own cached entry, so the highlights must
 * have been loaded or set before; once the request is through, they change that entry in place.
 * DoFetch loads only the slot configuration.
 */
using System.Collections;

namespace Tolvix.Game;

/// <summary>Matches that players show on their profile. How many there can be grows with the VIP level.</summary>
public sealed class MatchHighlightData : FeatureData
{
    /// <summary>
    /// Added to TrustedTime.Timestamp in Keep, so it must be in the same unit.
    /// </summary>
    const long Lifetime = 300_000;

    /// <summary>What no level brings.</summary>
    const int UnreachableLevel = 15;

    /// <summary>
    /// By user id, and inside by slot number. The inner dictionaries are also given to callers, who
    /// therefore see later deletions and new names in them.
    /// </summary>
    readonly Dictionary<string, (long ExpiredAt, Dictionary<string, MatchHighlightResponse> Highlights)> map = [];

    public MatchHighlightData() => I = this;

    public static MatchHighlightData I { get; private set; } = null!;

    /// <summary>By VIP level, the lowest first; null until it is loaded.</summary>
    public MatchHighlightConfigItem[]? Config { get; private set; }

    GameApiServices Api => field ??= GlobalApp.Resolve<GameApiServices>();

    public override DataEvent[] GetReloadEvents() => [DataEvent.PostLogin];

    /// <summary>
    /// With steps of 1 slot at VIP 0, 2 at VIP 3 and 4 at VIP 6, VIP 4 gives 2. A level below the
    /// first step gives 0.
    /// </summary>
    public int GetUnlockedSlotCount(int vipLevel) => Config?.LastOrDefault(step => step.vip_level <= vipLevel)?.limit ?? 0;

    /// <summary>The VIP level at which there are so many slots.</summary>
    public int GetRequiredVipLevelForSlotCount(int slotCount) => Config?.FirstOrDefault(step => step.limit >= slotCount)?.vip_level ?? UnreachableLevel;

    public int GetMaxPotentialSlotCount() => Config?.LastOrDefault()?.limit ?? 0;

    /// <summary>By the slot's number, from 1.</summary>
    public AsyncAction<Dictionary<string, MatchHighlightResponse>> GetMatchHighlights(string userId) =>
        ActionRoutine.Start<Dictionary<string, MatchHighlightResponse>>(result => Fetch(userId, result));

    /// <param name="matchIds">One for each slot, empty for an empty one. All that is missing is taken off.</param>
    public AsyncAction MarkHighlights(string[]? matchIds)
    {
        if (matchIds == null) return AsyncAction.FromResult(false, message: "Invalid input.");
        // Noted before the request, so that the reply is kept under the account that asked, even
        // if the user has changed since.
        var owner = AccountData.I.UserId;
        return Claim(Api.MatchHighlightSetOrderRequest(new() { match_replay_ids = matchIds }), marked =>
        {
            // Without a reply to keep, the entry is dropped and the next look asks the server.
            if (marked == null) map.Remove(owner);
            else Keep(owner, marked);
        });
    }

    public AsyncAction DeleteHighlight(string? id)
    {
        // No id means that there is nothing to delete, which counts as success.
        if (string.IsNullOrEmpty(id)) return AsyncAction.FromResult(true);
        // When nothing matches, FindOwn gives a default pair whose Key is null, and the pattern
        // fails.
        if (FindOwn(id) is not { Key: { } slot }) return NotFound();
        // The entry exists because FindOwn has just found the id in it. It is taken now, as map
        // may hold another one, or none, when the reply comes.
        var own = map[AccountData.I.UserId].Highlights;
        return Claim(Api.MatchHighlightDeleteRequest(new() { id = id }), _ => { own.Remove(slot); });
    }

    public AsyncAction ChangeHighlightName(string? id, string? name)
    {
        if (string.IsNullOrWhiteSpace(id) || string.IsNullOrWhiteSpace(name)) return AsyncAction.FromResult(false, codeStr: "REPLAY_CHANGE_NAME_NULL");
        if (FindOwn(id) is not { Value: { } highlight }) return NotFound();
        return Claim(Api.MatchHighlightChangeNameRequest(new() { id = id, name = name }), _ => highlight.UpdateHighlightName(name));
    }

    public void DeleteCache(string userId) => map.Remove(userId);

    /// <summary>
    /// The sorting is needed by the slot methods, which rely on the first and last match in Config.
    /// </summary>
    protected override IEnumerator DoFetch(AsyncAction callback) =>
        Receive(Api.MatchHighlightConfigRequest(new()), callback, steps => Config = [.. (steps ?? []).OrderBy(static step => step.vip_level)]);

    protected override void DoReset()
    {
        Config = null;
        map.Clear();
    }

    static AsyncAction NotFound() => AsyncAction.FromResult(false, codeStr: "REPLAY_HIGHLIGHT_NOT_FOUND");

    IEnumerator Fetch(string userId, AsyncAction<Dictionary<string, MatchHighlightResponse>> result)
    {
        if (!map.TryGetValue(userId, out var known) || known.ExpiredAt < TrustedTime.Timestamp)
        {
            // Removed before the request, so a failed call does not leave the expired entry
            // behind.
            map.Remove(userId);
            var call = Api.MatchHighlightRequest(new() { user_id = userId });
            yield return call;
            if (!call.TryGet(out var highlights, orFail: result)) yield break;
            if (highlights == null)
            {
                // Success without a value; nothing is cached, so the next call asks again.
                result.Invoke(true, "OK");
                yield break;
            }
            known = Keep(userId, highlights);
        }
        result.Invoke(true, "OK", known.Highlights);
    }

    (long ExpiredAt, Dictionary<string, MatchHighlightResponse> Highlights) Keep(string userId, Dictionary<string, MatchHighlightResponse> highlights) =>
        map[userId] = (TrustedTime.Timestamp + Lifetime, highlights);

    /// <summary>
    /// Does not look at the expiry, so highlights still on screen can be edited after their
    /// lifetime has passed.
    /// </summary>
    KeyValuePair<string, MatchHighlightResponse> FindOwn(string id) =>
        map.TryGetValue(AccountData.I.UserId, out var own) ? own.Highlights.FirstOrDefault(highlight => highlight.Value.id == id) : default;
}
