namespace Tolvix.Base;

public static class TaskExtensions
{
    /// <summary>Lets a task run on its own; a failure is logged.</summary>
    public static async void Forget(this Task task)
    {
        try
        {
            await task;
        }
        catch (OperationCanceledException)
        {
        }
        catch (Exception exception)
        {
            Log.Exception(exception, "A task failed");
        }
    }
}
