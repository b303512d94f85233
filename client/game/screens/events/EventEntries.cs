/*
 * Shows the events screen in the gallery with answers from a sample server. It signs in, builds
 * one event with five stalls and four plain ones, serves them and opens the screen with the name
 * of the state. Serving has to come before showing, because the screen asks for its events once it
 * has appeared.
 */
namespace Tolvix.Game;

static class EventEntries
{
    /// <summary>
    /// The first five names are also the eventTab keys below, so the state can name the tab to
    /// open.
    /// </summary>
    [GalleryEntry("events", "full-moon", "invite", "link", "share", "cup", "none", "offline")]
    static void Show(SceneObject stage, string state)
    {
        SampleServer.SignIn();
        ReferralEntries.ServeFriends();
        var now = GlobalApp.Resolve<ITime>().Timestamp;
        (long Target, string Status, int Item, long Quantity)[] stalls =
        [
            (20, EventStatus.Claimed, ItemIds.Gold, 5_000), (50, EventStatus.Claimed, ItemIds.Hammer, 2), (100, EventStatus.Completed, ItemIds.Egg, 1),
            (150, EventStatus.Active, ItemIds.Vora, 20), (200, EventStatus.Locked, ItemIds.HammerVIP, 2),
        ];
        // The score of 112 lies between the targets 100 and 150, which fits the statuses: two
        // gifts claimed, one ready, one active and one locked.
        EventResponse[] events =
        [
            new()
            {
                id = "moon", eventTab = "full-moon", fromTime = now - 1, toTime = now + 278_400_000, currentScore = 112, metadata = new() { todayScore = 6 },
                checkpoints = [.. stalls.Select(static stall => new EventCheckpoint { targetScore = stall.Target, status = stall.Status, rewards = [new() { id = stall.Item, quantity = stall.Quantity }] })],
            },
            .. ((string[])["invite", "link", "share", "cup"]).Select(static name => new EventResponse
            {
                id = name, eventTab = name, checkpoints = [new() { status = EventStatus.Active, rewards = [new() { id = ItemIds.Gold, quantity = 50_000 }] }],
            }),
        ];
        // Only "none" and "offline" change the answer, to an empty list or a server error; the
        // other states share the same events.
        SampleServer.Serve("api/game/events", state switch { "none" => Array.Empty<EventResponse>(), "offline" => new NetResponse(ApiCode.ServerError, "", null, 0), _ => events });
        SampleApp.Show<EventController>(stage, state);
    }
}
