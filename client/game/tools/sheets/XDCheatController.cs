/*
 * Plays the sheets through XDGameSpawner, with hands of up to XDUtils.MaxCards, and stores them
 * under their own key.
 */
namespace Tolvix.Game;

/// <summary>Card sheets for Xi Dach.</summary>
public sealed class XDCheatController : BaseCheatController
{
    internal const string Key = "PLAYER_CHEAT_CARDS_XD";

    protected override int MaxCardsAllowed => XDUtils.MaxCards;

    protected override string SaveKey => Key;

    protected override void OpenTable(int[][][][] sheets) => XDGameSpawner.PlayTest(sheets);
}
