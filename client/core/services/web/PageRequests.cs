using System.Globalization;

namespace Tolvix.Core;

/// <summary>What was asked of the web page. It answers each request later, by its id, or never.</summary>
sealed class PageRequests
{
    readonly Dictionary<string, AsyncAction<PageResponse>> pending = [];
    long counter;

    /// <summary>Null when the page takes too long.</summary>
    /// <param name="call">Gets the request's id.</param>
    public async Task<PageResponse?> Ask(Action<string> call, float seconds)
    {
        var id = (++counter).ToString(CultureInfo.InvariantCulture);
        var answer = pending[id] = new AsyncAction<PageResponse>();
        try
        {
            call(id);
            return await answer.ToTask(seconds);
        }
        catch (TimeoutException)
        {
            return null;
        }
        finally
        {
            pending.Remove(id);
        }
    }

    /// <summary>An answer that nobody waits for is ignored.</summary>
    public void Answer(PageResponse response)
    {
        if (pending.Remove(response.id, out var request)) request.Invoke(true, "OK", response);
    }
}
