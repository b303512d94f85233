namespace Vostrel.Game;

/// <summary>Cards with the buttons that play them or pass.</summary>
public sealed class InputView : UIResolver
{
    CardView[] myCards = [];

    public Button? BtnPlay { get; set; }

    public Button? BtnIgnore { get; set; }

    public IReadOnlyList<CardView> MyCards => myCards;

    public void SetCards(CardView[] cards) => myCards = [.. cards];
}
