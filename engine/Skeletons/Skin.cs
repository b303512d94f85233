namespace Tolvix.Engine;

/// <summary>What a slot shows: a drawing that lies where its own frame says.</summary>
public sealed class Attachment(string name, string sprite)
{
    Sprite? found;

    /// <summary>The same place and name with another picture.</summary>
    public Attachment(string name, Sprite sprite) : this(name, sprite.Name) => found = sprite;

    public string Name => name;

    public string SpriteName => sprite;

    public Sprite Sprite => found ??= Sprites.Get(sprite);
}

/// <summary>Attachments by slot and name. Skins add up, so an outfit is a skin made of several.</summary>
public sealed class Skin(string name)
{
    readonly Dictionary<(int Slot, string Name), Attachment?> attachments = [];

    public string Name => name;

    public IReadOnlyDictionary<(int Slot, string Name), Attachment?> Attachments => attachments;

    public Attachment? Find(int slot, string attachment) => attachments.GetValueOrDefault((slot, attachment));

    /// <summary>Null hides what other parts of an outfit have there.</summary>
    public void Set(int slot, string attachment, Attachment? value) => attachments[(slot, attachment)] = value;

    /// <summary>Takes over what the other has. Where both have something the later one stays, and what one of them hides stays hidden.</summary>
    public void Add(Skin other)
    {
        foreach (var (key, value) in other.attachments)
            if (!attachments.TryGetValue(key, out var own) || own != null) attachments[key] = value;
    }
}
