namespace Vostrel.Game;

/// <summary>A card of the own hand. It rises while it is selected.</summary>
public sealed class MyCardView : CardView
{
    const float LiftTime = 0.25f;

    float lift;
    Tween? lifting;
    bool isMax;

    public event Action<MyCardView>? OnClicked;

    [UIOutlet("@[Button] Select", true)] public Button? BtnSelect { get; set; }

    /// <summary>How far it rises.</summary>
    public float SelectedY { get; set; } = 20;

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
        if (!this.Exists() || Data is not { } data) return;
        var wanted = !data.ShowBackCard && data.Card!.IsSelected ? SelectedY : 0;
        if (wanted == lift) return;
        lift = wanted;
        lifting?.Kill();
        if (data.ShowBackCard) ShiftObjectY(lift);
        else lifting = Tween.Float(this, () => GetCardObject().Rect.AnchoredPosition.Y, ShiftObjectY, lift, LiftTime, true).SetEase(Ease.OutBack);
    }

    // Taps and swipes over several cards are told apart by the hand.
    protected override void OnCreated() => BtnSelect?.Enabled = false;
}
