/*
 * Feeds the betting view from the SampleTable above it, with a fixed amount of gold, and notes
 * each bet in Sent in place of a server call.
 */
namespace Tolvix.Game;

/// <summary>Bets at a <see cref="SampleTable"/>; every one is accepted.</summary>
sealed class SampleBets : PlayerBetControllerView
{
    /// <summary>The amounts, and what they were called.</summary>
    public List<string> Sent { get; } = [];

    protected override GamePool? GamePool => Table.Find<GamePool>();

    protected override InGameCharacterTexts? InGameCharacterTexts => Table.Texts;

    protected override InGameItemFlyVFXConfig? InGameItemFlyVFXConfig => Table.Find<InGameItemFlyVFXConfig>();

    protected override Component SharedContext => Table;

    protected override ITime TrustedTime => GlobalApp.Resolve<ITime>();

    protected override long MyCurrentGold => 1_250_000;

    protected override bool IsReplay => false;

    /// <summary>
    /// Looked up on first use and then kept, so this component must lie below a SampleTable by
    /// then.
    /// </summary>
    SampleTable Table => field ??= Host.GetInParent<SampleTable>()!;

    public override void OnPoolItemChange(IReadOnlyList<IItemChange> poolItems) => OnPoolItemChange(poolItems, 2);

    /// <summary>
    /// The signed-in user sits at seat 0; any other id, such as "rival", is shown at seat 2.
    /// </summary>
    protected override PlayerViewBase? GetPlayerView(string? id) => id == AccountData.I.UserId ? Table.Seats[0] : Table.Seats[2];

    protected override IEnumerable<PlayerViewBase> GetAllPlayerViews() => Table.Seats;

    protected override AsyncAction DoSubmitBet(long bet, bool isAllIn, string? uniqueKey, string tlmn2Action)
    {
        // A call of 40,000 is noted as "40000 call".
        Sent.Add($"{bet} {tlmn2Action}");
        return AsyncAction.FromResult(true);
    }
}
