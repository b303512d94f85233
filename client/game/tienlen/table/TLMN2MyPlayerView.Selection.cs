namespace Tolvix.Game;

/// <summary>Choosing cards: by a tap, by a swipe over several, and by the keyboard.</summary>
partial class TLMN2MyPlayerView
{
    /// <summary>Seconds until one has seen that other cards rose together with the tapped one.</summary>
    const double TimeToNotice = 0.8;

    readonly HashSet<int> raisedAlong = [];
    double raisedAlongAt;

    /// <summary>Where the finger went down on the table; null when it did so elsewhere or is up.</summary>
    Vector2? touchDownPoint;

    double touchDownAt;

    /// <summary>A finger that moves less far, squared, only taps.</summary>
    public float SwipeThreshold { get; set; } = 5;

    /// <summary>A touch that ends sooner is a tap.</summary>
    public float SwipeThresholdTime { get; set; } = 0.05f;

    public bool CanSelect => !IsReplayPlayer && Table is { State: TLMN2TableState.Playing, MainPlayer: { IsPlaying: true } } && Player != null
        && Scene is { TableView.BetController.IsActiveBetProcessing: false } && IsOnTop;

    /// <summary>Nothing lies above the table.</summary>
    static bool IsOnTop => UIManager.I is not { } screens || !screens.IsUIWaitingActive() && screens.GetTopController() is null or TLMN2GameSpawner;

    /// <summary>Shows which cards will be played, before they are.</summary>
    public void PreSelectCardSet(int[]? ids)
    {
        if (ids != null && Player != null) Select(ids);
    }

    /// <summary>What a tap on the card does; also its key.</summary>
    public void Tap(MyCardView card)
    {
        if (!CanSelect) return;
        Play(SoundNames.ChoseCard);
        Choose([card], false);
    }

    /// <summary>Whoever plays by keys has the cards at hand, unless something is being written.</summary>
    void FocusHand()
    {
        var keyboard = World.Current.Keyboard;
        if (!CanSelect || keyboard.Focused is TextInput or HandCardKey { IsActiveAndEnabled: true }) return;
        var held = Held.ToArray();
        if ((Array.Find(held, static card => card.Lift > 0) ?? held.FirstOrDefault()) is { } card) keyboard.Focus(card.Host.GetInChildren<HandCardKey>());
    }

    void OnMouseUpDown(MouseUpDownArgs touch)
    {
        if (touch.IsDown)
        {
            touchDownPoint = CanSelect && !IsElsewhere(touch.Position) ? touch.Position : null;
            touchDownAt = World.Current.Time.Real;
            return;
        }
        if (touchDownPoint is not { } start) return;
        touchDownPoint = null;
        foreach (var card in cards) card.HighlightChon?.SetActive(false);
        if (!CanSelect || TLMN2SwipeExclusiveRect.CheckIsExclusive(start, touch.Position)) return;
        var isSwipe = Vector2.DistanceSquared(start, touch.Position) >= SwipeThreshold && World.Current.Time.Real - touchDownAt >= SwipeThresholdTime;
        Play(SoundNames.ChoseCard);
        Choose(FindCards(start, touch.Position), isSwipe);
    }

    /// <summary>Whether somebody else's seat lies there, or something above the table, such as the talk.</summary>
    bool IsElsewhere(Vector2 point) =>
        HitTest.Find(point) is { } hit && (hit.GetInParent<TLMN2PlayerView>() is { } seat ? seat != this : hit.GetInParent<TLMN2GameSpawner>() == null);

    /// <summary>While the finger is down, the cards between it and where it began are marked.</summary>
    void ShowPreview()
    {
        if (touchDownPoint is not { } start) return;
        var end = World.Current.Pointer.Position;
        var hit = TLMN2SwipeExclusiveRect.CheckIsExclusive(start, end) ? [] : FindCards(start, end);
        foreach (var card in cards) card.HighlightChon?.SetActive(hit.Contains(card));
    }

    /// <summary>Of a raised card all that stands out of the row can be touched too.</summary>
    List<MyCardView> FindCards(Vector2 start, Vector2 end)
    {
        var shown = Held.Where(static card => card.Host.ActiveInTree).ToList();
        var hit = shown.FindAll(card => Meets(card.IntersectRect!, card.Lift, start, end));
        return hit.Count > 0 ? hit : shown.FindAll(card => card.Lift > 0 && Meets(card.Rect, card.Lift, start, end)) is { Count: > 0 } raised ? [raised[^1]] : [];
    }

    /// <summary>Whether a line touches a rectangle that is higher by so much.</summary>
    static bool Meets(RectTransform rect, float raise, Vector2 start, Vector2 end)
    {
        var (from, way) = (rect.ToLocal(start) - rect.Min, rect.ToLocal(end) - rect.ToLocal(start));
        var (enters, leaves) = (0f, 1f);
        return Clip(from.X, way.X, rect.Size.X) && Clip(from.Y, way.Y, rect.Size.Y + raise);

        // Keeps the part of the line that lies within the rectangle in one direction.
        bool Clip(float at, float step, float size)
        {
            if (step == 0) return at >= 0 && at <= size;
            var (first, last) = step > 0 ? (-at / step, (size - at) / step) : ((size - at) / step, -at / step);
            enters = MathF.Max(enters, first);
            leaves = MathF.Min(leaves, last);
            return enters <= leaves;
        }
    }

    /// <summary>
    /// A swipe takes exactly the cards it went over. A tap adds a card or takes it away; the first one takes all that the
    /// card needs to beat the table. Whoever is quick and taps those too wants them, and takes none of them away.
    /// </summary>
    void Choose(List<MyCardView> hit, bool isSwipe)
    {
        if (hit.Count != 1 || isSwipe)
        {
            Select([.. hit.Select(IdOf)]);
            return;
        }
        var tapped = IdOf(hit[0]);
        var selected = Player!.GetSelectedCards().Select(static card => card.Identify).ToList();
        if (selected.Count == 0 && ToBeat is { } target && Player.SuggestedSet(target, tapped) is { } suggested)
        {
            var raised = suggested.GetCardIds();
            raisedAlong.Clear();
            raisedAlong.UnionWith(raised.Where(card => card != tapped));
            raisedAlongAt = World.Current.Time.Real;
            Select(raised);
            return;
        }
        if (raisedAlong.Remove(tapped) && selected.Contains(tapped) && World.Current.Time.Real - raisedAlongAt < TimeToNotice) return;
        if (!selected.Remove(tapped)) selected.Add(tapped);
        Select([.. selected]);
    }

    void Select(int[] ids)
    {
        var selected = IsReplayPlayer ? [.. ids] : Player!.SelectCards(ids).Select(static card => card.Identify).ToHashSet();
        foreach (var view in cards)
        {
            if (view.Data?.Card is not { } card) continue;
            card.IsSelected = selected.Contains(card.Identify);
            view.Refresh();
        }
        ShowWhetherPlayable();
    }
}
