namespace Vostrel.Game;

/// <summary>An amount that pops up over a seat.</summary>
public sealed class TextMeshVFXConfig : Component
{
    public Label Text => field ??= Get<Label>()!;

    public SoundNames SoundName { get; set; }

    /// <inheritdoc cref="EffectConfig.PlaySoundAt"/>
    public float PlaySoundAt { get; set; } = -1;

    public void SetText(string text, Color color, SoundNames soundName, float playSoundAt)
    {
        (Text.Text, Text.Color) = (text, color);
        (SoundName, PlaySoundAt) = (soundName, playSoundAt);
    }
}
