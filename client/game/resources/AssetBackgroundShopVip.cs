namespace Tolvix.Game;

/// <summary>The large pictures of the VIP shop. They are loaded when the first one is asked for, and stay.</summary>
public sealed class AssetBackgroundShopVip : AssetMap<Sprite>
{
    static AssetBackgroundShopVip? instance;
    static Task? loading;

    /// <summary>Calls back with the picture of that name, or with none.</summary>
    public static async void GetBackground(string name, Action<Sprite?> callback)
    {
        if (!instance.Exists())
        {
            var task = loading ?? Load();
            loading = task.IsCompleted ? null : task;
            await task;
        }
        callback(instance.Exists() ? instance.GetById(name) : null);
    }

    static async Task Load()
    {
        try
        {
            await GlobalApp.Resolve<IResourceManager>().Load(null, nameof(AssetBackgroundShopVip));
            instance = AssetHolder.Find<AssetBackgroundShopVip>();
        }
        catch (Exception exception)
        {
            GameLogger.I.LogException(exception);
        }
        loading = null;
    }
}
