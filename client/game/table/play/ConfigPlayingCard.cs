namespace Tolvix.Game;

/// <summary>How the table is cleared at the end of a round.</summary>
[Authored]
public sealed class ConfigCleanup
{
    public Ease Easing { get; set; } = Ease.InOutSine;

    public float Time { get; set; } = 0.35f;
}

/// <summary>How cards land. "Heo" are sets of twos, "special" ones beat those.</summary>
[Authored]
public sealed class ConfigPlayingCard
{
    /// <summary>How much larger cards are on their way.</summary>
    public float AdditionScaleVfx { get; set; } = 0.2f;

    public float AdditionScaleVfx_Heo { get; set; } = 0.4f;

    public float AdditionScaleVfx_Special { get; set; } = 0.6f;

    /// <summary>Seconds for which they stay so over the table.</summary>
    public float AdditionScalePause_Heo { get; set; } = 0.25f;

    public float AdditionScalePause_Special { get; set; } = 0.3f;

    /// <summary>Seconds of their fall.</summary>
    public float AdditionScaleTimeVfx { get; set; } = 0.1f;

    public float AdditionScaleTimeVfx_Special { get; set; } = 0.25f;

    public Ease AdditionScaleEase { get; set; } = Ease.Linear;

    public Ease AdditionScaleEase_Special { get; set; } = Ease.InQuint;

    /// <summary>How many of the earlier sets are pushed aside.</summary>
    public int MovementLayerCount { get; set; } = 2;

    /// <summary>Seconds from the start to the moment that is heard and pushes the others.</summary>
    public float DelayMovementLowerLayer { get; set; } = 0.9f;

    public float DelayMovementLowerLayer_Special { get; set; } = 1;

    /// <summary>The shortest and the longest push.</summary>
    public Vector2 MovementRange { get; set; } = new(4, 8);

    public Vector2 MovementRange_Special { get; set; } = new(15, 20);

    /// <summary>For a two that is beaten by another.</summary>
    public Vector2 MovementRange_SingleHEO { get; set; } = new(50, 51);
}

/// <summary>How the cards of some kinds of sets lie beside each other.</summary>
[Authored]
public sealed class CustomAngleLongHandCards
{
    public SetKind[] Kinds { get; set; } = [];

    /// <summary>From card to card.</summary>
    public float Spacing { get; set; }

    /// <summary>Degrees from card to card.</summary>
    public float SectorRotate { get; set; }

    /// <summary>The point about which cards are turned, as a share of their height.</summary>
    public float Pivot { get; set; }

    /// <summary>Brings cards with that pivot back to the middle.</summary>
    public float ShiftY { get; set; }
}

/// <summary>The middle of the table, where played cards land.</summary>
[Authored]
public sealed class EffectHoleTable : EffectHole
{
    public Ease Easing { get; set; } = Ease.OutQuad;

    /// <summary>From card to card.</summary>
    public float Spacing { get; set; }

    /// <summary>Seconds of the flight.</summary>
    public float Time { get; set; }

    public Vector3 Rotate { get; set; }

    public float SectorRotate { get; set; } = 10;

    /// <summary>By the seat's number, so that sets lie a little towards those who played them.</summary>
    public OffsetConfig[] Offsets { get; set; } = [];

    /// <summary>One of the seat's places, by chance.</summary>
    public Vector2 GetOffset(int order)
    {
        if (order < 0 || order >= Offsets.Length || Offsets[order].OffsetTargets is not { Length: > 0 } targets) return Vector2.Zero;
        return targets[Random.Shared.Next(targets.Length)] is { IsDestroyed: false } target ? target.Rect.AnchoredPosition : Vector2.Zero;
    }

    public void Cleanup() { }
}

[Authored]
public sealed class OffsetConfig
{
    public SceneObject[] OffsetTargets { get; set; } = [];
}
