namespace Tolvix.Game;

/// <summary>A card of the own hand. It rises while it is selected, and a little under the mouse.</summary>
public sealed class MyCardView : CardView, IHoverTarget
{
    float lift;
    Tween? lifting;
    bool isMax;
    bool isHovered;
    TLMN2MyPlayerView? hand;

    public event Action<MyCardView>? OnClicked;

    [UIOutlet("@[Button] Select", true)] public Button? BtnSelect { get; set; }

    /// <summary>How far it rises.</summary>
    public float SelectedY { get; set; } = 20;

    /// <summary>How far it rises under the mouse.</summary>
    public float HoveredY { get; set; } = 14;

    /// <summary>How far it stands out of the row, or will in a moment.</summary>
    public float Lift => lift;

    /// <summary>Marks a card that would be selected if the finger were lifted now.</summary>
    public SceneObject? HighlightChon => field ??= FindSubView("@HighlightChon");

    /// <summary>What can be touched: the strip that no other card covers, or the whole of the uppermost card.</summary>
    public RectTransform? IntersectRect
    {
        get
        {
            var strip = field ??= FindSubView("@SmallRect")?.Rect;
            return isMax ? Rect : strip;
        }
    }

    public void SetIsMaxSibIndex(bool value) => isMax = value;

    public override void OnCardClicked() => OnClicked?.Invoke(this);

    public override void Refresh()
    {
        base.Refresh();
        Rise(Pace.Usual, Ease.OutBack);
    }

    public void OnHover(bool isOver)
    {
        hand ??= Host.GetInParent<TLMN2MyPlayerView>();
        isHovered = isOver && hand is { CanSelect: true };
        Rise(Pace.Quick, Ease.OutQuad);
    }

    void Rise(float seconds, Ease ease)
    {
        if (!this.Exists() || Data is not { } data) return;
        var wanted = data.ShowBackCard ? 0 : data.Card!.IsSelected ? SelectedY : isHovered ? HoveredY : 0;
        if (wanted == lift) return;
        lift = wanted;
        lifting?.Kill();
        if (data.ShowBackCard) ShiftObjectY(lift);
        else lifting = Tween.Float(this, () => GetCardObject().Rect.AnchoredPosition.Y, ShiftObjectY, lift, seconds).SetEase(ease);
    }

    // Taps and swipes over several cards are told apart by the hand.
    protected override void OnCreated() => BtnSelect?.Enabled = false;
}
