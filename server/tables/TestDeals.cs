namespace Tolvix.Server;

/// <summary>The hands that staff have chosen for a test table, a sheet for each deal and then from the first again.</summary>
sealed class TestDeals
{
    const int MostSheets = 100;

    readonly int[][][][] sheets;
    int next;

    TestDeals(int[][][][] sheets) => this.sheets = sheets;

    /// <summary>Refuses whoever isn't staff, and what can't be dealt.</summary>
    public static TestDeals For(Ledger ledger, string player, int[][][][] sheets, int seats, int longestHand)
    {
        ledger.Do(work => StaffOnly.Check(work, player));
        if (sheets.Length is 0 or > MostSheets || !sheets.All(sheet => CardSheet.IsValid(sheet, seats, longestHand))) throw Refusal.BadInput("Nobody can deal that.");
        return new TestDeals(sheets);
    }

    /// <summary>The cards of each seat, which may be fewer than it needs.</summary>
    /// <param name="idOf">A card's id in the game, by its suit and value.</param>
    public Queue<int>[] Next(Func<int, int, int> idOf) =>
        [.. sheets[next++ % sheets.Length].Select(hand => new Queue<int>(hand.Select(card => idOf(card[0], card[1]))))];
}
