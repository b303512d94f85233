/*
 * Holds the configuration tables by name and fills them from the server or from the files that
 * came with the program. DownloadLatestConfig starts LoadAll, which has StartLoading read
 * fallbacks and begin downloads, waits for those, merges derived records and then completes the
 * returned action. GetConfigVersionInfo chooses each table's source from Bootstrap, so Bootstrap
 * must be set before loading; without it the tables come from their fallbacks.
 */
using System.Collections;

namespace Tolvix.Core;

public sealed class ConfigAll : Component, IConfigAll
{
    const float LongestDownload = 30;

    /// <summary>
    /// Table finds entries by the type's name, so a table's Name has to equal its class name.
    /// </summary>
    readonly OrderedDictionary<string, IConfigBase> configs = [];
    /// <summary>
    /// Kept as long as the tables, because each ConfigDownload remembers its running load and
    /// returns it instead of starting a second.
    /// </summary>
    readonly Dictionary<string, ConfigDownload> downloads = [];

    public ConfigAll()
    {
        foreach (var table in ConfigFiles.NewTables())
        {
            configs.Add(table.Name, table);
            downloads.Add(table.Name, new ConfigDownload(table));
        }
    }

    public BootstrapResponse? Bootstrap { get; set; }

    public ConfigShop ConfigShop => Table<ConfigShop>();
    public ConfigAds ConfigAds => Table<ConfigAds>();
    public ConfigAvatarFrame ConfigAvatarFrame => Table<ConfigAvatarFrame>();
    public ConfigItem ConfigItem => Table<ConfigItem>();
    public ConfigLocalization ConfigLocalization => Table<ConfigLocalization>();
    public ConfigSkin ConfigSkin => Table<ConfigSkin>();
    public ConfigCharacterAnim ConfigCharacterAnim => Table<ConfigCharacterAnim>();
    public ConfigAudio ConfigAudio => Table<ConfigAudio>();
    public ConfigConstants ConfigConstants => Table<ConfigConstants>();
    public ConfigTester ConfigTester => Table<ConfigTester>();
    public ConfigLegendSet ConfigLegendSet => Table<ConfigLegendSet>();
    public ConfigCharacterAutoAnim ConfigCharacterAutoAnim => Table<ConfigCharacterAutoAnim>();
    public ConfigBotClothes ConfigBotClothes => Table<ConfigBotClothes>();
    public ConfigVip ConfigVip => Table<ConfigVip>();
    public ConfigVipReward ConfigVipReward => Table<ConfigVipReward>();
    public ConfigLevel ConfigLevel => Table<ConfigLevel>();
    public ConfigLevelReward ConfigLevelReward => Table<ConfigLevelReward>();
    public ConfigBundle ConfigBundle => Table<ConfigBundle>();

    public IReadOnlyDictionary<string, IConfigBase> GetConfigMap() => configs;

    public ConfigVersion GetConfigVersionInfo(string configName)
    {
        // The server's type may differ from the table name in case; the lookup in configs may not.
        var asset = Bootstrap?.assets?.FirstOrDefault(asset => string.Equals(asset.type, configName, StringComparison.OrdinalIgnoreCase));
        if (asset == null) GameLogger.I.Log($"Config: {configName} not found on Bootstrap response, fallback will be used.");
        // The delegate delays reading the file until Fallback is asked for; an unknown name yields
        // null.
        return new ConfigVersion(asset?.checksum, asset?.url, () => configs.TryGetValue(configName, out var table) ? ConfigFiles.Read(table, Assets.Root) : null);
    }

    public AsyncAction DownloadLatestConfig(IProgressReporter? progress)
    {
        var result = new AsyncAction();
        StartRoutine(LoadAll(progress, result));
        return result;
    }

    public AsyncAction DownloadLatestAssetBundle(IProgressReporter? progress) => GlobalApp.Resolve<IResourceManager>().DownloadAll(progress);

    public ConfigLocalization GetMinimalLocalizationConfig()
    {
        // A separate table, so these texts don't depend on the state of the one in configs.
        var texts = new ConfigLocalization();
        texts.LoadManual(ConfigFiles.Read(texts, Assets.Root));
        return texts;
    }

    IEnumerator LoadAll(IProgressReporter? progress, AsyncAction result)
    {
        var tasks = new List<AsyncAction>();
        var error = StartLoading(progress, tasks);
        // This waits even after an error from StartLoading, as downloads begun before the failing
        // table are still under way.
        if (tasks.Count > 0) yield return tasks.WhenAll(LongestDownload);
        if (error == null && tasks.Find(static task => !task.IsSuccess) is { } failed)
            error = string.IsNullOrEmpty(failed.Message) ? "One or more config can not be downloaded." : failed.Message;
        // Merging reads skins and items, so it comes after the waiting and is left out when
        // something failed.
        if (error == null) MergeCustomConfigIfNeed();
        result.Invoke(error == null, error);
    }

    /// <summary>Reads what came with the program and starts the downloads. Stops at the first table that is nowhere.</summary>
    string? StartLoading(IProgressReporter? progress, List<AsyncAction> tasks)
    {
        var share = 1f / configs.Count;
        foreach (var (name, table) in configs)
        {
            var version = GetConfigVersionInfo(name);
            if (!string.IsNullOrEmpty(version.Url))
            {
                // Declared inside the loop, so each table's callback keeps its own last fraction.
                var reported = 0f;
                tasks.Add(downloads[name].Load(version.Url, version.Checksum, fraction =>
                {
                    // The callback gets a total, but Progress is raised by steps: with 20 tables
                    // the share is 0.05, and reports of 0.4 and then 1 add 0.02 and 0.03.
                    Advance(share * (fraction - reported));
                    reported = fraction;
                }));
            }
            else if (string.IsNullOrEmpty(version.Fallback))
            {
                return $"Failed to download {name}, both url and fallback csv is null.";
            }
            else if (table.LoadManual(version.Fallback))
            {
                Advance(share);
            }
            else
            {
                return $"Failed to download {name}, the fallback csv is invalid.";
            }
        }
        return null;

        void Advance(float by)
        {
            if (progress != null) progress.Progress += by;
        }
    }

    /// <summary>Outfit pieces are items too, and what has a price is for sale and has a name.</summary>
    void MergeCustomConfigIfNeed()
    {
        var skins = ConfigSkin.Records;
        var items = ConfigItem.Records;
        ConfigLocalization.Merge([.. skins.Select(ConvertedRecords.ToText), .. items.Select(ConvertedRecords.ToText)]);
        ConfigShop.Merge([.. ConvertedRecords.Products(ConfigSkin, ConfigItem)]);
        // ConfigItem is merged last: Products gets skins and items as separate tables, and would
        // otherwise find the skins among the items too.
        ConfigItem.Merge([.. skins.Select(ConvertedRecords.ToItem)]);
    }

    T Table<T>() where T : IConfigBase => (T)configs[typeof(T).Name];
}
