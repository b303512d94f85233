namespace Tolvix.Core;

/// <summary>Films the screen.</summary>
public interface IScreenRecorder
{
    bool IsRecording { get; }

    /// <summary>Whether this user may record; otherwise <see cref="AskForPermission"/> comes first.</summary>
    bool AtleastRecordedOnce();

    Task<bool> AskForPermission();

    /// <summary>Says whether it runs now. Tells the user why not.</summary>
    Task<bool> StartRecord();

    void StopRecord(bool showPreview);
}

/// <summary>For devices that have no recorder.</summary>
public sealed class ScreenRecorderDefault : IScreenRecorder
{
    public bool IsRecording => false;

    public bool AtleastRecordedOnce() => false;

    public Task<bool> AskForPermission() => Refuse();

    public Task<bool> StartRecord() => Refuse();

    public void StopRecord(bool showPreview) { }

    static Task<bool> Refuse()
    {
        UIToast.I?.Show_LOC("RECORDER_NOT_SUPPORTED");
        return Task.FromResult(false);
    }
}
