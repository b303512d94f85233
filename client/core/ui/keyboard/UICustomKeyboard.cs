/*
 * Builds an on-screen keyboard from text layouts and turns presses into text for a callback or a
 * TextInput. Show sets the target, clears the text and has RegenerateKeyboard clone one key per
 * name; a click goes to Press, which changes the page, case or language, closes, or hands a letter
 * to Type. New text leaves through currentText to the callback, and a field's own changes come
 * back through Follow, which keeps text in step. Show and Hide both go through LetGo, so at most
 * one field is listened to. Page and caps lock outlast Hide.
 */
using System.Globalization;

namespace Tolvix.Core;

public enum KeyboardMode { ABC, Number, Symbol }

public enum KeyboardLanguage { US, VN_TELEX }

/// <summary>What is written on a key.</summary>
[Authored]
public sealed class Keylang
{
    public string en = "";
    public string vn = "";
}

/// <summary>
/// The keyboard on the screen, for those who have no other; real keys work beside it. It closes by its return key, by Enter
/// or Escape, and when its field is left.
/// </summary>
public sealed class UICustomKeyboard : UIResolver
{
    const string WantedKey = "OnScreenKeyboard";
    /// <summary>
    /// These names tie the layouts, Press, WidthOf and Localization together. One that is changed
    /// here must change in the layouts too, or Press would type it as a letter.
    /// </summary>
    const string Space = "space", Return = "return", Backspace = "backspace", Caps = "caps", ChangeLanguage = "language", Abc = "ABC", Numbers = "123", Symbols = "#+=";

    static readonly Color specialColor = new(0.8f, 0.85f, 0.9f);
    static readonly string[][] abcLayout = Rows("q w e r t y u i o p", "a s d f g h j k l", "caps z x c v b n m backspace", "123 language space return");
    static readonly string[][] numberLayout = Rows("1 2 3 4 5 6 7 8 9 0", "- / : ; ( ) $ & @ \"", "#+= . , ? ! ' backspace", "ABC space return");
    static readonly string[][] symbolLayout = Rows("[ ] { } # % ^ * + =", "_ \\ | ~ < > € £ ¥ •", "123 . , ? ! ' backspace", "ABC space return");

    readonly List<UICustomKeyboardKey> currentKeys = [];
    Action<string>? cbTextChange;
    /// <summary>
    /// Null while only a callback listens; then no length limit applies.
    /// </summary>
    TextInput? field;
    string text = "";
    KeyboardLanguage currentLanguage = KeyboardLanguage.VN_TELEX;
    KeyboardMode currentMode;
    bool isCapsLock;

    public static UICustomKeyboard? I { get; private set; }

    /// <summary>The player's wish to have it although there are real keys.</summary>
    public static bool IsWanted
    {
        get => Preferences.GetInt(WantedKey) != 0;
        set => Preferences.SetInt(WantedKey, value ? 1 : 0);
    }

    /// <summary>Between the keys of a row, and at its ends.</summary>
    public float KeySpacing { get; set; } = 6;

    public float RowSpacing { get; set; } = 8;
    public float BottomPadding { get; set; } = 20;
    public float TopPadding { get; set; } = 20;
    public int SpecialKeyFontSize { get; set; } = 20;

    /// <summary>Opens it when the scene starts.</summary>
    public bool Debug { get; set; }

    /// <summary>What is on the keys whose name is not their label.</summary>
    public SerializableDictionary<string, Keylang> Localization { get; set; } = [];

    /// <summary>Repeats what is typed, because the keyboard may cover its field.</summary>
    [UIOutlet("Preview", true)]
    public Label? DebugText { get; set; }

    [UIOutlet("Panel")]
    public SceneObject KeyboardPanel { get; set; } = null!;

    [UIOutlet("Key")]
    public UICustomKeyboardKey KeyPrefab { get; set; } = null!;

    /// <summary>Keeps what lies behind from being pressed.</summary>
    [UIOutlet("Blocker")]
    public SceneObject Raycast { get; set; } = null!;

    [NotAuthored]
    public string currentText
    {
        get => text;
        set
        {
            // Stored first, so text is right even when the callback throws; the exception is
            // logged and the key press ends normally.
            text = value;
            try
            {
                cbTextChange?.Invoke(value);
            }
            catch (Exception exception)
            {
                GameLogger.I.LogException(exception);
            }
        }
    }

    float KeyboardWidth { get; set; } = 800;

    string[][] Layout => currentMode switch { KeyboardMode.Number => numberLayout, KeyboardMode.Symbol => symbolLayout, _ => abcLayout };

    bool IsShifted => isCapsLock && currentMode == KeyboardMode.ABC;

    /// <summary>Begins with an empty text.</summary>
    public void Show(Language lang, Action<string>? callback)
    {
        if (DebugText.Exists())
        {
            DebugText.Host.SetActive(true);
            DebugText.Text = "";
        }
        Raycast.SetActive(true);
        KeyboardPanel.SetActive(true);
        // Lets go of the earlier field first, so that a second Show for the same one doesn't
        // subscribe to it twice.
        LetGo();
        cbTextChange = callback;
        // This already calls the callback, so a field is emptied as soon as the keyboard opens for
        // it.
        currentText = "";
        KeyboardWidth = Rect.Size.X;
        currentLanguage = lang == Language.Vietnamese ? KeyboardLanguage.VN_TELEX : KeyboardLanguage.US;
        RegenerateKeyboard();
    }

    /// <summary>Types into a field.</summary>
    public void Show(Language lang, TextInput input)
    {
        Show(lang, typed =>
        {
            input.Text = typed;
            input.Caret = typed.Length;
        });
        // Only after the other Show, whose LetGo would set it back to null.
        field = input;
        field.Changed += Follow;
        field.Submitted += Finish;
        // OnUpdate closes the keyboard when its field has no focus.
        field.Focus();
    }

    /// <summary>Closes it and gives what was typed.</summary>
    public string Hide()
    {
        Raycast.SetActive(false);
        KeyboardPanel.SetActive(false);
        if (DebugText.Exists()) DebugText.Host.SetActive(false);
        cbTextChange = null;
        // Remembered because LetGo clears field. The handlers go before the focus does, so nothing
        // that its loss sets off can call Hide again through Finish.
        var done = field;
        LetGo();
        // The field is done with its text.
        if (done.Exists() && done.HasFocus) World.Current.Keyboard.Focus(null);
        return text;
    }

    public bool IsOpenFor(TextInput input) => field == input && KeyboardPanel.ActiveSelf;

    /// <summary>
    /// The width holds until the next Show, which measures again.
    /// </summary>
    public void SetWidth(float width)
    {
        KeyboardWidth = width;
        RegenerateKeyboard();
    }

    public Vector2 GetKeyboardDimensions()
    {
        var rows = Layout.Length;
        // Each layout has four rows, so with keys 50 high and the default spacing the height is 20
        // + 20 + 4 * 50 + 3 * 8 = 264.
        return new Vector2(KeyboardWidth, TopPadding + BottomPadding + rows * KeyPrefab.Rect.Size.Y + (rows - 1) * RowSpacing);
    }

    /// <summary>
    /// A mode changes rows and widths, a language the labels, so all keys are destroyed and built
    /// anew.
    /// </summary>
    public void RegenerateKeyboard()
    {
        foreach (var key in currentKeys) key.Host.Destroy();
        currentKeys.Clear();
        var size = KeyboardPanel.Rect.SizeDelta = GetKeyboardDimensions();
        var keyHeight = KeyPrefab.Rect.Size.Y;
        var mostKeys = Layout.Max(static row => row.Length);
        // One gap more than keys, for both ends: a width of 800 with ten keys and gaps of 6 gives
        // (800 - 66) / 10 = 73.4.
        var standardWidth = (KeyboardWidth - (mostKeys + 1) * KeySpacing) / mostKeys;
        // Counted upwards from the panel's middle: with height 264 and keys of 50 the first row
        // lies at 107 - 20 = 87, the last at -87.
        var y = (size.Y - keyHeight) / 2 - TopPadding;
        foreach (var row in Layout)
        {
            // Centres the row: nine letters take 9 * 73.4 + 8 * 6 = 708.6 and begin at -354.3. The
            // rows add up to ten key widths at most, which keeps them inside the panel.
            var x = -(row.Sum(WidthOf) * standardWidth + (row.Length - 1) * KeySpacing) / 2;
            foreach (var value in row)
            {
                var width = WidthOf(value) * standardWidth;
                AddKey(value, new Vector2(x + width / 2, y), new Vector2(width, keyHeight));
                x += width + KeySpacing;
            }
            y -= keyHeight + RowSpacing;
        }
    }

    protected override void OnCreated()
    {
        I = this;
        Raycast.SetActive(false);
        // Only a template: AddKey clones it and switches the clones on.
        KeyPrefab.Host.SetActive(false);
        KeyboardPanel.SetActive(false);
        KeyboardPanel.Rect.SizeDelta = Vector2.Zero;
        if (DebugText.Exists()) DebugText.Host.SetActive(false);
    }

    protected override void OnStarted()
    {
        World.Current.CanvasSizeChanged += Fit;
        UIManager.I?.BackPressed += HandleBack;
        if (Debug) Show(Language.Vietnamese, static _ => { });
    }

    protected override void OnUpdate()
    {
        // A null field matches neither pattern, so a keyboard that has only a callback stays open.
        if (field is { IsDestroyed: true } or { HasFocus: false }) Hide();
        // Runs in each update, but GetOrAdd leaves an input that has its binding as it is.
        if (World.Current.Keyboard.Focused is TextInput input) input.Host.GetOrAdd<UICustomKeyboardBinding>();
    }

    protected override void OnDestroyed()
    {
        World.Current.CanvasSizeChanged -= Fit;
        UIManager.I?.BackPressed -= HandleBack;
        // A keyboard created later may have taken the place already.
        if (I == this) I = null;
    }

    /// <summary>The field's text changed, by these keys or by real ones.</summary>
    void Follow(string typed)
    {
        // Sets the variable and not currentText, which would write the same text back into the
        // input.
        text = typed;
        if (DebugText.Exists()) DebugText.Text = field!.Kind == TextInputKind.Password ? new string('•', typed.Length) : typed;
    }

    void Finish(string typed) => Hide();

    bool HandleBack()
    {
        if (!KeyboardPanel.ActiveSelf) return false;
        Hide();
        return true;
    }

    void LetGo()
    {
        field?.Changed -= Follow;
        field?.Submitted -= Finish;
        field = null;
    }

    void Fit()
    {
        // A closed one needs nothing, since Show measures the width itself.
        if (KeyboardPanel.ActiveInTree) SetWidth(Rect.Size.X);
    }

    void AddKey(string value, Vector2 place, Vector2 size)
    {
        var key = KeyPrefab.Host.Clone(KeyboardPanel, value).Get<UICustomKeyboardKey>()!;
        // RegenerateKeyboard reckons from the panel's middle to the key's middle, so anchors and
        // pivot must both be centred.
        key.Rect.AnchorMin = key.Rect.AnchorMax = key.Rect.Pivot = new Vector2(0.5f);
        (key.Rect.AnchoredPosition, key.Rect.SizeDelta) = (place, size);
        key.Host.SetActive(true);
        // Hands over both labels at once, so caps lock needs only UpdateLabel and no rebuilding.
        key.Initialize(TextOf(value, false), TextOf(value, true), IsShifted, value == Caps, value == ChangeLanguage);
        // Names and signs, such as space or $, look special; q and 5 do not.
        if (value.Length > 1 || !char.IsLetterOrDigit(value[0]))
        {
            if (value != Caps) key.Background.Color = specialColor;
            key.Label.FontSize = SpecialKeyFontSize;
        }
        key.Get<Button>()!.Clicked += () => Press(value);
        currentKeys.Add(key);
    }

    /// <summary>In widths of a letter's key.</summary>
    float WidthOf(string value) => value switch
    {
        Space => currentMode == KeyboardMode.ABC ? 5 : 6,
        Backspace => currentMode == KeyboardMode.ABC ? 1.5f : 2,
        Return => 2,
        Caps or Symbols => 1.5f,
        Numbers => currentMode == KeyboardMode.ABC ? 1.3f : 1.5f,
        Abc or "." or "," or "?" or "!" or "'" => 1.3f,
        _ => 1,
    };

    string TextOf(string value, bool isShifted)
    {
        // Case comes before Localization, and that before the name itself: a shifted q is Q, and
        // backspace without an entry reads delete.
        if (isShifted && currentMode == KeyboardMode.ABC && value.Length == 1) return value.ToUpperInvariant();
        if (Localization.TryGetValue(value, out var label)) return currentLanguage == KeyboardLanguage.VN_TELEX ? label.vn : label.en;
        return value == Backspace ? "delete" : value;
    }

    void Press(string value)
    {
        switch (value)
        {
            case Space: Type(" "); break;
            case Return: Hide(); break;
            case Abc: SetMode(KeyboardMode.ABC); break;
            case Numbers: SetMode(KeyboardMode.Number); break;
            case Symbols: SetMode(KeyboardMode.Symbol); break;
            case Backspace:
                // Takes away a whole text element and not a char, so a letter goes together with
                // its combining marks. For "ab" the elements start at 0 and 1, which leaves "a".
                if (text.Length > 0) currentText = text[..StringInfo.ParseCombiningCharacters(text)[^1]];
                break;
            case Caps:
                isCapsLock = !isCapsLock;
                foreach (var key in currentKeys) key.UpdateLabel(IsShifted);
                break;
            case ChangeLanguage:
                currentLanguage = currentLanguage == KeyboardLanguage.US ? KeyboardLanguage.VN_TELEX : KeyboardLanguage.US;
                RegenerateKeyboard();
                break;
            // Digits and signs have no upper case, so caps lock may stay on while another page
            // shows.
            default: Type(isCapsLock ? value.ToUpperInvariant() : value); break;
        }
    }

    void SetMode(KeyboardMode mode)
    {
        currentMode = mode;
        RegenerateKeyboard();
    }

    void Type(string letter)
    {
        // Passwords and other special kinds get the bare letter, without Telex and without the
        // callback.
        if (field is { Kind: not TextInputKind.Text })
        {
            // The field knows what belongs into it.
            field.OnText(letter);
            return;
        }
        // What gets here is one character long, so letter[0] loses nothing. Telex may rewrite the
        // last word instead of adding to it: "to" and o give "tô".
        var typed = currentLanguage == KeyboardLanguage.VN_TELEX ? Telex.Type(text, letter[0]) : text + letter;
        // Measured after Telex, so a full field still takes marks: with a limit of 2, "to" can
        // become "tô", but a further t is dropped.
        if (field is { MaxLength: > 0 } && typed.Length > field.MaxLength) return;
        currentText = typed;
    }

    /// <summary>
    /// Spaces part the keys, which is why the space bar needs a name.
    /// </summary>
    static string[][] Rows(params string[] rows) => [.. rows.Select(static row => row.Split(' '))];
}
