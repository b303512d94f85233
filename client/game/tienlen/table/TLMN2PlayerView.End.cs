using System.Collections;

namespace Tolvix.Game;

/// <summary>The end of a match at one place.</summary>
partial class TLMN2PlayerView
{
    const int LastPlace = 4;

    /// <summary>Null where nothing ever ends.</summary>
    [UIOutlet("Result", true)] public SeatResult? Result { get; set; }

    /// <summary>Whether the place has been called out larger than the line could tell it.</summary>
    protected virtual bool CallsOutPlace => false;

    /// <summary>Shows place, money and the cards that are left.</summary>
    public virtual IEnumerator EndGame(ITLMN2PlayerResult result, ITLMN2ScoreBoardData board, IReadOnlyList<IItem> moneyItems, IItem[] otherRewards)
    {
        var isInstantWin = board.InstantWin != null;
        if (!CallsOutPlace) CollectAllVFXTexts();
        if (isInstantWin) ShowPlace(result.Rank == 1 ? VFXTexts.AutoWin : VFXTexts.Last, result.Rank == 1, CallsOutPlace, true);
        else PlayPlayerRankVfx(result, CallsOutPlace && !isPlaceShown, true);
        Cheer?.SetActive(result.Rank == 1);

        var money = Move(moneyItems).Where(static total => IsMoney(total.Key)).Sum(static total => total.Value);
        // What others learn, and are given for it, is their own business.
        var more = Move(otherRewards).Where(total => total.Key == ItemIds.Elo || IsMine && (total.Key == ItemIds.Exp || IsMoney(total.Key)))
            .Select(static total => IsMoney(total.Key) ? LocalizationManager.I!.Get("TIENLEN_END_GIFT", Describe(total.Key, total.Value)) : Describe(total.Key, total.Value));
        var left = ToCards(result.GetLegacyCardsLeft());
        // Who gives up in the betting pays for no card, and neither does who wins by that.
        var costsNothing = isInstantWin || money == 0 || result.Rank == 1;
        Result?.Show(isInstantWin && result.Rank > 1 ? LastPlace : result.Rank, CallsOutPlace ? null : NameOfPlace(result, board, left.Length), money, string.Join("  ", more), costsNothing ? null : WhatCostExtra(result.Rank, left), left.Length > 0 && !CallsOutPlace);
        ShowUnusedCards(result, costsNothing);
        yield return Wait.Seconds(TLMN2Pace.Result / 1000f);
    }

    static bool IsMoney(int item) => item is ItemIds.Gold or ItemIds.Silver;

    /// <summary>Where all but the first one are last, their cards tell them apart.</summary>
    static string NameOfPlace(ITLMN2PlayerResult result, ITLMN2ScoreBoardData board, int cards)
    {
        var texts = LocalizationManager.I!;
        if (board.InstantWin != null) return texts.Get(result.Rank == 1 ? "TIENLEN_END_INSTANT_WIN" : "TIENLEN_END_LOST");
        if (result.IsFrozen) return texts.Get("TIENLEN_END_FROZEN");
        if (result.Rank < LastPlace) return texts.Get($"TIENLEN_END_{result.Rank}");
        if (board.Results.Length == 2) return texts.Get("TIENLEN_END_LOST");
        return board.Results.Count(static other => other.Rank == LastPlace) > 1 ? texts.Get(cards == 1 ? "TIENLEN_END_CARD" : "TIENLEN_END_CARDS", cards) : texts.Get("TIENLEN_END_4");
    }

    /// <summary>The twos and bombs that the last one is left with; null without any.</summary>
    static string? WhatCostExtra(int rank, Card[] left)
    {
        if (rank != LastPlace) return null;
        var texts = LocalizationManager.I!;
        var kinds = SpecialCardsFinder.getHeoAndSpecialCards(left).sets
            .GroupBy(static set => set.kind is LastFinishedPunishment.Heo_Black or LastFinishedPunishment.Heo_Red ? LastFinishedPunishment.Heo_Red : set.kind)
            .OrderByDescending(static same => same.Key)
            .Select(same => texts.Get((same.Key, same.Count()) switch
            {
                (LastFinishedPunishment.Heo_Red, 1) => "TIENLEN_LEFT_TWO",
                (LastFinishedPunishment.Heo_Red, _) => "TIENLEN_LEFT_TWOS",
                (LastFinishedPunishment.ThreePairs, _) => "TIENLEN_LEFT_THREE_PAIRS",
                (LastFinishedPunishment.FourPairs, _) => "TIENLEN_LEFT_FOUR_PAIRS",
                _ => "TIENLEN_LEFT_FOUR",
            }, same.Count())).ToArray();
        return kinds.Length == 0 ? null : texts.Get("TIENLEN_LEFT", string.Join(", ", kinds));
    }
}
