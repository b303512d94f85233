namespace Tolvix.Engine;

/// <summary>An object tree that was authored in a file, ready to be made any number of times.</summary>
public sealed class Template
{
    readonly TemplateSource source;
    TemplateNode[]? nodes;
    List<string> problems = [];

    internal Template(string name, TemplateSource source)
    {
        Name = name;
        this.source = source;
    }

    public string Name { get; }

    /// <summary>What is wrong with the template, each with its file and line.</summary>
    public IReadOnlyList<string> Problems
    {
        get
        {
            Load();
            return problems;
        }
    }

    /// <summary>
    /// Makes the tree below a parent. All public members are set before anything is created, which happens inside this
    /// call if the new object is active. "active" overrides what the template says.
    /// </summary>
    public SceneObject Instantiate(SceneObject? parent = null, bool? active = null)
    {
        var nodes = Load();
        var objects = new SceneObject[nodes.Length];
        for (var i = 0; i < nodes.Length; i++)
        {
            var node = nodes[i];
            // The root stays off until everything is set, so that nothing below wakes too early.
            var made = objects[i] = new SceneObject(node.Name, i == 0 ? parent : objects[node.Parent], i != 0 && node.IsActive);
            node.Placement.Apply(made.Rect);
            foreach (var type in node.Components) made.AddQuietly((Component)Activator.CreateInstance(type)!);
        }
        for (var i = 0; i < nodes.Length; i++)
            foreach (var setting in nodes[i].Settings)
                setting.Member.TryWrite(objects[i].Components[setting.Component], setting.Value.Make(objects));
        if (active ?? nodes[0].IsActive) objects[0].SetActive(true);
        return objects[0];
    }

    TemplateNode[] Load()
    {
        if (nodes != null) return nodes;
        var found = new List<string>();
        var element = source.FindTemplate(Name, found) ?? new TemplateElement("Object", new TemplatePlace(Name, 0));
        nodes = new TemplateCompiler(source, found).Compile(new TemplateExpander(source, found).ExpandRoot(element), Name);
        problems = found;
        foreach (var problem in found) Log.Error(problem);
        return nodes;
    }
}

sealed record TemplateSetting(int Component, AuthoredMember Member, TemplateValue Value);

/// <summary>One object of a template; parents come before their children.</summary>
sealed class TemplateNode(string name, int parent, bool isActive, TemplatePlacement placement)
{
    public string Name => name;

    public int Parent => parent;

    public bool IsActive => isActive;

    public TemplatePlacement Placement => placement;

    public List<Type> Components { get; } = [];

    public List<TemplateSetting> Settings { get; } = [];
}
