namespace Tolvix.Game;

/// <summary>
/// What a match has brought a player: place and money in one line beside the cards that are left, and below those what made
/// the loss dear. It stays until the next match.
/// </summary>
public sealed class SeatResult : UIResolver
{
    [UIOutlet("Line")] public SceneObject Line { get; set; } = null!;

    [UIOutlet("@[Text] Place")] public Label TextPlace { get; set; } = null!;

    [UIOutlet("@[Text] Money")] public Label TextMoney { get; set; } = null!;

    /// <summary>What else has changed.</summary>
    [UIOutlet("@[Text] More")] public Label TextMore { get; set; } = null!;

    [UIOutlet("Reason")] public SceneObject Reason { get; set; } = null!;

    [UIOutlet("@[Text] Reason")] public Label TextReason { get; set; } = null!;

    /// <summary>From the first to the last place.</summary>
    public Color[] PlaceColors { get; set; } = [Color.White];

    public Color GainColor { get; set; } = Color.White;

    public Color LossColor { get; set; } = Color.White;

    /// <summary>How high the line stands above cards, and without any.</summary>
    public Vector2 Heights { get; set; }

    /// <param name="place">Null where it is told elsewhere.</param>
    /// <param name="reason">Null for a usual loss.</param>
    public void Show(int rank, string? place, long money, string more, string? reason, bool hasCards)
    {
        ShowText(TextPlace, place ?? "", PlaceColors[Math.Clamp(rank, 1, PlaceColors.Length) - 1]);
        ShowText(TextMoney, money == 0 ? "" : $"{(money > 0 ? "+" : "")}{Utils.FormatMoneyBKM(money)}", money > 0 ? GainColor : LossColor);
        ShowText(TextMore, more, TextMore.Color);
        TextReason.Text = reason ?? "";
        Reason.SetActive(reason != null);
        Line.Rect.AnchoredPosition = new Vector2(Line.Rect.AnchoredPosition.X, hasCards ? Heights.X : Heights.Y);
        Host.GetOrAdd<LeavesSoftly>().Show(true);
        Line.Rect.Scale = new Vector2(0.4f);
        Line.TweenScale(1, Pace.Arrive).SetEase(Ease.OutBack);
    }

    public void Hide() => Host.GetOrAdd<LeavesSoftly>().Show(false);

    static void ShowText(Label label, string text, Color color)
    {
        (label.Text, label.Color) = (text, color);
        label.Host.SetActive(text != "");
    }
}
