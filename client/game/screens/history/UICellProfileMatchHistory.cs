/*
 * Shows one row of the match history: the hand, the result, the time, the mode with its stake, and
 * the change in Elo, silver or gold. Refresh reads all this from the record, with hand, result and
 * change taken for UserId. The buttons only pass the cell's data on: replay goes to the owning
 * screen, and highlight acts only if that owner is a HighlightMatchSelectController.
 */
namespace Tolvix.Game;

/// <param name="userId">Whose view of the match it is.</param>
public class UICellProfileMatchHistoryData(string? userId, IMatchHistoryRecord record, ProfileMatchHistory parent) : BaseCellData
{
    public string? UserId => userId;

    public IMatchHistoryRecord Record => record;

    public ProfileMatchHistory Parent => parent;

    /// <summary>The match is on the user's shelf already.</summary>
    public bool IsHighlight { get; init; }
}

/// <summary>A match that was played: the hand, how it ended, and what it brought.</summary>
public sealed class UICellProfileMatchHistory : UICell
{
    [UIOutlet("@[Text] Mode")] public Label TextGameMode { get; set; } = null!;

    [UIOutlet("@[Text] Change")] public Label TextItemChange { get; set; } = null!;

    [UIOutlet("@[Text] Result")] public Label TextWinLose { get; set; } = null!;

    [UIOutlet("@[Text] Time")] public Label TextTime { get; set; } = null!;

    [UIOutlet("@[Button] Replay", true)] public Button? BtnReplay { get; set; }

    /// <summary>Takes the match for the shelf.</summary>
    [UIOutlet("@[Button] Highlight", true)] public Button? BtnHighlight { get; set; }

    [UIOutlet("Highlighted", true)] public SceneObject? HighlightIndicator { get; set; }

    public Color WonColor { get; set; } = Color.White;

    /// <summary>The places of the hand.</summary>
    public Image[] Cards { get; set; } = [];

    static ILocalizationManager Texts => GlobalApp.Resolve<ILocalizationManager>();

    public override void Refresh()
    {
        base.Refresh();
        if (DataContext is not UICellProfileMatchHistoryData { Record: var record, UserId: var userId } data) return;
        var isRank = record.GetCompetitive() == "rank";
        // Rank is checked first, whatever the stake. Otherwise a gold bet below 1 makes it a
        // silver match, so 0 reads the silver change and 500 the gold change. The item and its
        // text key are chosen together so that they can't disagree.
        var (item, key) = isRank ? (ItemIds.Elo, "HISTORY_ELO_CHANGE") : record.GetBetGold() < 1 ? (ItemIds.Silver, "HISTORY_SILVER_CHANGE") : (ItemIds.Gold, "HISTORY_GOLD_CHANGE");
        var change = record.GetItemChanges(userId, item);
        TextItemChange.Text = FormatChangeItem(key, change);
        var hand = record.Get_ShowCase_Cards(userId, true);
        // Places beyond the hand show a card's back: 5 cards in 13 places leave 8 backs. Cards
        // beyond the last place are not shown.
        for (var i = 0; i < Cards.Length; i++) Cards[i].Sprite = i < hand.Length ? AssetCards.GetPlainCard(hand[i]) : AssetCards.GetBackCard();
        TextTime.Text = record.GetCreatedDateString();
        TextWinLose.Text = record.GetTextWinLose(userId);
        // Set in both cases, because a cell that is given other data would otherwise keep the
        // winning colour.
        TextWinLose.Color = change > 0 ? WonColor : Color.White;
        // A rank match takes its own label before the mode is looked at. Modes not named here
        // share the last label.
        TextGameMode.Text = Texts.Get(isRank ? "HISTORY_ITEM_DAUHANG_LABEL" : record.GetMode() switch
        {
            GameModeStr.DemLa => "HISTORY_ITEM_DEMLA_LABEL",
            GameModeStr.Normal => "HISTORY_ITEM_1234_LABEL",
            GameModeStr.HuyDiet => "HISTORY_ITEM_HUYDIET_LABEL",
            _ => "HISTORY_ITEM_DAUTHUONG_LABEL",
        }, Short(record.GetBet()));
        HighlightIndicator?.SetActive(data.IsHighlight);
        BtnHighlight?.Host.SetActive(!data.IsHighlight);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        BtnReplay?.Clicked += () =>
        {
            // The data is read at the click and not when the handler is attached, since the cell
            // may have been given another match by then.
            if (DataContext is UICellProfileMatchHistoryData data) data.Parent.OnClickReplay(data).Forget();
        };
        BtnHighlight?.Clicked += () =>
        {
            if (DataContext is UICellProfileMatchHistoryData { Parent: HighlightMatchSelectController picker } data) picker.Choose(data);
        };
    }

    static string FormatChangeItem(string key, long amount)
    {
        var color = Texts.Get(amount > 0 ? "MATCH_WIN_INC_COLOR" : amount < 0 ? "MATCH_LOSE_DES_COLOR" : "MATCH_DRAW_COLOR");
        // Zero gets a plus sign too, though with the colour of a draw. Nothing is put before a
        // negative amount.
        return $"<color={color}>{Texts.Get(key, $"{(amount < 0 ? "" : "+")}{Short(amount)}")}</color>";
    }

    static string Short(long amount) => Utils.FormatMoneyBKM(amount);
}
