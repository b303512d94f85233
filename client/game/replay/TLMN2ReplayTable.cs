/*
 * Runs the table scene for a replay and answers its controls, which reach the ReplaySetting_
 * methods through Handler. Open lays out the table and shows the controls, or plays at once when
 * it is somebody else's highlight. ReplaySetting_OnPlay has TLMN2ReplayData make a fresh table and
 * starts the routine that feeds it. While isPlaying is set, the match and the main player can't be
 * changed; OnEndGame clears it and hands over to the next match of a series.
 */
using System.Collections;

namespace Tolvix.Game;

/// <summary>The table at which a recorded match is shown. Speed and pause are those of the whole game, as long as the table is there.</summary>
public sealed class TLMN2ReplayTable : TLMN2Table, IReplaySettingCallbackHandler
{
    /// <summary>
    /// A pause only slows the game down: at this scale the replay's clock needs 100000 real seconds
    /// for one of its own.
    /// </summary>
    const float Paused = 0.00001f;

    /// <summary>
    /// Holds either the laying out or the playback, so that Prepare can stop whichever was started
    /// last.
    /// </summary>
    Routine? show;
    float scale = 1;
    bool isPlaying;
    bool isFilming;

    [UIOutlet("Controls")] public ReplaySettingController SettingController { get; set; } = null!;

    /// <summary>For who has closed the controls.</summary>
    [UIOutlet("@[Button] StopRecord", true)] public Button? BtnRecording { get; set; }

    static TLMN2ReplayData Replayed => TLMN2ReplayData.I;

    static IScreenRecorder ScreenRecorder => GlobalApp.Resolve<IScreenRecorder>();

    /// <summary>Nobody is asked: what the player did follows in the record.</summary>
    public override IEnumerator AskInput(TLMN2InputCallback callback)
    {
        yield return null;
        callback(TLMN2MyPlayerView.None, null, null);
    }

    public override void SimulateSelectCardPlay(int[] cards)
    {
        if (View.GetPlayerView(Data?.MainPlayerId) is TLMN2MyPlayerView me) me.PreSelectCardSet(TLMN2Utils.ToLegacy_CardIds(cards));
    }

    public override IEnumerator OnEndGame(ITLMN2GameEndData endData)
    {
        yield return base.OnEndGame(endData);
        // Has to be cleared before the controls go on, since playing and changing the match are
        // refused while it is set.
        isPlaying = false;
        // In a series of five, index 3 leads on to 4. After index 4 the next would be 5, which is
        // not below the count, so the controls are told that it is over.
        var next = Replayed.Index + 1;
        if (Replayed.Record is { } series && next < series.GetMatchCount()) SettingController.AutoPlayNextSoloMatch(next);
        else SettingController.OnEnded();
    }

    public IMatchHistorySettingRecord ReplaySetting_GetConfig() => Replayed.Record!;

    public int ReplaySetting_CurrentIndexSetting() => Replayed.Index;

    public bool ReplaySetting_CanModifyPlayerOrder() => !isPlaying;

    public bool ReplaySetting_IsPlaying() => isPlaying;

    public bool ReplaySetting_OnPlay(float scale)
    {
        // The flag is tested first because Prepare stops the running routine and resets the data.
        // A second play thus leaves a running match alone.
        if (isPlaying || !Prepare(Replayed.Record!.GetMainPlayerId(), Replayed.Index)) return false;
        isPlaying = true;
        SetScale(scale);
        show = StartRoutine(Replayed.SetHandlerAndStartGame(this));
        return true;
    }

    /// <summary>
    /// A recording that already runs is taken over as this table's own, and a refused start leaves
    /// the flag false.
    /// </summary>
    public async Task<bool> ReplaySetting_OnRecord() => isFilming = ScreenRecorder.IsRecording || await ScreenRecorder.StartRecord();

    public bool ReplaySetting_OnStopRecord()
    {
        isFilming = false;
        if (ScreenRecorder.IsRecording) ScreenRecorder.StopRecord(true);
        return true;
    }

    public bool ReplaySetting_Restart()
    {
        // This also resets the remembered speed, so a restart out of a pause doesn't stay slow.
        SetScale(1);
        TLMN2GameSpawner.Replay(Data!.MainPlayerId, Replayed.Record, Replayed.Index);
        return true;
    }

    public bool ReplaySetting_Pause() => ReplaySetting_ChangeSpeed(Paused);

    public bool ReplaySetting_Resume(float scale) => ReplaySetting_ChangeSpeed(scale);

    public bool ReplaySetting_ChangeSpeed(float scale)
    {
        // Without a running match the speed stays as it is, and the caller gets false. Pause and
        // resume come through here too.
        if (isPlaying) SetScale(scale);
        return isPlaying;
    }

    public void ReplaySetting_OnOrderChanged(string? mainPlayerId)
    {
        if (!isPlaying && mainPlayerId != Data?.MainPlayerId && Prepare(mainPlayerId, Replayed.Index)) LayOut();
    }

    public bool ReplaySetting_OnChangeSoloMatch(int index, bool showSetting)
    {
        // Valid indexes go from 0 to one less than the count, so a series of five refuses 5. A
        // running match is reported before a bad index.
        var mistake = isPlaying ? "REPLAY_ALREADY" : index < 0 || index >= Replayed.Record!.GetMatchCount() ? "REPLAY_INVALID_TABLE_INDEX" : null;
        if (mistake != null)
        {
            UIToast.I?.Show_LOC(mistake);
            return false;
        }
        if (!Prepare(Data!.MainPlayerId, index)) return false;
        LayOut();
        if (showSetting) SettingController.Show(true);
        return true;
    }

    public void Replay_SendToDiscord() =>
        DiscordAnalytic.SendFileAnalytic("Replay", WireJson.Write(Replayed.Record!.GetReplayData()!.GetCommandAtIndex(Replayed.Index)), null);

    protected override void OnCreated()
    {
        base.OnCreated();
        foreach (var view in View.AllPlayerViews) view.IsReplayPlayer = true;
        BtnRecording?.Clicked += () =>
        {
            ReplaySetting_OnStopRecord();
            SettingController.OnRecordStopped();
        };
    }

    // Another screen lies over the table, or the table is gone: the rest of the game goes at its own speed.
    protected override void OnDeactivated() => World.Current.Time.Scale = 1;

    /// <summary>
    /// OnDeactivated leaves the field alone, so a table that ran at double speed comes back at
    /// double speed, and a paused one comes back paused.
    /// </summary>
    protected override void OnActivated() => World.Current.Time.Scale = scale;

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        // What comes after the match is nobody's film.
        if (isFilming) GlobalApp.Resolve<IScreenRecorder>()?.StopRecord(false);
    }

    /// <summary>
    /// Asks the recorder as well, so the button goes away when the recording has ended by other
    /// means than this table.
    /// </summary>
    protected override void OnUpdate() => BtnRecording?.Host.SetActive(isFilming && ScreenRecorder.IsRecording);

    protected override IEnumerator Open()
    {
        yield return base.Open();
        if (Replayed.Record is not { } record) yield break;
        SettingController.Handler = this;
        if (record.IsHighlight() && record.GetMainPlayerId() != AccountData.I.UserId)
        {
            // Somebody else's highlight is only watched.
            SettingController.HideForGuest();
            ReplaySetting_OnPlay(1);
            yield break;
        }
        LayOut();
        SettingController.Show(true);
    }

    /// <summary>A fresh table, so that nothing of what was shown is left.</summary>
    bool Prepare(string? mainPlayerId, int index)
    {
        // Stopped before the data is replaced, because the old routine works on the old table.
        show?.Stop();
        // Replay checks the record before it resets anything. After a failure the former table
        // data is still there, though its routine has been stopped.
        var ready = Replayed.Replay(mainPlayerId, Replayed.Record, index);
        if (!ready.IsSuccess) UIToast.I?.Show_LOC(ready.CodeStr ?? "");
        return ready.IsSuccess;
    }

    void LayOut() => show = StartRoutine(Construct(Data!, false));

    void SetScale(float value) => World.Current.Time.Scale = scale = value;
}
