namespace Tolvix.Server;

/// <summary>The money of the Xi Dach tables. Each call happens whole or not at all.</summary>
interface IXiDachBooks
{
    /// <summary>The player's gold; refuses whoever may not play or can't pay the lowest stake.</summary>
    long Admit(string player, long lowestStake);

    long GoldOf(string player);

    /// <summary>Keeps gold from being spent elsewhere until the round is settled. Gives how much there was to keep.</summary>
    long Hold(string player, long most);

    /// <summary>Moves the money of a round, and frees what was held for it.</summary>
    /// <param name="changes">No loss is higher than what was held.</param>
    void Settle(IReadOnlyDictionary<string, long> changes);
}
