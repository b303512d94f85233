/*
 * Connects the playback buttons and toggles to the replay table through Handler; while that is
 * null, clicks change nothing in the playback. OnCreated wires the events. The play and record
 * buttons change their State string when the table agrees, and that string decides what the next
 * click means. Show and UpdateReplaySetting copy players and match from the table into the views.
 * Toggles are set without notification there, since a notified change would go back to the table
 * as a request.
 */
using System.Globalization;

namespace Tolvix.Game;

/// <summary>
/// The playback's controls: play and pause, speed, whose place is the lower one, and the match of a series. They only ask the table,
/// and change when it agrees.
/// </summary>
public sealed class ReplaySettingController : UIResolver
{
    const string STATE_PLAY = "@[State] Play";
    const string STATE_PAUSE = "@[State] Pause";
    const string STATE_RESUME = "@[State] Resume";
    const string STATE_RECORD = "@[State] Record";
    const string STATE_STOP_RECORD = "@[State] StopRecord";
    const float SecondsToReturn = 0.1f;

    /// <summary>
    /// Index into Speeds, set from DefaultIndex, which must lie within that array.
    /// </summary>
    int speedIdx;

    [UIOutlet("@[Button] Open")] Button btnReplaySetting = null!;
    [UIOutlet("@[Button] Close")] Button btnClose = null!;
    [UIOutlet("@[Button] Play")] UIButton btnPlay = null!;
    [UIOutlet("@[Button] Restart")] Button btnRestart = null!;
    [UIOutlet("@[Button] Record")] UIButton btnRecord = null!;
    [UIOutlet("@[Button] Faster")] Button btnFaster = null!;
    [UIOutlet("@[Button] Slower")] Button btnSlower = null!;
    [UIOutlet("@[Button] Send", true)] Button? sendToDiscordButton = null;
    [UIOutlet("@[Text] Speed")] Label textSpeed = null!;
    [UIOutlet("Container")] SceneObject container = null!;
    [UIOutlet("Matches")] SceneObject soloContainer = null!;

    /// <summary>One for each match that a series can have.</summary>
    public Toggle[] SoloToggles { get; set; } = [];

    /// <summary>One for each seat.</summary>
    public ReplaySettingPlayer[] PlayerViews { get; set; } = [];

    /// <summary>Against the real match, the slowest first.</summary>
    public float[] Speeds { get; set; } = [0.5f, 1, 1.5f];

    /// <summary>The speed to begin with.</summary>
    public int DefaultIndex { get; set; } = 1;

    /// <summary>The table; null until it is ready.</summary>
    [NotAuthored] public IReplaySettingCallbackHandler? Handler { get; set; }

    public float CurrentScale => Speeds[speedIdx];

    static IScreenRecorder Recorder => GlobalApp.Resolve<IScreenRecorder>();

    /// <param name="firstTime">The table shows another match.</param>
    public void Show(bool firstTime)
    {
        container.SetActive(true);
        btnReplaySetting.Host.SetActive(false);
        if (firstTime) SelectMatch();
        UpdateReplaySetting();
    }

    public void Hide()
    {
        container.SetActive(false);
        btnReplaySetting.Host.SetActive(true);
    }

    /// <summary>For those who only watch.</summary>
    public void HideForGuest()
    {
        Hide();
        btnReplaySetting.Host.SetActive(false);
    }

    /// <summary>
    /// The table learns whether the panel is open. If it refuses, neither the toggles nor the play
    /// button change.
    /// </summary>
    public void AutoPlayNextSoloMatch(int index)
    {
        if (Handler?.ReplaySetting_OnChangeSoloMatch(index, container.ActiveSelf) != true) return;
        SelectMatch();
        Play();
    }

    /// <summary>The match is over and can be played again.</summary>
    public void OnEnded()
    {
        // Back to play, so the next click starts from the beginning instead of resuming a match
        // that is over.
        btnPlay.State = STATE_PLAY;
        UpdateReplaySetting();
    }

    public void OnRecordStopped() => btnRecord.State = STATE_RECORD;

    protected override void OnCreated()
    {
        (btnPlay.State, btnRecord.State, speedIdx) = (STATE_PLAY, STATE_RECORD, DefaultIndex);
        // Reads CurrentScale, so speedIdx has to be set before.
        ShowSpeed();
        btnReplaySetting.Clicked += () => Show(false);
        btnClose.Clicked += Hide;
        btnPlay.OnClick += OnClickPlay;
        btnFaster.Clicked += () => ChangeSpeed(1);
        btnSlower.Clicked += () => ChangeSpeed(-1);
        btnRecord.OnClick += () => OnClickRecord().Forget();
        btnRestart.Clicked += OnClickRestart;
        sendToDiscordButton?.Host.SetActive(AdminController.IsStaff);
        sendToDiscordButton?.Clicked += () =>
        {
            Handler?.Replay_SendToDiscord();
            UIToast.I?.Show_LOC("STAFF_REPORTED");
        };
        foreach (var player in PlayerViews) player.Toggle.Changed += isOn =>
        {
            // Changed also fires for a toggle that goes off, which must not ask for anything.
            // PlayerId is read at the click, so it is the player SetData put there last.
            if (isOn) Handler?.ReplaySetting_OnOrderChanged(player.PlayerId);
        };
        foreach (var (index, toggle) in SoloToggles.Index()) toggle.Changed += isOn =>
        {
            if (isOn) OnClickMatch(index);
        };
    }

    void UpdateReplaySetting()
    {
        if (Handler is not { } table) return;
        var config = table.ReplaySetting_GetConfig();
        soloContainer.SetActive(config.GetMode() == GameModeStr.HuyDiet);
        var players = config.GetPartyProfiles();
        var isRank = TLMN2ReplayData.I.Data is { Settings.Category: TLMN2Category.Ranked };
        for (var i = 0; i < PlayerViews.Length; i++)
        {
            var view = PlayerViews[i];
            // With two players and four views, the last two are hidden and keep their old data.
            view.Host.SetActive(i < players.Length);
            if (i >= players.Length) continue;
            // The user's own entry moves to the front of the display; PlayerViews keeps its order,
            // so the indexes still match.
            if (players[i].ProfileId == AccountData.I.UserId) view.Host.SetAsFirstSibling();
            view.SetData(players[i], isRank, players[i].ProfileId == config.GetMainPlayerId());
            view.Toggle.Interactable = table.ReplaySetting_CanModifyPlayerOrder();
        }
    }

    /// <summary>
    /// Goes from play to pause, then between resume and pause. The conditions call the table, so a
    /// refusal matches no case and the button keeps its state.
    /// </summary>
    void OnClickPlay()
    {
        switch (btnPlay.State)
        {
            case STATE_PLAY:
                Play();
                break;
            case STATE_RESUME when Handler?.ReplaySetting_Resume(CurrentScale) == true:
                btnPlay.State = STATE_PAUSE;
                break;
            case STATE_PAUSE when Handler?.ReplaySetting_Pause() == true:
                btnPlay.State = STATE_RESUME;
                break;
        }
    }

    void Play()
    {
        if (Handler?.ReplaySetting_OnPlay(CurrentScale) != true) return;
        btnPlay.State = STATE_PAUSE;
        UpdateReplaySetting();
    }

    void ChangeSpeed(int step)
    {
        // With the default speeds, a step up from index 1 gives 2, which is x1.5; another step is
        // cut back to 2 and returns as unchanged.
        var wanted = Math.Clamp(speedIdx + step, 0, Speeds.Length - 1);
        if (wanted == speedIdx) return;
        speedIdx = wanted;
        ShowSpeed();
        // Before the start or during a pause the table is not told; the next play or resume passes
        // CurrentScale itself.
        if (btnPlay.State == STATE_PAUSE) Handler?.ReplaySetting_ChangeSpeed(CurrentScale);
    }

    /// <summary>
    /// The invariant culture writes x1.5 also where the system's decimal sign is a comma.
    /// </summary>
    void ShowSpeed() => textSpeed.Text = $"x{CurrentScale.ToString(CultureInfo.InvariantCulture)}";

    void OnClickRestart()
    {
        if (Recorder.IsRecording) UIToast.I?.Show_LOC("REPLAY_RECORDING_IN_PROGRESS");
        else Handler?.ReplaySetting_Restart();
    }

    /// <summary>
    /// Starts or stops a recording. Starting needs the recorder's permission, then the table's
    /// consent; if no playback runs, it starts one and closes the panel, otherwise recording joins
    /// the running match.
    /// </summary>
    async Task OnClickRecord()
    {
        if (Handler is not { } table) return;
        if (btnRecord.State == STATE_STOP_RECORD)
        {
            if (table.ReplaySetting_OnStopRecord()) OnRecordStopped();
            return;
        }
        if (!Recorder.AtleastRecordedOnce()) await Recorder.AskForPermission();
        // Checked again, because the request may have been denied; the view may also be gone after
        // the waits.
        if (!Recorder.AtleastRecordedOnce() || !await table.ReplaySetting_OnRecord() || !this.Exists()) return;
        btnRecord.State = STATE_STOP_RECORD;
        if (table.ReplaySetting_IsPlaying()) return;
        Play();
        Hide();
    }

    void OnClickMatch(int index)
    {
        if (Handler is not { } table) return;
        // Indexes start at 0, so a series of three takes 0 to 2. While the table reports playback,
        // no other match can be chosen.
        if (!table.ReplaySetting_IsPlaying() && index < table.ReplaySetting_GetConfig().GetMatchCount())
        {
            table.ReplaySetting_OnChangeSoloMatch(index, true);
            return;
        }
        UIToast.I?.Show_LOC(table.ReplaySetting_IsPlaying() ? "REPLAY_ALREADY" : "REPLAY_NO_MATCH_AT_INDEX");
        // The press is seen before it is taken back, also during a pause.
        this.WaitFor(SecondsToReturn, SelectMatch, realtime: true);
    }

    /// <summary>
    /// Makes the toggles follow the table, also after a refused click has switched them. A notified
    /// change would run OnClickMatch again. Without a table the first one is selected.
    /// </summary>
    void SelectMatch()
    {
        var index = Handler?.ReplaySetting_CurrentIndexSetting() ?? 0;
        for (var i = 0; i < SoloToggles.Length; i++) SoloToggles[i].SetWithoutNotify(i == index);
    }
}

/// <summary>Somebody whose place can be the lower one.</summary>
public sealed class ReplaySettingPlayer : UIResolver
{
    [UIOutlet("Avatar")] public AvatarPublicController Avatar { get; set; } = null!;

    public Toggle Toggle => field ??= Get<Toggle>()!;

    public string? PlayerId { get; private set; }

    public void SetData(IMatchSimpleProfile player, bool isRank, bool isSelected)
    {
        PlayerId = player.ProfileId;
        Avatar.SetReplayProfile(player, isRank);
        Toggle.SetWithoutNotify(isSelected);
    }
}
