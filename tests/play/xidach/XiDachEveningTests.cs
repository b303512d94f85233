using Tolvix.Engine;
namespace Tolvix.Tests;

public sealed class XiDachEveningTests : ProgramTest
{
    static IXDTableData? Table => XDData.I?.Data;

    [Fact]
    public void Explore()
    {
        Log.Written += static entry => { if (entry.Level != LogLevel.Info) File.AppendAllText("/tmp/xitable/log.txt", $"{entry.Text}\n{entry.Exception}\n"); };
        Launch();
        EnterAsGuest();
        Do("XiDach");
        Live(static () => Table != null);
        var shots = 0;
        for (var i = 0; i < 240; i++)
        {
            Hurry(0.5);
            using (var picture = Headless.Draw(World, 1184, 540)) File.WriteAllBytes($"/tmp/xitable/m/{shots++:000}.png", Pictures.ToPng(picture));
            if (Sees("@[Button] TakeLeader")) Click("@[Button] TakeLeader");
            else if (Sees("Stake1")) Click("Stake1");
            else if (Sees("@[Button] SkipTurn") && See("@[Button] SkipTurn").Get<Button>()!.Interactable) Click("@[Button] SkipTurn");
            else if (Sees("@[Button] TakeCard")) Click("@[Button] TakeCard");
        }
    }

    void Hurry(double seconds)
    {
        const double frame = 0.02;
        for (var end = Now + seconds; Now < end;)
        {
            Server.Tests.MoveClock(TimeSpan.FromSeconds(frame));
            World.Step(frame);
            Thread.Sleep(1);
        }
    }
}
