namespace Tolvix.Core;

/// <summary>Films the screen. There is one film at a time: the next one takes its place.</summary>
public interface IScreenRecorder
{
    /// <summary>Whether this program can film at all.</summary>
    bool IsValid { get; }

    bool IsRecording { get; }

    /// <summary>A finished film is there.</summary>
    bool RecordingAvailable { get; }

    /// <summary>Whether this user may record; otherwise <see cref="AskForPermission"/> comes first.</summary>
    bool AtleastRecordedOnce();

    Task<bool> AskForPermission();

    /// <summary>Says whether it runs now. Tells the user why not.</summary>
    Task<bool> StartRecord();

    void StopRecord(bool showPreview);

    void StopAndDiscard();

    /// <summary>Shows the finished film.</summary>
    void Preview();

    /// <summary>Deletes the finished film.</summary>
    void Discard();
}
