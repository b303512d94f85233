namespace Vostrel.Game;

/// <summary>Card sheets for Xi Dach.</summary>
public sealed class XDCheatController : BaseCheatController
{
    protected override int MaxCardsAllowed => XDUtils.MaxCards;

    protected override string SaveKey => "PLAYER_CHEAT_CARDS_XD";

    protected override void OpenTable(int[][][][] sheets) => XDGameSpawner.PlayTest(sheets);
}
