namespace Tolvix.Game;

public enum VFXAlignment { Left, Right, Center }

/// <summary>A place on the table where effects are shown.</summary>
[Authored]
public class EffectHole
{
    public SceneObject Hole { get; set; } = null!;

    public Vector2 Offset { get; set; }

    public VFXAlignment Alignment { get; set; } = VFXAlignment.Center;

    public float Scale { get; set; } = 1;

    public RectTransform Rect => Hole.Rect;

    /// <summary>To be moved without moving the original.</summary>
    public EffectHole Clone() => (EffectHole)MemberwiseClone();
}

/// <summary>Where the words of some kinds appear that don't appear where the others do.</summary>
public sealed class TextEffectHole : SerializableDictionary<VFXTexts, EffectHole>;
