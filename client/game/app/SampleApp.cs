namespace Tolvix.Game;

/// <summary>
/// What screens need when they are looked at or tested alone: the real clock, texts, tables and settings, and nobody to
/// talk to.
/// </summary>
public sealed class SampleApp : GlobalApp
{
    public static Language Language { get; set; } = Language.Vietnamese;

    /// <summary>Call it before anything that shows texts is made.</summary>
    public static SampleApp Open()
    {
        if (I is SampleApp open) return open;
        var app = Create<SampleApp>();
        I = app;
        Resolve<IConfigAll>().DownloadLatestConfig(null);
        var texts = Resolve<ILocalizationManager>();
        texts.CurrentLanguage = Language;
        texts.ApplyChanged(true);
        Resolve<ISoundManager>();
        GlobalCoroutine.I.StartCoroutine(AssetSounds.I!.PreloadPhase(SoundPhase.Default));
        return app;
    }

    /// <summary>Puts the whole UI up below an object, or above everything.</summary>
    public static UIManager OpenUI(SceneObject? stage = null)
    {
        Open();
        // In the gallery one entry follows the other, and the old one goes at the end of the frame.
        UIManager.I = null;
        return Templates.Instantiate("UIManager", stage).Get<UIManager>()!;
    }

    /// <summary>Opens a screen over the night market, as players see it.</summary>
    public static T Show<T>(SceneObject stage, object? dataContext = null) where T : UIController
    {
        Templates.Instantiate("NightScene", stage);
        return OpenUI(stage).Show<T>(dataContext: dataContext) ?? throw new InvalidOperationException($"{typeof(T).Name} does not open");
    }

    /// <summary>Does something with a panel that lies beside the screens, once it is there.</summary>
    public static async Task WithPanel(string holderName, Action then)
    {
        await ResourcePlaceholder.LoadCommand(holderName);
        then();
    }

    /// <summary>Adds a service. The first to serve a type stays.</summary>
    public void Serve<T>(T service) => Bind<T, T>(() => service);

    protected override void BindingContracts()
    {
        var store = new LocalStore();
        Bind<ILocalStore, LocalStore>(() => store);
        Bind<ILocalBaseStore, LocalStore>(() => store);
        Bind<ILocalDatabase, LocalDatabase>(static () => new LocalDatabase(Path.Combine(Preferences.Folder, "store")));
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
        Bind<IUserRights, UserRights>(static () => new UserRights());
        Bind<IAdNetwork, LocalAdNetwork>(static () => new LocalAdNetwork());
        Bind<IAdMediation, LocalAdMediation>(static () => new LocalAdMediation());
    }
}
