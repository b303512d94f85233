/*
 * Checks the scene tree: the order of life cycle calls, places kept under a new parent, anchors on
 * a changing canvas, and scenes that replace each other. Recorder writes each call with its host's
 * name to a static list, which the constructor clears before every test. Changes such as
 * destroying an object or loading a scene become visible only at the end of a frame or with a
 * step, so the tests look both before and after.
 */
using Microsoft.Xna.Framework;
using Tolvix.Engine;

namespace Tolvix.Tests;

public sealed class SceneObjectTests : IDisposable
{
    /// <summary>
    /// Static, since Add makes the Recorder itself and leaves no way to hand it a list. By default
    /// xUnit runs the tests of one class one after another, so they don't mix.
    /// </summary>
    static readonly List<string> calls = [];

    readonly World world = World.ForTests();

    public SceneObjectTests() => calls.Clear();

    public void Dispose() => world.Dispose();

    sealed class Recorder : Component
    {
        protected override void OnCreated() => calls.Add($"{Host.Name} created");
        protected override void OnActivated() => calls.Add($"{Host.Name} activated");
        protected override void OnStarted() => calls.Add($"{Host.Name} started");
        protected override void OnUpdate() => calls.Add($"{Host.Name} update");
        protected override void OnDeactivated() => calls.Add($"{Host.Name} deactivated");
        protected override void OnDestroyed() => calls.Add($"{Host.Name} destroyed");
    }

    [Fact]
    public void A_life_runs_in_its_order()
    {
        var parent = new SceneObject("parent", active: false);
        parent.Add<Recorder>();
        var child = new SceneObject("child", parent);
        child.Add<Recorder>();
        // Nothing is created under an inactive parent, not even OnCreated.
        Assert.Empty(calls);

        parent.SetActive(true);
        // The whole tree is created before any part of it is activated, so OnActivated can count
        // on its children being created.
        Assert.Equal(["parent created", "child created", "parent activated", "child activated"], calls);
        calls.Clear();
        world.Step();
        Assert.Equal(["parent started", "child started", "parent update", "child update"], calls);

        calls.Clear();
        child.SetActive(false);
        child.SetActive(true);
        world.Step();
        // Switching off and on repeats neither created nor started.
        Assert.Equal(["child deactivated", "child activated", "parent update", "child update"], calls);

        calls.Clear();
        parent.Destroy();
        Assert.True(child.Exists());
        world.EndFrame();
        Assert.False(child.Exists());
        // Deactivation goes from the parent down, destruction from the child up.
        Assert.Equal(["parent deactivated", "child deactivated", "child destroyed", "parent destroyed"], calls);
        Assert.Empty(world.Roots);
    }

    [Fact]
    public void A_new_parent_keeps_the_place_in_the_world()
    {
        var left = new SceneObject("left") { Rect = { AnchoredPosition = new Vector2(-300, 50), Scale = new Vector2(2), Rotation = new Vector3(0, 0, 30) } };
        var right = new SceneObject("right") { Rect = { AnchoredPosition = new Vector2(400, -80), Rotation = new Vector3(0, 0, -45) } };
        var card = new SceneObject("card", left) { Rect = { AnchoredPosition = new Vector2(20, 10) } };
        var position = card.Rect.Position;

        card.SetParent(right);
        Assert.Equal(position.X, card.Rect.Position.X, 0.01);
        Assert.Equal(position.Y, card.Rect.Position.Y, 0.01);
        // The card had no rotation of its own under left, so it keeps 30 in the world; under
        // right, at -45, that takes a local 75.
        Assert.Equal(30, card.Rect.WorldRotation, 0.01);
        Assert.Equal(2, card.Rect.Scale.X, 0.01);

        // A scale of zero can't be divided out, so the place in the world can't be kept. The
        // position must stay a finite number and the card's scale must stay 2.
        right.Rect.Scale = Vector2.Zero;
        card.SetParent(null);
        card.SetParent(right);
        Assert.True(float.IsFinite(card.Rect.AnchoredPosition.X) && card.Rect.Scale.X == 2);
    }

    [Fact]
    public void Anchors_follow_the_canvas()
    {
        var panel = new SceneObject("panel");
        panel.Rect.Stretch(10);
        var corner = new SceneObject("corner", panel) { Rect = { AnchorMin = Vector2.One, AnchorMax = Vector2.One, Pivot = Vector2.One, SizeDelta = new Vector2(50, 40) } };
        // The panel ends 10 before the canvas edge and the corner sits on its upper right, so the
        // canvas starts out as 2368 × 1080.
        Assert.Equal(new Vector2(2358, 1070), corner.Rect.Position);
        world.CanvasSize = new Vector2(1440, 1080);
        Assert.Equal(new Vector2(1420, 1060), panel.Rect.Size);
        Assert.Equal(new Vector2(1430, 1070), corner.Rect.Position);
        // The corner now spans 1380 to 1430 across and 1030 to 1070 up, so x = 1400 is inside and
        // 1370 outside.
        Assert.True(corner.Rect.Contains(new Vector2(1400, 1040)));
        Assert.False(corner.Rect.Contains(new Vector2(1370, 1040)));
    }

    [Fact]
    public void A_scene_replaces_the_last_one_but_not_what_persists()
    {
        world.Scenes.Register("A", () => new SceneObject("a"));
        world.Scenes.Register("B", () => new SceneObject("b"));
        var first = world.Scenes.Load("A");
        Assert.False(first.IsDone);
        world.Step();
        Assert.True(first.IsDone);
        world.Scenes.Persist(new SceneObject("service"));
        world.Scenes.Load("B");
        world.Scenes.Load("missing");
        world.Scenes.Load("B");
        world.Step();
        // Three requests before one step leave a single b: the unknown name doesn't spoil the load
        // of B, and asking twice doesn't build it twice. The service outlives a.
        Assert.Equal(["service", "b"], world.Roots.Select(root => root.Name));
        Assert.Equal("B", world.Roots[1].Scene);
    }
}
