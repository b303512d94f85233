/*
 * Feeds pointer, buttons and keys into the input of a test world and checks what the controls make
 * of them. Input takes effect when the world steps, so Mouse, Click and Press set a state and
 * step, and a test that writes to the input directly has to step itself. Make places a control at
 * a point, and the tests aim at that same point. Handlers add words to calls, so its content and
 * order tell what was heard, how often and in which sequence.
 */
using Microsoft.Xna.Framework;
using Microsoft.Xna.Framework.Input;
using Tolvix.Engine;

namespace Tolvix.Tests;

/// <summary>Plays a mouse and a keyboard on controls that are plain areas.</summary>
public sealed class ControlTests : IDisposable
{
    /// <summary>
    /// The test framework creates the class anew for each test, so world and calls start out fresh.
    /// </summary>
    readonly World world = World.ForTests();
    readonly List<string> calls = [];

    public void Dispose() => world.Dispose();

    /// <summary>
    /// Both anchors are zero, so x and y count from the parent's lower left corner to the middle of
    /// the control. The Blocker lets the pointer hit an area that draws nothing.
    /// </summary>
    static T Make<T>(float x, float y, float width = 100, float height = 50, SceneObject? parent = null) where T : Component, new()
    {
        var made = new SceneObject(typeof(T).Name, parent) { Rect = { AnchorMin = Vector2.Zero, AnchorMax = Vector2.Zero, AnchoredPosition = new Vector2(x, y), SizeDelta = new Vector2(width, height) } };
        made.Add<Blocker>();
        return made.Add<T>();
    }

    /// <summary>
    /// The button keeps its state until the next call, so two calls with true are a drag or a hold.
    /// </summary>
    void Mouse(float x, float y, bool isDown)
    {
        world.Input.Pointer = new Vector2(x, y);
        world.Input.Buttons = isDown ? PointerButtons.Left : 0;
        world.Step();
    }

    void Click(float x, float y)
    {
        Mouse(x, y, true);
        Mouse(x, y, false);
    }

    /// <summary>
    /// Each key gets a frame of its own. Just the keys passed in are released, so a Shift or Ctrl
    /// pressed before stays down throughout.
    /// </summary>
    void Press(params Keys[] keys)
    {
        foreach (var key in keys)
        {
            world.Input.Press(key);
            world.Step();
            world.Input.Release(key);
        }
    }

    [Fact]
    public void The_second_half_of_a_double_click_neither_undoes_the_first_nor_reaches_what_it_has_uncovered()
    {
        var below = Make<Button>(100, 100);
        below.Clicked += () => calls.Add("below");
        var above = Make<Button>(100, 100);
        above.Clicked += () => calls.Add("above");
        Click(100, 100);
        Click(100, 100);
        Assert.Equal(["above", "above"], calls);
        // Without this both halves of a double click counted. Now the second is dropped, and two
        // more clicks raise the count from 2 to 3.
        above.UndoesItself = true;
        // A pause of 0.3 ends the double click, so that the next click is a first one again.
        world.Step(0.3);
        Click(100, 100);
        Click(100, 100);
        Assert.Equal(3, calls.Count);

        // The first click now hides the button and bares the one below, which lies at the same
        // place. The second half must not land there, but a click after the pause does.
        above.Clicked += () => above.Host.SetActive(false);
        world.Step(0.3);
        Click(100, 100);
        Click(100, 100);
        Assert.DoesNotContain("below", calls);
        world.Step(0.3);
        Click(100, 100);
        Assert.Contains("below", calls);
    }

    [Fact]
    public void A_click_needs_both_ends_on_the_button_and_what_covers_it_catches_it()
    {
        var button = Make<Button>(100, 100);
        button.Clicked += () => calls.Add("click");
        world.Pointer.Touched += touch => calls.Add(touch.Phase.ToString());
        button.Host.Add<PointerEvents>().Up += _ => calls.Add("up");
        Click(100, 100);
        // Listeners to all touches hear the release before the control does, and the click comes
        // last.
        Assert.Equal(["Began", "Ended", "up", "click"], calls);

        calls.Clear();
        Mouse(100, 100, true);
        Mouse(500, 100, true);
        // The same place twice, since a touch is Held in a frame without movement.
        Mouse(500, 100, true);
        Assert.Equal(TouchPhase.Held, world.Pointer.Touches[0].Phase);
        Mouse(500, 100, false);
        Assert.DoesNotContain("click", calls);

        calls.Clear();
        Mouse(100, 100, true);
        // Losing the window's focus cancels the touch. The release that follows belongs to no
        // press, so neither an end nor a click is told.
        world.Input.HasFocus = false;
        world.Step();
        world.Input.HasFocus = true;
        Mouse(100, 100, false);
        Assert.Equal(["Began", "Cancelled"], calls);

        button.Interactable = false;
        Click(100, 100);
        button.Interactable = true;
        // Made later, the cover lies above the button. It keeps away the keys as well as the
        // pointer.
        var cover = new SceneObject("cover");
        cover.Rect.Stretch();
        cover.Add<Blocker>();
        Click(100, 100);
        Press(Keys.Tab, Keys.Enter);
        Assert.DoesNotContain("click", calls);
        // A group that does not catch the pointer lets it through to what lies beneath.
        cover.Add<CanvasGroup>().CatchesPointer = false;
        Click(100, 100);
        Assert.Equal("click", calls[^1]);
    }

    [Fact]
    public void Keys_walk_through_the_controls_and_use_them()
    {
        var (left, right, below) = (Make<Button>(100, 300), Make<Toggle>(300, 300), Make<Button>(100, 100));
        left.Clicked += () => calls.Add("left");
        below.Clicked += () => calls.Add("below");
        world.Keyboard.BackPressed += () => calls.Add("back");
        // Tab reaches left and Space uses it; Right and Enter switch the toggle on; Left and Down
        // lead to below, which Enter uses; Escape, which no control takes, becomes "back".
        Press(Keys.Tab, Keys.Space, Keys.Right, Keys.Enter, Keys.Left, Keys.Down, Keys.Enter, Keys.Escape);
        Assert.Equal(["left", "below", "back"], calls);
        Assert.True(right.IsOn);
        // Shift stays down during the Tab, which therefore goes backwards, from below to the
        // toggle.
        world.Input.Press(Keys.LeftShift);
        Press(Keys.Tab);
        Assert.Same(right, world.Keyboard.Focused);
        Assert.Same(right.Host, world.Keyboard.Marked);
        Click(100, 300);
        // The mouse takes away the mark that walking by keys has set.
        Assert.Null(world.Keyboard.Marked);
    }

    [Fact]
    public void A_key_presses_its_control_from_anywhere_unless_somebody_writes_or_walks()
    {
        var (gold, other, pass) = (Make<Button>(100, 300), Make<Button>(300, 300), Make<Button>(100, 100));
        var field = Make<TextInput>(300, 100);
        gold.Host.Add<Shortcut>().Key = Keys.Enter;
        pass.Host.Add<Shortcut>().Key = Keys.P;
        gold.Clicked += () => calls.Add("gold");
        other.Clicked += () => calls.Add("other");
        pass.Clicked += () => calls.Add("pass");
        // This click gives other the focus by mouse, which is not walking. Enter therefore still
        // goes to the shortcut of gold.
        Click(300, 300);
        Press(Keys.Enter, Keys.P);
        Assert.Equal(["other", "gold", "pass"], calls);
        // Who has walked to a control by keys means that one.
        Press(Keys.Right, Keys.Left, Keys.Right, Keys.Enter);
        // The walk ends on other, so Enter means that control and not the shortcut.
        Assert.Equal("other", calls[^1]);
        calls.Clear();
        field.Focus();
        Press(Keys.P);
        Assert.Empty(calls);
        // The field keeps letters such as P to itself, but Enter still reaches the shortcut.
        Press(Keys.Enter);
        Assert.Equal(["gold"], calls);

        // What comes over the controls takes their keys, and gives back the focus.
        world.Keyboard.Focus(other);
        var cover = new SceneObject("cover");
        cover.Rect.Stretch();
        cover.Add<Blocker>();
        // Made after the cover, so it lies above it and is the one control that Tab can reach.
        var answer = Make<Button>(500, 300);
        Press(Keys.Enter, Keys.P, Keys.Tab);
        Assert.Same(answer, world.Keyboard.Focused);
        cover.SetActive(false);
        answer.Host.SetActive(false);
        // With the cover and its button gone the focus is back on other, and Space presses it.
        Press(Keys.Space);
        Assert.Equal(["gold", "other"], calls);
    }

    [Fact]
    public void Of_a_group_one_is_on_and_only_changes_are_told()
    {
        var group = new SceneObject("group").Add<ToggleGroup>();
        var toggles = Enumerable.Range(0, 3).Select(i => Make<Toggle>(100 + i * 200, 100, parent: group.Host)).ToArray();
        for (var i = 0; i < 3; i++)
        {
            // A copy for each round, as the handlers would otherwise share i and all report 3.
            var index = i;
            toggles[i].Changed += isOn => calls.Add($"{index}{isOn}");
        }
        group.Host.Rect.Position = Vector2.Zero;
        toggles[0].SetWithoutNotify(true);
        // Toggle 0 goes off and toggle 2 on, which makes two calls. Toggle 1 was off already and
        // stays silent.
        for (var i = 0; i < 3; i++) toggles[i].IsOn = i == 2;
        Assert.Equal(["0False", "2True"], calls);
        toggles[2].IsOn = true;
        // Switching on silently also switches off toggle 2, and that is not told either.
        toggles[1].SetWithoutNotify(true);
        Assert.Equal([false, true, false], toggles.Select(toggle => toggle.IsOn));
        Assert.Equal(2, calls.Count);
        var at = toggles[1].Rect.Position;
        // A click on the one that is on leaves it on.
        Click(at.X, at.Y);
        Assert.Same(toggles[1], group.Current);
        // No index is 7, so all are set to off. Code may empty a group, though a click does not.
        for (var i = 0; i < 3; i++) toggles[i].IsOn = i == 7;
        Assert.Null(group.Current);
    }

    [Fact]
    public void A_slider_keeps_to_its_steps_and_range()
    {
        var slider = Make<Slider>(500, 100, 200);
        slider.Changed += value => calls.Add(value.ToString());
        (slider.WholeNumbers, slider.Max) = (true, 10);
        // The slider reaches from 400 to 600 for values from 0 to 10. So 520 gives 6, 585 gives
        // 9.25 and is rounded to 9, and 900 is held at 10. The release changes nothing and is not
        // told.
        Mouse(520, 100, true);
        Mouse(585, 100, true);
        Mouse(900, 100, true);
        Mouse(900, 100, false);
        Assert.Equal(["6", "9", "10"], calls);
        slider.SetWithoutNotify(4);
        // Rounded to 4, which is the value already, so no call follows.
        slider.Value = 4.2f;
        // A smaller maximum pulls the value down with it, without a call.
        slider.Max = 2;
        Assert.Equal((2, 3), (slider.Value, calls.Count));
        // With an empty range the share is 0 and not the result of a division by zero.
        slider.Max = 0;
        Assert.Equal((0, 0), (slider.Value, slider.Share));
    }

    [Fact]
    public void A_scroll_area_drags_glides_and_tells_its_place()
    {
        var area = Make<ScrollArea>(500, 500, 200, 400);
        area.Host.Add<ClipArea>();
        // The content is 1400 high in a window of 400, so 1000 can be scrolled. Position 1 is the
        // top and 0 the bottom.
        area.Content = new SceneObject("content", area.Host) { Rect = { AnchorMin = new Vector2(0.5f, 1), AnchorMax = new Vector2(0.5f, 1), Pivot = new Vector2(0.5f, 1), SizeDelta = new Vector2(200, 1400) } };
        var button = Make<Button>(100, 1350, parent: area.Content);
        button.Clicked += () => calls.Add("click");
        Assert.Equal(1, area.Position.Y);
        area.Changed += position => calls.Add("moved");

        Mouse(500, 650, true);
        // The drag starts on the button but must not click it. It covers 100 of the 1000, so the
        // position falls from 1 to about 0.9.
        for (var y = 660; y <= 750; y += 10) Mouse(500, y, true);
        Mouse(500, 750, false);
        Assert.DoesNotContain("click", calls);
        var afterDrag = area.Position.Y;
        Assert.InRange(afterDrag, 0.88, 0.92);
        // After the release the content glides on, and comes to rest before the bottom. A further
        // frame then tells nothing.
        for (var i = 0; i < 300; i++) world.Step();
        Assert.InRange(area.Position.Y, 0.01, afterDrag - 0.01);
        var moves = calls.Count;
        world.Step();
        Assert.Equal(moves, calls.Count);

        area.Position = Vector2.Zero;
        Assert.Equal(0, area.Position.Y, 0.001);
        world.Step();
        Assert.Equal(moves + 1, calls.Count);
        // Set this way, the change is not told in the next frame either.
        area.SetPositionWithoutNotify(Vector2.One);
        world.Step();
        Assert.Equal(moves + 1, calls.Count);

        Mouse(500, 650, true);
        // Pulling 200 beyond the top would give 1.2 if the content followed fully. It lags behind,
        // and once let go it returns to 1.
        Mouse(500, 450, true);
        Assert.InRange(area.Position.Y, 1.01, 1.19);
        Mouse(500, 450, false);
        for (var i = 0; i < 120; i++) world.Step();
        Assert.Equal(1, area.Position.Y, 0.001);
        world.Input.Wheel = new Vector2(0, -1);
        for (var i = 0; i < 60; i++) world.Step();
        // One notch of the wheel moves 160 of the 1000.
        Assert.Equal(0.84, area.Position.Y, 0.01);

        // The button is centred 30 above the bottom of the content. Walking to it has to scroll
        // nearly to the end.
        Make<Button>(100, 30, parent: area.Content);
        Press(Keys.Tab);
        Assert.InRange(area.Position.Y, 0, 0.01);
    }

    [Fact]
    public void Typed_text_is_whole_letters_within_its_limit()
    {
        var input = Make<TextInput>(100, 100);
        input.Changed += text => calls.Add(text);
        input.EditEnded += text => calls.Add("ended " + text);
        input.Submitted += text => calls.Add("sent " + text);
        Click(100, 100);
        void Type(string text)
        {
            world.Input.Type(text);
            world.Step();
        }
        Type("Tie");
        // The marks come alone, after their letter, and must join it: e, circumflex and acute end
        // up as one letter.
        Type("\u0302");
        Type("\u0301n 😀");
        Assert.Equal("Tiến 😀", input.Text);
        // The first Back removes the whole emoji, though it takes two chars. Left then steps over
        // the space, and the second Back removes the n.
        Press(Keys.Back, Keys.Left, Keys.Back);
        Assert.Equal("Tiế ", input.Text);
        input.MaxLength = 5;
        Press(Keys.End);
        // The text has 4 chars and the emoji needs 2. With a limit of 5 it is refused whole and
        // not cut in half.
        Type("😀");
        Assert.Equal("Tiế ", input.Text);
        calls.Clear();
        Press(Keys.Enter);
        // Enter has ended the editing already, so leaving the field must not tell it again.
        Click(900, 900);
        Assert.Equal(["ended Tiế ", "sent Tiế "], calls);

        (input.Kind, input.MaxLength) = (TextInputKind.WholeNumber, 0);
        input.SetWithoutNotify("");
        input.Focus();
        // Letters, the dot and a minus that is not in front are dropped. The limit of 0 does not
        // restrict the length.
        Type("-1a2.5-");
        Assert.Equal("-125", input.Text);
        world.Input.Press(Keys.LeftControl);
        // Ctrl is held: select all, cut, paste twice. The minus of the second paste is dropped, as
        // it would stand inside the number.
        Press(Keys.A, Keys.X, Keys.V, Keys.V);
        Assert.Equal("-125125", input.Text);
        // Windows reports AltGr like this, and with it some people type letters.
        world.Input.Press(Keys.RightAlt);
        // The left Ctrl is still down too, and yet nothing may be selected, cut or pasted.
        Press(Keys.A, Keys.X, Keys.V);
        Assert.Equal("-125125", input.Text);
    }

    [Fact]
    public void Keys_and_letters_of_one_frame_keep_their_order()
    {
        var (name, password) = (Make<TextInput>(100, 100), Make<TextInput>(100, 200));
        password.Submitted += text => calls.Add(text);
        name.Focus();
        world.Input.Type("anh");
        world.Input.Press(Keys.Tab);
        world.Input.Type("bí");
        world.Input.Press(Keys.Back);
        world.Input.Type("ánh");
        world.Input.Press(Keys.Enter);
        // The one step for all of the above. Tab sends the later letters to the second field, Back
        // takes away the "í" before "ánh" arrives, and Enter sends "bánh".
        world.Step();
        Assert.Equal(("anh", "bánh"), (name.Text, Assert.Single(calls)));
    }

    [Fact]
    public void A_list_opens_above_everything_and_closes_with_a_choice_or_escape()
    {
        Templates.Open(Assets.Root);
        Templates.Add("Choice", "Choice.xml", """
            <Object anchor="stretch">
              <Dropdown style="dropdown" value="0"><List member="Options"><Item text="a"/><Item text="b"/><Item text="c"/></List></Dropdown>
              <Button style="gold" y="-160"/>
            </Object>
            """);
        var screen = Templates.Instantiate("Choice");
        var choice = screen.GetInChildren<Dropdown>()!;
        choice.Changed += value => calls.Add(value.ToString());
        screen.GetInChildren<Button>()!.Clicked += () => calls.Add("below");
        world.Keyboard.BackPressed += () => calls.Add("back");
        var at = choice.Rect.Position;
        Click(at.X, at.Y);
        Assert.True(choice.IsOpen);
        // The open list covers the gold button here. The click has to choose the second entry,
        // number 1, and not reach the button.
        Click(at.X, at.Y - 160);
        Assert.Equal(["1"], calls);
        Assert.False(choice.IsOpen);

        // Space opens the list, Down moves on to 2, and Escape closes it keeping that choice. This
        // Escape is used up by the list; the next one becomes "back".
        Press(Keys.Space, Keys.Down, Keys.Escape);
        Assert.Equal(["1", "2"], calls);
        Assert.False(choice.IsOpen);
        Press(Keys.Escape);
        Assert.Equal("back", calls[^1]);
    }
}
