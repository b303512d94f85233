/*
 * Fills a player's seat with a made-up profile and counts the cards that reach it. SampleTable
 * calls SetPlayer for each seat and gives the first one its Slots. From then on OnCardFlyTo raises
 * the count through ShowCards and uncovers the next slot.
 */
namespace Tolvix.Game;

/// <summary>A seat for <see cref="SampleTable"/>.</summary>
sealed class SampleSeat : PlayerViewBase
{
    int cardCount;

    public IPublicProfile? Player { get; private set; }

    /// <summary>
    /// Places for open cards, one per card. A seat that leaves this empty shows only a count and
    /// the supply hole.
    /// </summary>
    public SceneObject[] Slots { get; set; } = [];

    public PlayCardVFX.Config ConfigPlayCard { get; set; } = new();

    public override IPublicProfile? Profile => Player;

    protected override InGameCharacterTexts? InGameCharacterTexts => Host.GetInParent<SampleTable>()?.Texts;

    protected override ITime trustedTime => GlobalApp.Resolve<ITime>();

    protected override string? MainPlayerId => "me";

    public void SetPlayer(string name, long gold, int[] outfit)
    {
        Player = new SampleProfile(name, gold, outfit);
        TextPlayerName!.Text = name;
        SetTextCoin(gold);
        ShowCards(0);
        ViewHolder.InitSet = outfit;
        ViewHolder.ApplySkinOnStart = true;
    }

    public PlayCardVFX.ConfigPlayCard[] GetPlayCardConfig(int[] cards) => [.. cards.Select(id => new PlayCardVFX.ConfigPlayCard(id, ConfigPlayCard))];

    public void ShowCards(int count)
    {
        cardCount = count;
        // The hole stands for hidden cards: 5 cards show it at a seat without slots, but not at
        // one with 13.
        OpponentSupplyHole!.SetActive(count > 0 && Slots.Length == 0);
        TextCardCount!.Text = $"{count}";
    }

    public override void OnCardFlyTo()
    {
        ShowCards(cardCount + 1);
        // ShowCards has already raised the count, so the first card opens slot 0. Cards beyond the
        // last slot are only counted.
        if (cardCount <= Slots.Length) Slots[cardCount - 1].GetInChildren<CardView>(true)!.Host.SetActive(true);
    }

    protected override List<LoadingComponentInfo> GetInitFuncs() => [];
}

/// <summary>
/// The name doubles as the user id, so two profiles of one name count as the same user.
/// </summary>
sealed class SampleProfile(string name, long gold, int[] outfit) : IPublicProfile
{
    public string? UserId => name;
    public string? ShortId => null;
    public string? Name => name;
    public string? Avatar => null;
    public UserWallet? Wallet { get; } = new() { gold = gold };
    public UserSingleMetadata? UserMetadata { get; } = new() { skinIds = outfit };
    public ProfileAchievementInfo? Achievements => null;
    public IUserRank? Ranked { get; set; }
}
