// Makes what friends download, unpack and double-click: dotnet run share.cs [windows|mac|mac-intel|linux ...] [http://ADDRESS:5080]
// With an address they play on that server.
using System.Diagnostics;
using System.Formats.Tar;
using System.IO.Compression;
using System.Runtime.CompilerServices;
using System.Text;

const UnixFileMode Runs = (UnixFileMode)0b111_101_101, IsRead = (UnixFileMode)0b110_100_100;

(string Name, string System, string Folder)[] all = [("windows", "win-x64", "Tolvix/game/"), ("mac", "osx-arm64", "Tolvix.app/Contents/MacOS/"), ("mac-intel", "osx-x64", "Tolvix.app/Contents/MacOS/"), ("linux", "linux-x64", "Tolvix/game/")];
var server = args.FirstOrDefault(static arg => Uri.TryCreate(arg, UriKind.Absolute, out var address) && address.Scheme is "http" or "https");
var wanted = args.Where(arg => arg != server).ToArray();
if (wanted.Except(all.Select(static copy => copy.Name)).Any())
{
    Console.Error.WriteLine($"There are {string.Join(", ", all.Select(static copy => copy.Name))}, and a server's address looks like http://192.168.1.20:5080");
    return 1;
}
var root = Path.GetDirectoryName(PathOfThis())!;
var target = Directory.CreateDirectory(Path.Combine(root, "copies")).FullName;
foreach (var (name, system, folder) in all)
{
    if (wanted.Length > 0 && !wanted.Contains(name)) continue;
    // Builds of its own, so that the checkout's stay as they are, and new ones, so that nothing old gets into a copy.
    var work = Path.Combine(target, "build", system);
    var program = Path.Combine(work, "program");
    if (Directory.Exists(work)) Directory.Delete(work, true);
    using var publish = Process.Start("dotnet", ["publish", Path.Combine(root, "desktop"), "-c", "Release", "-r", system, "--self-contained", "-p:PublishReadyToRun=true", "--artifacts-path", work, "-o", program, "-v", "quiet", "-nologo"]);
    publish.WaitForExit();
    if (publish.ExitCode != 0) return publish.ExitCode;
    if (server != null) File.WriteAllText(Path.Combine(program, "server.txt"), server);

    var files = Directory.GetFiles(program, "*", SearchOption.AllDirectories).Order(StringComparer.Ordinal)
        .Select(file => (Path: file, Name: folder + Path.GetRelativePath(program, file).Replace('\\', '/'))).ToList();
    if (name.StartsWith("mac"))
    {
        files.Add((Path.Combine(root, "desktop/macos/Info.plist"), "Tolvix.app/Contents/Info.plist"));
        files.Add((Path.Combine(root, "desktop/macos/tolvix.icns"), "Tolvix.app/Contents/Resources/tolvix.icns"));
    }
    else
    {
        // Whoever unpacks it sees one program and one folder.
        var starter = files.Find(static file => Path.GetFileNameWithoutExtension(file.Path) == "tolvix" && Path.GetExtension(file.Path) is "" or ".exe");
        LookIntoFolder(starter.Path, "game");
        files[files.IndexOf(starter)] = (starter.Path, "Tolvix/" + Path.GetFileName(starter.Path));
    }
    var archive = Path.Combine(target, $"Tolvix-{name}{(name == "windows" ? ".zip" : ".tar.gz")}");
    if (name == "windows") WriteZip(archive, files);
    else WriteTar(archive, files);
    Console.WriteLine($"{archive} ({new FileInfo(archive).Length >> 20} MB)");
}
return 0;

// A program knows by a text with room for long paths which library it starts, and finds all others beside that one.
static void LookIntoFolder(string starter, string folder)
{
    const string Library = "tolvix.dll";
    var content = File.ReadAllBytes(starter);
    var place = content.AsSpan().IndexOf(Encoding.UTF8.GetBytes(Library + new string('\0', 100)));
    Encoding.UTF8.GetBytes($"{folder}/{Library}").CopyTo(content, place);
    File.WriteAllBytes(starter, content);
}

static void WriteZip(string archive, List<(string Path, string Name)> files)
{
    using var zip = new ZipArchive(File.Create(archive), ZipArchiveMode.Create);
    foreach (var (path, name) in files) zip.CreateEntryFromFile(path, name, CompressionLevel.SmallestSize);
}

// Whoever packs on Windows has files that know nothing of modes, so these are set here.
static void WriteTar(string archive, List<(string Path, string Name)> files)
{
    using var tar = new TarWriter(new GZipStream(File.Create(archive), CompressionLevel.SmallestSize));
    foreach (var (path, name) in files)
    {
        using var content = File.OpenRead(path);
        tar.WriteEntry(new PaxTarEntry(TarEntryType.RegularFile, name) { Mode = Path.GetFileName(name) == "tolvix" ? Runs : IsRead, DataStream = content });
    }
}

static string PathOfThis([CallerFilePath] string path = "") => path;
