using System.Collections;

namespace Tolvix.Game;

/// <summary>An effect that takes the whole screen, such as a level that was reached. Only one of them plays at a time.</summary>
public abstract class OverlayVFXBase : UIResolver
{
    [UIOutlet("Content")] public SceneObject Container { get; set; } = null!;

    public bool IsPlaying { get; private set; }

    /// <summary>What it shows.</summary>
    [NotAuthored]
    public object? DataContext { get; private set; }

    /// <summary>By which it is asked for.</summary>
    public abstract string GetName();

    /// <summary>Whether this is the moment.</summary>
    public abstract bool Condition();

    /// <summary>Says whether it had a use for the back key.</summary>
    public abstract bool HandleBack();

    /// <summary>A routine that plays it to its end.</summary>
    public virtual IEnumerator PlayVFX(object? dataContext)
    {
        if (IsPlaying) yield break;
        (IsPlaying, DataContext) = (true, dataContext);
        Show(true);
        try
        {
            yield return DoPlayVFX(dataContext);
        }
        finally
        {
            if (Container.Exists()) Show(false);
            IsPlaying = false;
        }
    }

    protected abstract IEnumerator DoPlayVFX(object? dataContext);

    protected void Show(bool isShown) => Container.SetActiveSoftly(isShown);
}
