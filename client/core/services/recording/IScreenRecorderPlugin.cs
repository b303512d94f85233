namespace Tolvix.Core;

/// <summary>The platform's own recorder.</summary>
public interface IScreenRecorderPlugin
{
    /// <param name="width">Of the film, in pixels.</param>
    void SetUp(ScreenRecordConfig config, int width, int height);

    void SetVideoName(string name);

    void StartRecording();

    /// <summary>Gives the film's path; null when there is none.</summary>
    string? StopRecording();

    void PreviewVideo(string path);
}
