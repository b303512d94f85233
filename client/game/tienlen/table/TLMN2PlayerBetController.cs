using System.Collections;
using static Vostrel.Rules.TLMN2Modals;

namespace Vostrel.Game;

/// <summary>The betting panel of a sat phat table.</summary>
public sealed class TLMN2PlayerBetController : PlayerBetControllerView
{
    static TLMN2GameSceneComponents Scene => TLMN2GameSceneComponents.I!;

    static ITLMN2TableData? Data => TLMN2GameSceneComponents.TLMN2?.Data;

    protected override GamePool? GamePool => Scene.GamePool;

    protected override InGameCharacterTexts? InGameCharacterTexts => Scene.TableView.InGameCharacterTexts;

    protected override InGameItemFlyVFXConfig? InGameItemFlyVFXConfig => Scene.InGameItemFlyVFXConfig;

    protected override Component SharedContext => Scene;

    protected override ITime TrustedTime => Data!.TrustedTime;

    protected override long MyCurrentGold => AccountData.I.Gold;

    protected override bool IsReplay => Data is { Settings.IsReplay: true };

    public override void OnPoolItemChange(IReadOnlyList<IItemChange> poolItems) => OnPoolItemChange(poolItems, Data?.SatPhatData is { } satphat ? satphat.MatchIndex + 1 : 0);

    protected override PlayerViewBase? GetPlayerView(string? id) => Scene.TableView.GetPlayerView(id);

    protected override IEnumerable<PlayerViewBase> GetAllPlayerViews() => Scene.TableView.AllPlayerViews;

    protected override AsyncAction DoSubmitBet(long bet, bool isAllIn, string? uniqueKey, string tlmn2Action) => ActionRoutine.Start(result => Submit(bet, tlmn2Action, result));

    static IEnumerator Submit(long bet, string action, AsyncAction result)
    {
        var answer = new AsyncAction<EmptyResponse>();
        yield return GlobalApp.Resolve<ITLMN2Server>().SendCoroutine(TLMN2Event.PokerBetAction, answer, new SatPhatBetActionInput { amount = bet, action = action });
        result.Invoke(answer.ToSimple());
    }
}
