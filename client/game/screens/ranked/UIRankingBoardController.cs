namespace Tolvix.Game;

/// <summary>All leaderboards over the whole page, with the character of the player whose row is chosen.</summary>
public sealed class UIRankingBoardController : UIController
{
    string? selectedID;

    [UIOutlet("Boards")] RankingBoards boards = null!;
    [UIOutlet("Character")] CharacterViewPlaceholder characterView = null!;
    [UIOutlet("@[Text] Name")] Label textName = null!;
    [UIOutlet("@[Button] Character")] Button btnCharacter = null!;

    /// <inheritdoc cref="RankingBoards.Load"/>
    public static void Show(string boardTypes = "", string defaultBoardType = "") =>
        UIManager.I?.Show<UIRankingBoardController>(UIMode.FullScreen)?.boards.Load(boardTypes, defaultBoardType).Forget();

    protected override void OnCreated()
    {
        base.OnCreated();
        boards.OnPlayerSelected += Dress;
    }

    protected override void OnStarted()
    {
        base.OnStarted();
        btnCharacter.Clicked += () => UICellRankingBoard.ShowProfile(selectedID);
    }

    void Dress(IRankingboardRecord? player)
    {
        selectedID = player?.UserId ?? selectedID;
        textName.Text = player?.DisplayName ?? "";
        characterView.Wear(GlobalApp.Resolve<ISkinManager>().ValidOrDefault(player?.SkinIds), player?.IsVip(GlobalApp.Resolve<ITime>().Timestamp) ?? false);
    }
}

/// <summary>On a button: opens the leaderboards, all or only some.</summary>
public sealed class UIRankingBoardButton : Component
{
    /// <inheritdoc cref="RankingBoards.Load"/>
    public string ShowOnlyBoards { get; set; } = "";

    /// <summary>The one that is open at first.</summary>
    public string DefaultBoardType { get; set; } = "";

    protected override void OnStarted() => Get<Button>()?.Clicked += () => UIRankingBoardController.Show(ShowOnlyBoards, DefaultBoardType);
}
