namespace Tolvix.Core;

/// <summary>Timers by handler: scheduling a handler again re-arms its timer instead of adding a second one.</summary>
public interface IScheduler
{
    /// <summary>Runs the handler every so many milliseconds, first after one period.</summary>
    void Interval(long milliseconds, Action handler);

    /// <summary>Runs the handler once.</summary>
    void Timeout(long milliseconds, Action handler);

    void Stop(Action handler);

    /// <summary>Fires what is due. The frame loop does it.</summary>
    void Update();
}

/// <summary>Fires in the frame update, so no finer than a frame; periods missed while no frame ran are not caught up.</summary>
public sealed class Scheduler : Component, IScheduler
{
    readonly List<SchedulerTask> tasks = [];
    readonly List<SchedulerTask> due = [];
    ITime? trustedTime;

    public Scheduler() => Clock = () => (trustedTime ??= GlobalApp.Resolve<ITime>()).Timestamp;

    /// <summary>Milliseconds of the clock that the timers follow: the trusted one, unless another is given.</summary>
    public Func<long> Clock { get; set; }

    public void Interval(long milliseconds, Action handler) => GetTask(milliseconds, handler).IsLoop = true;

    public void Timeout(long milliseconds, Action handler) => GetTask(milliseconds, handler).IsLoop = false;

    public void Stop(Action handler)
    {
        if (Find(handler) is { } task) tasks.Remove(task);
    }

    public void Update()
    {
        due.Clear();
        for (var i = tasks.Count - 1; i >= 0; i--)
            if (Clock() >= tasks[i].NextTime) due.Add(tasks[i]);
        for (var i = 0; i < due.Count; i++) Fire(due[i]);
    }

    protected override void OnUpdate() => Update();

    void Fire(SchedulerTask task)
    {
        // A handler that ran before may have stopped this task or put it off.
        var now = Clock();
        if (now < task.NextTime || !tasks.Contains(task)) return;
        if (task.IsLoop) task.NextTime = now + task.Timeout;
        else tasks.Remove(task);
        task.Handler();
    }

    SchedulerTask GetTask(long milliseconds, Action handler)
    {
        var task = Find(handler);
        if (task == null) tasks.Add(task = new SchedulerTask(handler));
        task.Timeout = milliseconds;
        task.NextTime = Clock() + milliseconds;
        return task;
    }

    SchedulerTask? Find(Action handler)
    {
        foreach (var task in tasks)
            if (task.Handler == handler) return task;
        return null;
    }

    sealed class SchedulerTask(Action handler)
    {
        public readonly Action Handler = handler;
        public long Timeout;
        public long NextTime;
        public bool IsLoop;
    }
}
