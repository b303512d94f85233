namespace Vostrel.Game;

/// <summary>
/// The services that screens need when they are looked at or tested alone: the real clock, texts, tables and settings,
/// no server. More are added with <see cref="Serve{T}"/>.
/// </summary>
public sealed class SampleApp : GlobalApp
{
    /// <summary>Puts the whole UI up below an object, or above everything, with all its services.</summary>
    public static UIManager OpenUI(SceneObject? stage = null)
    {
        if (I == null) I = Create<SampleApp>();
        // In the gallery one entry follows the other, and the old one goes at the end of the frame.
        UIManager.I = null;
        return Templates.Instantiate("UIManager", stage).Get<UIManager>()!;
    }

    /// <summary>Opens a screen over the night market, as players see it.</summary>
    public static T Show<T>(SceneObject stage, object? dataContext = null) where T : UIController
    {
        Templates.Instantiate("SampleScene", stage);
        return OpenUI(stage).Show<T>(dataContext: dataContext) ?? throw new InvalidOperationException($"{typeof(T).Name} does not open");
    }

    /// <summary>The first to serve a type stays.</summary>
    public void Serve<T>(T service) => Bind<T, T>(() => service);

    protected override void BindingContracts()
    {
        I = this;
        Bind<ITime, TrustedTime>(static () => new TrustedTime());
        Bind<IScheduler, Scheduler>(FromNewComponentOnNewObject<Scheduler>);
        Bind<ISystemInfo, EngineSystemInfo>(static () => new EngineSystemInfo());
        Bind<ILocalDatabase, LocalDatabase>(static () => new LocalDatabase(Path.Combine(Preferences.Folder, "store")));
        Bind<ILocalStore, LocalStore>(static () => new LocalStore());
        Bind<ILocalBaseStore, ILocalStore>(Resolve<ILocalStore>);
        Bind<IConfigAll, ConfigAll>(FromNewComponentOnNewObject<ConfigAll>);
        Bind<IResourceManager, BuildInResourceManager>(FromNewComponentOnNewObject<BuildInResourceManager>);
        Bind<ILocalizationConfigProvider, LocalizationServer>(static () => new LocalizationServer());
        Bind<ILocalizationManager, LocalizationManager>(FromNewComponentOnNewObject<LocalizationManager>);
        Resolve<IConfigAll>().DownloadLatestConfig(null);
        var texts = Resolve<ILocalizationManager>();
        texts.CurrentLanguage = texts.GetDefaultLanguage();
        texts.ApplyChanged(true);
    }
}
