namespace Tolvix.Core;

/// <summary>Finds the component that serves one kind of asset: it is on the resource that is named like its type.</summary>
public static class AssetHolder
{
    /// <summary>Null unless that resource is loaded.</summary>
    public static T? Find<T>() where T : class => GlobalApp.Resolve<IResourceManager>()?.GetComponentOnPrefabResource<T>();
}
