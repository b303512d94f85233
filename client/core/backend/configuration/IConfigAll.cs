namespace Tolvix.Core;

/// <summary>All tables of the remote configuration, and what the server said at the start.</summary>
public interface IConfigAll
{
    BootstrapResponse? Bootstrap { get; set; }

    /// <summary>Where the present version of a table lies.</summary>
    ConfigVersion GetConfigVersionInfo(string configName);

    /// <summary>Loads every table, as often as it is called.</summary>
    AsyncAction DownloadLatestConfig(IProgressReporter? progress);

    AsyncAction DownloadLatestAssetBundle(IProgressReporter? progress);

    /// <summary>The texts that came with the program, for the time before the download.</summary>
    ConfigLocalization GetMinimalLocalizationConfig();

    ConfigShop ConfigShop { get; }
    ConfigAds ConfigAds { get; }
    ConfigAvatarFrame ConfigAvatarFrame { get; }
    ConfigItem ConfigItem { get; }
    ConfigLocalization ConfigLocalization { get; }
    ConfigSkin ConfigSkin { get; }
    ConfigCharacterAnim ConfigCharacterAnim { get; }
    ConfigAudio ConfigAudio { get; }
    ConfigConstants ConfigConstants { get; }
    ConfigTester ConfigTester { get; }
    ConfigLegendSet ConfigLegendSet { get; }
    ConfigCharacterAutoAnim ConfigCharacterAutoAnim { get; }
    ConfigBotClothes ConfigBotClothes { get; }
    ConfigVip ConfigVip { get; }
    ConfigVipReward ConfigVipReward { get; }
    ConfigLevel ConfigLevel { get; }
    ConfigLevelReward ConfigLevelReward { get; }
    ConfigBundle ConfigBundle { get; }
}

/// <summary>A table's file on the server, if it has one, and the copy that came with the program.</summary>
public sealed class ConfigVersion(string? checksum, string? url, Func<string?> readFallback)
{
    public string? Checksum => checksum;
    public string? Url => url;

    /// <summary>Read when first asked for: a table that the server has needs none.</summary>
    public string? Fallback => field ??= readFallback();
}
