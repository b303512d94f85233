/*
 * Checks components that fit screens to the window, load an object into a place, turn pages, or
 * slide things in and out. Each test builds its component in code or from a small template, drives
 * it through its own methods or by clicks, and plays until it rests. What counts is the end state:
 * where things lie, which item is shown, and that nothing is made or reported twice.
 */
namespace Tolvix.Tests;

/// <summary>Components that fit screens into the window or fill places in them.</summary>
public sealed class PlaceTests : UITest
{
    [Theory]
    [InlineData(2368, 1080, 0.5, 1, 1)]
    [InlineData(1600, 900, 0.326, 1.418, 1)]
    [InlineData(800, 1000, 0, 2.2, 1.25)]
    [InlineData(3000, 1000, 1, 1.27, 1.078)]
    public void Screens_follow_the_windows_proportions(int width, int height, double match, double background, double letterbox)
    {
        var picture = new SceneObject("background").Add<BackgroundScaleAdaptor>();
        World.Scaler.WindowSize = new Vector2(width, height);
        Assert.Equal(match, World.Scaler.Match!.Value, 0.001);
        Assert.Equal(background, picture.Rect.Scale.X, 0.001);
        // How much larger the canvas is than the area for the screens, for each side. A larger
        // value of 1 means that no border is left; 1.25 means that the canvas is a quarter longer
        // along one side.
        var share = World.CanvasSize / UI.Container.Rect.Size;
        Assert.Equal(UI.Container.Rect.Size.X, UIConnersReporter.I!.Width, 1f);
        Assert.Equal(UI.Container.Rect.Size.Y, UIConnersReporter.I.Height, 1f);
        Assert.Equal(letterbox, Math.Max(share.X, share.Y), 0.001);
    }

    [Fact]
    public void A_placeholder_makes_its_object_once_and_says_when_there_is_none()
    {
        var place = new SceneObject("place").Add<ResourcePlaceholder>();
        (place.HolderName, place.ResourceId) = ("banner", "SampleBubble");
        // Two loads run side by side, one asked for by the holder's name and one directly. Both
        // succeed, but only one object may come of them.
        var loads = new[] { ResourcePlaceholder.LoadCommand("banner"), place.Load() };
        PlayUntil(() => loads.All(static load => load.IsSuccess));
        Assert.Equal("SampleBubble", Assert.Single(place.Host.Children.ToArray()).Name);
        place.SetId("Other");
        // While the object is there, a new id is ignored; it is taken only after unloading, as the
        // error about Nothing shows further down.
        Assert.Equal("SampleBubble", place.ResourceId);
        place.UnLoad(false);
        // The object is gone only after the next step.
        World.Step();
        Assert.Empty(place.Host.Children.ToArray());

        place.SetId("Nothing");
        var failed = place.Load();
        PlayUntil(() => failed.IsDone);
        Assert.False(failed.IsSuccess);
        ExpectError("failed to load resource Nothing");
        // When no placeholder has that name there is nothing to do, and that counts as success.
        Assert.True(ResourcePlaceholder.LoadCommand("nobody").IsSuccess);
    }

    [Fact]
    public void A_slide_show_goes_round()
    {
        Templates.Add("Slides", "test", """
            <UISlideShow content="Content" template="Page" btnNext="Next" btnPrev="Previous" cellSize="300">
            <Object name="Content"><UISlideShowItem name="Page"/></Object>
            <Button name="Next" style="small-gold" x="300"/><Button name="Previous" style="small-gold" x="-300"/></UISlideShow>
            """);
        var slides = Templates.Instantiate("Slides").Get<UISlideShow>()!;
        Templates.Remove("Slides");
        slides.SetData(["a", "b", "c"]);
        Click("Previous");
        // Going back from the first page leads to the last. The two clicks on Next then pass a and
        // reach b.
        Assert.Equal("c", slides.GetCurrentItem());
        Click("Next");
        Click("Next");
        Assert.Equal("b", slides.GetCurrentItem());
        Play(0.5);
        // The current item changes with the click, while the page still moves; after 0.5 it must
        // lie exactly in the middle.
        Assert.Contains(slides.Content.GetAllInChildren<UISlideShowItem>(), page => page.DataContext is "b" && page.Rect.Position == slides.Rect.Position);

        // New items in the middle of a slide come to rest in sight.
        slides.OnClickNext();
        Play(0.1);
        slides.SetData(["d", "e"]);
        Play(0.5);
        Assert.Contains(slides.Content.GetAllInChildren<UISlideShowItem>(), page => page.DataContext is "d" && page.Rect.Position == slides.Rect.Position);
    }

    [Fact]
    public void What_slides_out_ends_in_its_place_even_when_it_is_switched_off()
    {
        Templates.Add("Slider", "test", """
            <Object x="40" with="UITransition"><UITransitionSetting><List member="appearEffects"><Item type="FromRight" duration="1"/><Item type="AlphaUp" duration="2"/></List>
            <List member="disappearEffects"><Item type="ToLeft" duration="1"/></List></UITransitionSetting></Object>
            """);
        var slider = Templates.Instantiate("Slider").Get<UITransition>()!;
        Templates.Remove("Slider");
        slider.Appear();
        // Appearing puts the object at its start at once: 2000 units to the right of its place at
        // 40, and invisible.
        Assert.Equal((2040, 0), (slider.Rect.AnchoredPosition.X, slider.Get<CanvasGroup>()!.Opacity));
        Play(1.1);
        // The move takes 1 and is over, but the fade takes 2 and is still running when Disappear
        // interrupts it.
        Assert.Equal(40, slider.Rect.AnchoredPosition.X);
        var gone = 0;
        slider.Disappear(() => gone++);
        Play(0.5);
        slider.Host.SetActive(false);
        slider.Host.SetActive(true);
        Play(1);
        // Switching off halfway ends the effect: the callback has run once, and place and opacity
        // are back, so the object can be seen when it is switched on again.
        Assert.Equal((40, 1, 1), (slider.Rect.AnchoredPosition.X, slider.Get<CanvasGroup>()!.Opacity, gone));
    }
}
