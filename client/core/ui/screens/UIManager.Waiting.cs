using System.Collections;

namespace Vostrel.Core;

partial class UIManager
{
    long waitingId;

    /// <summary>Whether everything but alerts waits for something, the keyboard included.</summary>
    public bool IsUIWaitingActive() => UIWaiting.Host.ActiveInTree;

    /// <summary>
    /// Covers everything but alerts until <see cref="HideWaiting"/>, however often it was asked for, or until the
    /// time-out of the latest request: real seconds, none at 0 or less.
    /// </summary>
    public void ShowWaitingTransparent(float timeout = -1) => ShowWaiting("@[State] Transparent", timeout);

    /// <inheritdoc cref="ShowWaitingTransparent"/>
    public void ShowWaitingBlack(float timeout = -1) => ShowWaiting("@[State] Black", timeout);

    /// <inheritdoc cref="ShowWaitingTransparent"/>
    public void ShowWaiting(string state, float timeout = -1)
    {
        waitingId++;
        UIWaiting.Host.SetParent(Container, false);
        UIWaiting.Host.SetActive(true);
        UIWaiting.State = state;
        ArrangeLayers();
        if (timeout > 0) StartRoutine(EndWaiting(waitingId, timeout));
    }

    public void HideWaiting()
    {
        UIWaiting.Host.SetActive(false);
        UIWaiting.Host.SetParent(CacheContainer, false);
    }

    IEnumerator EndWaiting(long id, float seconds)
    {
        yield return Wait.RealSeconds(seconds);
        if (id == waitingId) HideWaiting();
    }
}
