using System.Collections;

namespace Tolvix.Core;

partial class UIManager
{
    const string Black = "@[State] Black";
    const float NoticedOpacity = 0.1f;

    readonly HashSet<IDisposable> coverings = [];
    long waitingId;
    bool isAskedToWait;

    /// <summary>Whether everything but alerts waits for something, the keyboard included.</summary>
    public bool IsUIWaitingActive() => UIWaiting.Host.ActiveInTree;

    /// <summary>
    /// Covers everything but alerts until <see cref="HideWaiting"/>, however often it was asked for, or until the
    /// time-out of the latest request: real seconds, none at 0 or less. For work that has an end, use <see cref="Busy"/>.
    /// </summary>
    public void ShowWaitingTransparent(float timeout = -1) => ShowWaiting("@[State] Transparent", timeout);

    /// <inheritdoc cref="ShowWaitingTransparent"/>
    public void ShowWaitingBlack(float timeout = -1) => ShowWaiting(Black, timeout);

    /// <inheritdoc cref="ShowWaitingTransparent"/>
    public void ShowWaiting(string state, float timeout = -1)
    {
        waitingId++;
        isAskedToWait = true;
        UIWaiting.State = state;
        RefreshWaiting();
        if (timeout > 0) StartRoutine(EndWaiting(waitingId, timeout));
    }

    /// <summary>What is <see cref="Busy"/> stays covered.</summary>
    public void HideWaiting()
    {
        isAskedToWait = false;
        RefreshWaiting();
    }

    /// <summary>For a new beginning: nobody waits any more for what still runs.</summary>
    public void ForgetWaiting()
    {
        coverings.Clear();
        HideWaiting();
    }

    /// <summary>For <see cref="Busy"/> alone.</summary>
    internal void Cover(IDisposable covering)
    {
        coverings.Add(covering);
        RefreshWaiting();
    }

    /// <summary>For <see cref="Busy"/> alone.</summary>
    internal void Uncover(IDisposable covering)
    {
        if (coverings.Remove(covering)) RefreshWaiting();
    }

    /// <summary>An alert that busy work shows stands in the overlay's place.</summary>
    internal void RefreshWaiting()
    {
        var isShown = isAskedToWait || (coverings.Count > 0 && !UIAlertController.IsOpen);
        if (!isAskedToWait) UIWaiting.State = Black;
        // It has come slowly, and what was waited for is there at once.
        if (!isShown && IsUIWaitingActive() && !Afterimage.Host.ActiveSelf && UIWaiting.Get<CanvasGroup>() is { Opacity: > NoticedOpacity }) Afterimage.Take();
        UIWaiting.Host.SetParent(isShown ? Container : CacheContainer, false);
        UIWaiting.Host.SetActive(isShown);
        if (isShown) ArrangeLayers();
    }

    IEnumerator EndWaiting(long id, float seconds)
    {
        yield return Wait.RealSeconds(seconds);
        if (id == waitingId) HideWaiting();
    }
}
