namespace Tolvix.Extras;

public static class TaskExtension
{
    /// <summary>For a task that nobody awaits: its failure reaches the log instead of being lost.</summary>
    public static void WrapErrors(this Task task) => task.Forget();
}
