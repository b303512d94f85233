namespace Tolvix.Base;

public static class Listeners
{
    /// <summary>Tells every listener of an event, also those behind one that throws.</summary>
    public static void Tell<T>(this T? listeners, Action<T> call) where T : Delegate
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
        {
            try
            {
                call(listener);
            }
            catch (Exception exception)
            {
                GameLogger.I.LogException(exception);
            }
        }
    }
}
