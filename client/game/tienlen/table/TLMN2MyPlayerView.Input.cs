using System.Collections;

namespace Tolvix.Game;

/// <summary>The own move: which cards, or none.</summary>
partial class TLMN2MyPlayerView
{
    /// <summary>The turn went by without a decision.</summary>
    public const string None = "none";

    /// <summary>How bright the button is while the chosen cards can't be played.</summary>
    const float DimmedButton = 0.72f;

    const string HuongSaiState = "@[State] HuongSai";

    /// <summary>What the match client waits for; null when it is nothing.</summary>
    InputRequest? asked;

    ICardSet? suggestSet;

    /// <summary>What was selected for the player, who may change it.</summary>
    int[] autoSelected = [];

    [UIOutlet("@[Button] Play")] public UIButton BtnPlay { get; set; } = null!;

    [UIOutlet("@[Button] Pass")] public UIButton BtnIgnore { get; set; } = null!;

    [UIOutlet("@[Button] Suggest")] public UIButton BtnSuggest { get; set; } = null!;

    /// <summary>The cards on the table; null for who begins a round.</summary>
    static ICardSet? ToBeat => Table is { CurrentTurn: not null, CurrentRound: { LastCards.Length: > 0 } round } ? round.GetLastPlayedSet(round.LastPlayerId) : null;

    /// <summary>Lets the player decide until the turn ends, and tells the decision once: "play", "ignore" or "none".</summary>
    public IEnumerator AskInput(TLMN2InputCallback callback)
    {
        var turn = Table!.CurrentTurn!;
        var request = asked = new InputRequest();
        ShowButtons(turn);
        while (!request.IsDone && trustedTime.Timestamp < turn.EndTimestamp) yield return null;
        if (asked == request) asked = null;
        var isPassedOver = turn.IsInjectedForTakenTurn(Player!.Id) && request.Type == "ignore";
        if (isPassedOver) UnselectAutoSelectedCards();
        TurnOffInputIfNeed(isPassedOver);
        callback(request.Type, request.Set?.GetCardIds().Select(TLMN2Utils.FromLegacy_CardId).ToArray(), request.Set);
    }

    void ShowButtons(ITLMN2Turn turn)
    {
        var target = ToBeat;
        var isForced = turn.IsForceTakenInput(Player!.Id);
        suggestSet = isForced ? null : target != null ? Player.SuggestedSet(target) : Player.SuggestFirstTurn(turn.IsFirstTurnOnFreshTable);
        SetLook(BtnPlay, "@[State] Default");
        SetLook(BtnIgnore, turn.IsHuongSaiInput ? HuongSaiState : "@[State] Default");
        BtnPlay.SetStateAndInteractable(isForced || target == null || suggestSet != null || VisualConst.I?.disablePlayButton != true);
        BtnIgnore.SetStateAndInteractable(!turn.IsFirstTurnOnFreshTable && Table!.CurrentRound?.PlayedCards is { Length: > 0 });
        BtnSuggest.SetStateAndInteractable(suggestSet != null);
        foreach (var button in Buttons) button.Host.SetActive(true);
        if (isForced && Player.TryGetFourPairsChain() is { } chain)
        {
            autoSelected = chain.GetCardIds();
            Select(autoSelected);
            SetLook(BtnPlay, "@[State] Force");
        }
        ShowWhetherPlayable();
        FocusHand();
    }

    UIButton[] Buttons => [BtnPlay, BtnIgnore, BtnSuggest];

    static void SetLook(UIButton button, string look) => button.FindSubView<UIResolver>("@[State] Active")?.State = look;

    void OnClickPlay()
    {
        if (Player == null || asked == null) return;
        if (FindMistake(out var set) is not { } mistake)
        {
            Resolve("play", set);
            return;
        }
        Play(SoundNames.WrongMove);
        UIToast.I?.Show_LOC(mistake);
    }

    void OnClickIgnore() => Resolve("ignore", null);

    void OnClickSuggest()
    {
        if (Player == null || asked == null || suggestSet == null) return;
        Select(suggestSet.GetCardIds());
        FocusHand();
    }

    /// <summary>The text key of what is wrong with the selected cards; null when they can be played.</summary>
    string? FindMistake(out ICardSet? set)
    {
        set = Player!.GetCurrentSet();
        if (Player.GetSelectedCards().Count == 0) return "code_no_cards_selected_to_play";
        if (set == null) return "code_set_is_incompatible";
        if (Table!.CurrentTurn!.IsFirstTurnOnFreshTable && set.GetFirstCard().Identify != TLMN2Utils.ToLegacy_CardId(Player.Cards.Min(static card => card.Id))) return "error.first_turn_play_smallest_card";
        if (ToBeat is { } target && Table.CurrentRound!.LastSetKind != SetKind.Any && set.CompareSet(target) != CompareResult.Bigger) return "code_set_is_smaller";
        return null;
    }

    /// <summary>The button is bright when the chosen cards can be played.</summary>
    void ShowWhetherPlayable()
    {
        if (asked != null && BtnPlay.Interactable) BtnPlay.Host.GetOrAdd<CanvasGroup>().Brightness = FindMistake(out _) == null ? 1 : DimmedButton;
    }

    void Resolve(string type, ICardSet? set)
    {
        asked?.Resolve(type, set);
        asked = null;
    }

    /// <summary>What the player has changed stays as it is.</summary>
    void UnselectAutoSelectedCards()
    {
        if (autoSelected.Length > 0 && Player?.GetSelectedCards().Select(static card => card.Identify).ToHashSet().SetEquals(autoSelected) == true) Select([]);
        autoSelected = [];
    }

    /// <summary>The buttons stay while the player may still act in this turn, unless they are forced away.</summary>
    void TurnOffInputIfNeed(bool isForced)
    {
        var mayAct = Player != null && Table is { State: TLMN2TableState.Playing, CurrentTurn: { } turn, CurrentRound: not null } && turn.IsActor(Player.Id);
        if (!isForced && mayAct && BtnIgnore.FindSubView<UIResolver>("@[State] Active")?.State != HuongSaiState) return;
        foreach (var button in Buttons) button.Host.SetActive(false);
    }

    sealed class InputRequest
    {
        public string Type { get; private set; } = None;

        public ICardSet? Set { get; private set; }

        public bool IsDone { get; private set; }

        public void Resolve(string type, ICardSet? set) => (Type, Set, IsDone) = (type, set, true);
    }
}
