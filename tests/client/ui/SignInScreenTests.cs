/*
 * Tests three parts from around signing in: the terms of service, the question on leaving the
 * game, and the endlessly scrolling background. The first two are answered by clicks, the last is
 * measured frame by frame.
 */
namespace Tolvix.Tests;

public sealed class SignInScreenTests : UITest
{
    [Fact]
    public void The_terms_want_every_box_ticked()
    {
        var answer = TermOfServiceController.Ask();
        // The boxes start ticked. Each round unticks one, finds that Yes is refused, and ticks it
        // again, so the last Yes meets three ticked boxes.
        foreach (var box in new[] { "Age", "Terms", "Policy" })
        {
            Click($"@[Toggle] {box}");
            Click("@[Button] Yes");
            Assert.False(answer.IsDone);
            Click($"@[Toggle] {box}");
        }
        Click("@[Button] Yes");
        Assert.True(answer.IsSuccess);
    }

    [Fact]
    public void Only_the_latest_question_about_leaving_is_answered()
    {
        var first = RegisterExitGameController.RegisterExitGame();
        var second = RegisterExitGameController.RegisterExitGame();
        Click("@[Button] Register");
        PlayUntil(() => first.IsCompleted && second.IsCompleted);
        // A new question ends the older one with Unknown instead of leaving its task open.
        Assert.Equal((RegisterCode.Unknown, RegisterCode.Register), (first.Result, second.Result));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_sky_begins_again_where_it_ends(bool invert)
    {
        var sky = new SceneObject("sky");
        var scroller = new SceneObject("scroller").Add<UIBackgroundScrollerOptimal>();
        (scroller.Target, scroller.Invert, scroller.Speed) = (sky, invert, 1000);
        World.Step(0.1);
        var jumps = new List<float>();
        // At speed 1000 a step of 0.1 covers 100, which is what the loop counts. Over twice the
        // range the sky may move against its usual direction just once.
        for (var way = 0f; way < 2 * scroller.Range; way += 100)
        {
            var before = sky.Rect.AnchoredPosition.Y;
            World.Step(0.1);
            var step = sky.Rect.AnchoredPosition.Y - before;
            // The sky normally rises, or sinks when inverted; a step the other way is the jump
            // back to the start.
            if (step > 0 == invert) jumps.Add(MathF.Round(step));
        }
        Assert.Equal([invert ? 2600 : -2600], jumps);
    }
}
