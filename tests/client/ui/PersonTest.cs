using Microsoft.Xna.Framework.Input;

namespace Tolvix.Tests;

/// <summary>Sees what is on the screen, and uses mouse and keyboard as a person would.</summary>
public abstract class PersonTest : ClientTest
{
    /// <summary>The object of that name that can be seen, above others of the same name.</summary>
    protected SceneObject See(string name) => Find(name) ?? throw new InvalidOperationException($"There is no {name} to be seen");

    protected bool Sees(string name) => Find(name) != null;

    protected string Read(string name) => See(name).Get<Label>()!.Text;

    /// <summary>Fails when something lies in the way.</summary>
    protected void Click(string name)
    {
        // Whatever still moves comes to rest.
        Play(0.5);
        ClickAtOnce(name);
    }

    /// <summary>For what may be gone a moment later.</summary>
    protected void ClickAtOnce(string name)
    {
        var target = See(name);
        var hit = HitTest.Find(Middle(target));
        Assert.True(hit?.Path.StartsWith(target.Path), $"{hit?.Path ?? "nothing"} lies where {target.Path} should be pressed");
        World.Input.Pointer = Middle(target);
        World.Input.Buttons = PointerButtons.Left;
        World.Step();
        World.Input.Buttons = PointerButtons.None;
        World.Step();
    }

    /// <summary>Whether it can be seen and nothing lies in the way.</summary>
    protected bool CanClick(string name) => Find(name) is { } target && HitTest.Find(Middle(target))?.Path.StartsWith(target.Path) == true;

    protected void Press(params Keys[] keys)
    {
        foreach (var key in keys)
        {
            World.Input.Press(key);
            World.Step();
            World.Input.Release(key);
        }
    }

    static Vector2 Middle(SceneObject target) => target.Rect.ToWorld(target.Rect.Min + target.Rect.Size / 2);

    SceneObject? Find(string name) =>
        World.Roots.SelectMany(static root => root.GetAllInChildren<Component>()).Select(static component => component.Host).LastOrDefault(host => host.Name == name);
}
