/*
 * The test class stands in for the recorder plugin and writes each call into a list, so the whole
 * life of a film can be compared in one go. A real file serves as the film, which lets the test
 * see that discarding deletes it. Setting the film to null makes the plugin's start throw.
 */
namespace Tolvix.Tests;

public sealed class ScreenRecorderTests : ClientTest, IScreenRecorderPlugin
{
    readonly List<string> story = [];
    string? film;

    [Fact]
    public void One_film_is_made_shown_and_thrown_away()
    {
        film = Path.Combine(Folder, "film.mp4");
        File.WriteAllText(film, "film");
        IScreenRecorder recorder = new ScreenRecorderAndroid(this, static () => new() { fps = 24 });
        Assert.True(Await(recorder.StartRecord()) && Await(recorder.StartRecord()) && recorder.IsRecording);
        // As in the pause of a replay.
        World.Time.Scale = 0.00001f;
        recorder.StopRecord(true);
        Assert.Equal((false, true), (recorder.IsRecording, recorder.RecordingAvailable));
        // Anything that waited in scaled time would hardly advance here, and the preview would be
        // missing from the story.
        Play(0.3);
        recorder.StopRecord(true);
        // The second start and the second stop left no entry: starting while recording just
        // answers true, and stopping twice does nothing.
        Assert.Equal(["24 2368x1080", "start", "stop", "show film.mp4"], story);

        Assert.True(Await(recorder.StartRecord()));
        Assert.False(recorder.RecordingAvailable);
        recorder.StopAndDiscard();
        Assert.False(recorder.RecordingAvailable || File.Exists(film));

        film = null;
        // The plugin's exception has to come back as false, with the recorder idle again.
        Assert.False(Await(recorder.StartRecord()) || recorder.IsRecording);
        ExpectError("");
    }

    void IScreenRecorderPlugin.SetUp(ScreenRecordConfig config, int width, int height) => story.Add($"{config.fps} {width}x{height}");

    void IScreenRecorderPlugin.SetVideoName(string name) => Assert.Matches("^Record_[0-9_]+$", name);

    void IScreenRecorderPlugin.StartRecording() => story.Add(film != null ? "start" : throw new InvalidOperationException("The disk is full"));

    string? IScreenRecorderPlugin.StopRecording()
    {
        story.Add("stop");
        return film;
    }

    void IScreenRecorderPlugin.PreviewVideo(string path) => story.Add($"show {Path.GetFileName(path)}");
}
