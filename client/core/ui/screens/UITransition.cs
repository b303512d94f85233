namespace Tolvix.Core;

/// <summary>
/// Lets its object slide, fade or grow into its place, and leave it again, in real time. Its place is where it lay when it
/// was created.
/// </summary>
public sealed class UITransition : Component
{
    const float SlideDistance = 2000;

    /// <summary>Nobody sees it, but it is drawn.</summary>
    const float BarelyThere = 0.004f;

    CanvasGroup alphaControl = null!;
    Vector2 defaultPosition;
    Vector2 defaultScale;
    Sequence? appearTween;
    Sequence? disappearTween;
    long heldSince = -1;
    float held;

    /// <summary>The effects; the ones on the same object when none are named. Without any, nothing moves.</summary>
    public UITransitionSetting? Setting
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            appearTween?.Kill();
            disappearTween?.Kill();
            appearTween = disappearTween = null;
        }
    }

    public bool UseWorldPosition { get; set; }

    /// <summary>Builds each movement once, so that the first <see cref="Disappear"/> decides what follows every later one.</summary>
    public bool Cache { get; set; } = true;

    /// <summary>Begins where it would be after disappearing.</summary>
    public bool InitDisappear { get; set; }

    public bool AutoSyncUpOnDisable { get; set; } = true;

    public bool AutoPlayOnEnable { get; set; }

    /// <summary>Appears once its drawings are there, unless they take too long, so that nobody watches them arrive.</summary>
    public bool WaitsForDrawings { get; set; }

    /// <summary>Another place and other distances than the object's own.</summary>
    public OverridedDefault? Overrided { get; set; }

    float LR_Delta => Overrided is { UseOverride: true } own ? own.LR_Delta : SlideDistance;

    float TB_Delta => Overrided is { UseOverride: true } own ? own.TB_Delta : SlideDistance;

    Vector2 Position
    {
        get => UseWorldPosition ? Rect.Position : Rect.AnchoredPosition;
        set
        {
            if (UseWorldPosition) Rect.Position = value;
            else Rect.AnchoredPosition = value;
        }
    }

    public void Appear()
    {
        if (!IsActiveAndEnabled || !Setting.Exists()) return;
        disappearTween?.Pause();
        heldSince = -1;
        if (!Cache || appearTween == null)
        {
            appearTween?.Kill();
            if (!Cache) ReadPlace();
            appearTween = Build(Setting.AppearEffects.Select(Come));
        }
        if (WaitsForDrawings)
        {
            // As large as it will be, so that the drawings are made for that.
            SyncUp();
            alphaControl.Opacity = BarelyThere;
            appearTween.Pause();
            (heldSince, held) = (World.Current.Time.Frame, 0);
        }
        else BeginToAppear();
    }

    void BeginToAppear()
    {
        heldSince = -1;
        // The first picture already shows the begin, whoever called and when.
        foreach (var effect in Setting!.AppearEffects)
            if (effect.Type == AppearType.ScaleUp) Rect.Scale = new Vector2(effect.From);
            else Leave((DisappearType)effect.Type);
        appearTween!.Restart();
    }

    /// <summary>The action always follows, at once when there is nothing to play.</summary>
    public void Disappear(Action? onDisappeared = null)
    {
        if (!IsActiveAndEnabled || !Setting.Exists())
        {
            onDisappeared?.Invoke();
            return;
        }
        appearTween?.Pause();
        heldSince = -1;
        if (!Cache || disappearTween == null)
        {
            disappearTween?.Kill();
            if (!Cache) ReadPlace();
            disappearTween = Build(Setting.DisappearEffects.Select(effect => Go(effect.Type, effect.Ease, effect.Duration)));
            if (onDisappeared != null) disappearTween.OnComplete(onDisappeared);
        }
        disappearTween.Restart();
    }

    /// <summary>Back to its place, whole and visible.</summary>
    public void SyncUp()
    {
        alphaControl.Opacity = 1;
        Position = defaultPosition;
        Rect.Scale = defaultScale;
    }

    protected override void OnCreated()
    {
        Setting ??= Get<UITransitionSetting>();
        alphaControl = Host.GetOrAdd<CanvasGroup>();
        (defaultPosition, defaultScale) = (Position, Rect.Scale);
        ReadPlace();
        if (!InitDisappear || !Setting.Exists()) return;
        foreach (var effect in Setting.DisappearEffects) Leave(effect.Type);
    }

    protected override void OnActivated()
    {
        if (AutoPlayOnEnable) Appear();
    }

    protected override void OnUpdate()
    {
        if (heldSince < 0 || heldSince == World.Current.Time.Frame) return;
        if (!Sprites.IsReady && (held += World.Current.Time.UnscaledDelta) < Pace.Quick) return;
        BeginToAppear();
    }

    protected override void OnDeactivated()
    {
        heldSince = -1;
        appearTween?.Kill();
        disappearTween?.Kill(true);
        if (AutoSyncUpOnDisable && Setting.Exists()) SyncUp();
    }

    void ReadPlace()
    {
        if (Overrided is { UseOverride: true } own) (defaultPosition, defaultScale) = (own.Position, own.Scale);
    }

    Sequence Build(IEnumerable<Tween> effects)
    {
        var sequence = new Sequence(this);
        sequence.SetUnscaled();
        foreach (var effect in effects) sequence.Insert(0, effect);
        return sequence;
    }

    Tween Come(TransitionAppear effect) => (effect.Type switch
    {
        AppearType.AlphaUp => Tween.Float(this, static () => 0, value => alphaControl.Opacity = value, 1, effect.Duration),
        AppearType.ScaleUp => Tween.Float(this, () => effect.From, value => Rect.Scale = new Vector2(value), 1, effect.Duration),
        _ => Tween.Vector(this, () => PlaceBeside((int)effect.Type), value => Position = value, defaultPosition, effect.Duration),
    }).SetEase(effect.Ease);

    Tween Go(DisappearType type, Ease ease, float seconds) => type switch
    {
        DisappearType.AlphaDown => Tween.Float(this, static () => 1, value => alphaControl.Opacity = value, 0, seconds),
        DisappearType.ScaleDown => Tween.Float(this, static () => 1, value => Rect.Scale = new Vector2(value), 0.01f, seconds).SetEase(ease),
        _ => Tween.Vector(this, () => Position, value => Position = value, PlaceBeside((int)type), seconds).SetEase(ease),
    };

    /// <summary>Puts the object where that disappearance ends, and the appearance of the same number begins.</summary>
    void Leave(DisappearType type)
    {
        if (type == DisappearType.AlphaDown) alphaControl.Opacity = 0;
        else if (type == DisappearType.ScaleDown) Rect.Scale = new Vector2(0.01f);
        else Position = PlaceBeside((int)type);
    }

    /// <summary>The sides count left, right, top, bottom, in both kinds of effect.</summary>
    Vector2 PlaceBeside(int side) => defaultPosition + side switch
    {
        0 => new Vector2(-LR_Delta, 0),
        1 => new Vector2(LR_Delta, 0),
        2 => new Vector2(0, TB_Delta),
        _ => new Vector2(0, -TB_Delta),
    };
}

[Authored]
public sealed class OverridedDefault
{
    public bool UseOverride { get; set; }

    public Vector2 Position { get; set; }

    public Vector2 Scale { get; set; } = Vector2.One;

    public int LR_Delta { get; set; } = 2000;

    public int TB_Delta { get; set; } = 2000;
}
