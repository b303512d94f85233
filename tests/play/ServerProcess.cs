using System.Diagnostics;

namespace Tolvix.Tests;

/// <summary>The server as people run it alone: a program of its own, which can be killed.</summary>
sealed class ServerProcess : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("tolvix-server-").FullName;
    Process? process;

    public string Address { get; private set; } = "";

    /// <summary>How long it has worked, on all cores together.</summary>
    public TimeSpan Busy => Now.TotalProcessorTime;

    public long Megabytes => Now.WorkingSet64 / 1_000_000;

    Process Now
    {
        get
        {
            process!.Refresh();
            return process;
        }
    }

    /// <summary>Starts it, the next time at another address but with the same accounts.</summary>
    /// <param name="people">So many may play.</param>
    public void Start(int people = 100)
    {
        var program = Path.Combine(AppContext.BaseDirectory, OperatingSystem.IsWindows() ? "tolvix.exe" : "tolvix");
        process = Process.Start(new ProcessStartInfo(program, ["serve", "--port", "0", "--data", folder, "--people", $"{people}"]) { RedirectStandardOutput = true })!;
        Address = process.StandardOutput.ReadLine()!.Split(' ')[^1];
    }

    /// <summary>What it has just sent to somebody's address.</summary>
    public string ReadMail() => process!.StandardOutput.ReadLine()!;

    /// <summary>Tells it to end, as a system does that shuts down, and gives the names of the files that keep its accounts.</summary>
    public IEnumerable<string?> Stop()
    {
        using (var teller = Process.Start("kill", $"{process!.Id}")) teller.WaitForExit();
        process.WaitForExit();
        return Directory.GetFiles(folder, "server*").Select(Path.GetFileName);
    }

    public void Kill()
    {
        if (process == null) return;
        process.Kill();
        process.WaitForExit();
        process.Dispose();
        process = null;
    }

    public void Dispose()
    {
        Kill();
        Directory.Delete(folder, true);
    }
}
