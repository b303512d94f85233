namespace Tolvix.Core;

/// <summary>Films the window of a program on a computer. The films lie among the user's videos and have no sound.</summary>
public sealed class LocalScreenRecorder : IScreenRecorderPlugin
{
    Film? film;
    string folder = "", path = "";
    int width, height, fps;

    public void SetUp(ScreenRecordConfig config, int width, int height)
    {
        (this.width, this.height, fps) = (width, height, config.fps);
        var videos = Environment.GetFolderPath(Environment.SpecialFolder.MyVideos);
        folder = Path.Combine(videos != "" ? videos : Device.DataFolder, config.folderName);
    }

    public void SetVideoName(string name) => path = Path.Combine(folder, $"{name}.mp4");

    public void StartRecording()
    {
        Directory.CreateDirectory(folder);
        Film.Current = film = new Film(path, width, height, fps);
        World.Current.Quitting += Finish;
    }

    public string? StopRecording()
    {
        var finished = film;
        film = Film.Current = null;
        World.Current.Quitting -= Finish;
        if (finished?.Stop() == true) return path;
        File.Delete(path);
        return null;
    }

    public void PreviewVideo(string path)
    {
        // Whoever has no player wants to know at least where it is.
        if (!Device.OpenFile(path)) UIToast.I?.Show(path);
    }

    void Finish() => StopRecording();
}
