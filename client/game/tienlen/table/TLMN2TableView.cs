using System.Collections;

namespace Tolvix.Game;

/// <summary>
/// A Tien Len table as it is seen: seats, cards in the middle, pot and buttons. Beside who sits where it knows nothing by
/// itself and reads everything from the match client's table.
/// </summary>
public sealed partial class TLMN2TableView : LoadingStepComponent, ITLMN2TableView
{
    const int Slots = 4;
    const float LongestWaitForSeats = 3;
    const int FramesBetweenPings = 30;

    /// <summary>The views of the own, right, upper and left place.</summary>
    TLMN2PlayerView[]? currentPlayersOrder;

    /// <summary>From places at the table to places on the screen.</summary>
    int currentShift;

    [UIOutlet("@[Button] Exit")] public UIButton BtnExit { get; set; } = null!;

    /// <summary>For the leader of a friends' table.</summary>
    [UIOutlet("@[Button] Start")] public Button BtnStartGame { get; set; } = null!;

    [UIOutlet("Mode")] public UIResolver GameModeState { get; set; } = null!;

    [UIOutlet("Stats")] public GameStatsView GameStatsView { get; set; } = null!;

    [UIOutlet("EmptySeats")] public XDEmptyPlayerSlots EmptyIndicator { get; set; } = null!;

    [UIOutlet("Deal")] public SupplyCardVFX SupplyCardVfx { get; set; } = null!;

    [UIOutlet("Play")] public PlayCardVFX PlayCardVFX { get; set; } = null!;

    /// <summary>Where a strong hand is called out.</summary>
    public EffectHole BombHole { get; set; } = new();

    public long BombVibrationLength { get; set; } = 500;

    [UIOutlet("SoloStart")] public VFXSoloStart SoloStartVfx { get; set; } = null!;

    [UIOutlet("Waiting", true)] public VFXWaitingOpponent? WaitingOpponentVfx { get; set; }

    /// <summary>Where others read that the leader has to start.</summary>
    [UIOutlet("WaitingForHost", true)] public VFXWaitingOpponent? WaitingForHostVfx { get; set; }

    [UIOutlet("@[Text] Guests")] public Label TextGuestCount { get; set; } = null!;

    /// <summary>How many watch a friends' table.</summary>
    [UIOutlet("Guests", true)] public SceneObject? PanelNguoiXemObj { get; set; }

    /// <summary>Own, right, upper, left, and the one below while the player only watches.</summary>
    public TLMN2PlayerView[] AllPlayerViews { get; set; } = [];

    [UIOutlet("Invitations")] public InvitationButtons InvitationButtons { get; set; } = null!;

    [UIOutlet("Bets")] public TLMN2PlayerBetController BetController { get; set; } = null!;

    /// <summary>Null until the scene is loaded.</summary>
    [NotAuthored] public InGameCharacterTexts? InGameCharacterTexts { get; private set; }

    static ITLMN2Data Client => TLMN2GameSceneComponents.TLMN2!;

    static ITLMN2TableData Data => TLMN2GameSceneComponents.Shown!;

    TLMN2PlayerView BottomGuest => AllPlayerViews[Slots];

    IEnumerable<TLMN2PlayerView> SeatedViews => currentPlayersOrder?.Where(static view => view.Player != null) ?? [];

    static ITLMN2Server? Server => GlobalApp.Resolve<ITLMN2Server>();

    /// <summary>Null for who is not shown.</summary>
    public TLMN2PlayerView? GetPlayerView(string? userId) => SeatedViews.FirstOrDefault(view => view.Player!.Id == userId);

    /// <summary>Shows the whole table at once as it is now.</summary>
    public IEnumerator Construct(ITLMN2TableData table, bool isResume)
    {
        PanelNguoiXemObj?.SetActive(table.Settings is { IsReplay: false, Category: TLMN2Category.Casual });
        ShowStats();
        playedLocallySet.Clear();
        StopCountdown();
        BetController.Show(table.Settings.Category == TLMN2Category.SatPhat);
        if (table.Settings.Category == TLMN2Category.SatPhat && !table.Settings.IsReplay) SoloStartVfx.Prepare();
        var greeted = (isResume || table.State == TLMN2TableState.Initial) && table.MainPlayer is { IsWaiting: true } own ? own.Id : null;
        yield return ShowPlayers(isResume, greeted);
        OnGuestChange(table.GetGuestIds());
        if (!isResume)
        {
            ShowWaitingOpponentIndicator(true);
            yield break;
        }
        ShowWaitingOpponentIndicator(false);
        yield return SupplyCardVfx.Cleanup();
        yield return ShowRound();
    }

    /// <summary>Who plays learns when the connection gets slow.</summary>
    protected override void OnUpdate()
    {
        if (World.Current.Time.Frame % FramesBetweenPings == 0 && Client is { Data.Settings.IsReplay: false } && Server?.SocketIO is { RoundTrip: > 0 and var ping } && ping != GameStatsView.GetPing())
            GameStatsView.ShowPing(ping);
    }

    /// <summary>What the table is about: stake, mode and name.</summary>
    public void ShowStats()
    {
        GameModeState.State = Data.Settings switch
        {
            var settings when settings.IsTourney() => "@[State] Tourney",
            { Category: TLMN2Category.Ranked } => "@[State] Rank",
            { Category: TLMN2Category.SatPhat } => "@[State] Solo",
            _ => "@[State] Normal",
        };
        GameStatsView.UpdateDownstream(Data);
    }

    public void OnGuestChange(string[] guestsIds) => TextGuestCount.Text = $"{guestsIds.Length}";

    /// <summary>The leader may ask friends to the empty places.</summary>
    public void UpdateManualInvitationButtons()
    {
        var canInvite = Client.Data?.CanManualInvite() == true;
        if (canInvite) EmptyIndicator.HideAll();
        InvitationButtons.OnRoomPlayersChanged(canInvite);
    }

    /// <summary>Shows only while the player really sits alone at a table that fills by itself.</summary>
    public void ShowWaitingOpponentIndicator(bool isShow) =>
        WaitingOpponentVfx?.Show(isShow && Client.Data is { Settings: { IsRealMode: true, IsReplay: false }, MainPlayer: not null } table && table.GetPartyPlayers().Length < 2, "normal");

    /// <summary>The player watched this table and has now got a place.</summary>
    public IEnumerator OnJoinSpecificTableAccepted()
    {
        if (Data.MainPlayer == null) yield break;
        yield return ShowPlayers(false, Data.MainPlayerId);
        OnGuestChange(Data.GetGuestIds());
    }

    public IEnumerator OnPlayerJoinTable(ITLMN2PlayerData player)
    {
        // The own place is shown when the whole table is seated anew.
        if (currentPlayersOrder == null || player.Id == Data.MainPlayerId) yield break;
        UIManager.I?.Afterimage.Take(waits: false);
        ShowWaitingOpponentIndicator(true);
        var isWatching = Data.MainPlayer == null;
        // Who watches keeps the lower place free as long as there is another one.
        var slot = isWatching ? UsableSlots().Skip(1).FirstOrDefault(free => currentPlayersOrder[free].Player == null) : SlotOf(player);
        if (isWatching && slot == 0)
        {
            InvitationButtons.HidePromoteButton();
            currentPlayersOrder[0] = BottomGuest;
        }
        ShowPlayerAt(slot, player, true);
    }

    public IEnumerator OnPlayerLeaving(ITLMN2LeavingPlayers leaving)
    {
        if (currentPlayersOrder == null) yield break;
        UIManager.I?.Afterimage.Take(waits: false);
        AssetSounds.Play(SoundNames.SoundSliderCheckPoint);
        this.WaitFor(Data.Settings.Category == TLMN2Category.SatPhat ? 1 : 0, () => ShowWaitingOpponentIndicator(true));
        var freed = 0;
        for (var slot = 0; slot < Slots; slot++)
        {
            var view = currentPlayersOrder[slot];
            if (!leaving.Players.Any(leaver => leaver.PlayerId == view.Player?.Id)) continue;
            Empty(view);
            if (slot == 0) continue;
            EmptyIndicator.Show(slot);
            if (freed == 0) freed = slot;
        }
        if (Data.MainPlayer == null && Data.CanJoinFromGuest())
        {
            if (freed > 0 && currentPlayersOrder[0].Player is { } below)
            {
                Empty(currentPlayersOrder[0]);
                ShowPlayerAt(freed, below, false);
            }
            currentPlayersOrder[0] = AllPlayerViews[0];
            InvitationButtons.ShowPomoteButton();
        }
        ShowStart();
        foreach (var view in SeatedViews) view.ShowLeader(view.Player!.IsLeader);
    }

    protected override void OnCreated()
    {
        if (AllPlayerViews.Length != Slots + 1) throw new InvalidOperationException("TLMN2TableView: players length must be 5 and follow these rule: me - right - top - left - bottomGuest");
        ShowWaitingOpponentIndicator(false);
        WaitingForHostVfx?.Show(false, "host");
    }

    protected override void OnStarted()
    {
        BtnExit.OnClick += OnClickExit;
        BtnStartGame.Clicked += OnClickStart;
    }

    protected override List<LoadingComponentInfo> GetInitFuncs() => [new(5, (_, _) => MakeTexts())];

    IEnumerator MakeTexts()
    {
        if (InGameCharacterTexts.Exists() || AssetPrefabProvider.GetPrefab(nameof(InGameCharacterTexts)) is not { } template) yield break;
        var texts = template.Clone(Host, "$InGameCharacterTexts");
        texts.SetActive(true);
        InGameCharacterTexts = texts.Get<InGameCharacterTexts>()!;
        yield return InGameCharacterTexts.Initialize();
    }

    /// <summary>The leader of a friends' table starts, and everybody else is told so.</summary>
    void ShowStart()
    {
        var table = Data;
        BtnStartGame.Host.SetActive(table.CanStartGame());
        WaitingForHostVfx?.Show(
            table is { Settings: { IsFriendMode: true, IsReplay: false }, State: TLMN2TableState.Initial, MainPlayer: { IsLeader: false, IsGuest: false } } && table.GetPartyPlayers().Length > 1, "host");
    }

    /// <summary>Two sit face to face.</summary>
    static int[] UsableSlots() => Data.Settings.MaxPlayers == 2 ? [0, 2] : [0, 1, 2, 3];

    int SlotOf(ITLMN2PlayerData player)
    {
        var slot = Utils.ShiftIndex(player.PositionIndex, currentShift, Slots);
        return slot is >= 0 and < Slots ? slot : throw new InvalidOperationException($"TLMN2TableView: Invalid player VisualPositionIndex: {slot}");
    }

    /// <summary>Seats everybody, the player below, and waits until they can be seen.</summary>
    /// <param name="isResume">The cards that are held show at once instead of being dealt.</param>
    /// <param name="greeted">Who appears with an effect.</param>
    /// <param name="isDealing">The cards are about to be dealt.</param>
    IEnumerator ShowPlayers(bool isResume, string? greeted, bool isDealing = false)
    {
        var table = Data;
        var places = UsableSlots();
        EmptyIndicator.ShowSlots(places);
        currentPlayersOrder = AllPlayerViews[..Slots];
        currentShift = -(table.MainPlayer?.PositionIndex ?? 0);
        var canJoin = table.CanJoinFromGuest();
        if (canJoin && places.Except(table.GetPlayers().Select(static player => player.PositionIndex)).ToArray() is [var free, ..]) currentShift = -free;
        if (table.MainPlayer == null && !canJoin) currentPlayersOrder[0] = BottomGuest;
        var shown = new List<TLMN2PlayerView>();
        foreach (var player in table.GetPlayers().Where(static player => !player.IsGuest)) shown.Add(Seat(SlotOf(player), player, isResume, player.Id == greeted, isDealing));
        if (canJoin)
        {
            InvitationButtons.ShowPomoteButton();
            EmptyIndicator.Hide(0);
        }
        else InvitationButtons.HidePromoteButton();
        UpdateLeavingViewState();
        ShowStart();
        foreach (var view in AllPlayerViews.Except(shown)) Empty(view);
        UpdateManualInvitationButtons();
        yield return CoroutineExtension.WhenAll([.. shown.Select(view => view.WaitForPlayerViewBeLoaded(this, LongestWaitForSeats))], LongestWaitForSeats);
    }

    void ShowPlayerAt(int slot, ITLMN2PlayerData player, bool playAppearVfx)
    {
        Seat(slot, player, false, playAppearVfx, false);
        ShowStart();
    }

    TLMN2PlayerView Seat(int slot, ITLMN2PlayerData player, bool isResume, bool playAppearVfx, bool isDealing)
    {
        var view = currentPlayersOrder![slot];
        view.Cleanup(false);
        view.Host.SetActive(true);
        view.SetPlayer(player, isResume, playAppearVfx, isDealing);
        EmptyIndicator.Hide(slot);
        if (player.IsWaiting && Data.State == TLMN2TableState.Playing) view.SetPromotePlayer();
        if (player.IsDisconnected) view.OnDisconnected();
        return view;
    }

    static void Empty(TLMN2PlayerView view)
    {
        view.Cleanup(true);
        view.Host.SetActive(false);
    }
}
