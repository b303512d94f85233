/*
 * Drives tweens and sequences by stepping a world with chosen times and reading the card's
 * position and scale after a step. Play spends one extra step first, because the frame that starts
 * a tween doesn't advance it; plain world.Step calls then carry on from there. Times therefore add
 * up exactly, and most tweens are linear so that the expected values can be worked out by hand.
 */
using Microsoft.Xna.Framework;
using Tolvix.Engine;

namespace Tolvix.Tests;

public sealed class TweenTests : IDisposable
{
    readonly World world = World.ForTests();
    readonly SceneObject card = new("card");

    public void Dispose() => world.Dispose();

    float X
    {
        get => card.Rect.AnchoredPosition.X;
        // Setting X also puts Y back to 0.
        set => card.Rect.AnchoredPosition = new Vector2(value, 0);
    }

    /// <summary>The frame that starts a tween shows its begin.</summary>
    void Play(params double[] frames)
    {
        world.Step(0.1);
        foreach (var seconds in frames) world.Step(seconds);
    }

    [Fact]
    public void A_delayed_tween_starts_from_where_things_are_when_it_begins()
    {
        var ended = 0;
        var tween = card.TweenAnchoredX(100, 0.2f).SetEase(Ease.Linear).SetDelay(0.2f).OnComplete(() => ended++);
        Play(0.1);
        X = 50;
        world.Step(0.2);
        // 0.3 s have passed, 0.2 of them delay, so the tween is halfway from 50, the place it
        // found when it began, to 100.
        Assert.Equal(75, X, 0.01);
        world.Step(0.2);
        Assert.Equal((100, 1, true), (X, ended, tween.IsDone));
        world.Step(0.2);
        X = 0;
        tween.Restart();
        Play(0.2, 0.1);
        // Restart waits out the delay again and takes the new beginning: halfway from 0 to 100.
        Assert.Equal(50, X, 0.01);
    }

    [Fact]
    public void Time_scale_pause_kill_and_the_targets_end_stop_a_tween()
    {
        var chrome = new SceneObject("chrome");
        chrome.TweenAnchoredX(10, 1).SetEase(Ease.Linear).SetUnscaled();
        var tween = card.TweenAnchoredX(10, 1).SetEase(Ease.Linear);
        world.Time.Scale = 0.5f;
        Play(0.2);
        // At half time scale 0.2 s count as 0.1 for the card, but in full for the unscaled chrome.
        Assert.Equal((1, 2), (MathF.Round(X, 2), MathF.Round(chrome.Rect.AnchoredPosition.X, 2)));
        tween.Pause();
        world.Step(0.2);
        tween.Play();
        world.Step(0.2);
        Assert.Equal(2, X, 0.01);
        tween.Kill();
        world.Step(0.2);
        Assert.Equal(2, X, 0.01);
        // Completing jumps straight to the end value, without a step of the world.
        card.TweenAnchoredX(7, 9).Kill(complete: true);
        Assert.Equal(7, X);

        var ended = false;
        var last = card.TweenScale(3, 1).OnComplete(() => ended = true);
        card.Destroy();
        Play(0.1, 0.1);
        // Losing its target finishes the tween but must not call OnComplete.
        Assert.Equal((true, false), (last.IsDone, ended));
    }

    [Fact]
    public void A_yoyo_comes_back_and_a_sequence_plays_in_order()
    {
        var swing = card.TweenAnchoredX(10, 0.2f).SetEase(Ease.Linear).SetLoops(-1, yoyo: true);
        Play(0.1, 0.2);
        // After 0.3 s it has gone out for 0.2 and come back for 0.1, which is half the way.
        Assert.Equal(5, X, 0.01);
        world.Step(0.1);
        Assert.Equal(0, X, 0.01);
        swing.Kill();

        var calls = "";
        // The parts run X up from 0 to 0.1 s, "a" at 0.1, then X down and the inserted scale side
        // by side until 0.3, where "b" and the sequence's own "c" follow.
        var sequence = new Sequence()
            .Append(card.TweenAnchoredX(100, 0.1f).SetEase(Ease.Linear))
            .Append(() => calls += "a")
            .Append(card.TweenAnchoredX(0, 0.2f).SetEase(Ease.Linear))
            .Insert(0.1f, card.TweenScale(2, 0.2f).SetEase(Ease.Linear).OnComplete(() => calls += "b"));
        sequence.OnComplete(() => calls += "c");
        Play(0.05);
        Assert.Equal((50, 1, ""), (MathF.Round(X), card.Rect.Scale.X, calls));
        world.Step(0.15);
        Assert.Equal((50, 1.5f, "a"), (MathF.Round(X), MathF.Round(card.Rect.Scale.X, 2), calls));
        world.Step(0.2);
        Assert.Equal((0, 2, "abc"), (X, card.Rect.Scale.X, calls));
    }

    [Fact]
    public void Every_ease_leads_from_zero_to_one()
    {
        foreach (var ease in Enum.GetValues<Ease>())
        {
            Assert.Equal(0, ease.At(0), 0.002);
            Assert.Equal(1, ease.At(1), 0.002);
        }
        Assert.Equal(0.75, Ease.OutQuad.At(0.5f), 0.001);
        // OutBack overshoots its goal before settling, so values above 1 are right here.
        Assert.True(Ease.OutBack.At(0.7f) > 1);
    }

    [Fact]
    public void A_frame_of_tweens_and_layouts_allocates_nothing()
    {
        var row = new SceneObject("row") { Rect = { Size = new Vector2(500, 100) } };
        row.Add<HorizontalLayout>().ChildHeight = ChildSize.Fill;
        for (var i = 0; i < 20; i++) new SceneObject("cell", row).Add<LayoutItem>();
        for (var i = 0; i < 50; i++) new SceneObject("card").TweenPosition(new Vector2(900, 500), 100).SetEase(Ease.InOutBack);
        // These unmeasured steps let starting tweens, first layouts and growing lists do their
        // allocating before the count is taken.
        for (var i = 0; i < 100; i++) world.Step();
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 100; i++) world.Step();
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }
}
