using System.Buffers.Binary;
using System.Collections;

namespace Tolvix.Core;

/// <summary>
/// One file for each property in a folder of its own: scrambled, behind a checksum, and replaced whole, so that the
/// program can end at any moment and leave either the old or the new value. The files are read and written on another
/// thread, one operation after the other.
/// </summary>
public sealed class LocalDatabase : ILocalDatabase
{
    const double LoadTimeout = 5;

    static readonly byte[] missing = new byte[1];

    readonly string folder;
    Task work = Task.CompletedTask;

    public LocalDatabase(string folder)
    {
        this.folder = folder;
        CreateFolder();
    }

    public IEnumerator Save(Data[] properties, AsyncAction<Data?[]>? callback)
    {
        var writing = Write(properties);
        yield return writing;
        callback?.Invoke(true, "OK", Check(properties, writing.Result));
    }

    public void SaveNow(Data[] properties) => Check(properties, Write(properties).Result);

    public IEnumerator Delete(string[] rmKeys, AsyncAction? callback)
    {
        yield return Do(() => Array.ForEach([.. rmKeys.Select(FilePath).Where(File.Exists)], File.Delete)).ToCoroutine(onDone: callback);
    }

    public IEnumerator Load(Data[] properties, double lastRef, AsyncAction<Data?[]>? callback)
    {
        var files = new byte[]?[properties.Length];
        var reading = Do(() =>
        {
            for (var i = 0; i < files.Length; i++) files[i] = Read(properties[i].Id);
        });
        var deadline = World.Current.Time.Real + LoadTimeout;
        while (!reading.IsCompleted && World.Current.Time.Real < deadline) yield return null;
        callback?.Invoke(true, "OK", [.. files.Zip(properties, static (file, property) => file == null ? null : Unpack(property, file))]);
    }

    public IEnumerator Load(Data property, AsyncAction<Data>? callback)
    {
        var loading = new AsyncAction<Data?[]>();
        yield return Load([property], 0, loading);
        callback?.Invoke(true, "OK", loading.Result![0] ?? property);
    }

    public void Flush() => Do(() =>
    {
        if (Directory.Exists(folder)) Directory.Delete(folder, true);
    }).Wait();

    /// <summary>Ids may come from a server: one that would lead out of the folder is refused.</summary>
    internal string FilePath(string key) =>
        IsFileName(key) ? Path.Combine(folder, key + ".dat") : throw new ArgumentException($"\"{key}\" can't name a stored property");

    internal static bool IsFileName(string key) => !key.Contains("..") && !key.Any(static c => c is '/' or '\\' or ':' || char.IsControl(c));

    // The checksum stands in front of the reference and the value.
    internal static byte[] Pack(Data property)
    {
        var value = property.ByteData ?? [];
        var content = new byte[16 + value.Length];
        BinaryPrimitives.WriteDoubleLittleEndian(content.AsSpan(8), property.Reference);
        value.CopyTo(content, 16);
        Crc64.CalculateByte(content.AsSpan(8)).CopyTo(content, 0);
        return ByteProtect.EncryptBytes(content);
    }

    static Data Unpack(Data property, byte[] file)
    {
        if (file == missing) return new Data { Id = property.Id, ByteData = property.ByteData };
        var content = ByteProtect.DecryptBytes(file);
        if (content.Length >= 16 && content.AsSpan(0, 8).SequenceEqual(Crc64.CalculateByte(content.AsSpan(8))))
            return new Data { Id = property.Id, Reference = BinaryPrimitives.ReadDoubleLittleEndian(content.AsSpan(8)), ByteData = content[16..] };
        Log.Error("Verify local data fail");
        return new Data { Id = property.Id, ByteData = property.ByteData };
    }

    /// <summary>Runs on the file thread. Null when the file is there but can't be read.</summary>
    byte[]? Read(string key)
    {
        try
        {
            var path = FilePath(key);
            return File.Exists(path) ? File.ReadAllBytes(path) : missing;
        }
        catch (Exception exception) when (IsFileError(exception))
        {
            return null;
        }
    }

    /// <summary>Gives what went wrong with each property.</summary>
    Task<Exception?[]> Write(Data[] properties)
    {
        var contents = Array.ConvertAll(properties, Pack);
        var failures = new Exception?[properties.Length];
        return Do(() =>
        {
            for (var i = 0; i < failures.Length; i++)
            {
                try
                {
                    CreateFolder();
                    AtomicFile.WriteAllBytes(FilePath(properties[i].Id), contents[i]);
                }
                catch (Exception exception) when (IsFileError(exception))
                {
                    failures[i] = exception;
                }
            }
        }).ContinueWith(_ => failures, TaskContinuationOptions.ExecuteSynchronously);
    }

    static Data?[] Check(Data[] properties, Exception?[] failures)
    {
        if (failures.FirstOrDefault(static failure => failure != null) is { } first) Log.Exception(first, "The local store can't save");
        return [.. properties.Zip(failures, static (property, failure) => failure == null ? property : null)];
    }

    Task Do(Action job) => work = work.ContinueWith(_ => job(), TaskScheduler.Default);

    static bool IsFileError(Exception exception) => exception is IOException or UnauthorizedAccessException or ArgumentException;

    // What lies here signs its owner in, so it is for the owner's eyes only.
    void CreateFolder()
    {
        if (OperatingSystem.IsWindows()) Directory.CreateDirectory(folder);
        else Directory.CreateDirectory(folder, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute);
    }
}
