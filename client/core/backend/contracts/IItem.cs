namespace Vostrel.Core;

/// <summary>So many of one item.</summary>
public interface IItem
{
    int GetId();
    long GetQuantity();
}
