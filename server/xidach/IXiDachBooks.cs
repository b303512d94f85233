namespace Tolvix.Server;

/// <summary>The money of a Xi Dach table. Each call happens whole or not at all.</summary>
interface IXiDachBooks
{
    /// <summary>The player's gold; refuses whoever may not play or can't pay the lowest stake.</summary>
    long Admit(string player, long lowestStake);

    long GoldOf(string player);

    /// <summary>
    /// Keeps gold from being spent elsewhere until the round is settled, in place of what was held before. Gives how much
    /// there was to keep.
    /// </summary>
    long Hold(string player, long most);

    /// <summary>Frees what is held for who doesn't play this round after all.</summary>
    void Release(string player);

    /// <summary>Moves the money of a round, and frees all that was held for it.</summary>
    void Settle(IEnumerable<Share> shares);
}

/// <param name="Change">What the player wins, or below 0 loses, which is never more than was held.</param>
readonly record struct Share(string Player, long Change);
