/*
 * Shows one place of a highlight shelf as locked, empty or holding a match. Refresh sets the state
 * and the texts at once from the data, then ShowPicture fetches the thumbnail from
 * UIMatchThumbCreator while the cell is already visible. counter numbers these requests, so a
 * picture that arrives after a newer Refresh is dropped.
 */
namespace Tolvix.Game;

/// <summary>A place on a user's shelf.</summary>
/// <param name="slotIndex">From 0.</param>
/// <param name="unlockVipLevel">From which VIP level on the place is there.</param>
public sealed class UICellMatchHighlightData(int slotIndex, string mainUserId, MatchHighlightResponse? response, bool isUnlock, int unlockVipLevel) : BaseCellData
{
    public int SlotIndex => slotIndex;

    public string MainUserId => mainUserId;

    /// <summary>The match that is there, if any.</summary>
    public MatchHighlightResponse? Response { get; set; } = response;

    public bool IsUnlock => isUnlock;

    public int UnlockVIPLevel => unlockVipLevel;

    public bool IsUsing => IsUnlock && Response != null;

    public bool IsMine => mainUserId == AccountData.I.UserId;
}

/// <summary>Shows such a place, small on the shelf or large beside it.</summary>
public sealed class UICellMatchHighlight : UICell
{
    const string STATE_HIGHLIGHT = "@[State] Highlight";
    const string STATE_EMPTY = "@[State] Empty";
    const string STATE_LOCK = "@[State] Lock";

    int counter;

    [UIOutlet("@[Text] Name", true)] public Label? TextMatchName { get; set; }

    [UIOutlet("@[Text] Level", true)] public Label? TextVipLevelUnlock { get; set; }

    /// <summary>The picture of the match, when there is one.</summary>
    [UIOutlet("Picture")] public Image ImgThumb { get; set; } = null!;

    public override void Refresh()
    {
        base.Refresh();
        if (DataContext is not UICellMatchHighlightData data) return;
        var texts = GlobalApp.Resolve<ILocalizationManager>();
        // The lock wins even over a present match. An unlocked place without a match shows as
        // empty only to its owner; for others the state is null.
        State = !data.IsUnlock ? STATE_LOCK : data.Response != null ? STATE_HIGHLIGHT : data.IsMine ? STATE_EMPTY : null;
        TextVipLevelUnlock?.Text = texts.Get("REPLAY_HIGHLIGHT_UNLOCK_LEVEL", data.UnlockVIPLevel);
        // The legacy text goes before a given name. A match without a name is numbered from 1, so
        // slot 0 reads as 1.
        TextMatchName?.Text = data.Response switch
        {
            null => "",
            { IsLegacy: true } => texts.Get("REPLAY_HIGHLIGHT_LEGACY_NAMNE"),
            var named when !string.IsNullOrEmpty(named.GetHighlightName()) => named.GetHighlightName()!,
            _ => texts.Get("REPLAY_HIGHLIGHT_MATCH_NAME", data.SlotIndex + 1),
        };
        ShowPicture(data).Forget();
    }

    async Task ShowPicture(UICellMatchHighlightData data)
    {
        // Counted up before the early return, so that a place without a picture also cancels a
        // request still running for the cell's former data.
        var request = ++counter;
        // Hidden first, or the former match's picture would stay while the new one is fetched or
        // when there is none.
        ImgThumb.Host.SetActive(false);
        if (!data.IsUsing || data.Response is not { IsTlmn2: true } highlight) return;
        var picture = await UIMatchThumbCreator.I.GetMatchThumb(data.MainUserId, highlight.match_replay_id ?? "", () => new TLMN2MatchHistoryRecordImpl(highlight, true));
        if (!this.Exists() || request != counter || picture == null) return;
        ImgThumb.Sprite = picture;
        ImgThumb.Host.SetActive(true);
    }
}
