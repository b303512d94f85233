namespace Tolvix.Engine;

/// <summary>The authored object trees of the program, by the names of their files.</summary>
public static class Templates
{
    static readonly Lock opening = new();
    static TemplateSource? opened;

    internal static TemplateSource Source
    {
        get
        {
            lock (opening)
            {
                if (opened == null) Open(Assets.Root);
                return opened!;
            }
        }
    }

    /// <summary>
    /// Reads on any thread what the first template would have to wait for. Whoever uses templates meanwhile waits for it.
    /// </summary>
    public static void Prepare()
    {
        lock (opening)
        {
            if (opened != null) return;
            ComponentTypes.ReadAssemblies();
            Open(Assets.Root);
        }
    }

    public static IEnumerable<string> Names => Source.Names.Order();

    /// <summary>Reads the folders "templates" and "styles" below a root. Without this call, those of the program.</summary>
    public static void Open(string root)
    {
        opened = new TemplateSource();
        opened.AddFolder(root);
    }

    /// <summary>Adds a template that is in no folder.</summary>
    public static void Add(string name, string path, string text)
    {
        Source.Add(name, path, () => new StringReader(text));
    }

    /// <summary>Objects that were made from it stay.</summary>
    public static void Remove(string name)
    {
        Source.Remove(name);
    }

    public static void AddStyles(string path, string text) => Source.AddStyles(path, new StringReader(text));

    public static Template? Find(string name) => Source.Find(name);

    /// <exception cref="ArgumentException">There is no such template.</exception>
    public static SceneObject Instantiate(string name, SceneObject? parent = null, bool? active = null) =>
        (Find(name) ?? throw new ArgumentException($"There is no template {name}")).Instantiate(parent, active);

    /// <summary>The templates whose outermost element is such a component.</summary>
    public static IEnumerable<string> NamesOf<T>() where T : Component =>
        Names.Where(static name => Source.FindTemplate(name, [])?.Name is { } type && typeof(T).IsAssignableFrom(ComponentTypes.Find(type)));

    /// <summary>What is wrong with any template, each with file and line.</summary>
    public static List<string> Check() => [.. Names.ToList().SelectMany(name => Find(name)!.Problems)];
}
