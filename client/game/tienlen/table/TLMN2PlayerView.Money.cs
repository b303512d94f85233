/*
 * Turns a list of item flows into what one seat shows: flying coins, dropped items, the balance
 * label and floating amounts. PlayMoneyFlow first lets Move go through all flows, where Show
 * handles each balance change and the amounts are added up by item id. Only then does ShowText
 * write one line for each currency it knows, starting at the line the caller gives. The same flows
 * may name other owners; they can set off an animation here but don't enter this player's totals.
 */
using static Tolvix.Protocol.TLMN2Modals;

namespace Tolvix.Game;

partial class TLMN2PlayerView
{
    const float TextSeconds = 3;
    protected const float LineHeight = 50;

    /// <summary>How far a further amount lies above the one before.</summary>
    [NotAuthored] public float LineStep { get; protected set; } = LineHeight;

    /// <summary>
    /// Shows this player's share of what changed hands: coins that fly, and what each currency came to, one above the
    /// other. Returns the next free line for more texts.
    /// </summary>
    public int PlayMoneyFlow(IEnumerable<IItem> flows, int line)
    {
        foreach (var (id, total) in Move(flows)) line = ShowText(id, total, line);
        return line;
    }

    /// <summary>Lets coins fly and things drop, and says what each currency came to.</summary>
    OrderedDictionary<int, long> Move(IEnumerable<IItem> flows)
    {
        var totals = new OrderedDictionary<int, long>();
        foreach (var item in flows)
        {
            // For a plain item the quantity is the amount received. For a change it is the new
            // balance, so the delta replaces it below.
            var amount = item.GetQuantity();
            if (item is IItemChange change)
            {
                if (!Show(change)) continue;
                amount = change.GetDelta();
            }
            else if (!IsReplayPlayer && item.GetId() is ItemIds.BattlePassPoint or >= InventoryConst.MIN_EVENT_ITEM_ID and <= InventoryConst.MAX_EVENT_ITEM_ID) Drop(item);
            // Several flows of one currency become one text: +500 and -200 gold give 300, at the
            // position where gold came first.
            totals[item.GetId()] = totals.GetValueOrDefault(item.GetId()) + amount;
        }
        return totals;
    }

    /// <summary>Says whether the change is this player's own.</summary>
    bool Show(IItemChange change)
    {
        var isOwn = change.GetOwner() == Profile?.UserId;
        if (isOwn) SetTextCoin(change.GetQuantity(), true);
        // A loss corrects the balance label but sends no coins. A stake flies through the change
        // that the pot owns, further down.
        if (change.GetDelta() <= 0) return isOwn;
        var (source, flights) = (change.GetSource(), Scene!.InGameItemFlyVFXConfig);
        if (isOwn && source == PotId)
        {
            if (Table?.SatPhatData?.GetFoldedPlayer() is { Length: > 0 }) AssetSounds.Play(SoundNames.SoundWinGiveUp);
            Fly(PlayerBeziers.GetPoolToWinnerConfigVFX(this), Scene.GamePool.FlyGoldPool, flights.PoolToWinnerConfig, true);
        }
        else if (isOwn) Fly(PlayerBeziers.GetGoldBezierVFX(Scene.TableView.GetPlayerView(source), this), change.GetId() == ItemIds.Silver ? Scene.GamePool.FlySilverPool : Scene.GamePool.FlyGoldPool, flights.GoldConfig, true);
        else if (change.GetOwner() == PotId && source == Profile?.UserId && !Scene.TableView.BetController.IsActiveBetProcessing)
            Fly(PlayerBeziers.GetBetToPoolConfigVFX(this), Scene.GamePool.FlyGoldPool, flights.BetToPoolConfig, false);
        return isOwn;
    }

    int ShowText(int itemId, long total, int line)
    {
        // Zero counts as a gain, though Describe puts a plus only before amounts above zero.
        var isGain = total >= 0;
        VFXTmpText? kind = itemId switch
        {
            ItemIds.Gold or ItemIds.Silver => isGain ? VFXTmpText.GoldInc : VFXTmpText.GoldDes,
            ItemIds.Elo => isGain ? VFXTmpText.EloInc : VFXTmpText.EloDes,
            ItemIds.Exp => isGain ? VFXTmpText.ExpInc : VFXTmpText.ExpDes,
            _ => null,
        };
        // Other items, event items for instance, get no text and use up no line.
        if (kind is not { } shown) return line;
        var hole = TextMeshEffectHole!.Clone();
        hole.Offset = new Vector2(0, LineStep * line);
        InGameCharacterTexts?.PlayTMPTextAtTarget(hole, Describe(itemId, total), shown, true, TextSeconds, false, SoundNames.None, -1);
        return line + 1;
    }

    static string Describe(int itemId, long total) =>
        $"{(total > 0 ? "+" : "")}{Utils.FormatMoneyBKM(total)}{itemId switch { ItemIds.Elo => " ELO", ItemIds.Exp => " EXP", _ => "" }}";

    void Fly(BezierMoveVFX? path, QuickPool<Image>? pool, BezierMoveVFXConfig config, bool pulses)
    {
        // The coin pulses only for what arrives at this player, not for stakes that go to the pot.
        if (path != null && pool != null) Scene!.StartRoutine(path.FlyByChainCoroutine(Scene, pool, null, config, onItemReachTarget: pulses ? () => CoinIntervalScaleVFX?.PlayOnce() : null));
    }

    void Drop(IItem item) => StartRoutine(Scene!.DropItemVFX.PlayDropItem(this, item));
}
