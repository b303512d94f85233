/*
 * Shows one medal, in a slot of the profile or in the list of owned ones. The data keeps the medal
 * as a string that GetItemId and GetRankSession take apart when asked, and Refresh picks one of
 * three states from it. Removal is left to the callback in the data.
 */
using System.Globalization;

namespace Tolvix.Game;

public sealed class UICellUserMedalData : BaseCellData
{
    /// <summary>The medal's item, and for a ranked one "_" and the season; empty for none.</summary>
    public string Medal { get; set; } = "";

    /// <summary>The profile shows it.</summary>
    public bool IsUsing { get; set; }

    public Action<UICellUserMedal>? OnCkickRemove { get; init; }

    /// <summary>-1 for what is no medal.</summary>
    public int GetItemId() => Read(Medal.Split('_')[0]);

    /// <summary>-1 without a season.</summary>
    public int GetRankSession() => Medal.IndexOf('_') is >= 0 and var mark ? Read(Medal[(mark + 1)..]) : -1;

    /// <summary>
    /// What can't be read becomes -1: "12_3" gives item 12 and season 3, "12" gives item 12 alone,
    /// and "" gives -1 for both.
    /// </summary>
    static int Read(string number) => int.TryParse(number, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var value) ? value : -1;
}

/// <summary>A medal, or the place for one.</summary>
public sealed class UICellUserMedal : UICell
{
    const string STATE_USING = "@[State] Using";
    const string STATE_EMPTY = "@[State] Empty";
    const string STATE_DEFAULT = "@[State] Default";

    [UIOutlet("Item")] public UIItemId ItemView { get; set; } = null!;

    [UIOutlet("@[Text] Session", true)] public Label? LbRankSession { get; set; }

    [UIOutlet("@[Button] Remove", true)] public Button? RemoveItem { get; set; }

    public override void Refresh()
    {
        base.Refresh();
        var data = DataContext as UICellUserMedalData;
        // Cleared first, because an empty slot and a medal without a season both leave the label
        // untouched further down.
        LbRankSession?.Text = "";
        ItemView.Host.SetActive(data is { Medal: not "" });
        if (data is not { Medal: not "" })
        {
            State = STATE_EMPTY;
            return;
        }
        State = data.IsUsing ? STATE_USING : STATE_DEFAULT;
        ItemView.SetItem(data.GetItemId(), 1, showQuantity: false);
        if (InventoryConst.IsMedalRank(data.GetItemId()) && data.GetRankSession() is not -1 and var season)
            LbRankSession?.Text = GlobalApp.Resolve<ILocalizationManager>().Get("ACHIEVEMENT_MEDAL_RANK_SESSION_META", season);
    }

    /// <summary>
    /// DataContext is read at the click, so this one subscription serves whatever data the cell has
    /// by then.
    /// </summary>
    protected override void OnStarted() => RemoveItem?.Clicked += () => (DataContext as UICellUserMedalData)?.OnCkickRemove?.Invoke(this);
}
