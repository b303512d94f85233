/*
 * Edits a text held as a string, a caret and the other end of the selection. Typing and pasting go
 * through Insert, which filters and shortens, and deleting goes through Erase; both end in
 * Replace, which raises Changed. Code that assigns Text goes through Set instead, past the filter
 * and the length limit. Keys, clicks and drags that only move end in MoveCaret. ShowText copies
 * the text to Label, and KeepCaretInView then slides the label inside its clipping parent. Gaining
 * the focus opens an edit, which submitting or losing the focus closes through EndEdit.
 */
using System.Globalization;
using System.Text;
using Microsoft.Xna.Framework.Input;

namespace Tolvix.Engine;

public enum TextInputKind { Text, Password, WholeNumber, Number, Email }

/// <summary>
/// A text that the player writes. Positions and lengths count UTF-16 units, as everywhere in the program; the caret
/// never stops inside a letter.
/// </summary>
public sealed class TextInput : Selectable, IDragTarget
{
    /// <summary>
    /// Never null: Set turns null into an empty string.
    /// </summary>
    string text = "";
    /// <summary>
    /// The text last reported by EditEnded, or null when nothing has been reported since the focus
    /// came.
    /// </summary>
    string? endedText;
    int caret;
    /// <summary>
    /// The fixed end of the selection, while caret is the moving end; it can lie on either side.
    /// Equal to caret when nothing is selected.
    /// </summary>
    int selectionStart;
    bool hasFocus;
    double lastClick;
    /// <summary>
    /// Real time of the last caret move or edit, from which the blinking is counted.
    /// </summary>
    double lastMove;

    public TextInput() => ShowsState = false;

    public event Action<string>? Changed;

    /// <summary>The player is done with the text for now: Enter, or the focus left. Comes once for each text.</summary>
    public event Action<string>? EditEnded;

    /// <summary>Enter was pressed.</summary>
    public event Action<string>? Submitted;

    public event Action? Selected;

    /// <summary>Where the text shows. Inside a clipping parent it moves so that the caret can be seen.</summary>
    public Label? Label { get; set; }

    /// <summary>Shown while there is no text.</summary>
    public SceneObject? Placeholder { get; set; }

    /// <summary>Shown while the player writes here.</summary>
    public SceneObject? FocusMark { get; set; }

    public TextInputKind Kind { get; set; }

    /// <summary>The most UTF-16 units that can be typed; 0 for no limit.</summary>
    public int MaxLength { get; set; }

    /// <summary>Enter begins a new line.</summary>
    public bool IsMultiline { get; set; }

    public bool IsReadOnly { get; set; }

    public string Text
    {
        get => text;
        set => Set(value, true);
    }

    [NotAuthored]
    public int Caret
    {
        get => caret;
        // Clamped to the text, and drops any selection.
        set => MoveCaret(value, false);
    }

    public bool HasFocus => hasFocus;

    /// <summary>The player came here with Tab or the arrows, so there is a real keyboard.</summary>
    public bool IsReachedByKeys { get; private set; }

    internal (int From, int To) Selection => (Math.Min(caret, selectionStart), Math.Max(caret, selectionStart));

    /// <summary>The caret shows right after a move, then blinks.</summary>
    internal bool IsCaretVisible => hasFocus && !IsReadOnly && (World.Current.Time.Real - lastMove) % 1 < 0.55;

    public void SetWithoutNotify(string value) => Set(value, false);

    public void Focus() => World.Current.Keyboard.Focus(this);

    /// <summary>What is typed next replaces the text.</summary>
    public void SelectAll()
    {
        // The first call sets the fixed end at 0, the second stretches the selection to the end,
        // where the caret stays.
        MoveCaret(0, false);
        MoveCaret(text.Length, true);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        if (FocusMark.Exists()) FocusMark.SetActive(false);
        // The marks sit on the label's own object so that they share its coordinates; the check
        // keeps a second set from being added.
        if (Label.Exists() && Label.Get<TextInputMarks>() == null) Label.Host.Add<TextInputMarks>().Input = this;
        // Catches up with a text set before creation, when ShowText could not yet scroll the
        // label.
        ShowText();
    }

    protected override void OnDeactivated()
    {
        // Gives the keyboard back before the base class clears its state, so a switched-off input
        // doesn't go on receiving keys.
        if (hasFocus) World.Current.Keyboard.Focus(null);
        base.OnDeactivated();
    }

    public override void OnFocus(bool hasFocus, bool byKeyboard)
    {
        if (this.hasFocus == hasFocus) return;
        this.hasFocus = hasFocus;
        if (FocusMark.Exists()) FocusMark.SetActive(hasFocus);
        if (hasFocus)
        {
            // As text is never null, the next EndEdit is sure to report, even if the player
            // changes nothing.
            endedText = null;
            IsReachedByKeys = byKeyboard;
            // Only the keyboard sends the caret to the end; with the pointer, OnPointerDown
            // chooses the place.
            if (byKeyboard) MoveCaret(text.Length, false);
            Selected?.Invoke();
            return;
        }
        // Drops the selection. With hasFocus already false, KeepCaretInView scrolls to the
        // beginning of the text rather than to the caret.
        selectionStart = caret;
        KeepCaretInView();
        EndEdit();
    }

    public override void OnPointerDown(PointerMove pointer)
    {
        if (!IsUsable) return;
        var now = World.Current.Time.Real;
        var isDouble = now - lastClick < 0.35;
        lastClick = now;
        MoveCaret(IndexAt(pointer.Position), IsShiftHeld);
        if (!isDouble) return;
        // On a second press within 0.35 seconds the word is selected: in "hello world" a press at
        // 8 puts the fixed end at 6 and the caret at 11.
        MoveCaret(WordEnd(caret, -1), false);
        MoveCaret(WordEnd(caret, 1), true);
    }

    private protected override bool ShowsFocus => true;

    public override void OnPointerClick(PointerMove pointer) { }

    public void OnDragBegin(PointerMove pointer) => OnDrag(pointer);

    public void OnDrag(PointerMove pointer)
    {
        // Keeps the fixed end where the press put it, so the selection grows from there.
        if (hasFocus) MoveCaret(IndexAt(pointer.Position), true);
    }

    public override void OnText(string text)
    {
        if (!IsReadOnly) Insert(text);
    }

    public override bool OnKey(KeyPress key)
    {
        var isShift = (key.Modifiers & KeyModifiers.Shift) != 0;
        // On Windows AltGr, which many need for @, says that it is Control and Alt.
        var isWord = (key.Modifiers & (KeyModifiers.Control | KeyModifiers.Alt)) == KeyModifiers.Control;
        if (isWord && key.Key is (Keys.A or Keys.C or Keys.X or Keys.V))
        {
            UseClipboard(key.Key);
            return true;
        }
        switch (key.Key)
        {
            // Without Shift, an arrow first collapses a selection to its edge on that side instead
            // of moving by a letter or word.
            case Keys.Left: MoveCaret(!isShift && HasSelection ? Selection.From : isWord ? WordEnd(caret, -1) : Next(caret, -1), isShift); return true;
            case Keys.Right: MoveCaret(!isShift && HasSelection ? Selection.To : isWord ? WordEnd(caret, 1) : Next(caret, 1), isShift); return true;
            // Looks for the line break before the caret and stops right after it; if there is
            // none, -1 + 1 gives 0.
            case Keys.Home: MoveCaret(IsMultiline ? text.LastIndexOf('\n', Math.Max(0, caret - 1), Math.Max(0, caret)) + 1 : 0, isShift); return true;
            case Keys.End: MoveCaret(IsMultiline && text.IndexOf('\n', caret) is >= 0 and var end ? end : text.Length, isShift); return true;
            case Keys.Up or Keys.Down when IsMultiline: MoveLine(key.Key == Keys.Up ? 1 : -1, isShift); return true;
            case Keys.Back: Erase(isWord ? WordEnd(caret, -1) : Next(caret, -1)); return true;
            case Keys.Delete: Erase(isWord ? WordEnd(caret, 1) : Next(caret, 1)); return true;
            // Taken here so that it doesn't count as a press of the control; the character itself
            // is inserted only through OnText.
            case Keys.Space: return true;
            case Keys.Enter when IsMultiline && !IsReadOnly: Insert("\n"); return true;
            case Keys.Enter:
                if (key.IsRepeat) return true;
                // Whoever takes the text mostly empties the input, so it has been finished by then.
                var done = text;
                // Raises EditEnded before Submitted. A handler may change the text meanwhile, so
                // Submitted gets the copy taken above.
                EndEdit();
                Submitted?.Invoke(done);
                // Without a subscriber the key is reported as not handled.
                return Submitted != null;
            default: return false;
        }
    }

    bool HasSelection => caret != selectionStart;

    bool IsShiftHeld => (World.Current.Input.Modifiers & KeyModifiers.Shift) != 0;

    void EndEdit()
    {
        // Leaving the input after Enter with the same text raises no second event.
        if (endedText == text) return;
        endedText = text;
        EditEnded?.Invoke(text);
    }

    void Set(string value, bool notify)
    {
        value ??= "";
        if (text == value) return;
        text = value;
        // The caret keeps its place as far as the new text reaches; without focus it goes to the
        // end.
        caret = selectionStart = Math.Min(caret, text.Length);
        if (!hasFocus) caret = selectionStart = text.Length;
        ShowText();
        if (notify) Changed?.Invoke(text);
    }

    void Insert(string typed)
    {
        var (from, to) = Selection;
        typed = Clean(typed);
        // Some keyboards send a Vietnamese letter and its tone one after the other; together they are one letter.
        if (from > 0 && typed.Length > 0 && CharUnicodeInfo.GetUnicodeCategory(typed[0]) == UnicodeCategory.NonSpacingMark)
            typed = (text[--from] + typed).Normalize(NormalizationForm.FormC);
        // Units about to be replaced count as free: with a limit of 10, a text of 10 and 3
        // selected, 3 may be typed.
        var room = MaxLength > 0 ? MaxLength - (text.Length - (to - from)) : int.MaxValue;
        // If the cut would fall between the halves of a surrogate pair, the whole pair is left
        // out.
        if (typed.Length > room) typed = room <= 0 ? "" : typed[..(char.IsHighSurrogate(typed[room - 1]) ? room - 1 : room)];
        if (typed.Length == 0) return;
        Replace(from, to, typed);
    }

    void Erase(int other)
    {
        if (IsReadOnly) return;
        // A selection is erased whole and other is ignored; otherwise everything between the caret
        // and other goes.
        var (from, to) = HasSelection ? Selection : (Math.Min(caret, other), Math.Max(caret, other));
        if (from != to) Replace(from, to, "");
    }

    void Replace(int from, int to, string by)
    {
        text = string.Concat(text.AsSpan(0, from), by, text.AsSpan(to));
        caret = selectionStart = from + by.Length;
        lastMove = World.Current.Time.Real;
        ShowText();
        // Raised last, so handlers find text, caret and label already in agreement.
        Changed?.Invoke(text);
    }

    string Clean(string typed)
    {
        // What has been accepted so far also decides what may follow: "-1.5.2" typed into an empty
        // Number becomes "-1.52", as the second point is refused.
        var clean = new StringBuilder();
        foreach (var rune in typed.Replace("\r\n", "\n").EnumerateRunes())
        {
            var isAllowed = Kind switch
            {
                TextInputKind.WholeNumber => (Rune.IsDigit(rune) && rune.IsAscii) || (clean.Length == 0 && IsSign(rune)),
                TextInputKind.Number => (Rune.IsDigit(rune) && rune.IsAscii) || (clean.Length == 0 && IsSign(rune))
                    || (rune.Value == '.' && !text.Contains('.') && !clean.ToString().Contains('.')),
                TextInputKind.Email => !Rune.IsWhiteSpace(rune) && !Rune.IsControl(rune),
                _ => !Rune.IsControl(rune) || (rune.Value == '\n' && IsMultiline),
            };
            if (isAllowed) clean.Append(rune.ToString());
            else if (Rune.IsWhiteSpace(rune) && Kind == TextInputKind.Text) clean.Append(' ');
        }
        return clean.ToString().Normalize(NormalizationForm.FormC);
    }

    /// <summary>
    /// Allowed only at the very front, and only while the text has no minus there.
    /// </summary>
    bool IsSign(Rune rune) => rune.Value == '-' && Selection.From == 0 && !text.StartsWith('-');

    void UseClipboard(Keys key)
    {
        if (key == Keys.A)
        {
            MoveCaret(0, false);
            MoveCaret(text.Length, true);
        }
        else if (key == Keys.V)
        {
            if (!IsReadOnly) Insert(Device.Clipboard);
        }
        else if (HasSelection && Kind != TextInputKind.Password)
        {
            Device.Clipboard = text[Selection.From..Selection.To];
            if (key == Keys.X) Erase(caret);
        }
    }

    /// <summary>Past the next whole letter, whatever it is made of.</summary>
    int Next(int index, int way)
    {
        if (way > 0) return index < text.Length ? index + StringInfo.GetNextTextElementLength(text, index) : index;
        // Going back needs the starts of all letters, and the last one before index wins. For an
        // emoji of two units between "a" and "b" the starts are 0, 1 and 3, so 3 leads to 1.
        var before = 0;
        foreach (var start in StringInfo.ParseCombiningCharacters(text))
        {
            if (start >= index) break;
            before = start;
        }
        return before;
    }

    int WordEnd(int index, int way)
    {
        // Going back, the character that counts is the one before the index, so way also shifts
        // which one is read.
        bool IsWord(int at) => char.IsLetterOrDigit(text[way > 0 ? at : at - 1]);
        bool IsInside(int at) => way > 0 ? at < text.Length : at > 0;
        while (IsInside(index) && !IsWord(index)) index += way;
        while (IsInside(index) && IsWord(index)) index += way;
        // Separators are skipped first, then the word: in "one, two" forward from 3 passes ", "
        // and ends at 8.
        return index;
    }

    int IndexAt(Vector2 position) => Label.Exists() ? Math.Min(Label.GetIndexAt(Label.Rect.ToLocal(position)), text.Length) : text.Length;

    void MoveLine(int way, bool selects)
    {
        if (!Label.Exists()) return;
        var (at, height) = Label.GetCaret(caret);
        // Aims at the middle of the neighbouring line, measured from the caret's lower end: 1.5
        // heights up for Up, half a height down for Down.
        MoveCaret(Math.Min(Label.GetIndexAt(at + new Vector2(0, height * (0.5f + way))), text.Length), selects);
    }

    void MoveCaret(int index, bool selects)
    {
        caret = Math.Clamp(index, 0, text.Length);
        // Moving without selecting takes the fixed end along, which clears the selection.
        if (!selects) selectionStart = caret;
        // The caret may be set before there is a world to give the time.
        lastMove = World.HasCurrent ? World.Current.Time.Real : 0;
        if (IsCreated) KeepCaretInView();
    }

    void ShowText()
    {
        if (Placeholder.Exists()) Placeholder.SetActive(text.Length == 0);
        if (!Label.Exists()) return;
        // One dot for each UTF-16 unit, so an index in the label is also an index in text.
        Label.Text = Kind == TextInputKind.Password ? new string('•', text.Length) : text;
        if (IsCreated) KeepCaretInView();
    }

    void KeepCaretInView()
    {
        // Only a label whose direct parent clips is moved.
        if (!Label.Exists() || Label.Host.Parent is not { } view || view.Get<ClipArea>() == null) return;
        var rect = Label.Rect;
        var (at, height) = Label.GetCaret(hasFocus ? caret : 0);
        // The caret's lower end, measured from the view's lower left corner.
        var place = rect.LocalPosition + at - view.Rect.Min;
        var size = view.Rect.Size;
        var shift = Vector2.Zero;
        if (IsMultiline) shift.Y = place.Y < 0 ? -place.Y : MathF.Min(0, size.Y - place.Y - height);
        else shift.X = place.X < 2 ? 2 - place.X : MathF.Min(0, size.X - 2 - place.X);
        var position = rect.AnchoredPosition + shift;
        // A text that has room again goes back to its place.
        if (!IsMultiline && Label.PreferredSize.X <= size.X) position.X = 0;
        if (IsMultiline && Label.GetPreferredSize(rect.Size.X).Y <= size.Y) position.Y = 0;
        rect.AnchoredPosition = position;
    }
}
