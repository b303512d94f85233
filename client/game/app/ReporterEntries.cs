/*
 * Fills a reporter over the night scene with forty entries, each ninth a warning, and opens the
 * panel last, so they are drawn once.
 */
namespace Vostrel.Game;

static class ReporterEntries
{
    [GalleryEntry("reporter")]
    static void Show(SceneObject stage)
    {
        SampleApp.Open();
        Templates.Instantiate("NightScene", stage);
        var reporter = Templates.Instantiate(nameof(Reporter), stage).Get<Reporter>()!;
        for (var i = 1; i <= 40; i++) reporter.Add(new LogEntry(i % 9 == 0 ? LogLevel.Warning : LogLevel.Info, $"tlmn.playCard {{\"turn\":{i},\"cards\":[154,153]}}", null));
        reporter.Toggle();
    }
}
