namespace Tolvix.Game;

/// <summary>
/// What the picture of a match shows: the table from one player's seat, what that player had left, and the most striking play. It is only
/// drawn, never part of a screen.
/// </summary>
public sealed class UIMatchThumb : UIResolver
{
    /// <summary>From card to card.</summary>
    const float Spacing = 46;
    const float SectorRotate = 5;

    [UIOutlet("Left")] public UIMatchThumbPlayer Left { get; set; } = null!;

    [UIOutlet("Top")] public UIMatchThumbPlayer Top { get; set; } = null!;

    [UIOutlet("Right")] public UIMatchThumbPlayer Right { get; set; } = null!;

    /// <summary>Whose match it is.</summary>
    [UIOutlet("Me")] public UIMatchThumbPlayer Me { get; set; } = null!;

    /// <summary>Room for a whole hand each.</summary>
    public Image[] Hand { get; set; } = [];

    public Image[] Played { get; set; } = [];

    /// <summary>The play to remember: the strongest one, and of equal ones the last. None when somebody won with what was dealt.</summary>
    public static IMatchHistoryInput? GetThumbTurnInput(IMatchHistoryRecord game) => game.GetWinImmediateType() != WinImmediateType.None
        ? null
        : game.Get_ShowCase_PlayCardsInputs().Select(static play => (Play: play, Weight: GetInputWeight(play.GetInputKind(), play.GetInputLegacyCards())))
            .OrderBy(static play => play.Weight).LastOrDefault().Play;

    /// <summary>How striking a play is. Singles and pairs win or lose by chance.</summary>
    public static int GetInputWeight(SetKind kind, int[] legacyCardIds) => kind switch
    {
        SetKind.Chain => legacyCardIds.Length < 5 ? legacyCardIds.Length : 16,
        SetKind.ThreeSame => legacyCardIds[0] % 100 == (int)CardValue.Heo ? 17 : 15,
        SetKind.ThreePairs => 18,
        SetKind.FourSame => 19,
        SetKind.FourPairs => 20,
        _ => Random.Shared.Next(1, 4),
    };

    public void SetData(string mainUserId, IMatchHistoryRecord record)
    {
        State = record.GetCompetitive() == "rank" ? "@[State] Rank" : record.GetMode() == GameModeStr.HuyDiet ? "@[State] Solo" : "@[State] Normal";
        var play = GetThumbTurnInput(record)?.GetInputLegacyCards() ?? [];
        var party = record.GetPartyProfiles();
        // Everybody sits as that player saw it.
        var me = Math.Max(0, Array.FindIndex(party, player => player.ProfileId == mainUserId));
        party = [.. party[me..], .. party[..me]];
        UIMatchThumbPlayer[] seats = party.Length switch { < 3 => [Top], 3 => [Right, Top], _ => [Right, Top, Left] };
        foreach (var seat in (UIMatchThumbPlayer[])[Left, Top, Right]) seat.SetData(Array.IndexOf(seats, seat) is >= 0 and var index ? party.ElementAtOrDefault(index + 1) : null, record, play);
        Me.SetData(party[0], record, play);
        LayOut(Hand, [.. record.Get_ShowCase_Cards(party[0].ProfileId, true).Except(play)], 0);
        LayOut(Played, play, SectorRotate);
    }

    static void LayOut(Image[] places, int[] cards, float turn)
    {
        for (var i = 0; i < places.Length; i++)
        {
            places[i].Host.SetActive(i < cards.Length);
            if (i >= cards.Length) continue;
            var fromMiddle = i - (cards.Length - 1) / 2f;
            places[i].Sprite = AssetCards.GetCard(cards[i]);
            places[i].Rect.AnchoredPosition = new Vector2(fromMiddle * Spacing, -MathF.Abs(fromMiddle) * turn / 2);
            places[i].Rect.Rotation = new Vector3(0, 0, -fromMiddle * turn);
        }
    }
}

/// <summary>A player in that picture.</summary>
public sealed class UIMatchThumbPlayer : UIResolver
{
    const float Height = 150;

    /// <summary>Missing where the cards lie open.</summary>
    [UIOutlet("Figure", true)] public Image? Figure { get; set; }

    [UIOutlet("@[Text] Name")] public Label TextPlayerName { get; set; } = null!;

    [UIOutlet("@[Text] Coin")] public Label TextCoin { get; set; } = null!;

    [UIOutlet("Leader")] public SceneObject ObjLeader { get; set; } = null!;

    [UIOutlet("Cards", true)] public SceneObject? TheirObjCardContainer { get; set; }

    [UIOutlet("@[Text] Cards", true)] public Label? TextCardCount { get; set; }

    /// <param name="player">Null for an empty place.</param>
    /// <param name="play">The cards in the middle, which nobody holds any more.</param>
    public void SetData(IMatchSimpleProfile? player, IMatchHistoryRecord record, int[] play)
    {
        Host.SetActive(player != null);
        if (player == null) return;
        Figure?.Sprite = (player.GetEquipedSkinIds() is { Length: > 0 } worn ? AssetLegendSetThumbnails.Dress(worn) : null) ?? AssetLegendSetThumbnails.Dress(DefaultSkins.GetDefaultSet());
        if (Figure?.Sprite is { Size: var size }) Figure.Rect.Size = size * (Height / size.Y);
        TextPlayerName.Text = player.DisplayName ?? "";
        ObjLeader.SetActive(record.Get_ShowCase_LeaderUserId() == player.ProfileId);
        var cards = record.Get_ShowCase_Cards(player.ProfileId, true).Except(play).Count();
        TheirObjCardContainer?.SetActive(cards > 0);
        TextCardCount?.Text = $"{cards}";
        TextCoin.Text = Utils.FormatMoneyBKM(record.GetBetGold() < 1 ? player.GetSilver() : player.GetGold());
    }
}
