using static Vostrel.Rules.TLMN2Modals;

namespace Vostrel.Game;

partial class TLMN2PlayerView
{
    const float TextSeconds = 3;
    const float LineHeight = 50;

    /// <summary>
    /// Shows this player's share of what changed hands: texts one above the other, and coins that fly. Returns the next
    /// free line for more texts.
    /// </summary>
    public int PlayMoneyFlow(IEnumerable<IItem> flows, int line)
    {
        var ofPot = new List<IItemChange>();
        foreach (var item in flows)
        {
            if (item is not IItemChange change) line = ShowReward(item, line);
            else if (change.GetSource() == PotId || change.GetOwner() == PotId) ofPot.Add(change);
            else if (change.GetOwner() == Profile?.UserId) line = ShowChange(change, line);
        }
        foreach (var change in ofPot) line = ShowPotChange(change, line);
        return line;
    }

    /// <summary>Something that only adds to what the player has.</summary>
    int ShowReward(IItem item, int line)
    {
        if (!IsReplayPlayer && item.GetId() is ItemIds.BattlePassPoint or >= InventoryConst.MIN_EVENT_ITEM_ID and <= InventoryConst.MAX_EVENT_ITEM_ID) Drop(item);
        return ShowText(item.GetId(), item.GetQuantity(), line);
    }

    int ShowChange(IItemChange change, int line)
    {
        var id = change.GetId();
        if (id is not (ItemIds.Gold or ItemIds.Silver)) return ShowReward(change, line);
        SetTextCoin(change.GetQuantity());
        if (change.GetDelta() > 0 && Scene!.TableView.GetPlayerView(change.GetSource()) is { } source && PlayerBeziers.GetGoldBezierVFX(source, this) is { } path)
            Fly(path, id == ItemIds.Gold ? Scene.GamePool.FlyGoldPool : Scene.GamePool.FlySilverPool, Scene.InGameItemFlyVFXConfig.GoldConfig, true);
        return ShowText(id, change.GetDelta(), line);
    }

    int ShowPotChange(IItemChange change, int line)
    {
        if (change.GetDelta() <= 0) return line;
        var flights = Scene!.InGameItemFlyVFXConfig;
        var isMine = change.GetOwner() == Profile?.UserId;
        if (isMine && change.GetSource() == PotId)
        {
            if (Table?.SatPhatData?.GetFoldedPlayer() is { Length: > 0 }) Play(SoundNames.SoundWinGiveUp);
            if (PlayerBeziers.GetPoolToWinnerConfigVFX(this) is { } path) Fly(path, Scene.GamePool.FlyGoldPool, flights.PoolToWinnerConfig, true);
        }
        else if (change.GetOwner() == PotId && change.GetSource() == Profile?.UserId && !Scene.TableView.BetController.IsActiveBetProcessing
            && PlayerBeziers.GetBetToPoolConfigVFX(this) is { } path) Fly(path, Scene.GamePool.FlyGoldPool, flights.BetToPoolConfig, false);
        if (!isMine) return line;
        SetTextCoin(change.GetQuantity());
        return ShowText(ItemIds.Gold, change.GetDelta(), line);
    }

    int ShowText(int itemId, long delta, int line)
    {
        var isGain = delta >= 0;
        (VFXTmpText Kind, string Unit)? look = itemId switch
        {
            ItemIds.Gold or ItemIds.Silver => (isGain ? VFXTmpText.GoldInc : VFXTmpText.GoldDes, ""),
            ItemIds.Elo => (isGain ? VFXTmpText.EloInc : VFXTmpText.EloDes, " ELO"),
            ItemIds.Exp => (isGain ? VFXTmpText.ExpInc : VFXTmpText.ExpDes, " EXP"),
            _ => null,
        };
        if (look is not { } shown) return line;
        var hole = TextMeshEffectHole!.Clone();
        hole.Offset = new Vector2(0, LineHeight * line);
        InGameCharacterTexts?.PlayTMPTextAtTarget(hole, $"{(delta > 0 ? "+" : "")}{Utils.FormatMoneyBKM(delta)}{shown.Unit}", shown.Kind, true, TextSeconds, false, SoundNames.None, -1);
        return line + 1;
    }

    void Fly(BezierMoveVFX path, QuickPool<Image>? pool, BezierMoveVFXConfig config, bool pulses) =>
        Scene!.StartRoutine(path.FlyByChainCoroutine(Scene, pool!, null, config, onItemReachTarget: pulses ? () => CoinIntervalScaleVFX?.PlayOnce() : null));

    void Drop(IItem item) => StartRoutine(Scene!.DropItemVFX.PlayDropItem(this, item));
}
