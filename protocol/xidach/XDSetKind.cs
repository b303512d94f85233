namespace Tolvix.Protocol;

/// <summary>What a hand is, from the weakest up. A hand over 21 and one below its holder's minimum are both bust.</summary>
public enum XDSetKind { None = 0, Bust = 1, Generic = 2, Charlie = 3, Blackjack = 4, DoubleAces = 5 }

/// <summary>What a hand counts.</summary>
public readonly record struct XDPointInfo(int points, XDSetKind kind);
