/*
 * Lists the ranks of the season with their rewards, one reused cell per rank. The controller hands
 * the configs to the scroll view, and each UICellRankReward draws its config into two rows of
 * RewardItemCellView, which are cloned from one template. The screen starts no load of its own, so
 * RankData must already hold the season's config when it appears.
 */
namespace Tolvix.Game;

/// <summary>What each rank of the season brings: when it is reached, and at the season's end.</summary>
public sealed class RankRewardController : UIController
{
    [UIOutlet("Ranks")] UIReusableScrollView collection = null!;

    protected override void OnBeforeAppear()
    {
        base.OnBeforeAppear();
        // Rank 0 stands for a player without a rank and gets no row.
        collection.DataContext.Set(RankData.I.GetConfig().Where(static rank => rank.RankId > 0).Select(static rank => new UICellRankRewardData(rank)));
    }
}

public sealed class UICellRankRewardData(IRankConfigRecord config) : BaseCellData
{
    public IRankConfigRecord Config => config;
}

public sealed class UICellRankReward : UICell
{
    /// <summary>
    /// Cells in each of the two rows. Refresh addresses the end row by the fixed indices 0 to 2, so
    /// this can't go below 3.
    /// </summary>
    const int Places = 3;

    readonly List<RewardItemCellView> up = [];
    readonly List<RewardItemCellView> end = [];

    [UIOutlet("Medal")] UIItemId iconRank = null!;
    [UIOutlet("@[Text] Rank")] Label textRank = null!;
    [UIOutlet("RankUp")] SceneObject rankUpContainer = null!;
    [UIOutlet("RankEnd")] SceneObject rankEndConainer = null!;
    [UIOutlet("Reward")] UIResolver itemTemplate = null!;

    /// <summary>
    /// Runs again whenever the cell is given another rank, so every place is either filled or
    /// hidden; one left alone would keep the previous rank's reward.
    /// </summary>
    public override void Refresh()
    {
        base.Refresh();
        if (DataContext is not UICellRankRewardData { Config: var rank }) return;
        iconRank.SetItem(rank.Medal + InventoryConst.DELTAL_RANK_MEDAL_SMALL, 0, false);
        textRank.Text = LocalizationManager.I!.Get($"RANK_TITLE_{rank.RankId}");
        // Clones are made on the first refresh only. Both lists grow together, so the count of one
        // stands for both.
        while (up.Count < Places)
        {
            up.Add(new(itemTemplate, rankUpContainer));
            end.Add(new(itemTemplate, rankEndConainer));
        }
        for (var i = 0; i < Places; i++)
        {
            // Rewards beyond the third aren't shown; with one reward, places 1 and 2 are hidden.
            if (i < rank.UpRewards.Length) up[i].ShowItem(rank.UpRewards[i].GetId(), rank.UpRewards[i].GetQuantity());
            else up[i].Hide();
        }
        // Gold and Vora have fixed places and show even when their total is 0.
        end[0].ShowItem(ItemIds.Gold, Total(rank, ItemIds.Gold));
        end[1].ShowItem(ItemIds.Vora, Total(rank, ItemIds.Vora));
        // Anything else is summed up as a single box, however many such items there are.
        if (Array.Exists(rank.FinalRewards, static item => item.GetId() is not (ItemIds.Gold or ItemIds.Vora))) end[2].ShowBox(1);
        else end[2].Hide();
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        // The template is only a source for clones and must not show as a reward itself.
        itemTemplate.Host.SetActive(false);
    }

    /// <summary>
    /// Adds up entries of the same item: gold of 50,000 and 10,000 gives 60,000, and no entry gives
    /// 0.
    /// </summary>
    static long Total(IRankConfigRecord rank, int item) => rank.FinalRewards.Where(reward => reward.GetId() == item).Sum(static reward => reward.GetQuantity());
}

/// <summary>One reward: an item, or a box for all that has no room.</summary>
sealed class RewardItemCellView
{
    const string STATE_ITEM = "@[State] Item";
    const string STATE_BOX = "@[State] Box";

    readonly UIResolver cell;
    readonly UIItemId item;
    readonly Label quantity;

    /// <summary>
    /// Clones the template under the given row. The amount label is looked up inside the box state,
    /// so it belongs to ShowBox alone; SetItem handles the quantity of an item.
    /// </summary>
    public RewardItemCellView(UIResolver itemTemplate, SceneObject parent)
    {
        cell = itemTemplate.Host.Clone(parent).Get<UIResolver>()!;
        item = cell.FindSubView<UIItemId>(STATE_ITEM)!;
        quantity = cell.FindSubView<UIResolver>(STATE_BOX)!.FindSubView<Label>("@[Text] Amount")!;
    }

    public void ShowItem(int itemId, long itemQuantity)
    {
        // Undoes an earlier Hide, as the view is reused from rank to rank.
        cell.Host.SetActive(true);
        cell.State = STATE_ITEM;
        item.SetItem(itemId, itemQuantity);
    }

    public void ShowBox(long boxes)
    {
        cell.Host.SetActive(true);
        quantity.Text = Utils.FormatMoneyBKM(boxes);
        cell.State = STATE_BOX;
    }

    public void Hide() => cell.Host.SetActive(false);
}
