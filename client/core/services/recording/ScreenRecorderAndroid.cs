/*
 * Films the window through a platform plugin and remembers where the last film lies. StartRecord
 * sets the plugin up and starts it, and StopRecord takes over the path that the plugin gives.
 * RecordingAvailable, Preview and Discard all work from that path.
 */
using System.Globalization;

namespace Tolvix.Core;

/// <summary>Films with the platform's own recorder.</summary>
public sealed class ScreenRecorderAndroid(IScreenRecorderPlugin plugin, Func<ScreenRecordConfig> config) : IScreenRecorder
{
    const float SecondsToPreview = 0.2f;

    string? recordedFilePath;

    public bool IsValid => true;

    public bool IsRecording { get; private set; }

    /// <summary>
    /// Asks the disk each time, so a film deleted elsewhere no longer counts. File.Exists gives
    /// false for null, which covers the time before the first film.
    /// </summary>
    public bool RecordingAvailable => File.Exists(recordedFilePath);

    public bool AtleastRecordedOnce() => true;

    public Task<bool> AskForPermission() => Task.FromResult(true);

    public async Task<bool> StartRecord()
    {
        if (IsRecording) return true;
        // Only the path is forgotten; the earlier film's file stays on disk. This holds even if
        // the new recording then fails to start.
        recordedFilePath = null;
        try
        {
            // Each time, since the window may have another size by now.
            var size = World.Current.Scaler.WindowSize.ToPoint();
            plugin.SetUp(config(), size.X, size.Y);
            plugin.SetVideoName(NameOf(DateTime.Now));
            // Set before the plugin starts. If that throws, the catch takes it back, so a later
            // StopRecord does nothing.
            IsRecording = true;
            plugin.StartRecording();
        }
        catch (Exception exception)
        {
            GameLogger.I.LogException(exception);
            IsRecording = false;
            UIToast.I?.Show_LOC("RECORDER_NOT_SUPPORTED");
            return false;
        }
        await World.Current.NextFrame();
        return true;
    }

    public void StopRecord(bool showPreview)
    {
        if (!IsRecording) return;
        IsRecording = false;
        recordedFilePath = plugin.StopRecording();
        if (!showPreview) return;
        UIToast.I?.Show_LOC(RecordingAvailable ? "RECORDER_SUCCESS" : "RECORDER_NO_RECORDED_FILE");
        // Preview tests for the file again, since the film may be discarded during the 0.2
        // seconds.
        if (RecordingAvailable) GlobalCoroutine.I.WaitFor(SecondsToPreview, Preview, realtime: true);
    }

    public void StopAndDiscard()
    {
        // When nothing is being recorded, this does nothing and Discard still deletes the last
        // finished film.
        StopRecord(false);
        Discard();
    }

    public void Preview()
    {
        if (RecordingAvailable) plugin.PreviewVideo(recordedFilePath!);
    }

    public void Discard()
    {
        if (!RecordingAvailable) return;
        try
        {
            File.Delete(recordedFilePath!);
            // Reached only if the deletion worked. After a failure the path stays, so the film can
            // still be shown or discarded again.
            recordedFilePath = null;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            GameLogger.I.LogException(exception);
        }
    }

    /// <summary>Date and time as the device writes them, without what file names can't have.</summary>
    static string NameOf(DateTime time) =>
        $"Record_{time.ToString("d", CultureInfo.CurrentCulture).Replace('/', '_')}{time.ToString("T", CultureInfo.CurrentCulture).Replace(':', '_')}";
}
