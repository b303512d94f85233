namespace Tolvix.Game;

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
    [UIOutlet("Rank", true)] Label? rankText = null;
    [UIOutlet("PlayerName", true)] Label? nameText = null;
    [UIOutlet("Gold", true)] Label? goldText = null;
    [UIOutlet("Picture")] Image picture = null!;

    public override void Refresh()
    {
        base.Refresh();
        if (DataContext is not SampleData data) return;
        if (rankText != null) rankText.Text = data.Rank;
        if (nameText != null) nameText.Text = data.Name;
        if (goldText != null) goldText.Text = data.Gold;
        picture.Sprite = Sprites.Get(data.Picture);
    }
}

/// <summary>A row of players, or the heading of their rank.</summary>
public sealed class SampleGroupRecord : UIGroupRecord
{
    [UIOutlet("Title")] LocalizationText title = null!;

    public override void UpdateDataAsExpander(int groupId, bool isExpand)
    {
        base.UpdateDataAsExpander(groupId, isExpand);
        title.ForceUpdateKey($"RANK_TITLE_{groupId}");
    }
}
