/*
 * Unpacks the archive that TOLVIX_COPY names, starts its program with neither .NET nor any tool
 * within reach, and expects it to end by itself with exit code 0 and ": lobby" as its last words.
 */
using System.Diagnostics;
using System.Formats.Tar;
using System.IO.Compression;

namespace Tolvix.Tests;

/// <summary>What friends download, played as they would, to the lobby.</summary>
public sealed class CopyTests : IDisposable
{
    /// <summary>
    /// The name has a space in it, so paths with spaces are tried too.
    /// </summary>
    readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("tolvix copy ");

    public void Dispose() => folder.Delete(true);

    [Fact]
    public void A_copy_plays_from_any_folder_without_an_SDK()
    {
        var archive = Environment.GetEnvironmentVariable("TOLVIX_COPY");
        Assert.SkipWhen(string.IsNullOrEmpty(archive), "TOLVIX_COPY names no archive that share.cs has made for Linux");
        using (var unzipped = new GZipStream(File.OpenRead(archive!), CompressionMode.Decompress)) TarFile.ExtractToDirectory(unzipped, folder.FullName, false);
        var start = new ProcessStartInfo(Path.Combine(folder.FullName, "Tolvix", "tolvix")) { WorkingDirectory = "/", RedirectStandardOutput = true };
        // The startup hook loads this test assembly into the program before its Main. The rest
        // hides any installed runtime, does without screen and sound, and keeps the player's data
        // in the temporary folder.
        foreach (var (name, value) in new[]
        {
            ("DOTNET_STARTUP_HOOKS", typeof(CopyTests).Assembly.Location), ("DOTNET_ROOT", "/nowhere"), ("PATH", "/nowhere"),
            ("SDL_VIDEODRIVER", "offscreen"), ("ALSOFT_DRIVERS", "null"), ("XDG_DATA_HOME", Path.Combine(folder.FullName, "data")),
        }) start.Environment[name] = value;
        using var program = Process.Start(start)!;
        // Reading starts before the wait, since a full pipe would stop the program and it would
        // never exit.
        var said = program.StandardOutput.ReadToEndAsync(TestContext.Current.CancellationToken);
        if (!program.WaitForExit(TimeSpan.FromMinutes(2))) program.Kill();
        Assert.EndsWith(": lobby", said.Result.TrimEnd());
        Assert.Equal(0, program.ExitCode);
        TestContext.Current.SendDiagnosticMessage(said.Result);
    }
}
