/*
 * Lets the program ask things of the surrounding web page and hear what happens there. Each
 * request goes through PageRequests with an id, and the page replies by a message to
 * OnAckReceived, which matches it to the waiting task. The same method takes the page's events:
 * the first message fills in the browser flags, and mouse and touch messages are passed on through
 * onWebglTouchChange. Where there is no page, NoPage stands in, and requests to it throw
 * NotSupportedException.
 */
using Newtonsoft.Json;

namespace Tolvix.Core;

/// <summary>Talks with the web page around a program that runs in a browser.</summary>
public sealed class WebglUtils : Component
{
    /// <summary>
    /// In seconds. After that a request gives null, which the callers treat as a failure.
    /// </summary>
    const float LongestAnswer = 2;
    const string Success = "success";

    readonly PageRequests requests = new();
    readonly Checksum checksum = new();
    bool isInitWebglInput;

    /// <summary>The bridge made last.</summary>
    public static WebglUtils? I { get; private set; }

    public static event Action<WebglUtils, WebglInputArgs>? onWebglTouchChange;

    /// <summary>The page's first message as it came.</summary>
    public static string? jsonResponseGameInit { get; private set; }

    public IWebPage Page { get; set; } = new NoPage();

    public bool HasPage => Page is not NoPage;

    public bool IsMobileBrowser { get; set; }
    public bool IsAndroidBrowser { get; set; }
    public bool IsIosBrowser { get; set; }
    public bool IsDesktopBrowser { get; set; } = true;

    /// <summary>Whether the page is a social network's host for games.</summary>
    public bool IsFbInstant { get; set; }

    public static bool IsWebglAndNotFbInstant() => false;

    /// <summary>
    /// The bytes travel as Base64, since the page takes strings. A refusal or a timeout is only
    /// logged, so the task's end doesn't prove that the data was stored.
    /// </summary>
    public async Task SaveBytes(string relativePath, byte[] byteData)
    {
        var response = await Request(id => Page.SaveToIndexedDB(id, KeyOf(relativePath), Utils.BytesToBase64(byteData)));
        if (response?.code != Success) GameLogger.I.LogError($"[WebglUtils] SavePNG failed: {response?.code ?? "timeout"}, at: {relativePath}");
    }

    /// <summary>Null when there are none.</summary>
    public async Task<byte[]?> LoadBytes(string relativePath)
    {
        var response = await Request(id => Page.LoadFromIndexedDB(id, KeyOf(relativePath)));
        if (response?.code == Success) return Utils.Base64ToBytes(response.DeserializeData<string>()!);
        // A missing file is an ordinary result and isn't logged; other failures are. Both give
        // null.
        if (response?.code != "file_not_found") GameLogger.I.LogError($"[WebglUtils] LoadPNG failed: {response?.code ?? "timeout"}, at: {relativePath}");
        return null;
    }

    public async Task<float> GetDevicePixelRatio()
    {
        var response = await Request(Page.GetDeviceDPI);
        if (response?.code == Success) return response.DeserializeData<float>();
        GameLogger.I.LogError("[WebglUtils] Failed to get window.devicePixelRatio");
        // With 1, the page's pixels are taken as canvas pixels.
        return 1;
    }

    public async Task<Vector2> GetCanvasSize()
    {
        var response = await Request(Page.GetCanvasSize);
        if (response?.code != Success) GameLogger.I.LogError("[WebglUtils] Failed to get canvas size");
        else if (ReadPoint(response) is { } size) return size;
        else GameLogger.I.LogError("[WebglUtils] Failed to get prase canvas size");
        // Reached when the page fails to answer in time, reports an error or sends no readable x
        // and y.
        return World.Current.CanvasSize;
    }

    /// <summary>Has the page tell what the player's mouse and fingers do. Outside a page there is nobody to tell it.</summary>
    public void InitializeWebglInput()
    {
        // Only the first call reaches the page, so Page has to be set before it.
        if (isInitWebglInput) return;
        isInitWebglInput = true;
        if (HasPage) Page.InitInputWebgl();
    }

    public void ToClipboard(string text) => Page.CopyToClipboard(text);

    public async Task<string> FromClipboard()
    {
        var response = await Request(Page.PasteFromClipboard);
        if (response?.code == Success) return response.DeserializeData<string>() ?? "";
        GameLogger.I.LogError("[WebglUtils] Failed to get from clipboard");
        return "";
    }

    /// <summary>Takes every message of the page.</summary>
    public async void OnAckReceived(string jsonResponse)
    {
        // An async void method has no task to carry an exception, so unreadable messages and
        // failing listeners are caught here.
        try
        {
            var response = JsonConvert.DeserializeObject<PageResponse>(jsonResponse)!;
            // Requests have ids such as 1 and 2, so they can't be mistaken for these event names.
            if (response.id == "game-init") Initialize(response, jsonResponse);
            else if (response.id is "mousedown" or "mouseup" or "touchstart" or "touchend") await TellTouch(response);
            else requests.Answer(response);
        }
        catch (Exception exception)
        {
            Log.Exception(exception, "Error when OnAckReceived!!!");
        }
    }

    protected override void OnCreated() => I = this;

    protected override void OnDestroyed()
    {
        // A newer bridge may have taken the place already, and the end of an older one must not
        // clear it.
        if (I == this) I = null;
    }

    Task<PageResponse?> Request(Action<string> call) => requests.Ask(call, LongestAnswer);

    void Initialize(PageResponse response, string json)
    {
        jsonResponseGameInit = json;
        // Without data about the system the flags keep their values, which by default mean a
        // desktop browser.
        if (response.DeserializeData<GameInitAckModal>() is not { os: { } system } start) return;
        // The message can switch this on but not off, so a value set beforehand survives.
        IsFbInstant |= start.platform == "facebook";
        IsMobileBrowser = system.isMobile;
        IsAndroidBrowser = system.os == "android";
        IsIosBrowser = system.os == "ios";
        IsDesktopBrowser = system.os is "windows" or "macos" or "chromeos" or "unknown";
    }

    // The page counts its own pixels from the top.
    async Task TellTouch(PageResponse response)
    {
        // The ratio's answer also comes in through OnAckReceived, so this has to wait without
        // blocking.
        var ratio = await GetDevicePixelRatio();
        if (ReadPoint(response) is not { } point) return;
        // Scales to canvas pixels and counts them from the bottom. With a ratio of 2 and a canvas
        // 800 high, the page's (100, 50) becomes (200, 700).
        onWebglTouchChange?.Invoke(this, new WebglInputArgs(new Vector2(ratio * point.X, World.Current.CanvasSize.Y - ratio * point.Y), response.id));
    }

    static Vector2? ReadPoint(PageResponse response) =>
        response.DeserializeData<Dictionary<string, float>>() is { } numbers && numbers.TryGetValue("x", out var x) && numbers.TryGetValue("y", out var y)
            ? new Vector2(x, y)
            : null;

    /// <summary>
    /// Saving and loading have to build the same key from a path. A change to the prefix or the
    /// hash would leave data that is already stored out of reach.
    /// </summary>
    string KeyOf(string relativePath) => $"DB_{checksum.HashMd5String(relativePath)}";

    sealed class NoPage : IWebPage;
}
