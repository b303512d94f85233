using System.Collections;

namespace Tolvix.Game;

/// <summary>The bets between the matches of a series, as the table sees them.</summary>
public interface IPlayerBetController
{
    /// <summary>Somebody's bet is awaited.</summary>
    bool IsActiveBetProcessing { get; }

    VFXBetPool Bag { get; }

    /// <summary>Only tables with a pot have it.</summary>
    void Show(bool isShow);

    /// <param name="reset">A new match begins; otherwise the cards go on.</param>
    void Cleanup(bool reset);

    void OnBetPoolUpdated(IPot? pot);

    void ShowAndSetCurrentPot(long currentPot, bool setText);

    void ShowBetMe(IBetInfo startBet);

    void ShowBetThem(IBetInfo startBet);

    /// <summary>A routine that shows what somebody did.</summary>
    IEnumerator OnPlayerBetSuccess(IBetResponse playerbet);

    /// <summary>Money went into the pot or came out of it.</summary>
    void OnPoolItemChange(IReadOnlyList<IItemChange> poolItems);

    /// <summary>What comes next is only what has been there.</summary>
    void AskingResume();

    void ClearAllVfxTexts();
}
