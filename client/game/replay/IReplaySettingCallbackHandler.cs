namespace Tolvix.Game;

/// <summary>What the playback's controls ask of the table. False answers mean that nothing has changed.</summary>
public interface IReplaySettingCallbackHandler
{
    IMatchHistorySettingRecord ReplaySetting_GetConfig();

    /// <summary>The match of a series that is shown.</summary>
    int ReplaySetting_CurrentIndexSetting();

    bool ReplaySetting_CanModifyPlayerOrder();
    bool ReplaySetting_IsPlaying();

    /// <summary>Plays from the begin.</summary>
    /// <param name="scale">How fast, against the real match.</param>
    bool ReplaySetting_OnPlay(float scale);

    Task<bool> ReplaySetting_OnRecord();
    bool ReplaySetting_OnStopRecord();
    bool ReplaySetting_Restart();
    bool ReplaySetting_Pause();
    bool ReplaySetting_Resume(float scale);
    bool ReplaySetting_ChangeSpeed(float scale);
    void ReplaySetting_OnOrderChanged(string? mainPlayerId);
    bool ReplaySetting_OnChangeSoloMatch(int index, bool showSetting);

    /// <summary>Reports what the match consists of to the team.</summary>
    void Replay_SendToDiscord();
}
