/*
 * Plays a real game in the whole program and cuts the connection at chosen moments, to let
 * somebody look at how the table comes back. For each moment Act and Hurry play on until it is
 * reached, then the lobby is dropped and pictures and log lines are written from before and after.
 * It asserts nothing about them itself. The folders under /tmp/xitable have to exist, as writing a
 * file does not create them.
 */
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
        // Waited for in this order, each from wherever the one before has left the game.
        var moments = new (string Name, Func<bool> Is)[]
        {
            ("bet", () => Sees("Stake1")),
            ("deal", () => Table?.GetMainPlayer()?.Cards?.Count == 2 && !Sees("@[Button] SkipTurn")),
            ("mine", () => Sees("@[Button] TakeCard")),
            ("theirs", () => Table?.Players.Any(p => p.State == XDPlayerState.InTurn && !p.IsMainPlayer && p.Cards!.Count > 2) == true),
            ("wait", () => Table?.Players.Any(p => p.WinLose != null) == true),
            ("bank", () => Sees("@[Button] TakeLeader")),
            ("end", () => Table?.Players.Any(p => p.WinLose != null) == true),
        };
        foreach (var (name, isNow) in moments)
        {
            // Gives up after 400 turns of 0.25 seconds, which is 100 seconds of game time, and
            // then goes on with whatever is on the table.
            for (var i = 0; i < 400 && !isNow(); i++) { Act(); Hurry(0.25); }
            Hurry(0.5);
            Shot(name + "-0");
            File.AppendAllText("/tmp/xitable/log.txt", $"== {name}\n");
            // A return builds new scene components, so the wait below lasts until there are some
            // and they are not these.
            var old = XDGameSceneComponents.I;
            var t = Now;
            Server.Tests.DropLobby(AccountData.I.UserId);
            // Steps of 2 ms, finer than usual, for at most 18 seconds. A dialog would hold up the
            // return, so its Ok is clicked away.
            for (var i = 0; i < 900 && (XDGameSceneComponents.I == old || XDGameSceneComponents.I == null); i++) { Hurry(0.02, 0.002); if (Sees("Ok")) Click("Ok"); }
            File.AppendAllText("/tmp/xitable/log.txt", $"back after {Now - t}:  {WireJson.Write(((XDServerModals.JoinTable_Response)XDData.I!.Data!.Source!).table!.state!)} {WireJson.Write(((XDServerModals.JoinTable_Response)XDData.I!.Data!.Source!).table!.timer!)}\n");
            Hurry(0.7);
            Shot(name + "-1");
            Hurry(1);
            Shot(name + "-2");
        }
    }

    void Shot(string name)
    {
        using var picture = Headless.Draw(World, 1184, 540);
        File.WriteAllBytes($"/tmp/xitable/m/{name}.png", Pictures.ToPng(picture));
    }

    /// <summary>
    /// Makes one click at most. While SkipTurn is shown but cannot be pressed yet, it falls through
    /// to taking a card.
    /// </summary>
    void Act()
    {
        if (Sees("@[Button] TakeLeader")) Click("@[Button] IgnoreLeader");
        else if (Sees("Stake1")) Click("Stake1");
        else if (Sees("@[Button] SkipTurn") && See("@[Button] SkipTurn").Get<Button>()!.Interactable) Click("@[Button] SkipTurn");
        else if (Sees("@[Button] TakeCard")) Click("@[Button] TakeCard");
    }

    /// <summary>
    /// Server and world move by the same step so that their clocks stay together. The last step may
    /// overshoot: 0.25 seconds in steps of 0.02 take 13 of them.
    /// </summary>
    void Hurry(double seconds, double frame = 0.02)
    {
        for (var end = Now + seconds; Now < end;)
        {
            Server.Tests.MoveClock(TimeSpan.FromSeconds(frame));
            World.Step(frame);
            Thread.Sleep(1);
        }
    }
}
