/*
 * Connects the shared betting panel to the table scene: the overrides supply the scene's pool,
 * texts, player views and clock, and the account's gold. DoSubmitBet starts Submit, which sends
 * the bet to the server and passes on the answer. MoveBag slides the pot aside and back to the
 * place it had at the first call.
 */
using System.Collections;
using static Tolvix.Protocol.TLMN2Modals;

namespace Tolvix.Game;

/// <summary>The betting panel of a sat phat table.</summary>
public sealed class TLMN2PlayerBetController : PlayerBetControllerView
{
    public const float MoveSeconds = 0.4f;
    const float AsideScale = 0.72f;

    /// <summary>Where the pot stands while cards are played in the middle.</summary>
    static readonly Vector2 aside = new(-470, 74);

    /// <summary>In a lower canvas there is less room between the name above the pot and the words below it.</summary>
    const float UsualHeight = 1240;

    (Vector2 Place, Vector2 Scale)? middle;

    static TLMN2GameSceneComponents Scene => TLMN2GameSceneComponents.I!;

    static ITLMN2TableData? Data => TLMN2GameSceneComponents.Shown;

    protected override GamePool? GamePool => Scene.GamePool;

    protected override InGameCharacterTexts? InGameCharacterTexts => Scene.TableView.InGameCharacterTexts;

    protected override InGameItemFlyVFXConfig? InGameItemFlyVFXConfig => Scene.InGameItemFlyVFXConfig;

    protected override Component SharedContext => Scene;

    /// <summary>
    /// May be read only while a table is shown, since Data is null otherwise.
    /// </summary>
    protected override ITime TrustedTime => Data!.TrustedTime;

    protected override long MyCurrentGold => AccountData.I.Gold;

    protected override bool IsReplay => Data is { Settings.IsReplay: true };

    /// <summary>
    /// Matches are counted from 1 here, so index 0 becomes 1; 0 stands for no sat phat data.
    /// </summary>
    public override void OnPoolItemChange(IReadOnlyList<IItemChange> poolItems) => OnPoolItemChange(poolItems, Data?.SatPhatData is { } satphat ? satphat.MatchIndex + 1 : 0);

    /// <summary>The pot makes room for played cards, and comes back when it matters.</summary>
    public void MoveBag(bool isAside)
    {
        // Taken once, before the first tween, so that a later call in the middle of a move doesn't
        // mistake a passing place for home.
        middle ??= (Bag.Rect.AnchoredPosition, Bag.Rect.Scale);
        // A canvas 930 high gives 930 / 1240, so the pot returns at 0.75 of its scale; a higher
        // canvas never enlarges it.
        var (to, scale) = isAside ? (aside, new Vector2(AsideScale)) : (middle.Value.Place, middle.Value.Scale * MathF.Min(1, World.Current.CanvasSize.Y / UsualHeight));
        // A pot already at rest there starts no new tween.
        if (Bag.Rect.AnchoredPosition == to && Bag.Rect.Scale == scale) return;
        Bag.Host.TweenAnchoredPosition(to, MoveSeconds).SetEase(Ease.OutCubic);
        Bag.Host.TweenScale(scale, MoveSeconds).SetEase(Ease.OutCubic);
    }

    protected override PlayerViewBase? GetPlayerView(string? id) => Scene.TableView.GetPlayerView(id);

    protected override IEnumerable<PlayerViewBase> GetAllPlayerViews() => Scene.TableView.AllPlayerViews;

    protected override AsyncAction DoSubmitBet(long bet, bool isAllIn, string? uniqueKey, string tlmn2Action) => ActionRoutine.Start(result => Submit(bet, tlmn2Action, result));

    static IEnumerator Submit(long bet, string action, AsyncAction result)
    {
        var answer = new AsyncAction<EmptyResponse>();
        yield return GlobalApp.Resolve<ITLMN2Server>().SendCoroutine(TLMN2Event.PokerBetAction, answer, new SatPhatBetActionInput { amount = bet, action = action });
        // Runs only after the send has ended, so the caller's result follows the server's answer.
        result.Invoke(answer.ToSimple());
    }
}
