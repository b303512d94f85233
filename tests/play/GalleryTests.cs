/*
 * Opens every gallery entry in each of its states, plays thirty frames in a world of its own and
 * draws it once. Logged errors and exceptions go into one list that is checked only at the end, so
 * one broken screen doesn't hide the next.
 */
using Tolvix.Desktop;

namespace Tolvix.Tests;

public sealed class GalleryTests
{
    /// <summary>Whoever breaks a screen learns it here, even if no other test knows that screen.</summary>
    [Fact, Trait("Speed", "Slow")]
    public void Every_entry_opens_and_draws_without_an_error()
    {
        if (Headless.Missing != null) Assert.Skip(Headless.Missing);
        var errors = new List<string>();
        // Remember reads this when an error is logged, so it must name the screen before Play
        // starts.
        var at = "";
        void Remember(LogEntry entry)
        {
            if (entry.Level == LogLevel.Error) errors.Add($"{at}: {entry.Text} {entry.Exception}");
        }
        Log.Written += Remember;
        var profile = Directory.CreateTempSubdirectory("tolvix-test-").FullName;
        Preferences.Open(profile);
        try
        {
            // An entry without states is still played once, with null as its state.
            foreach (var entry in Entries.All)
                foreach (var state in entry.States.DefaultIfEmpty(null))
                {
                    at = $"{entry.Name} {state}";
                    try
                    {
                        Play(entry, state);
                    }
                    catch (Exception exception)
                    {
                        errors.Add($"{at}: {exception}");
                    }
                }
        }
        finally
        {
            // The log outlives this test, and errors of later ones must not land in this list.
            Log.Written -= Remember;
            Directory.Delete(profile, true);
        }
        Assert.NotEmpty(Entries.All);
        Assert.Distinct(Entries.All.Select(static entry => entry.Name));
        Assert.Empty(errors);
    }

    static void Play(GalleryEntry entry, string? state)
    {
        using var world = World.ForTests();
        entry.Open(state: state);
        for (var frame = 0; frame < 30; frame++) world.Step();
        Headless.Draw(world, 1280, 584).Dispose();
        // Only the end of a frame gives back what was disposed of.
        Headless.Present();
        world.Step();
    }
}
