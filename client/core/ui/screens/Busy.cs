namespace Tolvix.Core;

/// <summary>
/// How people wait for work: everything but alerts is covered until it has ended, however it ends. Works may overlap,
/// within a screen or between screens; the last one to end uncovers the game, and so does a change of the scene.
/// </summary>
public static class Busy
{
    /// <summary>Covers the game until the result is done, and gives it.</summary>
    public static async Task<TSelf> While<TSelf, TResult>(AsyncOutcome<TSelf, TResult> result) where TSelf : AsyncOutcome<TSelf, TResult>
    {
        using (Cover()) return await result;
    }

    /// <summary>
    /// Covers the game while the work runs. Says whether it came to its end; an exception is logged, and people are told
    /// the text of <paramref name="errorKey"/>.
    /// </summary>
    public static async Task<bool> While(Func<Task> work, string errorKey = LangCode.UNKNOWN_ERROR)
    {
        try
        {
            using (Cover()) await work();
            return true;
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
            UIAlertController.ShowAlert_LOC(LangCode.TITLE_ERROR, errorKey, AlertButton.Ok).Forget();
            return false;
        }
    }

    /// <summary>Covers the game until it is disposed. For a part of a longer work: <c>using (Busy.Cover()) …</c></summary>
    public static IDisposable Cover() => new Covering(UIManager.I);

    sealed class Covering : IDisposable
    {
        readonly UIManager? screens;

        public Covering(UIManager? screens)
        {
            this.screens = screens;
            screens?.Cover(this);
        }

        public void Dispose()
        {
            if (screens.Exists()) screens.Uncover(this);
        }
    }
}
