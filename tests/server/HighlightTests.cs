/*
 * Checks the shelf on which players show replays of their own matches. A guest plays real matches
 * over a socket, takes the replay ids from the history and puts them on the shelf by sending the
 * whole order at once. A second guest tries to change what isn't theirs and sees what is shown.
 */
using Newtonsoft.Json.Linq;
using static Tolvix.Protocol.TLMN2Modals;

namespace Tolvix.Tests;

public sealed class HighlightTests
{
    [Fact]
    public async Task Players_show_their_own_matches_as_far_as_there_is_room()
    {
        await using var server = await TestServer.Start();
        var (me, stranger) = (await server.Guest(), await server.Guest());
        await using (var client = await TienLenClient.Connect(server, me))
        {
            await client.Send("joinNormalTable", new JoinNormalTableInput { category = "nhatantat", minBet = 1000, maxBet = 1000 });
            for (var match = 0; match < 3; match++) await TienLenClient.Play(client);
        }
        var ids = (await me.Ask(new MatchHistoryRequest { page = 1, per_page = 10 })).Select(static match => match.id!).ToArray();
        // The position in the list is the place, counted from 1 in the answer, and an empty id
        // leaves its place free. So the replay at index 1 appears under "2".
        var shelf = await me.Ask(new MatchHighlightSetOrderRequest { match_replay_ids = ["", ids[0]] });
        var (place, highlight) = Assert.Single(shelf);
        Assert.Equal(("2", ids[0], true), (place, highlight.match_replay_id, highlight.match_data is JObject));

        // Only the owner changes it, and everybody sees it.
        Assert.Equal("REPLAY_HIGHLIGHT_NOT_FOUND", await stranger.Refused(new MatchHighlightChangeNameRequest { id = highlight.id, name = "Của tôi" }));
        Assert.Equal("REPLAY_HIGHLIGHT_NOT_FOUND", await stranger.Refused(new MatchHighlightDeleteRequest { id = highlight.id }));
        // Knowing the id of a replay isn't enough to show it: the stranger didn't play that match.
        Assert.Equal("api.match_replay.not_found", await stranger.Refused(new MatchHighlightSetOrderRequest { match_replay_ids = [ids[0]] }));
        await me.Ask(new MatchHighlightChangeNameRequest { id = highlight.id, name = "Chặt heo" });
        Assert.Equal("Chặt heo", (await stranger.Ask(new MatchHighlightRequest { user_id = me.Id }))["2"].GetHighlightName());

        Assert.Equal("REPLAY_HIGHLIGHT_ALREADY", await me.Refused(new MatchHighlightSetOrderRequest { match_replay_ids = [ids[0], ids[0]] }));
        // Three replays are too many for this guest, while two fit below. The refusal changes
        // nothing on the shelf.
        Assert.Equal("api.match_replay.no_place", await me.Refused(new MatchHighlightSetOrderRequest { match_replay_ids = [ids[0], ids[1], ids[2]] }));
        // Another place, and the name stays.
        shelf = await me.Ask(new MatchHighlightSetOrderRequest { match_replay_ids = [ids[0], ids[1], ""] });
        // The name belongs to the highlight and moves with it from place 2 to place 1. The new one
        // has no name yet.
        Assert.Equal(["Chặt heo", ""], shelf.Values.Select(static shown => shown.GetHighlightName()));
        Assert.True(await me.Ask(new MatchHighlightDeleteRequest { id = highlight.id }));
        // What is left keeps its place; it doesn't move up to "1".
        Assert.Equal(["2"], (await me.Ask(new MatchHighlightRequest())).Keys);
    }
}
