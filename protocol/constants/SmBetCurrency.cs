namespace Tolvix.Protocol;

/// <summary>A bet in one of the two table currencies; the other one is 0.</summary>
public sealed class SmBetCurrency
{
    public long gold;
    public long silver;

    public static SmBetCurrency Create(long value, bool isBetGold) =>
        isBetGold ? new() { gold = value } : new() { silver = value };

    public long GetDefault() => gold >= 1 ? gold : silver;
}
