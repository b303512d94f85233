using System.Collections;

namespace Tolvix.Game;

/// <summary>The Xi Dach table on the screen: who sits where, and everything that happens between the seats.</summary>
public sealed partial class XDTableView : LoadingStepComponent
{
    /// <summary>Places on the screen. The signed-in user has the first one.</summary>
    const int Places = 6;

    XDPlayerView[]? allPlayerViews;
    XDTable? xdTable;

    [UIOutlet("Deal")] public SupplyCardVFX SupplyCardVfx { get; set; } = null!;

    /// <summary>Where words appear that concern the whole table.</summary>
    public EffectHole BombHole { get; set; } = new();

    [UIOutlet("Me")] public XDMyPlayerView MainPlayerView { get; set; } = null!;

    /// <summary>By their places, while the user sits at the table.</summary>
    public XDPlayerView[] OurPlayerViews { get; set; } = [];

    /// <summary>The same, but with a stranger below.</summary>
    public XDPlayerView[] TheirPlayerViews { get; set; } = [];

    [UIOutlet("Highlight")] public XDTurnHighlight TurnHighlight { get; set; } = null!;

    [UIOutlet("Bottle")] public XDTurnRandomBottle TurnRdBottle { get; set; } = null!;

    [UIOutlet("EmptySeats")] public XDEmptyPlayerSlots EmptySlots { get; set; } = null!;

    /// <summary>Shows while a round can't begin.</summary>
    [UIOutlet("Waiting")] public SceneObject NotEnoughPlayerIndicator { get; set; } = null!;

    /// <summary>The stakes of this table.</summary>
    [UIOutlet("@[Text] Bets")] public Label TextBets { get; set; } = null!;

    public int MinPlayersStartGame { get; set; } = 3;

    /// <summary>Seconds before the hands are shown.</summary>
    public float DelayShowHand { get; set; } = 1;

    /// <summary>Seconds from the results to the money.</summary>
    public float DelayWinLostVfx { get; set; } = 1.5f;

    /// <summary>Seconds from what the dealer gets to what the dealer pays.</summary>
    public float DelayFlyCoinVfx { get; set; } = 1.5f;

    /// <summary>Seconds from the money to the next round.</summary>
    public float DelayNextGame { get; set; } = 3.5f;

    /// <summary>Null until the scene is loaded.</summary>
    [NotAuthored] public InGameCharacterTexts? InGameCharacterTexts { get; private set; }

    IXDTableData? Data => xdTable?.Data;

    IEnumerable<XDPlayerView> AllPlayerViews => allPlayerViews ??= [.. OurPlayerViews.Concat(TheirPlayerViews).Distinct()];

    /// <summary>Null for who is not shown.</summary>
    public XDPlayerView? GetPlayerView(string? id) => AllPlayerViews.FirstOrDefault(view => view.Host.ActiveSelf && view.Data != null && view.Data.Id == id);

    /// <summary>Where a seat of the table lies on the screen.</summary>
    public int GetPlayerVisualOrder(int tableOrder) => Data?.GetMainPlayer() is { } me ? (tableOrder - me.Order + Places) % Places : tableOrder;

    /// <summary>Shows the whole table at once as it is now.</summary>
    /// <param name="newTable">False when somebody is drawing already.</param>
    public IEnumerator Construct(XDTable table, bool newTable)
    {
        xdTable = table;
        if (Data is not { } data) yield break;
        ShowBetLevels();
        NotEnoughPlayerIndicator.SetActive(data.Players.Count < MinPlayersStartGame);
        if (!newTable && data.IsGameDrawing()) SupplyCardVfx.ShowUnusedCards();
        yield return ShowPlayers(newTable);
    }

    /// <summary>Clears away what a round has left.</summary>
    public IEnumerator Cleanup()
    {
        yield return SupplyCardVfx.Cleanup();
        InGameCharacterTexts?.StopAllEffects();
        foreach (var view in AllPlayerViews) view.Cleanup();
        TurnHighlight.Hide();
        TurnRdBottle.Hide();
        NotEnoughPlayerIndicator.SetActive(false);
    }

    public IEnumerator OnPlayerJoin(IXDPlayerData newPlayer)
    {
        UIManager.I?.Afterimage.Take(waits: false);
        if (Data!.Players.Count >= MinPlayersStartGame) NotEnoughPlayerIndicator.SetActive(false);
        if (newPlayer.IsMainPlayer)
        {
            // Who gets an own place sees everybody move around the table.
            yield return ShowPlayers(true);
            yield break;
        }
        var place = GetPlayerVisualOrder(newPlayer.Order);
        EmptySlots.Hide(place);
        var view = ViewsByPlace()[place];
        view.Host.SetActive(true);
        yield return view.Construct(newPlayer, true);
        view.Greet(GetPlayerView(AccountData.I.UserId));
    }

    public IEnumerator OnPlayerLeave(IXDPlayerData[] leavePlayers)
    {
        UIManager.I?.Afterimage.Take(waits: false);
        AssetSounds.Play(SoundNames.SoundSliderCheckPoint);
        foreach (var player in leavePlayers)
        {
            if (GetPlayerView(player.Id) is not { } view) continue;
            Empty(view);
            EmptySlots.Show(GetPlayerVisualOrder(player.Order));
        }
        yield break;
    }

    public void ResetToWaitingRoom() => NotEnoughPlayerIndicator.SetActive(true);

    protected override List<LoadingComponentInfo> GetInitFuncs() => [new(5, (_, _) => Prepare())];

    protected override void OnStarted() => GlobalApp.Resolve<ISoundManager>().PlayMusic(SoundNames.XiDachMusic);

    static void Empty(XDPlayerView view)
    {
        view.Vacate();
        view.Host.SetActive(false);
    }

    void ShowBetLevels()
    {
        if (Data?.BetLevels is { Length: > 0 } levels) TextBets.Text = LocalizationManager.I!.Get("XIDACH_BETS", Utils.FormatMoneyBKM(levels.Min()), Utils.FormatMoneyBKM(levels.Max()));
    }

    XDPlayerView[] ViewsByPlace() => Data?.GetMainPlayer() != null ? OurPlayerViews : TheirPlayerViews;

    IEnumerator Prepare()
    {
        if (AssetPrefabProvider.GetPrefab(nameof(InGameCharacterTexts)) is { } template)
        {
            var texts = template.Clone(Host, "$InGameCharacterTexts");
            texts.SetActive(true);
            InGameCharacterTexts = texts.Get<InGameCharacterTexts>()!;
            yield return InGameCharacterTexts.Initialize();
        }
        TurnRdBottle.Hide();
        TurnHighlight.Hide();
        foreach (var view in AllPlayerViews) Empty(view);
        EmptySlots.HideAll();
        NotEnoughPlayerIndicator.SetActive(false);
    }

    /// <summary>Seats everybody, the user below, and waits until they can be seen.</summary>
    IEnumerator ShowPlayers(bool newTable)
    {
        foreach (var view in AllPlayerViews) Empty(view);
        var views = ViewsByPlace();
        var free = Enumerable.Range(0, Places).ToHashSet();
        var seated = new List<Func<IEnumerator>>();
        foreach (var player in Data!.Players)
        {
            var place = GetPlayerVisualOrder(player.Order);
            free.Remove(place);
            views[place].Host.SetActive(true);
            seated.Add(() => views[place].Construct(player, newTable));
        }
        EmptySlots.ShowSlots([.. free]);
        return this.WhenAll([.. seated]);
    }
}
