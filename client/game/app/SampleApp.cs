namespace Vostrel.Game;

/// <summary>What gallery entries need around them: the authored tables and texts, and nobody to talk to.</summary>
public sealed class SampleApp : GlobalApp
{
    public static Language Language { get; set; } = Language.Vietnamese;

    /// <summary>Call it before anything that shows texts is made.</summary>
    public static void Open()
    {
        if (I != null) return;
        I = Create<SampleApp>();
        Resolve<IConfigAll>().DownloadLatestConfig(null);
        var texts = Resolve<ILocalizationManager>();
        texts.CurrentLanguage = Language;
        texts.ApplyChanged(true);
        Resolve<ISoundManager>();
        GlobalCoroutine.I.StartCoroutine(AssetSounds.I!.PreloadPhase(SoundPhase.Default));
    }

    protected override void BindingContracts()
    {
        var store = new LocalStore();
        Bind<ILocalStore, LocalStore>(() => store);
        Bind<ILocalBaseStore, LocalStore>(() => store);
        Bind<ITime, TrustedTime>(static () => new TrustedTime());
        Bind<IScheduler, Scheduler>(FromNewComponentOnNewObject<Scheduler>);
        Bind<ISystemInfo, EngineSystemInfo>(static () => new EngineSystemInfo());
        Bind<IConfigAll, ConfigAll>(() =>
        {
            var config = FromNewComponentOnNewObject<ConfigAll>();
            config.Bootstrap = new();
            return config;
        });
        Bind<IResourceManager, BuildInResourceManager>(FromNewComponentOnNewObject<BuildInResourceManager>);
        Bind<IChecksum, Checksum>(static () => new Checksum());
        Bind<RTReader, RTReader>(FromNewComponentOnNewObject<RTReader>);
        Bind<ISoundSetting, SoundSetting>(() => FromNewComponentOnTemplateResource<SoundSetting>("SoundSetting"));
        Bind<ISoundManager, SoundManager>(FromNewComponentOnNewObject<SoundManager>);
        Bind<ILocalizationConfigProvider, LocalizationServer>(static () => new LocalizationServer());
        Bind<ILocalizationManager, LocalizationManager>(FromNewComponentOnNewObject<LocalizationManager>);
    }
}
