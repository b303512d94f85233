namespace Tolvix.Server;

/// <summary>The server's file can't be read any more.</summary>
public sealed class DamagedDataException(string file) : IOException(Explain(file))
{
    const string Beside = "-wal";

    public string File => file;

    /// <summary>Keeps the file beside its place, where the next start makes a new one.</summary>
    public void PutAside()
    {
        var aside = $"{file}.damaged-{DateTime.Now:yyyyMMdd-HHmmss}";
        System.IO.File.Move(file, aside, true);
        foreach (var ending in new[] { Beside, "-shm" })
            if (System.IO.File.Exists(file + ending)) System.IO.File.Move(file + ending, aside + ending, true);
    }

    /// <summary>What was written last is in the file beside it, and fits no other copy.</summary>
    static string Explain(string file) =>
        $"{file} is damaged." + (System.IO.File.Exists(file + Beside) ? $" If it is a copy that you have put there, remove {System.IO.Path.GetFileName(file)}{Beside}, which belongs to another one." : "");
}
