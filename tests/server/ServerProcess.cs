using System.Diagnostics;
using Tolvix.Base;

namespace Tolvix.Tests;

/// <summary>The server as people start it, in a process of its own, so that it can be measured or killed.</summary>
sealed class ServerProcess : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("tolvix-process-").FullName;
    readonly Process process;

    ServerProcess(int people)
    {
        var built = Directory.GetFiles(Path.Combine(Assets.Root, "../desktop/bin"), "tolvix.dll", SearchOption.AllDirectories).MaxBy(File.GetLastWriteTimeUtc)
            ?? throw new FileNotFoundException("Build the desktop program first.");
        process = Process.Start(new ProcessStartInfo("dotnet", [built, "serve", "--port", "0", "--data", folder, "--people", $"{people}"]) { RedirectStandardOutput = true })!;
        Address = process.StandardOutput.ReadLine()!.Split(' ')[^1];
    }

    public string Address { get; }

    /// <summary>How long it has worked, on all cores together.</summary>
    public TimeSpan Busy => Now.TotalProcessorTime;

    public long Megabytes => Now.WorkingSet64 / 1_000_000;

    Process Now
    {
        get
        {
            process.Refresh();
            return process;
        }
    }

    public static ServerProcess Start(int people) => new(people);

    public void Dispose()
    {
        process.Kill();
        process.WaitForExit();
        process.Dispose();
        Directory.Delete(folder, true);
    }
}
