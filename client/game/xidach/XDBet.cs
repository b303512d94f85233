namespace Tolvix.Game;

public interface IXDBet
{
    long Gold { get; }
    long Silver { get; }

    /// <summary>The gold, or the silver when there is none.</summary>
    long Value { get; }

    IXDBet Mul(float factor);
}

/// <inheritdoc cref="IXDBet"/>
public sealed record XDBet(long Gold, long Silver) : IXDBet
{
    public long Value => Gold >= 1 ? Gold : Silver;

    /// <summary>Large amounts stay exact; fractions are dropped.</summary>
    public IXDBet Mul(float factor) => new XDBet(Multiply(Gold, factor), Multiply(Silver, factor));

    static long Multiply(long amount, float factor) => (long)(amount * (decimal)factor);
}
