namespace Tolvix.Core;

/// <summary>
/// On a text field: selecting it opens the keyboard on the screen, for players who need or want that. The keyboard puts
/// one on every field that is used.
/// </summary>
public sealed class UICustomKeyboardBinding : Component
{
    TextInput? tmpField;

    public void OpenCustomKeyboard()
    {
        if (UICustomKeyboard.I is not { } keyboard || !tmpField.Exists() || keyboard.IsOpenFor(tmpField)) return;
        keyboard.Show(LocalizationManager.I?.CurrentLanguage ?? Language.Vietnamese, tmpField);
    }

    public void CloseCustomKeyboard() => UICustomKeyboard.I?.Hide();

    protected override void OnStarted()
    {
        tmpField = Get<TextInput>();
        if (!tmpField.Exists()) return;
        tmpField.Selected += OnSelected;
        if (tmpField.HasFocus) OnSelected();
    }

    protected override void OnDestroyed()
    {
        if (tmpField.Exists()) tmpField.Selected -= OnSelected;
    }

    void OnSelected()
    {
        if (tmpField!.IsReachedByKeys) return;
        if (UICustomKeyboard.IsWanted || WebglUtils.I is { IsAndroidBrowser: true } or { IsIosBrowser: true }) OpenCustomKeyboard();
    }
}
