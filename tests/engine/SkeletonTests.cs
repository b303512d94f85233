/*
 * Reads skeletons from JSON and checks skins, animations, playback on a scene object and the
 * reports about faulty data. Most tests parse the same small figure: SkeletonData holds what is
 * read, Skeleton the state of one figure, and AnimationPlayer moves that state with time.
 * SkeletonGraphic joins them on a scene object and is driven by world steps. The last test runs
 * over the skeleton files found among the assets.
 */
using Tolvix.Engine;

namespace Tolvix.Tests;

public sealed class SkeletonTests : IDisposable
{
    /// <summary>
    /// The order of the slots matters, since tests use their indices: body is 0, hand 1 and hair 2.
    /// Wave names no duration and lasts until its last key at 1; rest has no keys and so states its
    /// 2.
    /// </summary>
    const string Figure = """
        {
          "size": [100, 200],
          "bones": [
            { "name": "root", "at": [50, 200] },
            { "name": "arm", "parent": "root", "at": [50, 100] }
          ],
          "slots": [
            { "name": "body" },
            { "name": "hand", "bone": "arm", "attachment": "open" },
            { "name": "hair" }
          ],
          "shapes": { "shirt": { "body": "shirt" }, "bow": { "body": "bow?main={accent}" } },
          "skins": [
            { "name": "default", "attachments": { "hand": { "open": "hand", "fist": "fist" } } },
            { "name": "red", "shape": "shirt", "main": "#FF0000", "accent": "#00FF00" },
            { "name": "bow", "shape": "bow", "main": "#FF0000", "accent": "#00FF00" },
            { "name": "long", "attachments": { "hair": "hair" } },
            { "name": "hat", "attachments": { "hair": null } },
            { "name": "all", "of": ["hat", "red", "long"] }
          ],
          "animations": {
            "wave": {
              "bones": { "arm": { "rotate": [[0, 0, "Linear"], [1, 90]] } },
              "slots": { "hand": { "show": [[0, "fist"]] } },
              "order": [[0, "body", "hand"]]
            },
            "rest": { "duration": 2 }
          }
        }
        """;

    readonly World world = World.ForTests();

    public void Dispose() => world.Dispose();

    [Fact]
    public void Skins_add_up_and_a_slot_can_be_changed_for_one_figure()
    {
        var data = Read(Figure);
        var one = new Skeleton(data);
        var other = new Skeleton(data);
        one.SetSkin("red");
        other.SetSkin("all");
        // A shape without a query gets both colours of the skin appended.
        Assert.Equal("shirt?main=#FF0000&accent=#00FF00", Shown(one, "body"));
        // Red says nothing about the hand, so it comes from the default skin.
        Assert.Equal("hand", Shown(one, "hand"));
        Assert.Equal("shirt?main=#FF0000&accent=#00FF00", Shown(other, "body"));
        // All joins hat, red and long. The null of hat wins, although long comes later and names a
        // drawing for the hair.
        Assert.Null(other.FindSlot("hair")!.Attachment);

        one.SetAttachment(0, null);
        Assert.Null(one.FindSlot("body")!.Attachment);
        // Both figures share one SkeletonData, so a change to one must not write into it.
        Assert.NotNull(other.FindSlot("body")!.Attachment);
        Assert.False(one.SetSkin("missing"));
        Assert.Equal("red", one.Skin!.Name);
        one.SetSkin("bow");
        // The shape has its own query, so nothing is appended and {accent} is filled in. Setting a
        // skin also fills the slot emptied by hand above.
        Assert.Equal("bow?main=#00FF00", Shown(one, "body"));
    }

    [Fact]
    public void An_animation_moves_shows_and_sorts_and_leaves_no_trace()
    {
        var skeleton = new Skeleton(Read(Figure));
        // Without mixing, a new animation shows its full pose at once, which the checks right
        // after Set rely on.
        var player = new AnimationPlayer(skeleton) { MixTime = 0 };
        var completed = new List<string>();
        player.Completed += animation => completed.Add(animation.Name);
        skeleton.SetSkin("red");
        player.Set("wave", true);
        player.Advance(0.5f);
        // Halfway along the linear key from 0 to 90 degrees.
        Assert.Equal(45, skeleton.Bones[1].Rotation, 0.01);
        Assert.Equal("fist", Shown(skeleton, "hand"));
        // The order key moves body from before hand to just behind it.
        Assert.Equal([1, 0, 2], skeleton.DrawOrder);
        player.Advance(0.75f);
        // 0.5 + 0.75 passes the end at 1, so the loop goes on at 0.25 and reports wave as
        // completed once.
        Assert.Equal(0.25, player.Time, 0.001);
        Assert.False(player.Set("missing", false));

        player.Set("rest", false);
        // Rest moves nothing, so rotation, attachment and order must fall back to the setup
        // without an Advance.
        Assert.Equal(0, skeleton.Bones[1].Rotation);
        Assert.Equal("hand", Shown(skeleton, "hand"));
        Assert.Equal([0, 1, 2], skeleton.DrawOrder);
        // Five seconds for an animation of two: without looping it completes once, not again and
        // again.
        for (var i = 0; i < 5; i++) player.Advance(1);
        Assert.Equal(["wave", "rest"], completed);
    }

    [Fact]
    public void A_newer_play_wins_over_what_was_to_follow_an_older_one()
    {
        var graphic = new SceneObject("figure").Add<SkeletonGraphic>();
        var done = 0;
        graphic.Data = Read(Figure);
        graphic.PlayOnce("wave", "rest", done: () => done++);
        for (var i = 0; i < 12; i++) world.Step(0.1);
        // Twelve steps of 0.1 pass the end of wave at 1, so rest has taken over and done was
        // called.
        Assert.Equal(("rest", 1), (graphic.Player!.Current!.Name, done));

        graphic.PlayOnce("wave", "rest", done: () => done++);
        graphic.Play("wave", true);
        for (var i = 0; i < 12; i++) world.Step(0.1);
        // Play dropped both the follower and the callback, so the count stays at 1 even after the
        // time at which wave would have ended.
        Assert.Equal(("wave", 1), (graphic.Player.Current!.Name, done));
        graphic.PlayOnce("missing", "rest", done: () => done++);
        // An unknown name calls done at once, so a caller that waits for it isn't left hanging,
        // and what was playing goes on.
        Assert.Equal(("wave", 2), (graphic.Player.Current!.Name, done));
    }

    [Fact]
    public void What_is_wrong_is_named_with_its_line_and_left_out()
    {
        var problems = new List<string>();
        var data = SkeletonData.Parse("broken", """
            { "bones": [ { "name": "root", "at": [0, 0] } ], "slots": [ { "name": "body" } ],
              "skins": [
                { "name": "a", "attachments": { "tail": "x",
                    "body": "y" } } ],
              "animations": { "run": { "bones": { "leg": { "rotate": [[0, 1]] } } } } }
            """, problems.Add)!;
        // The numbers are lines of the text above, counted from 1.
        Assert.Equal(["(3): there is no slot tail", "(5): there is no bone leg"], problems);
        // Only the wrong entry is dropped; the next one in the same skin is kept.
        Assert.NotNull(data.FindSkin("a")!.Find(0, "body"));
        // Text that isn't whole JSON gives no data at all, unlike the single wrong names above.
        Assert.Null(SkeletonData.Parse("broken", "{ \"bones\": [", problems.Add));
        Assert.Contains("line 1", problems[^1]);
    }

    [Fact]
    public void Every_skeleton_is_whole_and_all_its_drawings_are_there()
    {
        var problems = new List<string>();
        foreach (var file in Directory.EnumerateFiles(Assets.PathOf("skeletons"), "*.json"))
        {
            var name = Path.GetFileNameWithoutExtension(file);
            var data = SkeletonData.Parse(name, File.ReadAllText(file), problem => problems.Add(name + problem));
            if (data == null) continue;
            // Attachments can hold null for an emptied slot, as hat does; OfType leaves those out.
            var drawings = data.Skins.SelectMany(skin => skin.Attachments.Values).OfType<Attachment>().Select(attachment => attachment.Sprite.Name);
            problems.AddRange(drawings.Where(drawing => !Sprites.Exists(drawing)).Select(drawing => $"{name}: there is no drawing {drawing}"));
        }
        // Compared at the end, so one run lists the problems of all the files.
        Assert.Empty(problems);
    }

    /// <summary>
    /// Turns any reported problem into a failure, so a mistake in the sample shows up here and not
    /// in a later check.
    /// </summary>
    static SkeletonData Read(string json) => SkeletonData.Parse("figure", json, problem => Assert.Fail(problem))!;

    /// <summary>
    /// Null means that the slot shows nothing; the slot itself must exist.
    /// </summary>
    static string? Shown(Skeleton skeleton, string slot) => skeleton.FindSlot(slot)!.Attachment?.Sprite.Name;
}
