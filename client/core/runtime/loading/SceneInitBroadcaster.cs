namespace Tolvix.Core;

/// <summary>Tells everybody how far its scene is. Every scene that a loading step opens needs one.</summary>
public sealed class SceneInitBroadcaster : ComponentInitializer
{
    /// <summary>Raised for all scenes: listeners look at the name.</summary>
    public static event Action<SceneInitBroadcaster>? OnInitializing;

    /// <summary>Without the path of the pack that the scene may have come from.</summary>
    public string SceneName => Path.GetFileNameWithoutExtension(Host.Scene);

    protected override void RaiseStateChanged()
    {
        base.RaiseStateChanged();
        OnInitializing?.Invoke(this);
    }
}
