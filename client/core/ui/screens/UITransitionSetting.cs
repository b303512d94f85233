namespace Tolvix.Core;

public enum AppearType { FromLeft = 0, FromRight = 1, FromTop = 2, FromBottom = 3, AlphaUp = 4, ScaleUp = 5 }

public enum DisappearType { ToLeft = 0, ToRight = 1, ToTop = 2, ToBottom = 3, AlphaDown = 4, ScaleDown = 5 }

/// <summary>How objects come and go. Its effects run side by side; many <see cref="UITransition"/>s may share one.</summary>
[PartOfParent]
public sealed class UITransitionSetting : Component
{
    public List<TransitionAppear> AppearEffects { get; set; } = [];

    public List<TransitionDisappear> DisappearEffects { get; set; } = [];
}

[Authored]
public sealed class TransitionAppear
{
    public AppearType Type { get; set; }

    public Ease Ease { get; set; } = Ease.OutQuad;

    public float Duration { get; set; }

    /// <summary>How large the object begins that grows.</summary>
    public float From { get; set; } = 0.01f;
}

[Authored]
public sealed class TransitionDisappear
{
    public DisappearType Type { get; set; }

    public Ease Ease { get; set; } = Ease.OutQuad;

    public float Duration { get; set; }
}
