using Tolvix.Engine;

namespace Tolvix.Desktop;

/// <summary>
/// Runs gallery entries without a screen as fast as they go and prints a line of JSON for each. Several take turns,
/// so that what else the machine does weighs on all of them alike.
/// </summary>
static class Bench
{
    const double Turn = 0.5;

    public static int Run(string[] names, double seconds, WindowSize size)
    {
        var unknown = names.FirstOrDefault(name => name != BenchRun.Bare && Entries.All.All(entry => entry.Name != name));
        if (Headless.Missing != null || unknown != null)
        {
            Console.Error.WriteLine(Headless.Missing ?? $"There is no {unknown}");
            return 1;
        }
        var runs = names.Select(name => new BenchRun(name, size)).ToArray();
        foreach (var run in runs) run.WarmUp();
        for (var time = 0.0; time < seconds; time += Turn)
            foreach (var run in runs) run.Play(Math.Min(Turn, seconds));
        foreach (var run in runs) Console.WriteLine(run.Report());
        return 0;
    }
}
