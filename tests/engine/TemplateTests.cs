/*
 * Builds object trees from small XML templates and checks what ends up in their components. Make
 * registers the text under the name Test and instantiates it, while Collect gathers what the log
 * writes meanwhile, so a test can demand silence or look for certain messages. TestView and
 * TestSource are the components the templates fill and wire, and TestView also notes what it could
 * see when it was created. Templates and the log are shared static state, which is why the
 * constructor and Dispose attach and detach the collector and Make replaces the earlier template.
 */
using System.Diagnostics;
using Microsoft.Xna.Framework;
using Tolvix.Engine;

namespace Tolvix.Tests;

/// <summary>
/// Templates may write a value as very-happy or as VeryHappy; both forms are used below.
/// </summary>
public enum Mood { Calm, VeryHappy }

[Authored]
public sealed class TabRecord
{
    public string Title = "";
    public SceneObject? Panel;
}

/// <summary>
/// Has members of many kinds, so that one element can exercise numbers, enums, colours, vectors,
/// references, arrays and maps.
/// </summary>
public sealed class TestView : Component
{
    public int Number;
    public float Share { get; set; }
    public Mood Mood { get; set; }
    public Color Tint { get; set; }
    public Vector2 Place { get; set; }
    public string Text { get; set; } = "";
    public TestView? Other { get; set; }
    public SceneObject[] Stars = [];
    public Dictionary<Mood, TabRecord> Tabs { get; set; } = [];
    public Dictionary<string, List<SceneObject>> States { get; } = [];
    /// <summary>
    /// Private, yet filled from the steps attribute because it is marked; Steps lets the tests read
    /// it.
    /// </summary>
    [Authored] List<float> steps = [];
    /// <summary>
    /// Left out of cloning: a clone of a view with Runs at 5 starts again at 0.
    /// </summary>
    [NotAuthored] public int Runs { get; set; }
    public string? SeenWhenCreated { get; private set; }
    public IReadOnlyList<float> Steps => steps;
    /// <summary>
    /// Static, so it keeps its value from one test to the next until Greet is called again.
    /// </summary>
    public static string? Called;

    /// <summary>
    /// Freezes the values present at creation. A missing Other leaves just the text and a space,
    /// and a view that was never created keeps null.
    /// </summary>
    protected override void OnCreated() => SeenWhenCreated = $"{Text} {Other?.Text}";

    void Greet(string name) => Called = name;
}

public sealed class TestSource : Component
{
    public event Action? Clicked;

    public void Click() => Clicked?.Invoke();
}

public sealed class TemplateTests : IDisposable
{
    readonly World world = World.ForTests();
    readonly List<string> errors = [];

    public TemplateTests()
    {
        Templates.Open(Path.Combine(Path.GetTempPath(), "none"));
        Log.Written += Collect;
    }

    public void Dispose()
    {
        // Without this the static event would keep the finished test's collector alive and
        // calling.
        Log.Written -= Collect;
        world.Dispose();
    }

    /// <summary>
    /// Takes entries of whatever severity, so an empty list means that nothing at all was logged.
    /// </summary>
    void Collect(LogEntry entry) => errors.Add(entry.Text);

    SceneObject Make(string text, bool? active = null)
    {
        // Removing first lets one test call Make several times. The file name given to Add is the
        // one that error messages begin with.
        Templates.Remove("Test");
        Templates.Add("Test", "Test.xml", text);
        return Templates.Instantiate("Test", null, active);
    }

    [Fact]
    public void Members_of_every_kind_are_set_before_anything_is_created()
    {
        // The attributes name objects that come later in the text, so references can be resolved
        // only once the tree stands.
        var root = Make("""
            <TestView number="7" share="0.5" mood="very-happy" tint="#FF800080" place="3,-4" text="root" other="@[View] Inner" steps="1, 2.5"
                      stars="Star 2, Star 1" anchor="top-stretch" height="80" margin="10,0,30,0" y="-40">
              <Map member="Tabs">
                <Item key="VeryHappy" title="Shop" panel="Star 1"/>
                <Item key="Calm" title="Bag"/>
              </Map>
              <Map member="States"><Item key="FULL" value="Star 1, Star 2"/></Map>
              <TestView name="@[View] Inner" text="inner" other=".." active="false"/>
              <Object name="Star 1"/>
              <Object name="Star 2" with="TestView" size="20,30"/>
            </TestView>
            """);
        Assert.Empty(errors);
        var view = root.Get<TestView>()!;
        // Both texts are there, so the inner view had been filled before the root's OnCreated ran.
        Assert.Equal("root inner", view.SeenWhenCreated);
        // The tint is read as red, green, blue, alpha: FF, 80, 00, 80 give 255, 128, 0, 128.
        Assert.Equal((7, 0.5f, Mood.VeryHappy, new Color(255, 128, 0, 128), new Vector2(3, -4)), (view.Number, view.Share, view.Mood, view.Tint, view.Place));
        Assert.Equal(["Star 2", "Star 1"], view.Stars.Select(star => star.Name));
        Assert.Equal(new Vector2(20, 30), view.Stars[0].Rect.Size);
        Assert.Equal([1f, 2.5f], view.Steps);
        Assert.Equal([Mood.VeryHappy, Mood.Calm], view.Tabs.Keys);
        Assert.Equal(("Shop", view.Stars[1]), (view.Tabs[Mood.VeryHappy].Title, view.Tabs[Mood.VeryHappy].Panel));
        Assert.Equal(2, view.States["FULL"].Count);
        Assert.Same(view, view.Other!.Other);
        // The inner view is inactive, so its OnCreated has not run although its members are set.
        Assert.Null(view.Other.SeenWhenCreated);
        // The stretched width loses the left and right margins, 10 + 30 = 40; the next check finds
        // the left edge at 10.
        Assert.Equal(new Vector2(world.CanvasSize.X - 40, 80), root.Rect.Size);
        Assert.Equal(10, root.Rect.Position.X - root.Rect.Size.X / 2);
    }

    [Fact]
    public void A_clone_is_made_of_what_was_authored_and_refers_to_itself()
    {
        var outside = new SceneObject("outside").Add<TestView>();
        var root = Make("""
            <TestView text="root" stars="Star" steps="1">
              <Map member="Tabs"><Item key="Calm" title="Bag" panel="Star"/></Map>
              <TestView name="Star" text="star" other=".."/>
            </TestView>
            """, active: false);
        var original = root.Get<TestView>()!;
        original.Runs = 5;
        original.Other = outside;

        // The copy stays inactive like its original, which leaves time to see that creation waits
        // for SetActive.
        var copy = root.Clone(outside.Host);
        var view = copy.Get<TestView>()!;
        Assert.Null(view.SeenWhenCreated);
        copy.SetActive(true);
        // Other is now the outside view, whose text is empty, hence the trailing space.
        Assert.Equal("root ", view.SeenWhenCreated);
        Assert.Equal((0, outside), (view.Runs, view.Other));
        // References into the cloned tree move to the copy's own objects, whereas Other, set to
        // something outside the tree, was kept as it is.
        Assert.Same(copy.Children[0], view.Stars[0]);
        Assert.Same(copy.Children[0], view.Tabs[Mood.Calm].Panel);
        Assert.Same(view, copy.Children[0].Get<TestView>()!.Other);
        view.Tabs.Clear();
        Assert.Single(original.Tabs);
    }

    [Fact]
    public void Styles_and_used_templates_are_laid_under_what_the_element_says()
    {
        Templates.AddStyles("look.xml", """
            <Styles>
              <Style name="button" with="TestView" number="1" share="0.1" size="300,90">
                <TestView name="Label" text="{text}" number="{fontSize|30}" tint="{ink}"/>
              </Style>
              <Style name="gold" base="button" share="0.2" ink="#FF0000"/>
            </Styles>
            """);
        Templates.Add("Price", "Price.xml", """<Object name="Price" size="50"><TestView name="Amount" text="{amount|0}"/><TestView name="Icon" text="coin"/></Object>""");
        var root = Make("""
            <Object>
              <Object name="OK" style="gold" text="Yes" number="3"><Set name="Label" share="0.7"/></Object>
              <Use template="Price" name="Cost" amount="12" x="5"><Set name="Icon" text="gem"/><Object name="More"/></Use>
            </Object>
            """);
        Assert.Empty(errors);
        var button = root.Find("OK")!;
        var label = button.Find("Label")!.Get<TestView>()!;
        // The nearest source wins: number 3 comes from the element over the style's 1, share 0.2
        // from gold over button's 0.1, and the size from button alone.
        Assert.Equal((3, 0.2f, new Vector2(300, 90)), (button.Get<TestView>()!.Number, button.Get<TestView>()!.Share, button.Rect.Size));
        // The text and ink attributes fill the placeholders in the style's child, fontSize falls
        // back to the 30 after the bar, and Set adds the share.
        Assert.Equal(("Yes", 30, new Color(255, 0, 0), 0.7f), (label.Text, label.Number, label.Tint, label.Share));
        var cost = root.Find("Cost")!;
        Assert.Equal(["12", "gem"], cost.GetAllInChildren<TestView>().Select(view => view.Text));
        // The three children are Amount and Icon from the template and More from the Use element.
        Assert.Equal((50, 5, 3), (cost.Rect.Size.X, cost.Rect.AnchoredPosition.X, cost.Children.Count));
    }

    [Fact]
    public void Mistakes_are_reported_with_their_line_and_the_rest_goes_on()
    {
        var root = Make("""
            <TestView number="many"
                      colour="red">
              <Nonsense name="a"/>
              <TestView name="b" other="nobody" text="fine" style="glitter" anchor="up"/>
              <Use template="Missing"/>
            </TestView>
            """);
        Assert.Equal("fine", root.Find("b")!.Get<TestView>()!.Text);
        foreach (var expected in new[] { "Test.xml:1: many is no whole number", "Test.xml:2: TestView has no colour", "Test.xml:3: there is no component Nonsense",
            "Test.xml:4: there is no TestView on an object nobody", "Test.xml:4: there is no style glitter", "Test.xml:4: anchor: up is no side", "Test.xml:5: there is no template Missing" })
            Assert.Contains(errors, error => error.StartsWith(expected));
        Assert.Equal(7, errors.Count);

        Make("<TestView><Broken");
        Assert.StartsWith("Test.xml:1: ", errors[^1]);
        // The template uses itself under the name Make gives it, which has to end in a message
        // instead of endless nesting.
        Make("""<Object><Use template="Test"/></Object>""");
        Assert.Contains("circle", errors[^1]);
    }

    [Fact]
    public void Wiring_calls_the_nearest_method_and_shows_objects()
    {
        var root = Make("""
            <TestView>
              <TestSource name="Button"><On call="Greet" text="Lan" show="Panel" hide="Hint"/></TestSource>
              <Object name="Panel" active="false"/><Object name="Hint"/>
            </TestView>
            """);
        // Greet belongs to the TestView above the button, so the call has to be looked up through
        // the parents.
        root.Find("Button")!.Get<TestSource>()!.Click();
        Assert.Equal(("Lan", true, false), (TestView.Called, root.Find("Panel")!.ActiveSelf, root.Find("Hint")!.ActiveSelf));
    }

    [Fact]
    public void Two_hundred_objects_take_less_than_three_milliseconds()
    {
        var cell = """<TestView number="1" share="0.5" text="cell" tint="#FFFFFF" x="3" y="4" size="10,20" place="1,2" other=".."/>""";
        // The first instance is made and ended outside the timing, so reading the XML and
        // first-time work don't count.
        Make($"<TestView>{string.Concat(Enumerable.Repeat(cell, 200))}</TestView>").EndLife();
        var template = Templates.Find("Test")!;
        var best = TimeSpan.MaxValue;
        for (var i = 0; i < 30; i++)
        {
            var start = Stopwatch.GetTimestamp();
            var made = template.Instantiate();
            var time = Stopwatch.GetElapsedTime(start);
            // The best of 30 runs is kept, since a collection or a busy machine can only make a
            // run slower. The limit allows about 15 microseconds per object.
            if (time < best) best = time;
            made.EndLife();
        }
        Assert.True(best.TotalMilliseconds < 3, $"{best.TotalMilliseconds} ms");
    }
}
