namespace Tolvix.Protocol;

/// <summary>So many of one item.</summary>
public interface IItem
{
    int GetId();
    long GetQuantity();
}
