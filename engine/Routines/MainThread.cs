using System.Collections.Concurrent;

namespace Tolvix.Engine;

/// <summary>Brings the work of other threads, and what follows an await, to the frame loop in order of arrival.</summary>
sealed class MainThread : SynchronizationContext
{
    readonly ConcurrentQueue<(SendOrPostCallback Call, object? State)> posts = new();
    readonly int threadId = Environment.CurrentManagedThreadId;

    public override void Post(SendOrPostCallback call, object? state) => posts.Enqueue((call, state));

    public override void Send(SendOrPostCallback call, object? state)
    {
        if (Environment.CurrentManagedThreadId == threadId)
        {
            call(state);
            return;
        }
        using var done = new ManualResetEventSlim();
        Post(_ => { try { call(state); } finally { done.Set(); } }, null);
        done.Wait();
    }

    public override SynchronizationContext CreateCopy() => this;

    /// <summary>Runs what has arrived by now; what these calls post in turn waits for the next frame.</summary>
    public void Run()
    {
        for (var left = posts.Count; left > 0 && posts.TryDequeue(out var post); left--)
        {
            try
            {
                post.Call(post.State);
            }
            catch (Exception exception)
            {
                Log.Exception(exception, "A posted call failed");
            }
        }
    }
}
