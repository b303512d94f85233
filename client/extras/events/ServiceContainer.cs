/*
 * Gives plain objects a life inside the scene: a service is started when added, then called on
 * each frame and on pause or resume while its IsRunning is true, and destroyed with the container.
 * Pause and focus are also raised as events for those who are no services, and coroutines run on
 * this component.
 */
using System.Collections;

namespace Tolvix.Extras;

/// <summary>A plain object that wants to know of frames and of the window's state.</summary>
public interface IService
{
    bool IsRunning { get; }
    void Start();
    /// <param name="time">Real seconds since the start.</param>
    void Update(float time);
    void OnDestroy();
    void OnAppPause();
    void OnAppResume();
}

public interface IServiceContainer
{
    event Action<bool>? OnApplicationPauseEvent;
    event Action<bool>? OnApplicationFocusEvent;
    void AddService(IService service);
    void RemoveService(IService service);
    Routine StartCoroutine(IEnumerator routine);
    void StopCoroutine(Routine routine);
}

/// <summary>Hosts services that are no components.</summary>
public sealed class ServiceContainer : Component, IServiceContainer
{
    readonly List<IService> services = [];

    public event Action<bool>? OnApplicationPauseEvent;
    public event Action<bool>? OnApplicationFocusEvent;

    public void AddService(IService service)
    {
        services.Add(service);
        service.Start();
    }

    /// <summary>
    /// Only ends the calls; OnDestroy is not called on a service taken out this way.
    /// </summary>
    public void RemoveService(IService service) => services.Remove(service);

    public Routine StartCoroutine(IEnumerator routine) => StartRoutine(routine);

    public void StopCoroutine(Routine routine) => routine.Stop();

    protected override void OnUpdate()
    {
        var time = (float)World.Current.Time.Real;
        ForRunning(service => service.Update(time));
    }

    protected override void OnPause(bool isPaused)
    {
        OnApplicationPauseEvent?.Invoke(isPaused);
        // Services hear of it after the event's listeners; focus reaches listeners only.
        ForRunning(service => { if (isPaused) service.OnAppPause(); else service.OnAppResume(); });
    }

    protected override void OnFocus(bool hasFocus) => OnApplicationFocusEvent?.Invoke(hasFocus);

    protected override void OnDestroyed()
    {
        // Newest first, and also those that are not running.
        for (var i = services.Count - 1; i >= 0; i--) services[i].OnDestroy();
        services.Clear();
    }

    // Newest first, so that a service may remove itself.
    void ForRunning(Action<IService> call)
    {
        // The second check is for a call that removes several: if the one at 2 of three takes out
        // two, one is left and index 1 is skipped. A service added meanwhile waits for the next
        // round.
        for (var i = services.Count - 1; i >= 0; i--)
            if (i < services.Count && services[i].IsRunning) call(services[i]);
    }
}
