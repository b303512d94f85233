using System.IO.Compression;
using System.Text;

namespace Tolvix.Engine;

/// <summary>
/// Authored files that came in one file. Its templates and drawings count before the program's own. Closing it takes
/// the names away; what is already shown lives on, and its memory is free when nothing shows it any more.
/// </summary>
public sealed class AssetPack
{
    readonly Dictionary<string, byte[]> files = [];
    readonly List<string> names = [];
    TemplateSource? templates, program;

    AssetPack(string path) => Path = path;

    public string Path { get; }

    /// <summary>The files' paths, as below the assets folder, in the order in which they were packed.</summary>
    public IReadOnlyList<string> Names => names;

    /// <summary>The pack's own templates by name, the main one first.</summary>
    public IEnumerable<string> TemplateNames => names.Where(IsTemplate).Select(System.IO.Path.GetFileNameWithoutExtension)!;

    public bool IsOpen => templates != null;

    /// <summary>Reads the file on another thread. Routines can wait for it; a damaged file is an error of the result.</summary>
    public static AssetPackLoad Load(string path)
    {
        var load = new AssetPackLoad();
        load.Run(Task.Run(() => Read(path, load)));
        return load;
    }

    public Template? FindTemplate(string name) => templates?.Find(name);

    public string? ReadText(string name) => ReadBytes(name) is { } bytes ? Encoding.UTF8.GetString(bytes) : null;

    public byte[]? ReadBytes(string name) => IsOpen ? files.GetValueOrDefault(name) : null;

    public void Close()
    {
        if (!IsOpen) return;
        foreach (var name in names)
            if (SpriteName(name) is { } sprite) Sprites.RemovePacked(sprite);
        program!.RemovePack(templates!);
        templates = null;
        files.Clear();
    }

    internal void Open()
    {
        program = Templates.Source;
        templates = new TemplateSource(program);
        foreach (var name in names)
        {
            var text = () => Encoding.UTF8.GetString(files[name]);
            if (IsTemplate(name)) templates.Add(System.IO.Path.GetFileNameWithoutExtension(name), $"{System.IO.Path.GetFileName(Path)}/{name}", () => new StringReader(text()));
            else if (name.StartsWith("styles/")) templates.AddStyles(name, new StringReader(text()));
            else if (SpriteName(name) is { } sprite) Sprites.AddPacked(sprite, text());
        }
        program.AddPack(templates);
    }

    static AssetPack Read(string path, AssetPackLoad load)
    {
        using var zip = ZipFile.OpenRead(path);
        var pack = new AssetPack(path);
        foreach (var entry in zip.Entries)
        {
            using var content = entry.Open();
            var bytes = new MemoryStream();
            content.CopyTo(bytes);
            if (bytes.Length != entry.Length) throw new InvalidDataException($"{entry.FullName} is cut off");
            pack.files[entry.FullName] = bytes.ToArray();
            pack.names.Add(entry.FullName);
            load.Progress = pack.names.Count / (float)zip.Entries.Count;
        }
        return pack;
    }

    static bool IsTemplate(string name) => name.StartsWith("templates/") && name.EndsWith(".xml");

    static string? SpriteName(string name) => name.StartsWith("art/") && name.EndsWith(".svg") ? name[4..^4] : null;
}
