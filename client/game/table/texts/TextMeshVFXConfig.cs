namespace Tolvix.Game;

/// <summary>An amount that pops up over a seat.</summary>
public sealed class TextMeshVFXConfig : Component
{
    public Label Text => field ??= Get<Label>()!;

    public void SetText(string text, Color color) => (Text.Text, Text.Color) = (text, color);
}
