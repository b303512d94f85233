/*
 * Draws one row of a tournament's ranking or of its prize list, with the same cell class for both.
 * Refresh looks at which half of the data is set, a player's place or a reward, and fills the
 * outlets that belong to it. ShowRank does what both have in common: number, medal and items.
 */
namespace Tolvix.Game;

/// <summary>A player's place, or what a place wins: one of both.</summary>
public sealed class TournamentFinalRankUICellData(int index, ITourneyPlayerRank? playerRank, TourneyReward? rankReward) : BaseCellData
{
    public int Index => index;

    public ITourneyPlayerRank? PlayerRank => playerRank;

    public TourneyReward? RankReward => rankReward;
}

public sealed class TournamentFinalRankUICell : UICell
{
    const int Medals = 3;

    [UIOutlet("@[Text] Rank")] Label textRank = null!;
    [UIOutlet("@RankState")] UIResolver rankState = null!;
    /// <summary>
    /// Avatar, name and mark are filled for players only, so a layout for prizes can do without
    /// them.
    /// </summary>
    [UIOutlet("@Avatar", true)] AvatarPublicController? avatar = null;
    [UIOutlet("@[Text] Name", true)] Label? playerName = null;
    [UIOutlet("Mine", true)] SceneObject? mine = null;

    /// <summary>For the things that are won, in their order.</summary>
    public List<UIItemId> Items { get; set; } = [];

    /// <summary>Says which share of the fees comes on top.</summary>
    [UIOutlet("@[Text] Pot", true)] public Label? TextPot { get; set; }

    public override void Refresh()
    {
        base.Refresh();
        if (DataContext is not TournamentFinalRankUICellData data) return;
        if (data.PlayerRank is { } player)
        {
            ShowRank(player.Rank, player.Items);
            avatar?.SetData(player.Avatar, player.Frame, "");
            playerName?.Text = player.Name;
            mine?.SetActive(player.UserId == AccountData.I.UserId);
        }
        else if (data.RankReward is { } reward)
        {
            ShowRank(reward.rank, reward.items ?? []);
            // Set to empty at zero percent, or an earlier row's share would stay on a cell that is
            // used again.
            TextPot?.Text = reward.pot_percentage > 0 ? LocalizationManager.I!.Get("TOURNEY_RANK_REWARDS_VALUE", reward.pot_percentage) : "";
        }
    }

    void ShowRank(int rank, IItem[] items)
    {
        textRank.Text = $"{rank}";
        // Ranks 1 to 3 name a state of their own, such as "@[State] Rank2"; from 4 on the state is
        // empty.
        rankState.State = rank <= Medals ? $"@[State] Rank{rank}" : "";
        // The slots decide how many items are seen: with two items and three slots the third is
        // hidden, and items beyond the last slot are left out.
        for (var i = 0; i < Items.Count; i++)
        {
            Items[i].Host.SetActive(i < items.Length);
            if (i < items.Length) Items[i].SetItem(items[i]);
        }
    }
}
