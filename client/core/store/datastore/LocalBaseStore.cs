namespace Tolvix.Core;

/// <summary>What this device remembers: how its owner signed in, the settings, and copies of the configuration.</summary>
public interface ILocalBaseStore : IStore
{
    BoolProperty IsModerator { get; }

    /// <summary>The sign-in service's own note; empty when nobody is signed in.</summary>
    StringProperty LastLogin { get; }

    BoolProperty ChangingAccount { get; }

    StringProperty AppleAuth { get; }

    BoolProperty InAppReviewNeverAskAgain { get; }

    BoolProperty InAppReviewIsRated { get; }

    /// <summary>-1 until one was chosen.</summary>
    LongProperty CurrentLanguage { get; }

    DoubleProperty VolumeDecibel { get; }

    BoolProperty Mute { get; }

    BoolProperty MusicOn { get; }

    BoolProperty SoundOn { get; }

    BoolProperty VibrateOn { get; }

    /// <summary>The copy of a configuration table, made on first use. Null for a name that no file could have.</summary>
    ConfigSave? GetConfig(string? name);

    StringProperty NakamaSession { get; }

    StringProperty AssetBundleVersion { get; }

    StringProperty FacebookAccessToken { get; }
}

/// <summary>
/// The copy of one configuration table. The two are written apart, so a reader compares the content's own digest with
/// the checksum before it trusts them.
/// </summary>
public sealed class ConfigSave(IStore store, string name)
{
    public readonly string Name = name;
    public readonly StringProperty Checksum = store.SetProperty(new StringProperty($"CF_{name}_HA", ""));
    public readonly StringProperty Content = store.SetProperty(new StringProperty($"CF_{name}_CT", ""));
}

public abstract class LocalBaseStore : BaseStore, ILocalBaseStore
{
    // Known before the first reload, the tables of earlier runs are read together with the settings.
    const string ConfigNamesKey = "KEY_GAME_CONFIG_NAMES";

    readonly OrderedDictionary<string, ConfigSave> savedConfigs = [];

    protected LocalBaseStore()
    {
        IsModerator = SetProperty(new BoolProperty("imdt", false));
        LastLogin = SetProperty(new StringProperty("LastLogin", ""));
        ChangingAccount = SetProperty(new BoolProperty("ChangingAccount", true));
        AppleAuth = SetProperty(new StringProperty("AppleAuth", ""));
        InAppReviewNeverAskAgain = SetProperty(new BoolProperty("InAppReviewNeverAskAgain", false));
        InAppReviewIsRated = SetProperty(new BoolProperty("InAppReviewIsRated", false));
        CurrentLanguage = SetProperty(new LongProperty("CurrentLanguage", -1));
        VolumeDecibel = SetProperty(new DoubleProperty("Setting_Volume", 0));
        MusicOn = SetProperty(new BoolProperty("Setting_MusicOn", true));
        SoundOn = SetProperty(new BoolProperty("Setting_SoundOn", true));
        VibrateOn = SetProperty(new BoolProperty("Setting_VibrateOn", true));
        Mute = SetProperty(new BoolProperty("Setting_Mute", false));
        InitConfigs();
        NakamaSession = SetProperty(new StringProperty("NakamaSession", ""));
        AssetBundleVersion = SetProperty(new StringProperty("AssetBundleVersion", ""));
        FacebookAccessToken = SetProperty(new StringProperty("FACCTK", ""));
    }

    public BoolProperty IsModerator { get; }

    public StringProperty LastLogin { get; }

    public BoolProperty ChangingAccount { get; }

    public StringProperty AppleAuth { get; }

    public BoolProperty InAppReviewNeverAskAgain { get; set; }

    public BoolProperty InAppReviewIsRated { get; set; }

    public LongProperty CurrentLanguage { get; }

    public DoubleProperty VolumeDecibel { get; }

    public BoolProperty Mute { get; }

    public BoolProperty MusicOn { get; }

    public BoolProperty SoundOn { get; }

    public BoolProperty VibrateOn { get; }

    public StringProperty NakamaSession { get; }

    public StringProperty AssetBundleVersion { get; }

    public StringProperty FacebookAccessToken { get; }

    public ConfigSave? GetConfig(string? name)
    {
        if (string.IsNullOrEmpty(name)) return null;
        if (savedConfigs.TryGetValue(name, out var known)) return known;
        if (name.Contains(',') || !LocalDatabase.IsFileName(name))
        {
            Log.Error($"No configuration can be named \"{name}\"");
            return null;
        }
        var config = AddConfig(name);
        Preferences.SetString(ConfigNamesKey, string.Join(',', savedConfigs.Keys));
        Preferences.Save();
        return config;
    }

    /// <summary>Forgets how its owner signed in; the settings stay.</summary>
    public override void Logout()
    {
        base.Logout();
        LastLogin.Value = "";
        AppleAuth.Value = "";
    }

    void InitConfigs()
    {
        var names = Preferences.GetString(ConfigNamesKey);
        if (names == "") return;
        foreach (var name in names.Split(',').Distinct()) AddConfig(name);
    }

    ConfigSave AddConfig(string name) => savedConfigs[name] = new ConfigSave(this, name);
}
