namespace Tolvix.Game;

/// <summary>One playing card, face or back. It can be darkened, turned, faded and squashed.</summary>
public class CardView : UIResolver
{
    public const string STATE_BACK = "STATE_BACK";
    public const string STATE_NORMAL = "STATE_NORMAL";
    public const string STATE_SELECTED = "STATE_SELECTED";

    const float DimSpeed = 5;
    const float DimSnap = 0.001f;
    const float Squash = 0.1f;

    float targetColor = 1;
    float tmpColor = 1;

    [UIOutlet("Card")] public Image CardImage { get; set; } = null!;

    /// <summary>What is moved, turned and lifted; the image itself unless told otherwise.</summary>
    public SceneObject? CardObject { get; set; }

    /// <summary>The view's own object unless told otherwise.</summary>
    public SceneObject? RootObject { get => field.Exists() ? field : Host; set; }

    /// <summary>How bright a darkened card is.</summary>
    public float DimColor { get; set; } = 180f / 255;

    /// <summary>Marks the card's upper left corner for frames around several cards.</summary>
    [UIOutlet("LT", true)] public SceneObject? LT { get; set; }

    /// <summary>Marks the lower right one.</summary>
    [UIOutlet("RB", true)] public SceneObject? RB { get; set; }

    [NotAuthored]
    public CardViewData? Data
    {
        get;
        set
        {
            field = value;
            Refresh();
        }
    }

    public UIStateCore? UIState => field ??= Get<UIStateCore>();

    public CanvasGroup AlphaControl => field ??= Host.GetOrAdd<CanvasGroup>();

    /// <summary>Marks a card that its holder pays for at the end of a match.</summary>
    public SceneObject? HighlightThuiObj => field ??= FindSubView("@HighlightThui");

    public SceneObject GetCardObject() => CardObject.Exists() ? CardObject : CardImage.Host;

    public void ShiftObjectY(float y)
    {
        var moved = GetCardObject().Rect;
        moved.AnchoredPosition = moved.AnchoredPosition with { Y = y };
    }

    public void SetCardObjectPivot(float x, float y) => GetCardObject().Rect.Pivot = new Vector2(x, y);

    public void SetAlpha(float alpha)
    {
        Data?.Alpha = alpha;
        AlphaControl.Opacity = alpha;
    }

    public void SetImageEuler(Vector3 euler)
    {
        Data?.ImageEuler = euler;
        GetCardObject().Rect.Rotation = euler;
    }

    /// <summary>Bends the card while it flies onto the table, and a little longer.</summary>
    public void PlayToTableVFX(float flyingTime)
    {
        if (CardImage.Get<LocalizedImageScaler>() is not { } scaler) return;
        var third = flyingTime / 3;
        Bend(0, Squash, third, 0);
        Bend(Squash, -Squash, 2 * third, third);
        Bend(-Squash, 0, third, 3 * third);

        void Bend(float from, float to, float seconds, float delay) =>
            Tween.Float(this, () => from, value => scaler.SetScaler(1 - value, 1 + value), to, seconds).SetEase(Ease.InSine).SetDelay(delay);
    }

    /// <summary>Shows what the data says now.</summary>
    public virtual void Refresh()
    {
        if (!this.Exists() || Data is not { } data) return;
        CardImage.Sprite = data.ShowBackCard ? AssetCards.GetBackCard() : AssetCards.GetCard(data.Card!.Identify);
        UIState?.EnableObjectsByState(data.ShowBackCard ? STATE_BACK : data.Card!.IsSelected ? STATE_SELECTED : STATE_NORMAL);
        targetColor = data.IsDimColor ? DimColor : 1;
        if (!data.IsDimColor) ShowBrightness(1);
        SetImageEuler(data.ImageEuler);
        SetAlpha(data.Alpha);
    }

    public virtual void OnCardClicked() { }

    protected override void OnUpdate()
    {
        if (tmpColor == targetColor) return;
        var left = targetColor - tmpColor;
        ShowBrightness(MathF.Abs(left) < DimSnap ? targetColor : tmpColor + left * Math.Clamp(World.Current.Time.Delta * DimSpeed, 0, 1));
    }

    void ShowBrightness(float value)
    {
        tmpColor = value;
        CardImage.Color = new Color(value, value, value, 1);
    }
}
