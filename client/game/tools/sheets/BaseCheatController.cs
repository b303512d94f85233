/*
 * Edits a list of card tables, one shown at a time, and hands them to the subclass's OpenTable to
 * be played. CheatData holds them, and currIdx picks the one that CurrentTable reads and replaces.
 * An edit puts a new table there, then either stores it at once through SaveAndShow or sets
 * isDirty, so that turning, playing or closing stores it. LoadCards lays the cards out from that
 * table alone, whatever their last position. OnCreated has to run first, as it loads the data and
 * makes the cards.
 */
namespace Tolvix.Game;

/// <summary>
/// Where staff choose the hands of test tables. The sheets stay on the device until somebody plays them; the server then
/// decides whether he may.
/// </summary>
public abstract class BaseCheatController : UIController
{
    static readonly Vector2 Border = new(12, 6);

    /// <summary>
    /// Keyed by card id, which holds kind and value: 312 is kind 3 and value 12.
    /// </summary>
    readonly Dictionary<int, UICellCheatCard> map = [];
    CheatData cheatData = null!;
    bool isDirty;
    int currIdx;
    Vector2 placedFor;

    [UIOutlet("Deck")] SceneObject deck = null!;
    [UIOutlet("Card")] UICellCheatCard template = null!;
    [UIOutlet("@[Text] Index")] Label textIdx = null!;
    [UIOutlet("@[Input] Source")] TextInput fromFieldVal = null!;
    [UIOutlet("@[Toggle] Enabled")] Toggle enableCheatToggle = null!;
    [UIOutlet("Background", true)] Dropdown? bgDropdown = null;

    /// <summary>What a test table can look like, by the names of their resources.</summary>
    public List<string> Backgrounds { get; set; } = [];

    /// <summary>The places of the hands, by seat.</summary>
    public List<SceneObject> ArrPlayers { get; set; } = [];

    protected abstract int MaxCardsAllowed { get; }

    protected abstract string SaveKey { get; }

    /// <summary>Null for the usual one.</summary>
    protected string? ChosenBackground => cheatData.customBackground;

    /// <summary>
    /// Indexed by seat, then by card; a card is a pair of kind and value.
    /// </summary>
    protected int[][][] CurrentTable { get => cheatData.tables[currIdx]; private set => cheatData.tables[currIdx] = value; }

    int Seats => ArrPlayers.Count;

    /// <summary>Continues with a copy of this table.</summary>
    public void AddNew()
    {
        cheatData.tables.Add(CurrentTable);
        SaveAndShow();
        UIToast.I?.Show_LOC("STAFF_SHEET_CLONED");
    }

    public void Next() => Turn(1);

    public void Prev() => Turn(-1);

    /// <summary>Fills the hands with what is left of the deck.</summary>
    public void Random()
    {
        var dealt = CurrentTable.SelectMany(static hand => hand).Select(static card => Card.GetCardId(card[0], card[1])).ToHashSet();
        // Cards that lie in a hand are left out, so none is dealt twice.
        var rest = new Queue<int>(map.Keys.Where(id => !dealt.Contains(id)).ToArray().Shuffle()!);
        CurrentTable = [.. CurrentTable.Select(hand =>
        {
            // A new list, since other tables may share the hand. Seats are filled in order, so
            // later ones stay short if the queue runs out.
            var full = hand.ToList();
            while (full.Count < MaxCardsAllowed && rest.TryDequeue(out var card)) full.Add([card / 100, card % 100]);
            return full.ToArray();
        })];
        SaveAndShow();
    }

    public void ResetThis() => Ask("STAFF_SHEET_ASK_RESET", () => CurrentTable = CheatData.NewTable(Seats)).Forget();

    /// <summary>
    /// The index goes back to 0 together with the list, as CurrentTable needs a table at currIdx.
    /// </summary>
    public void Delete() => Ask("STAFF_SHEET_ASK_DELETE_ALL", () => (cheatData.tables, currIdx) = ([CheatData.NewTable(Seats)], 0)).Forget();

    public void DeleteThis()
    {
        // The last table is not removed but replaced by an empty one, so the list never runs
        // empty.
        if (cheatData.tables.Count == 1) Delete();
        else Ask("STAFF_SHEET_ASK_DELETE", () =>
        {
            cheatData.tables.RemoveAt(currIdx);
            // With three tables and the last one shown, currIdx goes from 2 to 1; otherwise it
            // stays, and the following table moves up into view.
            currIdx = Math.Min(currIdx, cheatData.tables.Count - 1);
        }).Forget();
    }

    /// <summary>Takes over a table that was pasted, if it is one.</summary>
    public void FromField()
    {
        if (fromFieldVal.Text == "") return;
        if (CheatData.ReadTable(fromFieldVal.Text, Seats, MaxCardsAllowed) is not { } table)
        {
            UIToast.I?.Show_LOC("STAFF_SHEET_INVALID");
            return;
        }
        CurrentTable = table;
        SaveAndShow();
    }

    /// <summary>Copies the table as text, and sends it to the team's chat if there is one.</summary>
    public void ToDiscord()
    {
        var text = WireJson.Write(CurrentTable);
        fromFieldVal.SetWithoutNotify(text);
        DiscordAnalytic.SendFileAnalytic("Replay", text, null);
    }

    /// <summary>Plays this table, then the ones after it; or hands as they come, when the sheets are switched off.</summary>
    public void Play()
    {
        Save(false);
        // The tables are rotated, not cut: of four with currIdx 2, the order is 2, 3, 0, 1.
        OpenTable(cheatData.enableCheat ? [.. cheatData.tables.Skip(currIdx), .. cheatData.tables.Take(currIdx)] : [CheatData.NewTable(Seats)]);
    }

    /// <summary>
    /// Force is for changes that assign CurrentTable or the list without setting isDirty, such as
    /// Random and FromField.
    /// </summary>
    public void Save(bool force)
    {
        if (!force && !isDirty) return;
        cheatData.Save(SaveKey);
        isDirty = false;
    }

    public override void OnClosed() => Save(false);

    protected abstract void OpenTable(int[][][][] sheets);

    protected override void OnCreated()
    {
        base.OnCreated();
        cheatData = CheatData.Load(SaveKey, Seats, MaxCardsAllowed);
        template.Host.SetActive(false);
        enableCheatToggle.SetWithoutNotify(cheatData.enableCheat);
        enableCheatToggle.Changed += isOn => (cheatData.enableCheat, isDirty) = (isOn, true);
        if (bgDropdown != null)
        {
            bgDropdown.Options = [new(LocalizationManager.I!.Get("STAFF_SHEET_BACKGROUND")), .. Backgrounds.Select(static name => new DropdownOption(name, name))];
            // Option 0 is the usual look, so the names begin at 1. IndexOf gives -1 for a missing
            // or unknown name, which ends at 0.
            bgDropdown.SetWithoutNotify(Backgrounds.IndexOf(cheatData.customBackground ?? "") + 1);
            bgDropdown.Changed += _ => (cheatData.customBackground, isDirty) = ((string?)bgDropdown.Chosen?.Data, true);
        }
        foreach (var id in XDUtils.Pack)
        {
            var card = template.Host.Clone(template.Host.Parent, $"{id}");
            card.SetActive(true);
            map[id] = card.Get<UICellCheatCard>()!;
            map[id].SetData((CardKind)(id / 100), (CardValue)(id % 100));
            map[id].OnDropCard += OnDropCard;
            map[id].OnSendBack += OnSendBack;
        }
    }

    protected override void OnLateUpdate()
    {
        // The first layout comes from here too: OnCreated places nothing, and placedFor starts at
        // zero, which differs once the deck has a size.
        if (placedFor != deck.Rect.Size) LoadCards();
    }

    void Turn(int way)
    {
        if (currIdx + way < 0 || currIdx + way >= cheatData.tables.Count) return;
        Save(false);
        currIdx += way;
        LoadCards();
    }

    void SaveAndShow()
    {
        Save(true);
        LoadCards();
    }

    /// <summary>
    /// The change runs only after Ok, and so works on the table that is shown by then.
    /// </summary>
    async Task Ask(string key, Action change)
    {
        if (await UIAlertController.ShowAlertAsync_LOC(LangCode.TITLE_ALERT, key, AlertButton.Ok, AlertButton.No) != AlertButton.Ok) return;
        change();
        SaveAndShow();
    }

    /// <summary>Puts every card where it is: in a hand, or at its place in the deck.</summary>
    void LoadCards()
    {
        placedFor = deck.Rect.Size;
        textIdx.Text = LocalizationManager.I!.Get("STAFF_SHEET_INDEX", currIdx + 1, cheatData.tables.Count);
        foreach (var card in map.Values)
        {
            // All cards go back to the deck first, and the loop over the seats then moves the
            // dealt ones. Without this, a card taken out of a hand would stay there and could not
            // be dragged.
            card.CanDrag = true;
            var (row, column) = ((int)card.Kind - 1, (int)card.Value - (int)CardValue.Ba);
            // The middle of a cell in a grid of 13 columns and 4 rows: kind 1 with value Ba gets x
            // 0.5 / 13 and y 0.875, and kind 2 gets y 0.625.
            Place(card, deck, (column + 0.5f) / 13, 1 - (row + 0.5f) / 4);
        }
        for (var seat = 0; seat < Seats; seat++)
        {
            var hand = CurrentTable[seat];
            for (var i = 0; i < hand.Length; i++)
            {
                var card = map[Card.GetCardId(hand[i][0], hand[i][1])];
                card.CanDrag = false;
                card.Host.SetAsLastSibling();
                // Slots are as wide as a full hand needs, so cards keep their place when another
                // is added: with five allowed, the third is at 0.5.
                Place(card, ArrPlayers[seat], (i + 0.5f) / MaxCardsAllowed, 0.5f);
            }
        }
    }

    /// <summary>
    /// Takes x and y as fractions of the area within the border: in one 124 wide, x 0.5 is 12 + 50
    /// = 62 from its minimum.
    /// </summary>
    static void Place(UICellCheatCard card, SceneObject area, float x, float y) =>
        card.Rect.Position = area.Rect.ToWorld(area.Rect.Min + Border + (area.Rect.Size - 2 * Border) * new Vector2(x, y));

    void OnDropCard(UICellCheatCard card, Vector2 place)
    {
        var seat = ArrPlayers.FindIndex(player => player.Rect.Contains(place));
        if (seat >= 0 && CurrentTable[seat].Length >= MaxCardsAllowed)
            UIAlertController.ShowAlert(LocalizationManager.I!.Get(LangCode.TITLE_ALERT), LocalizationManager.I.Get("STAFF_SHEET_FULL", MaxCardsAllowed), AlertButton.Ok);
        else if (seat >= 0) ChangeHand(seat, [.. CurrentTable[seat], [(int)card.Kind, (int)card.Value]]);
        // Needed even if nothing changed, to return a card that was dropped beside the seats or on
        // a full hand.
        LoadCards();
    }

    void OnSendBack(UICellCheatCard card)
    {
        // Finds a seat because a card reports a tap only while CanDrag is false, which LoadCards
        // sets just for cards in a hand.
        var seat = Array.FindIndex(CurrentTable, hand => hand.Any(IsIt));
        ChangeHand(seat, [.. CurrentTable[seat].Where(other => !IsIt(other))]);
        LoadCards();

        bool IsIt(int[] other) => Card.GetCardId(other[0], other[1]) == card.ID;
    }

    /// <summary>Copies of a table share their hands, so none is changed in place.</summary>
    void ChangeHand(int seat, int[][] hand)
    {
        int[][][] table = [.. CurrentTable];
        table[seat] = hand;
        CurrentTable = table;
        isDirty = true;
    }
}
