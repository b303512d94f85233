namespace Tolvix.Protocol;

/// <summary>A change of what somebody holds.</summary>
public interface IItemChange : IItem
{
    long GetDelta();

    /// <summary>Whose holding changed.</summary>
    string GetOwner();

    /// <summary>Where it came from: another player or a named source, such as a pot.</summary>
    string GetSource();
}

/// <param name="quantity">What the owner holds after the change.</param>
public sealed class ItemChangeDefault(int id, long quantity, long changes, string owner, string fromSource) : IItemChange
{
    public int GetId() => id;

    public long GetQuantity() => quantity;

    public long GetDelta() => changes;

    public string GetOwner() => owner;

    public string GetSource() => fromSource;
}

/// <summary>What a game brought one player: the changes in their order, and the holding after them.</summary>
public sealed class ItemChangeGroup
{
    public List<IItemChange> Changes { get; } = [];

    public long CurrentQuantity { get; set; }
}
