namespace Tolvix.Game;

/// <summary>Moves a picture up or down for ever. What it shows has to repeat after twice the range.</summary>
public sealed class UIBackgroundScrollerOptimal : Component
{
    Vector2 pos;

    public SceneObject? Target { get; set; }

    /// <summary>Down instead of up.</summary>
    public bool Invert { get; set; }

    /// <summary>In canvas units a second.</summary>
    public float Speed { get; set; } = 10;

    public float Range { get; set; } = 1350;

    protected override void OnStarted() => pos = new Vector2(0, Invert ? Range : 0);

    protected override void OnUpdate()
    {
        var way = World.Current.Time.Delta * Speed;
        if (Invert) pos.Y -= way;
        else pos.Y += way;
        if (!Invert && pos.Y >= Range) pos.Y -= 2 * Range;
        if (Invert && pos.Y <= -Range) pos.Y += 2 * Range;
        if (Target.Exists()) Target.Rect.AnchoredPosition = pos;
    }
}
