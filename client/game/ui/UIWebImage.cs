using Microsoft.Xna.Framework.Graphics;

namespace Tolvix.Game;

public enum SizeMode { None = 0, FitInSide = 1, FitOutSide = 2, Stretch = 3 }

/// <summary>
/// Shows a picture from the web on the image of its object. A file is fetched once and then kept on the device.
/// </summary>
public sealed class UIWebImage : Component
{
    const int LargestFile = 8 << 20;
    const int LargestSide = 1024;

    static readonly HttpClient client = new() { MaxResponseContentBufferSize = LargestFile, Timeout = TimeSpan.FromSeconds(20) };

    /// <summary>By address: files that were read in this run or are being fetched. Those that failed are not kept.</summary>
    static readonly Dictionary<string, Task<byte[]?>> files = [];

    Texture2D? texture;
    string imageUrl = "";
    bool isReady;
    long counter;

    /// <summary>How the picture is fitted into <see cref="ParentRect"/>.</summary>
    public SizeMode Mode { get; set; }

    public SceneObject? ParentRect { get; set; }

    /// <summary>Shows while there is no picture.</summary>
    public Sprite? FallbackSprite { get; set; }

    /// <summary>Avatars are round, and have a picture that stands in for them.</summary>
    public bool IsAvatar { get; set; }

    /// <summary>What is no web address is ignored.</summary>
    public string ImageUrl
    {
        get => imageUrl;
        set
        {
            if (value == imageUrl || !CheckURLValid(value)) return;
            imageUrl = value;
            if (isReady) Refresh().Forget();
        }
    }

    Image? Picture => field.Exists() ? field : field = Get<Image>();

    public static bool CheckURLValid(string? source) => Utils.TryCreateUrl(source, out _);

    /// <summary>Back to the picture that shows without an address.</summary>
    public void Clear()
    {
        counter++;
        imageUrl = "";
        Show(null);
    }

    /// <summary>Makes the picture as large as it fits into the parent, or as it must be to cover it. Padding is a share.</summary>
    public Vector2 SizeToParent(bool fitIn, float padding = 0)
    {
        if (!ParentRect.Exists()) return Rect.Size;
        if (Picture?.Sprite is not { Size: var own }) return Rect.Size = Vector2.Zero;
        var room = Room(padding);
        var scale = fitIn ? MathF.Min(room.X / own.X, room.Y / own.Y) : own.X > own.Y ? room.Y / own.Y : room.X / own.X;
        return Rect.Size = own * scale;
    }

    public void StretchFitToParent(float padding = 0)
    {
        if (ParentRect.Exists()) Rect.Size = Picture?.Sprite == null ? Vector2.Zero : Room(padding);
    }

    protected override void OnCreated()
    {
        isReady = true;
        if (ImageUrl.Length > 0) Refresh().Forget();
    }

    protected override void OnDestroyed() => texture?.Dispose();

    static async Task<byte[]?> Fetch(string url)
    {
        var path = Path.Combine(CorePaths.FileService, "WebImage", Utils.StringToMD5(url));
        try
        {
            if (File.Exists(path) && await File.ReadAllBytesAsync(path) is var kept && Utils.IsImage(kept)) return kept;
            var file = await client.GetByteArrayAsync(url);
            if (!Utils.IsImage(file)) return null;
            Directory.CreateDirectory(Path.GetDirectoryName(path)!);
            AtomicFile.WriteAllBytes(path, file);
            return file;
        }
        catch (Exception exception) when (exception is HttpRequestException or OperationCanceledException or IOException or UnauthorizedAccessException)
        {
            GameLogger.I.Log($"No picture from the web: {exception.Message}");
            return null;
        }
    }

    async Task Refresh()
    {
        var (request, url, isRound) = (++counter, ImageUrl, IsAvatar);
        // The picture before was somebody else's.
        Show(null);
        if (!files.TryGetValue(url, out var fetching)) files[url] = fetching = Task.Run(() => Fetch(url));
        var file = await fetching;
        if (file == null) files.Remove(url);
        var read = file == null ? null : await Task.Run(() => ReadPicture.From(file, LargestSide, isRound));
        if (read == null || !this.Exists() || request != counter) return;
        Show(read.ToTexture());
        await World.Current.NextFrame();
        if (this.Exists() && request == counter) Fit();
    }

    void Show(Texture2D? shown)
    {
        texture?.Dispose();
        texture = shown;
        var sprite = shown != null ? new Sprite(shown) : FallbackSprite ?? (IsAvatar ? VisualConst.I?.fallbackAvatar : null);
        if (Picture is { } picture) (picture.Sprite, picture.Enabled) = (sprite, sprite != null);
    }

    void Fit()
    {
        if (Mode == SizeMode.Stretch) StretchFitToParent();
        else if (Mode != SizeMode.None) SizeToParent(Mode == SizeMode.FitInSide);
    }

    /// <summary>The parent's size as this object sees it, which may lie on its side.</summary>
    Vector2 Room(float padding)
    {
        var room = ParentRect!.Rect.Size * (1 - padding);
        return MathF.Round(Rect.Rotation.Z) % 180 is 90 or -90 ? new Vector2(room.Y, room.X) : room;
    }
}
