namespace Tolvix.Tests;

/// <summary>A person at a table, where matches take minutes that nobody wants to wait for.</summary>
public abstract class TableVisitTest : ProgramTest
{
    /// <summary>
    /// Lets time pass for program and server alike until the condition holds: much faster than on the wall, except while the program
    /// waits for an answer.
    /// </summary>
    protected void Hurry(Func<bool> condition, double seconds = 120)
    {
        const double longestFrame = 0.04, shortestFrame = 0.001;
        for (var end = Now + seconds; !condition();)
        {
            Assert.True(Now < end, $"It did not happen. To be seen: {string.Join(" | ", Read())}");
            Thread.Sleep(1);
            World.Step(IsServerAsked ? shortestFrame : longestFrame);
            LiveAtServer();
        }
    }

    /// <summary>By the key that the control names.</summary>
    protected void PressKey(string name) => Press(See(name).Get<Shortcut>()!.Key);
}
