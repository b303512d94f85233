using System.Text;

namespace Tolvix.Base;

/// <summary>Writes a whole file so that whoever reads it, even after a crash, finds the old or the new content.</summary>
public static class AtomicFile
{
    const int MostAttempts = 50;

    public static void WriteAllText(string path, string text) => WriteAllBytes(path, Encoding.UTF8.GetBytes(text));

    public static void WriteAllBytes(string path, ReadOnlySpan<byte> bytes)
    {
        var temporary = path + ".new";
        using (var file = new FileStream(temporary, FileMode.Create, FileAccess.Write))
        {
            if (!OperatingSystem.IsWindows()) File.SetUnixFileMode(temporary, UnixFileMode.UserRead | UnixFileMode.UserWrite);
            file.Write(bytes);
            file.Flush(true);
        }
        for (var attempt = 1; ; attempt++)
        {
            try
            {
                File.Move(temporary, path, true);
                return;
            }
            catch (Exception exception) when (OperatingSystem.IsWindows() && attempt < MostAttempts && exception is (IOException or UnauthorizedAccessException))
            {
                // There a file can't be replaced while anybody reads it, and virus scanners read every new one.
                Thread.Sleep(10);
            }
        }
    }
}
