using System.Diagnostics;
using System.Globalization;
using System.Reflection;
using System.Runtime.InteropServices;
using System.Text;

namespace Tolvix.Engine;

/// <summary>What the program asks of the machine it runs on.</summary>
public static partial class Device
{
    /// <summary>Stands in where there is no window, and so no clipboard.</summary>
    static string ownClipboard = "";

    /// <summary>What the user knows the program by, as the build names its product. Its folders are called so.</summary>
    public static string ProgramName { get; } = typeof(Device).Assembly.GetCustomAttribute<AssemblyProductAttribute>()!.Product;

    public static int MemoryMegabytes => (int)(GC.GetGCMemoryInfo().TotalAvailableMemoryBytes / (1024 * 1024));

    /// <summary>Where this user's program keeps its data. Asked without checking, since a new user has no such folder yet.</summary>
    public static string DataFolder =>
        Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), ProgramName);

    /// <summary>The two letters of the user's language: "vi", "en".</summary>
    public static string Language { get; private set; } = CultureInfo.CurrentUICulture.TwoLetterISOLanguageName;

    public static string Clipboard
    {
        get => Sdl.GetClipboard() ?? ownClipboard;
        set
        {
            ownClipboard = value;
            Sdl.SetClipboard(value);
        }
    }

    /// <summary>The part of the canvas that nothing of the device covers: in a window, all of it.</summary>
    public static Vector4 SafeArea => new(0, 0, World.Current.CanvasSize.X, World.Current.CanvasSize.Y);

    /// <summary>Numbers and dates read and write the same on every machine; what people see is formatted on purpose.</summary>
    public static void FixCulture()
    {
        // The device's language must still be told afterwards.
        Language = CultureInfo.CurrentUICulture.TwoLetterISOLanguageName;
        CultureInfo.DefaultThreadCurrentCulture = CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        CultureInfo.DefaultThreadCurrentUICulture = CultureInfo.CurrentUICulture = CultureInfo.InvariantCulture;
    }

    /// <summary>Windows gives a program that has a window no console, but lets it write to the one it was started from.</summary>
    public static void JoinConsole()
    {
        const uint parent = uint.MaxValue;
        if (!OperatingSystem.IsWindows()) return;
        AttachConsole(parent);
        // The console's own letters are those of one language, and people's folders have names in all of them.
        var letters = Console.OutputEncoding;
        Console.OutputEncoding = Encoding.UTF8;
        AppDomain.CurrentDomain.ProcessExit += (_, _) => Console.OutputEncoding = letters;
    }

    /// <summary>Opens a web page in the system's browser. Anything else is refused: an address may come from anybody.</summary>
    public static bool OpenLink(string address)
    {
        if (!IsWebAddress(address, out var link))
        {
            Log.Warn($"\"{address}\" is no web address, so it is not opened");
            return false;
        }
        return Launch(link);
    }

    /// <summary>Shows one of the program's own files in whatever the system has for it.</summary>
    public static bool OpenFile(string path) => Launch(path);

    static bool Launch(string address)
    {
        try
        {
            using var process = Process.Start(new ProcessStartInfo(address) { UseShellExecute = true });
            return true;
        }
        catch (Exception exception) when (exception is System.ComponentModel.Win32Exception or FileNotFoundException or PlatformNotSupportedException)
        {
            Log.Error($"Nothing can open {address}: {exception.Message}");
            return false;
        }
    }

    internal static bool IsWebAddress(string address, out string link)
    {
        var isWeb = Uri.TryCreate(address, UriKind.Absolute, out var uri) && (uri.Scheme == Uri.UriSchemeHttp || uri.Scheme == Uri.UriSchemeHttps);
        link = isWeb ? uri!.AbsoluteUri : "";
        return isWeb;
    }

    [LibraryImport("kernel32")]
    [return: MarshalAs(UnmanagedType.Bool)]
    private static partial bool AttachConsole(uint process);
}
