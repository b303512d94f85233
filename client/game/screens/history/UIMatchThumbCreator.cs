/*
 * Makes thumbnails of matches with a single template that is shared by all drawings. GetMatchThumb
 * hands out a task it already has, or queues a new Make behind the last one, because two at once
 * would overwrite each other's content in Thumb. Make looks for a file first, and only without one
 * asks for the record, lays it out, draws it and saves it. A file's name holds the key and the
 * time of last use, which Load renews and Sweep goes by.
 */
using System.Globalization;

namespace Tolvix.Game;

/// <summary>
/// Draws pictures of matches, one after the other, and keeps them: in memory, and in files until nobody has wanted them for ten days.
/// </summary>
public sealed class UIMatchThumbCreator : UIResolver
{
    const long KeptMs = 864_000_000;
    /// <summary>Seconds in which no frame is held up.</summary>
    const double LongestWait = 2;
    const int LargestSide = 2048;

    static UIMatchThumbCreator? instance;

    /// <summary>
    /// Holds running tasks as well as finished ones, so a second request for the same picture waits
    /// for the first. There is no lock, so calls must not come from several threads at once.
    /// </summary>
    readonly Dictionary<string, Task<Sprite?>> cache = [];
    /// <summary>
    /// The end of the queue; each new Make waits for it and then takes its place.
    /// </summary>
    Task last = Task.CompletedTask;

    /// <summary>What is drawn. It lies in no screen.</summary>
    [UIOutlet("Container")] public UIMatchThumb Thumb { get; set; } = null!;

    /// <summary>
    /// If the instance has been destroyed, a new one is made. Its memory starts empty, but the
    /// files are found again.
    /// </summary>
    public static UIMatchThumbCreator I => instance.Exists() ? instance : instance = Make();

    static string Folder => Path.Combine(CorePaths.FileService, "UIMatchThumb");

    static long Now => new DateTimeOffset(World.Current.Time.UtcNow).ToUnixTimeMilliseconds();

    /// <summary>Null when there can be none.</summary>
    /// <param name="gameSave">Called when the picture has to be drawn.</param>
    public Task<Sprite?> GetMatchThumb(string mainUserId, string historyId, Func<IMatchHistoryRecord> gameSave)
    {
        // The underscore can separate the parts because Encode writes one inside an id as %005f.
        var key = $"{Encode(mainUserId)}_{Encode(historyId)}";
        // A finished task without a picture is not reused, so the next request tries again.
        if (cache.TryGetValue(key, out var known) && (!known.IsCompletedSuccessfully || known.Result != null)) return known;
        var before = last;
        var making = cache[key] = Make(before, key, mainUserId, gameSave);
        last = making;
        return making;
    }

    /// <summary>Forgets the files that were not used for long.</summary>
    public static void Sweep()
    {
        if (!Directory.Exists(Folder)) return;
        foreach (var file in Directory.GetFiles(Folder, "*.png"))
        {
            // Caught for each file, so that one that can't be deleted doesn't keep the rest.
            try
            {
                // A name that doesn't end in a time gives null, and the file is left alone.
                if (TimeOf(file) is { } used && Now - used > KeptMs) File.Delete(file);
            }
            catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
            {
                Log.Exception(exception);
            }
        }
    }

    static UIMatchThumbCreator Make()
    {
        Sweep();
        var made = Templates.Instantiate(nameof(UIMatchThumbCreator), active: false);
        World.Current.Scenes.Persist(made);
        return made.Get<UIMatchThumbCreator>()!;
    }

    async Task<Sprite?> Make(Task before, string key, string mainUserId, Func<IMatchHistoryRecord> gameSave)
    {
        await before;
        await World.Current.NextFrame();
        // Errors end as null and not as a failed task, since the next Make awaits this one and
        // would fail with it.
        try
        {
            if (Renderer.Current == null) return null;
            if (await Load(key) is { } kept) return kept;
            if (gameSave() is not { } record || !record.IsValid()) return null;
            Thumb.SetData(mainUserId, record);
            var (width, height) = ((int)Thumb.Rect.Size.X, (int)Thumb.Rect.Size.Y);
            var deadline = World.Current.Time.Real + LongestWait;
            var picture = Pictures.TryDraw(Thumb.Host, width, height);
            // While TryDraw gives nothing it is tried again each frame. After two seconds Draw has
            // to deliver the picture.
            while (picture == null && World.Current.Time.Real < deadline)
            {
                await World.Current.NextFrame();
                picture = Pictures.TryDraw(Thumb.Host, width, height);
            }
            picture ??= Pictures.Draw(Thumb.Host, width, height);
            // Not awaited, so the caller gets the picture before it is encoded and written.
            Save(key, Pictures.ToPngAsync(picture)).Forget();
            return new Sprite(picture);
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
            return null;
        }
    }

    /// <summary>A damaged file is drawn again.</summary>
    static async Task<Sprite?> Load(string key)
    {
        if (Find(key) is not { } file) return null;
        var bytes = await File.ReadAllBytesAsync(file);
        var read = await Task.Run(() => ReadPicture.From(bytes, LargestSide));
        if (read == null) File.Delete(file);
        else File.Move(file, PathOf(key), true);
        return read?.ToTexture() is { } texture ? new Sprite(texture) : null;
    }

    static async Task Save(string key, Task<byte[]> encoding)
    {
        var png = await encoding;
        Directory.CreateDirectory(Folder);
        AtomicFile.WriteAllBytes(PathOf(key), png);
    }

    /// <summary>
    /// Compares the whole name, so key a_m7 finds a_m7_5000.png but not a_m70_5000.png.
    /// </summary>
    static string? Find(string key) => Directory.Exists(Folder)
        ? Directory.GetFiles(Folder, "*.png").FirstOrDefault(file => TimeOf(file) is { } time && Path.GetFileNameWithoutExtension(file) == $"{key}_{time.ToString(CultureInfo.InvariantCulture)}")
        : null;

    /// <summary>The name also says when the picture was used last.</summary>
    static string PathOf(string key) => Path.Combine(Folder, $"{key}_{Now.ToString(CultureInfo.InvariantCulture)}.png");

    /// <summary>
    /// Takes the part after the last underscore and accepts only digits, without sign or spaces.
    /// </summary>
    static long? TimeOf(string file) => long.TryParse(Path.GetFileNameWithoutExtension(file).Split('_')[^1], NumberStyles.None, CultureInfo.InvariantCulture, out var time) ? time : null;

    /// <summary>Ids come from outside, and become part of a file's name.</summary>
    static string Encode(string id) => string.Concat(id.Select(static letter => char.IsAsciiLetterOrDigit(letter) || letter == '-' ? $"{letter}" : $"%{(int)letter:x4}"));
}
