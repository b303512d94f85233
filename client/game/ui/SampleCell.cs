namespace Vostrel.Game;

/// <summary>An item of the gallery's lists.</summary>
public sealed class SampleData : BaseCellData
{
    public string Rank { get; init; } = "";
    public string Name { get; init; } = "";
    public string Gold { get; init; } = "";
    public required string Picture { get; init; }
}

/// <summary>Shows it, or as much of it as the template has places for.</summary>
public sealed class SampleCell : UICell
{
    public Label? RankText { get; set; }
    public Label? NameText { get; set; }
    public Label? GoldText { get; set; }
    public Image Picture { get; set; } = null!;

    public override void Refresh()
    {
        base.Refresh();
        if (DataContext is not SampleData data) return;
        if (RankText != null) RankText.Text = data.Rank;
        if (NameText != null) NameText.Text = data.Name;
        if (GoldText != null) GoldText.Text = data.Gold;
        Picture.Sprite = Sprites.Get(data.Picture);
    }
}

/// <summary>A row of players, or the heading of their rank.</summary>
public sealed class SampleGroupRecord : UIGroupRecord
{
    public LocalizationText Title { get; set; } = null!;

    public override void UpdateDataAsExpander(int groupId, bool isExpand)
    {
        base.UpdateDataAsExpander(groupId, isExpand);
        Title.ForceUpdateKey($"RANK_TITLE_{groupId}");
    }
}
