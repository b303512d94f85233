namespace Tolvix.Game;

/// <summary>The own matches again, to take one for the shelf. Opened with the shelf's places.</summary>
public sealed class HighlightMatchSelectController : ProfileMatchHistory
{
    /// <summary>Gets the id of the chosen match.</summary>
    [NotAuthored] public Action<string>? OnSelectHighlight { get; set; }

    protected override string? MainUserId => null;

    /// <summary>Not one that is there already.</summary>
    public void Choose(UICellProfileMatchHistoryData data)
    {
        HideThis();
        OnSelectHighlight?.Invoke(data.Record.GetId()!);
    }

    protected override UICellProfileMatchHistoryData MakeItem(IMatchHistoryRecord record) => new(record.SetMainPlayerId(null), record, this)
    {
        IsHighlight = DataContext is IEnumerable<UICellMatchHighlightData> places && places.Any(place => place.IsUsing && place.Response!.match_replay_id == record.GetId()),
    };
}
