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
    void Settle(IEnumerable<Share> shares);
}

/// <param name="Held">All that was held for the round.</param>
/// <param name="Change">What the player wins, or below 0 loses, which is never more than was held.</param>
readonly record struct Share(string Player, long Held, long Change);
