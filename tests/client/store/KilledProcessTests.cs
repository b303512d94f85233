using System.Diagnostics;
using System.Runtime.CompilerServices;

namespace Tolvix.Tests;

/// <summary>
/// Kills a process again and again while it changes its settings, and looks at what the next one finds. The process is
/// this assembly, started with a folder to work in.
/// </summary>
[Trait("Speed", "Slow")]
public sealed class KilledProcessTests
{
    const string FolderVariable = "TOLVIX_TEST_SETTINGS";
    const int Kills = 200;
    const int Lanes = 4;
    const int Settings = 100;

    // Blocks instead of awaiting, because the tests that draw must all run on one thread.
    [Fact]
    public void A_killed_process_loses_no_setting()
    {
        var lanes = new Lane[Lanes];
        var threads = lanes.Select((_, seed) => new Thread(() => lanes[seed] = RunLane(new Random(seed), Kills / Lanes))).ToList();
        threads.ForEach(thread => thread.Start());
        threads.ForEach(thread => thread.Join());
        Assert.Empty(lanes.SelectMany(lane => lane.Faults));
        Assert.True(lanes.Sum(lane => lane.Starts) > Kills / 2, "Most processes should live long enough to read their settings");
        Assert.True(lanes.Sum(lane => lane.Changes) > Kills * 10, "Settings should change all the time");
    }

    static Lane RunLane(Random random, int kills)
    {
        var folder = Directory.CreateTempSubdirectory().FullName;
        var lane = new Lane();
        for (var i = 0; i <= kills; i++)
        {
            var program = Path.ChangeExtension(typeof(KilledProcessTests).Assembly.Location, OperatingSystem.IsWindows() ? ".exe" : null);
            using var process = Process.Start(new ProcessStartInfo(program)
            {
                RedirectStandardOutput = true,
                Environment = { [FolderVariable] = folder },
            })!;
            var output = process.StandardOutput;
            // Some die while they start, most while they change settings; the last one only tells what it found.
            if (i == kills || random.Next(5) > 0) lane.Read(output.ReadLine());
            if (i < kills) Thread.Sleep(random.Next(600));
            process.Kill();
            while (output.ReadLine() is { } line) lane.Read(line);
            process.WaitForExit();
        }
        Directory.Delete(folder, true);
        return lane;
    }

    /// <summary>Runs before the test runner does, and instead of it when the process is one to be killed.</summary>
    [ModuleInitializer]
    internal static void ChangeSettingsUntilKilled()
    {
        if (Environment.GetEnvironmentVariable(FolderVariable) is not { } folder) return;
        using var output = new StreamWriter(Console.OpenStandardOutput()) { AutoFlush = true };
        var world = new World();
        var store = new ManySettings(new LocalDatabase(folder));
        var reload = store.ReloadAll();
        var next = 0;
        while (true)
        {
            world.BeginFrame();
            world.EndFrame();
            Thread.Sleep(4);
            if (!reload.IsDone) continue;
            if (next == 0) output.WriteLine("found " + string.Join(' ', store.All.Select(setting => NumberOf(setting.Value))));
            var changed = store.All[next++ % Settings];
            var number = NumberOf(changed.Value) + 1;
            changed.Value = TextOf(number);
            output.WriteLine($"{(next - 1) % Settings} {number}");
        }
    }

    // Of changing length, so that a mix of two values would show.
    static string TextOf(int number) => number + new string('.', number * 577 % 5000);

    static int NumberOf(string text) =>
        text == "" ? 0 : int.TryParse(text.TrimEnd('.'), out var number) && text == TextOf(number) ? number : -1;

    sealed class ManySettings : BaseStore
    {
        public readonly StringProperty[] All;

        public ManySettings(IDatabase database)
        {
            Database = database;
            All = [.. Enumerable.Range(0, Settings).Select(i => SetProperty(new StringProperty($"setting{i}", "")))];
        }

        public override IDatabase Database { get; }
    }

    /// <summary>What the processes that share a folder said, one after the other.</summary>
    sealed class Lane
    {
        readonly int[] previous = new int[Settings], last = new int[Settings];

        public readonly List<string> Faults = [];

        public int Starts { get; private set; }

        public int Changes { get; private set; }

        public void Read(string? line)
        {
            var words = line!.Split(' ');
            if (words[0] != "found")
            {
                var setting = int.Parse(words[0]);
                (previous[setting], last[setting]) = (last[setting], int.Parse(words[1]));
                Changes++;
                return;
            }
            Starts++;
            for (var i = 0; i < Settings; i++)
            {
                var found = int.Parse(words[i + 1]);
                if (found != last[i] && found != previous[i])
                    Faults.Add($"Start {Starts}: setting {i} was {previous[i]}, then {last[i]}, and reads {found}");
                previous[i] = last[i] = found;
            }
        }
    }
}
