/*
 * Load makes a file name from the drawing's description and scale, returns the pixels that Read
 * finds there, or else has the art draw them and passes them to Write. The folder is chosen and
 * trimmed once, when the first Load asks for it. File errors cost only the time of drawing again,
 * while a failure in the drawing itself is logged and gives null.
 */
using System.IO.Compression;
using System.Security.Cryptography;
using System.Text;

namespace Tolvix.Engine;

/// <summary>Keeps drawings as pixels between two starts, under a name made of their content and size.</summary>
static class ArtCache
{
    // Part of every name; to be raised when the same drawing comes out differently.
    const int Version = 1;
    const long LargestSize = 256 << 20;

    static readonly Lazy<string?> folder = new(Prepare);

    public static RasterImage? Load(DrawnArt art, string name, float scale)
    {
        try
        {
            if (folder.Value == null) return art.Draw(name, scale);
            // The scale goes in by its bits, so 1 becomes 1065353216 and the smallest difference
            // makes another file. What changes the pixels must show in Describe or in Version, or
            // an old picture is returned.
            var file = Path.Combine(folder.Value, $"{Version}-{Convert.ToHexString(MD5.HashData(Encoding.UTF8.GetBytes($"{BitConverter.SingleToInt32Bits(scale)} {art.Describe(name)}")))}");
            if (File.Exists(file) && Read(file) is { } cached) return cached;
            var image = art.Draw(name, scale);
            // An image from art that says it is broken is shown but not kept, so a later start
            // draws it again.
            if (image != null && !art.IsBroken) Write(file, image);
            return image;
        }
        catch (Exception exception)
        {
            Log.Exception(exception, $"The drawing {name}");
            return null;
        }
    }

    static RasterImage? Read(string file)
    {
        try
        {
            using var reader = new BinaryReader(new DeflateStream(File.OpenRead(file), CompressionMode.Decompress));
            int x = reader.ReadInt32(), y = reader.ReadInt32(), width = reader.ReadInt32(), height = reader.ReadInt32(), full = reader.ReadInt32();
            // Checked before the image is allocated, as a damaged file may hold any number here.
            // Null makes Load draw afresh and replace the file.
            if (width is < 1 or > 5000 || height is < 1 or > 5000) return null;
            var image = new RasterImage(width, height) { X = x, Y = y, FullHeight = full };
            // A file cut short throws EndOfStreamException, which is an IOException and so ends as
            // null below.
            reader.BaseStream.ReadExactly(image.Pixels);
            return image;
        }
        catch (Exception exception) when (exception is IOException or InvalidDataException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    static void Write(string file, RasterImage image)
    {
        try
        {
            // Several programs may write the same drawing at once.
            var temporary = $"{file}.{Environment.ProcessId}.{Environment.CurrentManagedThreadId}";
            // Read expects these five numbers in this order. The block must close before the move,
            // since the last compressed bytes are written only then.
            using (var writer = new BinaryWriter(new DeflateStream(File.Create(temporary), CompressionLevel.Fastest)))
            {
                foreach (var number in (ReadOnlySpan<int>)[image.X, image.Y, image.Width, image.Height, image.FullHeight]) writer.Write(number);
                writer.Write(image.Pixels);
            }
            File.Move(temporary, file, true);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Warn($"The drawing cache can't be written: {exception.Message}");
        }
    }

    static string? Prepare()
    {
        try
        {
            var caches = Environment.GetEnvironmentVariable("XDG_CACHE_HOME") is { Length: > 0 } set ? set
                : OperatingSystem.IsLinux() ? Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.UserProfile), ".cache")
                : Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData);
            var art = Directory.CreateDirectory(Path.Combine(caches, Device.ProgramName.ToLowerInvariant(), "art"));
            var size = 0L;
            // Goes from the newest written to the oldest and adds up sizes: of three files with
            // 100 MB each, the third brings the sum to 300 and is deleted. Deleted files stay in
            // the sum, so older ones go too.
            foreach (var file in art.GetFiles().OrderByDescending(file => file.LastWriteTimeUtc))
                if (file.Exists && (size += file.Length) > LargestSize) file.Delete();
            return art.FullName;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            Log.Warn($"There is no place for a drawing cache: {exception.Message}");
            return null;
        }
    }
}
