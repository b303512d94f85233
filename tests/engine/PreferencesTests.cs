/*
 * Saves preferences to a temporary folder and opens it again, first whole and then with a file cut
 * off in the middle, to see which values come back.
 */
using Tolvix.Engine;

namespace Tolvix.Tests;

public sealed class PreferencesTests
{
    [Fact]
    public void Values_outlive_the_program_and_damage_does_no_harm()
    {
        var folder = Directory.CreateTempSubdirectory().FullName;
        Preferences.Open(folder);
        Preferences.SetString("name", "Bé Na");
        Preferences.SetInt("level", 12);
        Preferences.Save();
        // Set after Save, so opening the folder again must drop it.
        Preferences.SetString("unsaved", "x");
        Preferences.Open(folder);
        Assert.Equal("Bé Na", Preferences.GetString("name"));
        Assert.Equal(12, Preferences.GetInt("level"));
        Assert.Equal("", Preferences.GetString("unsaved"));

        File.WriteAllText(Path.Combine(folder, "preferences.json"), "{ \"name\": ");
        Preferences.Open(folder);
        Assert.True(Preferences.WasDamaged);
        // The cut file holds no value for the name, so it must come from somewhere other than
        // preferences.json.
        Assert.Equal("Bé Na", Preferences.GetString("name"));
        Directory.Delete(folder, true);
    }
}
