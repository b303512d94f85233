namespace Tolvix.Base;

/// <summary>Keeps a folder to one program at a time. However that program ends, the folder is free again.</summary>
public sealed class FolderLock : IDisposable
{
    readonly FileStream? file;

    FolderLock(FileStream? file) => this.file = file;

    /// <summary>
    /// Null while another program has the folder. A folder that can't be written to is no business of this: then nothing
    /// is kept, and nothing of anybody's gets lost.
    /// </summary>
    public static FolderLock? TryTake(string folder)
    {
        try
        {
            Directory.CreateDirectory(folder);
            return new FolderLock(new FileStream(Path.Combine(folder, ".in-use"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None));
        }
        catch (IOException exception) when (IsSharingViolation(exception))
        {
            return null;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            return new FolderLock(null);
        }
    }

    public void Dispose() => file?.Dispose();

    /// <summary>The systems' own numbers: Linux, macOS, Windows.</summary>
    static bool IsSharingViolation(IOException exception) => (exception.HResult & 0xFFFF) is 11 or 35 or 32;
}
