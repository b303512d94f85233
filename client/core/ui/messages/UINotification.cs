namespace Tolvix.Core;

/// <summary>A notice that asks for an answer without being in the way.</summary>
public sealed class UINotificationData
{
    public Action? OnOk { get; init; }

    /// <summary>Also when nobody answers in time.</summary>
    public Action<CancelArgs>? OnCancel { get; init; }

    public required string Message { get; init; }

    /// <summary>What ticking it promises; without it there is nothing to tick.</summary>
    public string IgnoreMessage { get; init; } = "";

    /// <summary>Real seconds.</summary>
    public float Timeout { get; init; } = 10;

    /// <summary>There is nothing to answer any more, and nobody is told so.</summary>
    public bool IsWithdrawn { get; set; }
}

/// <param name="IsIgnored">The player wants no more of this kind.</param>
public readonly record struct CancelArgs(bool IsIgnored);

/// <summary>Up to two notices at the edge of the screen. Further ones wait; repeated ones are dropped.</summary>
public sealed class UINotification : UIResolver
{
    const int MostRows = 2;

    readonly List<UINotificationData> queue = [];
    readonly List<UINotificationRow> showing = [];
    SceneObjectPool<UINotificationRow> pool = null!;
    int disappearing;

    public static UINotification? I { get; private set; }

    [UIOutlet("Row")] public UINotificationRow Template { get; set; } = null!;

    [UIOutlet("Rows")] public SceneObject Container { get; set; } = null!;

    public void Show(UINotificationData data)
    {
        if (string.IsNullOrWhiteSpace(data.Message) || queue.Concat(showing.Select(static row => row.Data)).Any(other => other?.Message == data.Message)) return;
        queue.Add(data);
    }

    /// <summary>The player whom all of this was for has gone.</summary>
    public void Clear()
    {
        foreach (var notice in queue.Concat(showing.Select(static row => row.Data!))) notice.IsWithdrawn = true;
    }

    protected override void OnCreated()
    {
        I = this;
        pool = new SceneObjectPool<UINotificationRow>(Template, Container, MostRows, Host);
    }

    protected override void OnDestroyed()
    {
        if (I == this) I = null;
    }

    protected override void OnUpdate()
    {
        for (var i = showing.Count - 1; i >= 0; i--)
        {
            var row = showing[i];
            if (row.KeepsShowing()) continue;
            showing.RemoveAt(i);
            disappearing++;
            row.Disappear(() =>
            {
                disappearing--;
                pool.Collect(row);
            });
        }
        queue.RemoveAll(static notice => notice.IsWithdrawn);
        while (disappearing == 0 && queue.Count > 0 && showing.Count < MostRows)
        {
            var row = pool.Provide();
            row.Show(queue[0]);
            queue.RemoveAt(0);
            showing.Add(row);
        }
    }
}
