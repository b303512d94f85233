namespace Tolvix.Core;

/// <summary>A click copies a text.</summary>
public sealed class UICopyToClipboardText : Component
{
    /// <summary>The one on the same object unless told otherwise.</summary>
    public Button? BtnCopy { get; set; }

    /// <inheritdoc cref="BtnCopy"/>
    public Label? Text { get; set; }

    /// <summary>Says that it was done.</summary>
    public bool ShowToast { get; set; }

    public void OnClickCopy()
    {
        Utils.CopyToClipboard(Text?.Text ?? "");
        if (ShowToast) UIToast.I?.Show_LOC("INFO_COPIED_TEXT_TO_CLIPBOARD");
    }

    protected override void OnStarted()
    {
        BtnCopy ??= Get<Button>();
        Text ??= Get<Label>();
        BtnCopy?.Clicked += OnClickCopy;
    }
}
