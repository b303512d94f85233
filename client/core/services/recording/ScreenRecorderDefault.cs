/*
 * Refuses to record: asking for permission or starting shows a toast and gives false through
 * Refuse. The remaining methods are empty, because there is no film to stop, show or delete.
 */
namespace Tolvix.Core;

/// <summary>For devices that have no recorder.</summary>
public sealed class ScreenRecorderDefault : IScreenRecorder
{
    public bool IsValid => false;

    public bool IsRecording => false;

    public bool RecordingAvailable => false;

    public bool AtleastRecordedOnce() => false;

    public Task<bool> AskForPermission() => Refuse();

    public Task<bool> StartRecord() => Refuse();

    public void StopRecord(bool showPreview) { }

    public void StopAndDiscard() { }

    public void Preview() { }

    public void Discard() { }

    static Task<bool> Refuse()
    {
        UIToast.I?.Show_LOC("RECORDER_NOT_SUPPORTED");
        return Task.FromResult(false);
    }
}
