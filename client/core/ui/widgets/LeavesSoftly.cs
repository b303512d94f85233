namespace Tolvix.Core;

/// <summary>Something that is there at once and fades when it goes.</summary>
public sealed class LeavesSoftly : Component
{
    Tween? leaving;

    public void Show(bool isShown)
    {
        if (isShown)
        {
            leaving?.Kill();
            Host.GetOrAdd<CanvasGroup>().Opacity = 1;
            Host.SetActive(true);
        }
        else if (!Host.ActiveInTree) Host.SetActive(false);
        else if (leaving is not { IsDone: false }) leaving = Host.TweenOpacity(0, Pace.Leave).OnComplete(() => Host.SetActive(false));
    }
}
