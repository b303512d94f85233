namespace Tolvix.Game;

/// <summary>A card of the sheet editor: dragged from the deck to a seat, and sent back by a tap.</summary>
public sealed class UICellCheatCard : UIResolver
{
    public event Action<UICellCheatCard, Vector2>? OnDropCard;

    public event Action<UICellCheatCard>? OnSendBack;

    [NotAuthored] public CardKind Kind { get; private set; }

    [NotAuthored] public CardValue Value { get; private set; }

    public int ID => Card.GetCardId(Kind, Value);

    /// <summary>Only cards of the deck can be dragged.</summary>
    [NotAuthored] public bool CanDrag { get; set; } = true;

    public void SetData(CardKind kind, CardValue value)
    {
        (Kind, Value) = (kind, value);
        Get<Image>()!.Sprite = AssetCards.GetCard(ID);
    }

    protected override void OnCreated()
    {
        var drag = Get<DragEvents>()!;
        drag.Began += _ => Host.SetAsLastSibling();
        drag.Moved += pointer =>
        {
            if (CanDrag) Rect.Position = pointer.Position;
        };
        drag.Ended += pointer =>
        {
            if (CanDrag) OnDropCard?.Invoke(this, pointer.Position);
        };
        Get<Button>()!.Clicked += () =>
        {
            if (!CanDrag) OnSendBack?.Invoke(this);
        };
    }
}
