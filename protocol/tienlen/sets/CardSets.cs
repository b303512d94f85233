/*
 * Defines the sets that can be played, each joining a kind to a check of its shape. The strongest
 * three also override IsSpecialCompatible to name the sets of other kinds they may chop.
 * BiggerCardSetFinder tries its candidates in line with these rules, so a change here must be
 * matched there.
 */
namespace Tolvix.Protocol;

public sealed class SetSingle(params Card[] cards) : SetBase(SetKind.Single, cards)
{
    public override bool IsValidFormat() => true;
}

public sealed class SetPair(params Card[] cards) : SetBase(SetKind.Pair, cards)
{
    public override bool IsValidFormat() => Card.IsSameCards(Cards);
}

public sealed class SetChain(params Card[] cards) : SetBase(SetKind.Chain, cards)
{
    public override bool IsValidFormat() => Card.IsChainCards(Cards);
}

public sealed class SetThreeSame(params Card[] cards) : SetBase(SetKind.ThreeSame, cards)
{
    public override bool IsValidFormat() => Card.IsSameCards(Cards);
}

public sealed class SetFourSame(params Card[] cards) : SetBase(SetKind.FourSame, cards)
{
    public override bool IsValidFormat() => Card.IsSameCards(Cards);

    /// <summary>
    /// The two kinds are joined before the test for twos: a pair of twos passes, a pair of kings
    /// does not, and three pairs pass whatever their value.
    /// </summary>
    protected override bool IsSpecialCompatible(ICardSet other) =>
        other.Kind == SetKind.ThreePairs || other.Kind is SetKind.Single or SetKind.Pair && other.IsHeo();
}

public sealed class SetThreePairs(params Card[] cards) : SetBase(SetKind.ThreePairs, cards)
{
    public override bool IsValidFormat() => Card.IsChainPairs(Cards);

    /// <summary>
    /// Only a single two; a pair of twos takes four of a kind or four pairs.
    /// </summary>
    protected override bool IsSpecialCompatible(ICardSet other) => other.Kind == SetKind.Single && other.IsHeo();
}

public sealed class SetFourPairs(params Card[] cards) : SetBase(SetKind.FourPairs, cards)
{
    public override bool IsValidFormat() => Card.IsChainPairs(Cards);

    /// <summary>
    /// Adds four of a kind to what SetFourSame accepts.
    /// </summary>
    protected override bool IsSpecialCompatible(ICardSet other) =>
        other.Kind is SetKind.ThreePairs or SetKind.FourSame || other.Kind is SetKind.Single or SetKind.Pair && other.IsHeo();
}
