/*
 * Holds XML as a tree that can be changed, where elements and attributes know their file and line
 * for messages. Parse builds it in one pass, with a stack of the elements that are still open;
 * text between tags is not kept. Copy gives a caller a tree of its own, so that one parsed
 * template can be filled in many ways.
 */
using System.Xml;

namespace Tolvix.Engine;

/// <summary>A place in a file, as messages show it.</summary>
readonly record struct TemplatePlace(string File, int Line)
{
    public override string ToString() => $"{File}:{Line}";
}

readonly record struct TemplateAttribute(string Name, string Value, TemplatePlace Place);

/// <summary>An element of a template or style file, with its place in the file.</summary>
sealed class TemplateElement(string name, TemplatePlace place)
{
    public string Name { get; set; } = name;

    public TemplatePlace Place => place;

    public List<TemplateAttribute> Attributes { get; private init; } = [];

    public List<TemplateElement> Children { get; private init; } = [];

    public string? this[string attribute]
    {
        get
        {
            foreach (var candidate in Attributes)
                if (candidate.Name == attribute) return candidate.Value;
            return null;
        }
    }

    /// <summary>Replaces the attribute of that name, or adds it.</summary>
    public void Set(TemplateAttribute attribute)
    {
        var index = Attributes.FindIndex(own => own.Name == attribute.Name);
        if (index < 0) Attributes.Add(attribute);
        else Attributes[index] = attribute;
    }

    public void Remove(string attribute) => Attributes.RemoveAll(own => own.Name == attribute);

    public TemplateElement Copy()
    {
        // Attributes are immutable values, so a new list of them is enough. Children can be
        // changed and are therefore copied in depth.
        var copy = new TemplateElement(Name, place) { Attributes = [.. Attributes] };
        foreach (var child in Children) copy.Children.Add(child.Copy());
        return copy;
    }

    /// <exception cref="XmlException">The text is no XML; the message says where.</exception>
    public static TemplateElement Parse(string file, TextReader text)
    {
        using var reader = XmlReader.Create(text, new XmlReaderSettings { IgnoreComments = true, IgnoreWhitespace = true, DtdProcessing = DtdProcessing.Prohibit });
        var lines = (IXmlLineInfo)reader;
        var open = new Stack<TemplateElement>();
        TemplateElement? root = null;
        while (reader.Read())
        {
            // An empty element has no end node and is never pushed, which keeps pushes and pops in
            // pairs.
            if (reader.NodeType == XmlNodeType.EndElement) open.Pop();
            if (reader.NodeType != XmlNodeType.Element) continue;
            var element = new TemplateElement(reader.Name, new TemplatePlace(file, lines.LineNumber));
            if (open.TryPeek(out var parent)) parent.Children.Add(element);
            root ??= element;
            // Asked before the attributes are visited, because the reader then stands on an
            // attribute and no longer answers for the element.
            var isEmpty = reader.IsEmptyElement;
            while (reader.MoveToNextAttribute())
                element.Attributes.Add(new TemplateAttribute(reader.Name, reader.Value, new TemplatePlace(file, lines.LineNumber)));
            if (!isEmpty) open.Push(element);
        }
        // The reader throws for a text without a root element, so root is set once the loop ends.
        return root!;
    }
}
