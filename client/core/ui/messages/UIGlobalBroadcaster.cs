namespace Tolvix.Core;

/// <summary>A strip through which players' messages run from right to left, each a few times.</summary>
public sealed class UIGlobalBroadcaster : UIResolver
{
    readonly Queue<string> queue = [];
    int repeat = -1;

    public static UIGlobalBroadcaster? I { get; private set; }

    [UIOutlet("Strip")] public SceneObject Container { get; set; } = null!;

    /// <summary>The part of the strip in which the text shows.</summary>
    [UIOutlet("Window")] public SceneObject MoveContent { get; set; } = null!;

    [UIOutlet("@[Text] Message")] public Label Text { get; set; } = null!;

    /// <summary>The way that a text goes on after its end has left.</summary>
    public int TotalMargin { get; set; } = 100;

    /// <summary>Canvas units a second.</summary>
    public float Speed { get; set; } = 200;

    public int MaxRepeat { get; set; } = 3;

    public void Show(string message) => queue.Enqueue(message);

    protected override void OnCreated()
    {
        I = this;
        Container.SetActive(false);
    }

    protected override void OnDestroyed()
    {
        if (I == this) I = null;
    }

    protected override void OnUpdate()
    {
        if (repeat >= 0)
        {
            MoveTo(Text.Rect.AnchoredPosition.X - World.Current.Time.Delta * Speed);
            if (Text.Rect.AnchoredPosition.X > -Text.Rect.Size.X - TotalMargin) return;
            repeat--;
        }
        if (repeat < 0)
        {
            Container.SetActive(queue.Count > 0);
            if (queue.Count == 0) return;
            Text.Text = queue.Dequeue();
            Text.Rect.Size = Text.Rect.Size with { X = Text.PreferredSize.X };
            repeat = MaxRepeat - 1;
        }
        MoveTo(MoveContent.Rect.Size.X);
    }

    void MoveTo(float x) => Text.Rect.AnchoredPosition = Text.Rect.AnchoredPosition with { X = x };
}
