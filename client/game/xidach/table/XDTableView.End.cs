using System.Collections;

namespace Tolvix.Game;

/// <summary>The settlement: all hands, then the money, first to the dealer and then from there.</summary>
partial class XDTableView
{
    /// <summary>
    /// What the second wave writes must not cover what the first one wrote. For the dealer alone, who may get and pay: below the
    /// first line, as the points stand above it.
    /// </summary>
    static readonly Vector2 secondWaveOffset = new(0, -50);

    /// <param name="isLeaderSpecialSet">The dealer's hand has won by itself.</param>
    public IEnumerator PlayEndGameAndReward(bool isLeaderSpecialSet)
    {
        BeginActivity();
        TurnHighlight.Hide();
        var data = Data!;
        data.GetLeaderWinType(out var leader, out var winType);
        yield return Wait.Seconds(DelayShowHand);

        SupplyCardVfx.HideAllCards();
        AssetSounds.Play(SoundNames.XiDachSeeHand);
        (IXDPlayerData Player, XDPlayerView View)[] seats = [.. from player in data.Players let view = GetPlayerView(player.Id) where view != null select (player, view)];
        // The big word is good news for the dealer alone; everybody else hears how his own hand did.
        var isOurTriumph = winType == LeaderWinType.LeaderWinAll && leader is { IsMainPlayer: true };
        foreach (var (_, view) in seats) view.PlayEndGameVfx(isLeaderSpecialSet, !isOurTriumph);
        if (winType != LeaderWinType.Normal)
            InGameCharacterTexts?.PlayEffectAtTarget(isOurTriumph, BombHole, winType == LeaderWinType.LeaderWinAll ? VFXTexts.WinAll : VFXTexts.LostAll, true, -1, false);
        yield return Wait.Seconds(DelayWinLostVfx);

        var changes = seats.SelectMany(static seat => seat.Player.WinLose ?? []).ToArray();
        var (first, second) = (changes.Where(IsFirst).ToArray(), changes.Where(IsSecond).ToArray());
        var hasBoth = first.Length > 0 && second.Length > 0;
        Pay(first, Vector2.Zero);
        if (hasBoth) yield return Wait.Seconds(DelayFlyCoinVfx);
        Pay(second, hasBoth ? secondWaveOffset : Vector2.Zero);
        yield return Wait.Seconds(hasBoth ? DelayNextGame - DelayFlyCoinVfx : DelayNextGame - 1);

        bool IsFirst(IItemChange change) => !IsMoney(change) || (change.GetOwner() == leader?.Id ? change.GetDelta() > 0 : change.GetDelta() < 0);

        bool IsSecond(IItemChange change) => IsMoney(change) && (change.GetOwner() == leader?.Id ? change.GetDelta() <= 0 : change.GetDelta() >= 0);

        void Pay(IItemChange[] wave, Vector2 offset)
        {
            if (wave.Any(static change => change.GetDelta() > 0)) AssetSounds.Play(SoundNames.CoinCollecting);
            foreach (var (player, view) in seats)
                if (wave.Where(change => change.GetOwner() == player.Id).ToArray() is { Length: > 0 } own) view.HandleItemChanges(own, player.Id == leader?.Id ? offset : Vector2.Zero);
        }
    }

    static bool IsMoney(IItemChange change) => change.GetId() is ItemIds.Gold or ItemIds.Silver;
}
