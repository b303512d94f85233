/*
 * Calls SDL through function pointers that are looked up by name at run time, in the library that
 * Load finds. Find gives 0 for a function that is missing, and most callers then do nothing or
 * answer null or false. Clicks take a path of their own: WatchClicks registers OnEvent, which
 * keeps the held buttons up to date and queues each change, and the window's frame loop takes one
 * change per frame with TryTakeClick.
 */
using System.Collections.Concurrent;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Tolvix.Engine;

/// <summary>The few things about a window that MonoGame doesn't tell, from the library that it opened the window with.</summary>
static unsafe class Sdl
{
    const uint Minimized = 0x40;

    /// <summary>
    /// Must stand before getWindowFlags: static fields are initialised in the order of the text,
    /// and Find needs the library.
    /// </summary>
    static readonly nint library = Load();
    /// <summary>
    /// SDL may call an event watch from another thread than the one that reads the clicks, so the
    /// queue is a concurrent one.
    /// </summary>
    static readonly ConcurrentQueue<(PointerButtons Held, int X, int Y)> clicks = [];
    static readonly delegate* unmanaged[Cdecl]<nint, uint> getWindowFlags = (delegate* unmanaged[Cdecl]<nint, uint>)Find("SDL_GetWindowFlags");

    static delegate* unmanaged[Cdecl]<void> finish;
    static PointerButtons held;

    public static bool IsMinimized(nint window) => getWindowFlags != null && (getWindowFlags(window) & Minimized) != 0;

    /// <summary>Input methods show their own window beside the text that is being composed.</summary>
    public static void ShowInputMethods()
    {
        SetHint("SDL_IME_SHOW_UI", "1");
        SetHint("SDL_IME_INTERNAL_EDITING", "1");
    }

    public static void SetIcon(nint window, RasterImage image)
    {
        var create = (delegate* unmanaged[Cdecl]<void*, int, int, int, int, uint, uint, uint, uint, void*>)Find("SDL_CreateRGBSurfaceFrom");
        var set = (delegate* unmanaged[Cdecl]<nint, void*, void>)Find("SDL_SetWindowIcon");
        var free = (delegate* unmanaged[Cdecl]<void*, void>)Find("SDL_FreeSurface");
        if (create == null || set == null || free == null) return;
        // The surface uses these pixels in place, so they stay pinned until it is freed.
        fixed (byte* pixels = image.Pixels)
        {
            // Four bytes a pixel, 32 bits, with rows of Width * 4 bytes. The masks put red in the
            // lowest byte, then green, blue and alpha.
            var surface = create(pixels, image.Width, image.Height, 32, image.Width * 4, 0xFF, 0xFF00, 0xFF0000, 0xFF000000);
            if (surface == null) return;
            set(window, surface);
            // The window keeps its own copy of the icon, so the surface can go at once.
            free(surface);
        }
    }

    /// <summary>The system's own window with a message, which needs nothing of ours.</summary>
    public static void ShowError(string title, string text)
    {
        const uint error = 0x10;
        var show = (delegate* unmanaged[Cdecl]<uint, byte*, byte*, nint, int>)Find("SDL_ShowSimpleMessageBox");
        if (show == null) return;
        // GetBytes adds no terminator, and C reads up to a zero byte, so one is appended.
        fixed (byte* titleBytes = System.Text.Encoding.UTF8.GetBytes(title + '\0'), textBytes = System.Text.Encoding.UTF8.GetBytes(text + '\0'))
            show(error, titleBytes, textBytes, 0);
    }

    /// <summary>Returns when the graphics card has done all it was told.</summary>
    public static void FinishDrawing()
    {
        // Looked up at the first call and then kept. SDL can find OpenGL functions only once
        // OpenGL is loaded, so a graphics device has to exist before; Headless.Present sees to
        // that by using Device first.
        if (finish == null)
        {
            var find = (delegate* unmanaged[Cdecl]<byte*, nint>)Find("SDL_GL_GetProcAddress");
            fixed (byte* name = "glFinish\0"u8) finish = (delegate* unmanaged[Cdecl]<void>)find(name);
        }
        finish();
    }

    /// <summary>Null without a window system.</summary>
    public static string? GetClipboard()
    {
        if (!HasVideo) return null;
        var get = (delegate* unmanaged[Cdecl]<byte*>)Find("SDL_GetClipboardText");
        var free = (delegate* unmanaged[Cdecl]<void*, void>)Find("SDL_free");
        if (get == null || free == null) return null;
        var text = get();
        // The text belongs to SDL, so it is copied into a string before it is freed.
        var copy = Marshal.PtrToStringUTF8((nint)text);
        free(text);
        return copy;
    }

    public static void SetClipboard(string text)
    {
        if (!HasVideo) return;
        var set = (delegate* unmanaged[Cdecl]<byte*, int>)Find("SDL_SetClipboardText");
        if (set == null) return;
        fixed (byte* bytes = System.Text.Encoding.UTF8.GetBytes(text + '\0')) set(bytes);
    }

    /// <summary>
    /// SDL's clipboard needs its video part to be running, so both clipboard methods ask this
    /// first.
    /// </summary>
    static bool HasVideo
    {
        get
        {
            const uint video = 0x20;
            var wasInit = (delegate* unmanaged[Cdecl]<uint, uint>)Find("SDL_WasInit");
            return wasInit != null && wasInit(video) != 0;
        }
    }

    /// <summary>Remembers every button that goes down or up, however quickly.</summary>
    public static void WatchClicks()
    {
        // A watch sees events as they arrive, so a press and release between two frames leaves two
        // entries, where polling would show nothing.
        var watch = (delegate* unmanaged[Cdecl]<delegate* unmanaged[Cdecl]<void*, byte*, int>, void*, void>)Find("SDL_AddEventWatch");
        if (watch != null) watch(&OnEvent, null);
    }

    /// <summary>The next change of the buttons: which are held since, and where in the window the pointer was.</summary>
    public static bool TryTakeClick(out (PointerButtons Held, int X, int Y) click) => clicks.TryDequeue(out click);

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    static int OnEvent(void* data, byte* message)
    {
        const uint buttonDown = 0x401, buttonUp = 0x402;
        // Offsets follow SDL's mouse button event: the kind at 0, the button's number at 16, x at
        // 20 and y at 24.
        var kind = *(uint*)message;
        if (kind is not (buttonDown or buttonUp)) return 1;
        var button = message[16] switch { 1 => PointerButtons.Left, 2 => PointerButtons.Middle, 3 => PointerButtons.Right, _ => PointerButtons.None };
        // Left down, right down, left up queues Left, then Left and Right, then Right. Another
        // button changes nothing in held, but still queues an entry.
        held = kind == buttonDown ? held | button : held & ~button;
        clicks.Enqueue((held, *(int*)(message + 20), *(int*)(message + 24)));
        return 1;
    }

    static void SetHint(string name, string value)
    {
        var set = (delegate* unmanaged[Cdecl]<byte*, byte*, int>)Find("SDL_SetHint");
        if (set == null) return;
        fixed (byte* nameBytes = System.Text.Encoding.UTF8.GetBytes(name + '\0'), valueBytes = System.Text.Encoding.UTF8.GetBytes(value + '\0'))
            set(nameBytes, valueBytes);
    }

    static nint Find(string function) => library != 0 && NativeLibrary.TryGetExport(library, function, out var address) ? address : 0;

    static nint Load()
    {
        // The names for Linux, Windows and macOS are tried in turn. The search starts from
        // MonoGame's assembly, to reach the library that MonoGame uses itself.
        foreach (var name in new[] { "libSDL2-2.0.so.0", "SDL2.dll", "libSDL2-2.0.0.dylib" })
            if (NativeLibrary.TryLoad(name, typeof(Game).Assembly, null, out var found)) return found;
        return 0;
    }
}
