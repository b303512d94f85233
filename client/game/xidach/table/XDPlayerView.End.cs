/*
 * Turns a finished round into words, sound, mood and flying coins at one place. PlayEndGameVfx
 * judges the hand by GetPoints together with the player's net gold, while HandleItemChanges takes
 * a list of item changes and writes out the amounts. Both do nothing for an empty place or a
 * guest. For a gain, FlyCoins looks up the payer's place and sends the coins from there to here.
 */
namespace Tolvix.Game;

/// <summary>The end of a round: what the hand was worth and what it brought.</summary>
partial class XDPlayerView
{
    const float AmountSeconds = 3;
    const float LineHeight = 50;

    /// <param name="isLeaderSpecialSet">The dealer's hand has won by itself, so nobody's points matter.</param>
    /// <param name="isHeard">Otherwise something else tells by its sound how it ended.</param>
    public void PlayEndGameVfx(bool isLeaderSpecialSet, bool isHeard = true)
    {
        if (Data is not { IsGuest: false } player) return;
        ShowTheirCards("EndGame");
        BetMoneyObj.Host.SetActive(false);
        var (points, kind, isAutoWin) = GetPoints();
        // Net gold of this player alone: +500 and -200 make 300. Without a WinLose list the sum is
        // 0, which the switch below treats as neither won nor lost.
        var gold = (player.WinLose ?? []).Where(change => change.GetId() == ItemIds.Gold && change.GetOwner() == player.Id).Sum(static change => change.GetDelta());
        // The order of the arms matters. Bust also covers hands with too few points, so it says
        // Bust only above MaxPoints and Lost otherwise. A dealer above MaxPoints with no net gold
        // misses the first arm and still shows Bust. Charlie comes before the sign of the gold and
        // therefore shows whatever was won.
        var (text, sound, mood) = (kind, Math.Sign(gold)) switch
        {
            // The dealer's hand was no better.
            (XDSetKind.Bust, 0) when points <= XDUtils.MaxPoints || !player.IsLeader => (ForPlayers(VFXTexts.Draw), SoundNames.XiDachDraw, null),
            (XDSetKind.Bust, _) => ((VFXTexts?)(points > XDUtils.MaxPoints ? VFXTexts.Bust : VFXTexts.Lost), SoundNames.XiDachBust, (CharacterAnimType?)CharacterAnimType.Sad),
            (XDSetKind.Charlie, _) => (VFXTexts.Charlie, SoundNames.XiDachWinSpecial, CharacterAnimType.Victory),
            (_, > 0) => (ForPlayers(VFXTexts.Win), SoundNames.XiDachWinNormal, CharacterAnimType.Victory),
            (_, < 0) => (ForPlayers(VFXTexts.Lost), SoundNames.XiDachLost, CharacterAnimType.Sad),
            _ => (ForPlayers(VFXTexts.Draw), SoundNames.XiDachDraw, isAutoWin ? CharacterAnimType.Victory : null),
        };
        // Null must not be passed on, since it would wipe the words that already stand over the
        // dealer's hand.
        if (text != null) ReplaceSpecialVFXText(text);
        if (IsMine && isHeard) AssetSounds.Play(sound);
        if (mood is { } shown) ShowMood(shown == CharacterAnimType.Victory);
        // Whoever has seen that they are too few keeps seeing it.
        if (kind != XDSetKind.Bust || isLeaderSpecialSet) ShowPoints(isAutoWin || isLeaderSpecialSet ? null : points);
        Cheer?.SetActive(gold > 0);

        // Win, lost and draw are said from the players' side; the dealer, who plays against many,
        // gets no such word.
        VFXTexts? ForPlayers(VFXTexts text) => player.IsLeader ? null : text;
    }

    /// <summary>
    /// Shows what came and went, line by line, with coins that fly from whoever paid. What the dealer gets from and pays to
    /// many is summed up.
    /// </summary>
    /// <param name="offset">Where the first line stands.</param>
    public void HandleItemChanges(IItemChange[] items, Vector2 offset)
    {
        if (Data is not { IsGuest: false } player) return;
        var line = 0;
        var (won, lost, coin) = (0L, 0L, 0L);
        foreach (var change in items)
        {
            var (id, delta) = (change.GetId(), change.GetDelta());
            if (delta == 0 || change.GetOwner() != player.Id) continue;
            // Silver and the dealer's gold are only collected here and written after the loop as
            // gold. For a dealer, +500, +300 and -200 become one line of 800 and one of -200, as
            // gains and losses are not set off against each other.
            if (id == ItemIds.Silver || id == ItemIds.Gold && player.IsLeader)
            {
                if (delta > 0) won += delta;
                else lost += delta;
                // The last collected change wins, so the order of the items decides which balance
                // is shown.
                coin = change.GetQuantity();
            }
            else
            {
                if (id == ItemIds.Gold) SetTextCoin(change.GetQuantity(), true);
                ShowAmount(id, delta);
            }
            // Coins fly for each single gain, even where the amounts are summed, because each may
            // have another payer.
            if (delta > 0) FlyCoins(change);
        }
        if (won != 0) ShowAmount(ItemIds.Gold, won);
        if (lost != 0) ShowAmount(ItemIds.Gold, lost);
        if (won != 0 || lost != 0) SetTextCoin(coin, true);

        void ShowAmount(int id, long delta)
        {
            (VFXTmpText Gain, VFXTmpText Loss, string Unit)? look = id switch
            {
                ItemIds.Vora => (VFXTmpText.GemInc, VFXTmpText.GemDes, " VORA"),
                ItemIds.Gold => (VFXTmpText.GoldInc, VFXTmpText.GoldDes, ""),
                ItemIds.Tolvine => (VFXTmpText.TolvineInc, VFXTmpText.TolvineDes, " TOLVIX"),
                ItemIds.Elo => (VFXTmpText.EloInc, VFXTmpText.EloDes, " ELO"),
                ItemIds.Exp => (VFXTmpText.ExpInc, VFXTmpText.ExpDes, " EXP"),
                _ => null,
            };
            // An item without a look returns before the line counter moves, so it leaves no gap.
            if (look is not { } kind) return;
            var hole = TextMeshEffectHole!.Clone();
            // The counter is shared by all calls for this list: the lines stand 0, 50, 100 above
            // the offset. The offset is set on a clone, which leaves the place's own hole as it
            // was.
            hole.Offset = offset + new Vector2(0, LineHeight * line++);
            InGameCharacterTexts?.PlayTMPTextAtTarget(hole, $"{(delta > 0 ? "+" : "")}{Utils.FormatMoneyBKM(delta)}{kind.Unit}", delta > 0 ? kind.Gain : kind.Loss, true, AmountSeconds, false, SoundNames.None, -1);
        }
    }

    void FlyCoins(IItemChange change)
    {
        // Without an open scene, a place for the payer or a path between the two, no coins fly;
        // the amounts are written regardless.
        if (Scene is not { } scene || scene.TableView.GetPlayerView(change.GetSource()) is not { } payer || PlayerBeziers.GetGoldBezierVFX(payer, this) is not { } path) return;
        var flights = scene.InGameItemFlyVFXConfig;
        var (pool, config) = change.GetId() switch
        {
            ItemIds.Gold => (scene.GamePool.FlyGoldPool, flights.GoldConfig),
            ItemIds.Silver => (scene.GamePool.FlySilverPool, flights.GoldConfig),
            ItemIds.Vora => (scene.GamePool.FlyVoraPool, flights.VoraConfig),
            _ => (null, flights.GoldConfig),
        };
        // Items without a pool, such as Elo or Exp, have no coins. The flight runs on the scene,
        // because a routine of this place would end when the place is hidden.
        if (pool != null) scene.StartRoutine(path.FlyByChainCoroutine(scene, pool, null, config, onItemReachTarget: () => CoinIntervalScaleVFX?.PlayOnce()));
    }
}
