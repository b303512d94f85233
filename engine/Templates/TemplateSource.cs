/*
 * Keeps templates and styles by name. Style files are parsed as they are added, but a template's
 * XML only when FindTemplate first needs it. Templates are looked up in the packs, then in this
 * source's files, then in the parent; styles skip the packs. Template objects and parsed elements
 * are cached apart: Add and Remove drop both for their name, while a pack coming or going drops
 * only Template objects.
 */
using System.Xml;

namespace Tolvix.Engine;

/// <summary>
/// Template and style files, read when they are first asked for. What it lacks comes from the parent; what has come in an
/// asset pack counts before its own.
/// </summary>
sealed class TemplateSource(TemplateSource? parent = null)
{
    readonly Dictionary<string, Template> templates = [];
    readonly Dictionary<string, Func<TextReader>> files = [];
    readonly Dictionary<string, string> paths = [];
    readonly Dictionary<string, TemplateElement?> elements = [];
    readonly Dictionary<string, TemplateElement> styles = [];
    readonly Dictionary<string, TemplateSource> packed = [];

    public IEnumerable<string> Names => files.Keys;

    /// <summary>
    /// Being listed in files is enough for a Template to be made here. It is kept, so later calls
    /// get the same object until something drops it.
    /// </summary>
    public Template? Find(string name)
    {
        if (packed.TryGetValue(name, out var pack)) return pack.Find(name);
        if (templates.TryGetValue(name, out var known)) return known;
        return files.ContainsKey(name) ? templates[name] = new Template(name, this) : parent?.Find(name);
    }

    public void AddPack(TemplateSource pack)
    {
        // When two packs hold the same name, the one added later takes it.
        foreach (var name in pack.files.Keys) packed[name] = pack;
        if (pack.files.Count > 0) Forget();
    }

    public void RemovePack(TemplateSource pack)
    {
        // A name that a later pack has taken over belongs to that pack now and must stay.
        foreach (var name in pack.files.Keys)
            if (packed.GetValueOrDefault(name) == pack) packed.Remove(name);
        if (pack.files.Count > 0) Forget();
    }

    public void AddFolder(string root)
    {
        var templates = Path.Combine(root, "templates");
        // The name is the file's alone, without its subfolder, so files of the same name in
        // different subfolders collide in Add.
        if (Directory.Exists(templates))
            foreach (var path in Directory.EnumerateFiles(templates, "*.xml", SearchOption.AllDirectories))
                Add(Path.GetFileNameWithoutExtension(path), Path.GetRelativePath(root, path), () => File.OpenText(path));
        var looks = Path.Combine(root, "styles");
        if (!Directory.Exists(looks)) return;
        // The first style of a name wins in AddStyles, so sorting the paths keeps the winner from
        // depending on the order in which the file system lists them.
        foreach (var path in Directory.EnumerateFiles(looks, "*.xml", SearchOption.AllDirectories).Order())
        {
            using var text = File.OpenText(path);
            AddStyles(Path.GetRelativePath(root, path), text);
        }
    }

    public void Add(string name, string path, Func<TextReader> open)
    {
        // A duplicate is logged, yet the newer one replaces the older; the caches below are
        // cleared so that the old content is not served again.
        if (paths.TryGetValue(name, out var other)) Log.Error($"{path}: the template {name} is already in {other}");
        files[name] = open;
        paths[name] = path;
        elements.Remove(name);
        templates.Remove(name);
    }

    public void Remove(string name)
    {
        files.Remove(name);
        paths.Remove(name);
        elements.Remove(name);
        templates.Remove(name);
    }

    /// <summary>
    /// Entries that are not a named Style are logged and skipped, and so are repeated names, where
    /// the first stays. Malformed XML is logged rather than thrown.
    /// </summary>
    public void AddStyles(string path, TextReader text)
    {
        try
        {
            foreach (var style in TemplateElement.Parse(path, text).Children)
            {
                var name = style["name"];
                if (style.Name != "Style" || name == null) Log.Error($"{style.Place}: a style is an element Style with a name");
                else if (!styles.TryAdd(name, style)) Log.Error($"{style.Place}: the style {name} is already in {styles[name].Place}");
            }
        }
        catch (XmlException exception)
        {
            Log.Error($"{path}:{exception.LineNumber}: {exception.Message}");
        }
    }

    public TemplateElement? FindStyle(string name) => styles.GetValueOrDefault(name) ?? parent?.FindStyle(name);

    /// <summary>
    /// Null means either that no source has the name or that its file could not be read; only the
    /// second adds to problems. A failure is not cached, so the next call opens the file again, and
    /// it does not fall back to the parent.
    /// </summary>
    public TemplateElement? FindTemplate(string name, List<string> problems)
    {
        if (packed.TryGetValue(name, out var pack)) return pack.FindTemplate(name, problems);
        if (elements.TryGetValue(name, out var known)) return known;
        if (!files.TryGetValue(name, out var open)) return parent?.FindTemplate(name, problems);
        try
        {
            using var text = open();
            return elements[name] = TemplateElement.Parse(paths[name], text);
        }
        catch (XmlException exception)
        {
            problems.Add($"{paths[name]}:{exception.LineNumber}: {exception.Message}");
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            problems.Add($"{paths[name]}: {exception.Message}");
        }
        return null;
    }

    /// <summary>Any template may use one that has changed.</summary>
    void Forget()
    {
        // The parsed elements stay, since the text behind them is the same; only the Template
        // objects are made anew.
        templates.Clear();
        foreach (var pack in packed.Values) pack.templates.Clear();
    }
}
