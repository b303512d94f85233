namespace Tolvix.Game;

/// <summary>The leaderboards: a tab for each, its rows, and the player's own row below them.</summary>
public sealed class RankingBoards : UIResolver
{
    UICellRankingBoardNavigatorData[] navigators = [];

    [UIOutlet("Tabs")] UICollection navigator = null!;
    [UIOutlet("Rows")] UICollection rankingBoard = null!;
    [UIOutlet("NoRows")] Label textEmpty = null!;
    [UIOutlet("Me")] UICellRankingBoard me = null!;

    /// <summary>Whose row is chosen; null on a board without any.</summary>
    public event Action<IRankingboardRecord?>? OnPlayerSelected;

    static RankingboardData Boards => (RankingboardData)RankingboardData.I;

    /// <param name="boardTypes">The boards to show, with commas between; all when empty.</param>
    /// <param name="defaultBoardType">The one that is open at first, else the first of them.</param>
    /// <param name="alerts">Whether a failure interrupts the player; it is always said in place of the rows.</param>
    public async Task Load(string boardTypes, string defaultBoardType, bool alerts = true)
    {
        await Busy.While(async () => await Boards.Load(), "LEADERBOARD_FAILED_TO_FETCH");
        if (!this.Exists()) return;
        var isLoaded = Boards.State == DataState.Loaded;
        var filter = boardTypes.Split(',', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
        var shown = isLoaded ? Boards.GetAllBoards().Where(board => filter.Length == 0 || filter.Contains(board.Type)) : [];
        navigators = [.. shown.Select(static board => new UICellRankingBoardNavigatorData(board))];
        var open = Array.Find(navigators, tab => tab.Board.Type == defaultBoardType) ?? navigators.FirstOrDefault();
        open?.IsSelected = true;
        navigator.SetData(navigators);
        Open(open?.Board);
        textEmpty.Text = LocalizationManager.I!.Get(isLoaded ? "LEADERBOARD_EMPTY" : "LEADERBOARD_FAILED_TO_FETCH");
        if (alerts && !isLoaded && Boards.LastCodeStr is { Length: > 0 } code) await UIAlertController.TellFailure(code, LangCode.TITLE_ERROR);
    }

    protected override void OnStarted()
    {
        navigator.OnCellSelected += (_, tab) =>
        {
            UIManager.I?.Afterimage.Take();
            Open(((UICellRankingBoardNavigatorData)tab).Board);
        };
        rankingBoard.OnCellSelected += (_, row) => OnPlayerSelected?.Invoke(((UICellRankingBoardData)row).Item);
    }

    void Open(IRankingboardRecords? board)
    {
        var type = board?.Type ?? "";
        UICellRankingBoardData[] rows = [.. (board?.Records ?? []).Select(row => new UICellRankingBoardData(row, type))];
        if (rows.Length > 0) rows[0].IsSelected = true;
        rankingBoard.SetData(rows);
        rankingBoard.ScrollView.JumpTo(1);
        me.DataContext = new UICellRankingBoardData(board?.Me, type);
        OnPlayerSelected?.Invoke(rows.FirstOrDefault()?.Item);
    }
}

public sealed class UICellRankingBoardNavigatorData(IRankingboardRecords board) : BaseCellData
{
    public IRankingboardRecords Board => board;
}

/// <summary>A leaderboard's tab.</summary>
public sealed class UICellRankingBoardNavigator : UICell
{
    [UIOutlet("@[Text] Label")] Label textLabel = null!;
    [UIOutlet("@[Text] Selected")] Label textSelected = null!;

    public override void Refresh()
    {
        base.Refresh();
        if (DataContext is UICellRankingBoardNavigatorData { Board: var board }) textLabel.Text = textSelected.Text = LocalizationManager.I!.Get($"LEADERBOARD_TITLE_{board.Type}");
    }
}
