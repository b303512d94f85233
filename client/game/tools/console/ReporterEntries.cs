/*
 * Shows the log console in the gallery, filled with invented entries. These skip the log itself
 * and go straight to Reporter.Add, so they are masked and counted like real ones.
 */
namespace Tolvix.Game;

static class ReporterEntries
{
    [GalleryEntry("reporter", "entry", "device")]
    static void Show(SceneObject stage, string state)
    {
        var reporter = Open(stage, 40);
        // Index 36 was written with i = 37, and 37 % 20 = 17 makes it an error, so the detail pane
        // has a stack to show.
        reporter.Host.GetInChildren<ReporterCanvasDrawer>()!.Select(reporter.Logs.Shown[36]);
        if (state == "device") reporter.Host.GetInChildren<ReporterCanvasDrawer>()!.ShowInfoPanel();
    }

    /// <summary>
    /// 100,000 stays below LogCollector.Most, so no entry is dropped while filling.
    /// </summary>
    [GalleryEntry("reporter-scrolling")]
    static void Scroll(SceneObject stage) => stage.Add<SampleScrolling>().Area = Open(stage, 100_000).Host.GetInChildren<ScrollArea>()!;

    static Reporter Open(SceneObject stage, int entries)
    {
        SampleApp.Open();
        Templates.Instantiate("NightScene", stage);
        var reporter = Templates.Instantiate(nameof(Reporter), stage).Get<Reporter>()!;
        for (var i = 1; i <= entries; i++)
        {
            // Every 20 entries hold one warning, one error and 18 plain ones. The token in the
            // plain text shows the masking: the console reads "token":*** there.
            var (level, text) = (i % 20) switch
            {
                9 => (LogLevel.Warning, "The picture avatars/9004 takes long"),
                17 => (LogLevel.Error, "PUT api/me/skins/use: ConnectionError"),
                _ => (LogLevel.Info, $$"""RECEIVE: /tienlen/tlmn.playCard, data: {"turn":{{i}},"cards":[154,153],"token":"abc"}"""),
            };
            reporter.Add(new LogEntry(level, text, null), level == LogLevel.Info ? "" : "at Tolvix.Game.AssetAvatars.Load()\nat Tolvix.Game.AvatarController.Refresh()");
        }
        reporter.Show(true);
        return reporter;
    }

    /// <summary>Up and down without end.</summary>
    sealed class SampleScrolling : Component
    {
        public ScrollArea Area { get; set; } = null!;

        /// <summary>
        /// The sine is brought into the range 0 to 1 that a position has. One trip up and down
        /// takes 2π / 0.01, about 628 seconds.
        /// </summary>
        protected override void OnUpdate() => Area.Position = new Vector2(0, 0.5f + 0.5f * MathF.Sin((float)World.Current.Time.Now * 0.01f));
    }
}
