/*
 * Keeps a key's two texts and the caps state that chooses between them, so that the label and
 * GetCurrentText agree after Initialize and after each UpdateLabel.
 */
namespace Tolvix.Core;

/// <summary>One key, which knows what is written on it with and without caps lock.</summary>
public sealed class UICustomKeyboardKey : Component
{
    static readonly Color capsOnColor = new(0.7f, 0.9f, 0.7f);
    static readonly Color capsOffColor = new(0.8f, 0.85f, 0.9f);

    string baseValue = "";
    string shiftedValue = "";
    bool isOnCaps;
    bool isCapsKey;
    bool isLanguageKey;

    public Label Label => field ??= Host.GetInChildren<Label>(true)!;

    public Image Background => field ??= Get<Image>()!;

    public void Initialize(string baseValue, string shiftedValue, bool isOnCaps, bool isCapsKey, bool isLanguageKey)
    {
        (this.baseValue, this.shiftedValue, this.isCapsKey, this.isLanguageKey) = (baseValue, shiftedValue, isCapsKey, isLanguageKey);
        // Comes after the assignment, because UpdateLabel reads the texts and isCapsKey. It also
        // stores isOnCaps, which the tuple leaves out.
        UpdateLabel(isOnCaps);
    }

    public string GetCurrentText() => isOnCaps ? shiftedValue : baseValue;

    public void UpdateLabel(bool isOnCaps)
    {
        this.isOnCaps = isOnCaps;
        Label.Text = GetCurrentText();
        // Only the caps key shows the state by its colour; the others keep theirs.
        if (isCapsKey) Background.Color = isOnCaps ? capsOnColor : capsOffColor;
    }

    public bool IsCapsKey() => isCapsKey;

    public bool IsLanguageKey() => isLanguageKey;
}
