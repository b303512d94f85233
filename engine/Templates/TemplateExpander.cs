using System.Text.RegularExpressions;

namespace Tolvix.Engine;

/// <summary>
/// Turns what a template says in short into plain elements: styles are laid under the elements that name them, other
/// templates are put in place of their <c>Use</c>, and {names} are filled from the attributes of the element that uses
/// the style or template. Without such an attribute, the attribute that asks for it is left out.
/// </summary>
sealed partial class TemplateExpander(TemplateSource source, List<string> problems)
{
    const int DeepestNesting = 32;

    int depth;

    /// <summary>A whole template that nobody gives anything to.</summary>
    public TemplateElement ExpandRoot(TemplateElement root) => Expand(Fill(root, new TemplateElement("", root.Place), out _));

    TemplateElement Expand(TemplateElement element)
    {
        if (++depth > DeepestNesting)
        {
            Report(element.Place, "the templates use each other in a circle");
            depth--;
            return new TemplateElement("Object", element.Place);
        }
        var result = element.Name == "Use" ? ExpandUse(element) : ExpandStyles(element);
        depth--;
        return result;
    }

    TemplateElement ExpandUse(TemplateElement use)
    {
        var name = use["template"];
        var template = name == null ? null : source.FindTemplate(name, problems);
        if (template == null)
        {
            Report(use.Place, name == null ? "Use needs a template" : $"there is no template {name}");
            return new TemplateElement("Object", use.Place);
        }
        var filled = Fill(template, use, out var taken);
        foreach (var attribute in use.Attributes)
            if (attribute.Name != "template" && !taken.Contains(attribute.Name)) Merge(filled, attribute);
        filled = Expand(filled);
        AddChildren(filled, use.Children);
        return filled;
    }

    TemplateElement ExpandStyles(TemplateElement element)
    {
        var result = new TemplateElement(element.Name, element.Place);
        var taken = new HashSet<string>();
        foreach (var style in (element["style"] ?? "").Split(' ', StringSplitOptions.RemoveEmptyEntries))
            LayStyle(result, style, element, taken, 0);
        foreach (var attribute in element.Attributes)
            if (attribute.Name != "style" && !taken.Contains(attribute.Name)) Merge(result, attribute);
        AddChildren(result, element.Children);
        return result;
    }

    void LayStyle(TemplateElement target, string name, TemplateElement user, HashSet<string> taken, int level)
    {
        var style = source.FindStyle(name);
        if (style == null || level > DeepestNesting)
        {
            Report(user.Place, style == null ? $"there is no style {name}" : $"style {name} builds on itself");
            return;
        }
        // What a style builds on is filled from the style as well as from the element.
        var givers = new TemplateElement(user.Name, user.Place);
        foreach (var attribute in style.Attributes) givers.Set(attribute);
        foreach (var attribute in user.Attributes) givers.Set(attribute);
        foreach (var below in (style["base"] ?? "").Split(' ', StringSplitOptions.RemoveEmptyEntries))
            LayStyle(target, below, givers, taken, level + 1);
        var filled = Fill(style, user, out var used);
        taken.UnionWith(used);
        foreach (var attribute in filled.Attributes)
            if (attribute.Name is not ("name" or "base") && !taken.Contains(attribute.Name)) Merge(target, attribute);
        AddChildren(target, filled.Children);
    }

    /// <summary>A child called Set changes one that is there already; the others are added.</summary>
    void AddChildren(TemplateElement target, List<TemplateElement> children)
    {
        foreach (var child in children)
        {
            if (child.Name != "Set")
            {
                target.Children.Add(Expand(child));
                continue;
            }
            var name = child["name"];
            var found = name == null ? null : Find(target, name);
            if (found == null)
            {
                Report(child.Place, name == null ? "Set needs the name of a child" : $"there is no {name} to set");
                continue;
            }
            var changes = ExpandStyles(child);
            foreach (var attribute in changes.Attributes)
                if (attribute.Name != "name") Merge(found, attribute.Name == "rename" ? attribute with { Name = "name" } : attribute);
            found.Children.AddRange(changes.Children);
        }
    }

    static TemplateElement? Find(TemplateElement element, string name)
    {
        foreach (var child in element.Children)
        {
            if (child["name"] == name) return child;
            if (Find(child, name) is { } found) return found;
        }
        return null;
    }

    static void Merge(TemplateElement target, TemplateAttribute attribute)
    {
        // Components add up; everything else is replaced.
        if (attribute.Name == "with" && target["with"] is { } there) attribute = attribute with { Value = $"{there} {attribute.Value}" };
        target.Set(attribute);
    }

    static TemplateElement Fill(TemplateElement element, TemplateElement user, out HashSet<string> taken)
    {
        var used = taken = [];
        var copy = element.Copy();
        FillTree(copy);
        // Where and whether an object shows is its own matter, even when its parts ask for it too.
        used.RemoveWhere(name => TemplatePlacement.Names.Contains(name) || name is "with" or "template");
        return copy;

        // False for an element whose "if" asks for what nobody gave.
        bool FillTree(TemplateElement at)
        {
            for (var i = at.Attributes.Count - 1; i >= 0; i--)
            {
                var attribute = at.Attributes[i];
                if (!attribute.Value.Contains('{')) continue;
                var isMissing = false;
                var value = Placeholder().Replace(attribute.Value, match =>
                {
                    var name = match.Groups[1].Value;
                    if (user[name] is { } given)
                    {
                        used.Add(name);
                        return given;
                    }
                    if (match.Groups[2].Success) return match.Groups[2].Value;
                    isMissing = true;
                    return "";
                });
                if (!isMissing) at.Attributes[i] = attribute with { Value = value };
                else if (attribute.Name == "if") return false;
                else at.Attributes.RemoveAt(i);
            }
            at.Remove("if");
            at.Children.RemoveAll(child => !FillTree(child));
            return true;
        }
    }

    void Report(TemplatePlace place, string message) => problems.Add($"{place}: {message}");

    /// <summary>{name} or {name|what counts without it}. Numbers stay: they belong to text formats.</summary>
    [GeneratedRegex(@"\{([A-Za-z]\w*)(?:\|([^}]*))?\}")]
    private static partial Regex Placeholder();
}
