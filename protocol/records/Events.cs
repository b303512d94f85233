/*
 * Lists the events with the user's progress and claims the reward of a checkpoint. The list
 * answers with an array, a claim with the one event in the same shape, so that entry can be
 * replaced by its id.
 */
using static Tolvix.Protocol.ApiMethod;

namespace Tolvix.Protocol;

[Endpoint(GET, "api/game/events")]
public class EventRequest : IApiRequest<EventResponse[]>;

[Endpoint(POST, "api/game/events/{id}/claim")]
public class EventClaimRequest : IApiRequest<EventResponse>
{
    /// <summary>
    /// Has the name of the {id} placeholder in the route; keep the two alike.
    /// </summary>
    public string? id;
    public int checkpointIndex;
}

public class EventResponse
{
    public string? id, userId, type, status;
    public long fromTime, toTime;
    public string? eventTab;
    public string[]? bannerUrls;
    public string? buttonUrl;
    public EventCheckpoint[]? checkpoints;
    public long currentScore;
    public EventMetadata? metadata;
}

public class EventCheckpoint
{
    public string? status;
    public int targetItemId;
    public long targetScore;
    public ApiItem[]? rewards;
}

public class EventMetadata
{
    public long todayScore;
}
