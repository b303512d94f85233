using System.Runtime.InteropServices;
using Microsoft.Xna.Framework.Graphics;

namespace Tolvix.Engine;

/// <summary>The real drawing and sound code on a machine that has neither a screen nor a loudspeaker.</summary>
public static partial class Headless
{
    static readonly (string File, string Package)[] libraries = [("libEGL.so.1", "libegl1"), ("libOpenGL.so.0", "libopengl0")];

    static readonly Lazy<string?> missing = new(FindMissing);
    static int thread;
    static Game? game;
    static Renderer? renderer;

    /// <summary>Why nothing can be drawn here, and what to install; null if all is well.</summary>
    public static string? Missing => missing.Value;

    public static GraphicsDevice Device
    {
        get
        {
            if (game == null) Start();
            if (thread != Environment.CurrentManagedThreadId)
                throw new InvalidOperationException("Only the thread that drew first can draw, so nothing before a drawing test may await");
            return game!.GraphicsDevice;
        }
    }

    public static Renderer Renderer => renderer ??= new Renderer(Device);

    /// <summary>Draws the world as a window of that size would show it, with all its drawings loaded.</summary>
    public static RenderTarget2D Draw(World world, int width, int height) =>
        Renderer.DrawWhole(width, height, () => Renderer.Draw(world, width, height));

    /// <summary>Ends a frame as a window would, and waits until it is really drawn.</summary>
    public static void Present()
    {
        Device.Present();
        Sdl.FinishDrawing();
    }

    static void Start()
    {
        if (OperatingSystem.IsLinux())
        {
            // The .NET call does not reach native code.
            SetEnvironment("SDL_VIDEODRIVER", "offscreen", 1);
            SetEnvironment("ALSOFT_DRIVERS", "null", 1);
        }
        Fonts.Prepare();
        var context = SynchronizationContext.Current;
        var starting = new Game();
        _ = new GraphicsDeviceManager(starting)
        {
            GraphicsProfile = GraphicsProfile.HiDef,
            SynchronizeWithVerticalRetrace = false,
            PreferredBackBufferWidth = 1280,
            PreferredBackBufferHeight = 720,
        };
        starting.RunOneFrame();
        thread = Environment.CurrentManagedThreadId;
        game = starting;
        SynchronizationContext.SetSynchronizationContext(context);
    }

    static string? FindMissing()
    {
        if (OperatingSystem.IsLinux())
        {
            var packages = libraries.Where(library => !NativeLibrary.TryLoad(library.File, out _)).Select(library => library.Package).ToArray();
            if (packages.Length > 0) return $"Drawing needs libraries that are not installed: apt-get install {string.Join(' ', packages)} libgl1-mesa-dri";
        }
        try
        {
            _ = Renderer;
            return null;
        }
        catch (Exception exception)
        {
            return $"Nothing can be drawn here: {exception.Message}{(OperatingSystem.IsLinux() ? "; perhaps libgl1-mesa-dri is not installed" : "")}";
        }
    }

    [LibraryImport("libc", EntryPoint = "setenv", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int SetEnvironment(string name, string value, int overwrite);
}
