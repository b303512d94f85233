namespace Tolvix.Protocol;

/// <summary>A price in the two currencies of the game.</summary>
public interface IItemPrice
{
    long GetGold();
    long GetVora();

    /// <summary>The price of so many; this one stays as it is.</summary>
    IItemPrice Mul(long count);
}
