using System.Runtime.InteropServices;
using Microsoft.Xna.Framework.Graphics;

namespace Tolvix.Engine;

/// <summary>The real drawing and sound code on a machine that has neither a screen nor a loudspeaker.</summary>
public static partial class Headless
{
    static readonly (string File, string Package)[] libraries = [("libEGL.so.1", "libegl1"), ("libGL.so.1", "libgl1-mesa-dri"), ("libfontconfig.so.1", "libfontconfig1")];

    static Game? game;
    static Renderer? renderer;

    /// <summary>What must be installed before anything can be drawn here; null if nothing is missing.</summary>
    public static string? Missing { get; } = FindMissing();

    public static GraphicsDevice Device
    {
        get
        {
            if (game == null) Start();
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
        if (Missing != null) throw new InvalidOperationException(Missing);
        if (OperatingSystem.IsLinux())
        {
            // The .NET call does not reach native code.
            SetEnvironment("SDL_VIDEODRIVER", "offscreen", 1);
            SetEnvironment("ALSOFT_DRIVERS", "null", 1);
        }
        Fonts.Prepare();
        var context = SynchronizationContext.Current;
        game = new Game();
        _ = new GraphicsDeviceManager(game)
        {
            GraphicsProfile = GraphicsProfile.HiDef,
            SynchronizeWithVerticalRetrace = false,
            PreferredBackBufferWidth = 1280,
            PreferredBackBufferHeight = 720,
        };
        game.RunOneFrame();
        SynchronizationContext.SetSynchronizationContext(context);
    }

    static string? FindMissing()
    {
        if (!OperatingSystem.IsLinux()) return null;
        var missing = libraries.Where(library => !NativeLibrary.TryLoad(library.File, out _)).Select(library => library.Package).ToArray();
        return missing.Length == 0 ? null : $"Drawing needs libraries that are not installed: apt-get install {string.Join(' ', missing)}";
    }

    [LibraryImport("libc", EntryPoint = "setenv", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int SetEnvironment(string name, string value, int overwrite);
}
