using System.Runtime.InteropServices;
using Microsoft.Xna.Framework.Input;

namespace Tolvix.Engine;

/// <summary>The program's window and its frame loop. It goes on in the background, because others wait at the table.</summary>
public sealed class ProgramWindow : Game
{
    static readonly TimeSpan activeFrame = TimeSpan.FromSeconds(1 / 60.0), inactiveFrame = TimeSpan.FromSeconds(1 / 20.0);
    static ProgramWindow? current;

    readonly GraphicsDeviceManager graphics;
    readonly Action open;
    readonly string? icon;
    World? world;
    Renderer? renderer;
    int lastWheel, lastSideWheel;
    bool isMinimized;
    volatile bool isToldToEnd;

    /// <param name="size">Without one it takes most of the screen, whatever that has.</param>
    /// <param name="open">Builds the first objects, once there is a world.</param>
    /// <param name="icon">The sprite that stands for the program.</param>
    public ProgramWindow(string title, Point? size, Action open, string? icon = null)
    {
        current = this;
        this.open = open;
        this.icon = icon;
        Tidiness.KeepTexturesApart();
        Fonts.Prepare();
        Sdl.ShowInputMethods();
        var (width, height) = size ?? MostOfTheScreen();
        graphics = new GraphicsDeviceManager(this)
        {
            GraphicsProfile = Microsoft.Xna.Framework.Graphics.GraphicsProfile.HiDef,
            PreferredBackBufferWidth = width,
            PreferredBackBufferHeight = height,
            PreferredDepthStencilFormat = Microsoft.Xna.Framework.Graphics.DepthFormat.None,
            HardwareModeSwitch = false,
        };
        InactiveSleepTime = TimeSpan.Zero;
        TargetElapsedTime = activeFrame;
        IsMouseVisible = true;
        Window.Title = title;
        Window.AllowUserResizing = true;
        Window.TextInput += (_, e) =>
        {
            if (!char.IsControl(e.Character)) world?.Input.Type(e.Character.ToString());
        };
        Window.KeyDown += (_, e) => PressKey(e.Key);
        Window.KeyUp += (_, e) => world?.Input.Release(e.Key);
    }

    /// <summary>Without one the window library would go on in silence, drawing for nobody.</summary>
    public static bool HasDisplay { get; } = !OperatingSystem.IsLinux()
        || new[] { "DISPLAY", "WAYLAND_DISPLAY", "SDL_VIDEODRIVER" }.Any(static name => !string.IsNullOrEmpty(Environment.GetEnvironmentVariable(name)));

    /// <summary>Shows the window until the program ends. Being told to end by the system counts as closing the window.</summary>
    public void Show()
    {
        using var interrupted = PosixSignalRegistration.Create(PosixSignal.SIGINT, End);
        using var terminated = PosixSignalRegistration.Create(PosixSignal.SIGTERM, End);
        using var hungUp = PosixSignalRegistration.Create(PosixSignal.SIGHUP, End);
        OpenWorld();
        try
        {
            Run();
        }
        catch (Microsoft.Xna.Framework.Graphics.NoSuitableGraphicsDeviceException exception)
        {
            Log.Exception(exception);
            Sdl.ShowError(Device.ProgramName, "Máy cần trình điều khiển card màn hình có OpenGL.\n\nThis machine needs a graphics driver with OpenGL.");
            // The library can't take apart a window that it has half made.
            Environment.Exit(1);
        }

        void End(PosixSignalContext signal)
        {
            signal.Cancel = true;
            isToldToEnd = true;
        }
    }

    /// <summary>Ends the program as if the player had closed its window. Without a window nothing happens.</summary>
    public static void Close() => current?.Exit();

    public static bool IsFullScreen => current is { graphics.IsFullScreen: true };

    public static void ToggleFullScreen()
    {
        if (current is not { graphics: var graphics }) return;
        // The window comes back at the size that the player gave it.
        if (!graphics.IsFullScreen) (graphics.PreferredBackBufferWidth, graphics.PreferredBackBufferHeight) = (current.Width, current.Height);
        graphics.ToggleFullScreen();
    }

    /// <summary>Other threads begin with the drawings of the first picture while the window is still being made.</summary>
    void OpenWorld()
    {
        world = new World();
        world.Scaler.WindowSize = new Vector2(graphics.PreferredBackBufferWidth, graphics.PreferredBackBufferHeight);
        open();
        world.BeginFrame();
        Sprites.Preload(world);
        world.EndFrame();
    }

    protected override void LoadContent()
    {
        Sdl.WatchClicks();
        renderer = new Renderer(GraphicsDevice);
        if (icon != null) ShowIcon(icon).Forget();
        // The window opens after this. Its first picture is ready then, and nobody looks at a black one.
        DrawFrame();
        // Some drivers learn only so that the window has got its size since it was made.
        GraphicsDevice.Present();
    }

    // The world has its own clock, so all of a frame happens here, at most sixty times a second.
    protected override void Draw(GameTime gameTime)
    {
        if (isToldToEnd) Exit();
        if (world == null || renderer == null) return;
        var minimized = Sdl.IsMinimized(Window.Handle);
        if (minimized != isMinimized)
        {
            isMinimized = minimized;
            world.Pause(minimized);
        }
        ReadMouse(world.Input);
        if (world.Input.Buttons != PointerButtons.None || world.Input.KeyPresses.Count > 0) Tidiness.Wait();
        DrawFrame();
        Preferences.SaveSoon();
        Tidiness.Keep();
    }

    void DrawFrame()
    {
        world!.Scaler.WindowSize = new Vector2(Width, Height);
        world.BeginFrame();
        if (!isMinimized)
        {
            renderer!.Draw(world, Width, Height);
            Film.Current?.Take(GraphicsDevice, Width, Height);
        }
        world.EndFrame();
    }

    protected override void OnActivated(object sender, EventArgs args)
    {
        TargetElapsedTime = activeFrame;
        if (world == null) return;
        world.Input.HasFocus = true;
        world.Focus(true);
    }

    protected override void OnDeactivated(object sender, EventArgs args)
    {
        // It goes on playing, but nobody looks closely.
        TargetElapsedTime = inactiveFrame;
        if (world == null) return;
        world.Input.HasFocus = false;
        world.Input.ReleaseAll();
        world.Focus(false);
    }

    protected override void OnExiting(object sender, ExitingEventArgs args) => world?.Quit();

    /// <summary>In the design's shape, with room for the title bar and the system's own bars.</summary>
    static Point MostOfTheScreen()
    {
        var screen = Microsoft.Xna.Framework.Graphics.GraphicsAdapter.DefaultAdapter.CurrentDisplayMode;
        var scale = MathF.Min(screen.Width * 0.9f / CanvasScaler.DesignSize.X, screen.Height * 0.8f / CanvasScaler.DesignSize.Y);
        return (CanvasScaler.DesignSize * scale).ToPoint();
    }

    int Width => Math.Max(1, GraphicsDevice.PresentationParameters.BackBufferWidth);

    int Height => Math.Max(1, GraphicsDevice.PresentationParameters.BackBufferHeight);

    async Task ShowIcon(string name)
    {
        using var image = await Task.Run(() => ArtCache.Load(SvgArt.Open(name), name, 1));
        if (image != null) Sdl.SetIcon(Window.Handle, image);
    }

    void PressKey(Keys key)
    {
        if (key == Keys.F11) ToggleFullScreen();
        else world?.Input.Press(key);
    }

    void ReadMouse(RawInput input)
    {
        var mouse = Mouse.GetState();
        input.Wheel = new Vector2(mouse.HorizontalScrollWheelValue - lastSideWheel, mouse.ScrollWheelValue - lastWheel) / 120;
        (lastSideWheel, lastWheel) = (mouse.HorizontalScrollWheelValue, mouse.ScrollWheelValue);
        var (buttons, x, y) = (
            (mouse.LeftButton == ButtonState.Pressed ? PointerButtons.Left : 0)
            | (mouse.RightButton == ButtonState.Pressed ? PointerButtons.Right : 0)
            | (mouse.MiddleButton == ButtonState.Pressed ? PointerButtons.Middle : 0), mouse.X, mouse.Y);
        // Of several clicks since the last frame each gets its own frames and hits what it was meant for.
        if (Sdl.TryTakeClick(out var click)) (buttons, x, y) = click;
        input.Pointer = new Vector2(x, Height - y) * world!.CanvasSize / new Vector2(Width, Height);
        input.Buttons = IsActive ? buttons : PointerButtons.None;
    }
}
