namespace Tolvix.Server;

/// <summary>The server's file can't be read any more.</summary>
public sealed class DamagedDataException(string file) : IOException($"{file} is damaged.")
{
    public string File => file;

    /// <summary>Keeps the file beside its place, where the next start makes a new one.</summary>
    public void PutAside()
    {
        var aside = $"{file}.damaged-{DateTime.Now:yyyyMMdd-HHmmss}";
        System.IO.File.Move(file, aside, true);
        foreach (var ending in new[] { "-wal", "-shm" })
            if (System.IO.File.Exists(file + ending)) System.IO.File.Move(file + ending, aside + ending, true);
    }
}
