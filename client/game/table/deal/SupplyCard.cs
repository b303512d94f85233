namespace Tolvix.Game;

/// <summary>One of the cards that are dealt. Its root decides whether it can be seen; the card below moves.</summary>
sealed class SupplyCard(UIResolver view)
{
    public SceneObject Obj => view.Host;

    public CanvasGroup Alpha { get; } = view.Host.GetOrAdd<CanvasGroup>();

    public SceneObject ObjCard { get; } = view.FindSubView("@CardBack")!;

    public RectTransform RectCard => ObjCard.Rect;

    public Image ImgCard => field ??= ObjCard.Get<Image>()!;

    /// <summary>Known of the own cards alone, as in the rules.</summary>
    public int CardId { get; set; }

    /// <summary>It left the pack in this round.</summary>
    public bool IsUsing { get; set; }
}
