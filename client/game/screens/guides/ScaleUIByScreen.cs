namespace Tolvix.Game;

/// <summary>Makes a view smaller the less wide the window is.</summary>
public sealed class ScaleUIByScreen : ScreenSizeAdaptor
{
    const float _16_9_Ratio = 16f / 9;
    const float _21_9_Ratio = 21f / 9;

    /// <summary>The scale in a 16:9 window, and in narrower ones.</summary>
    public float _16_9 { get; set; } = 0.75f;

    /// <summary>The scale in a 21:9 window, and in wider ones.</summary>
    public float _21_9 { get; set; } = 1;

    protected override void Adapt()
    {
        var window = World.Current.Scaler.WindowSize;
        var share = Math.Clamp((window.X / window.Y - _16_9_Ratio) / (_21_9_Ratio - _16_9_Ratio), 0, 1);
        Rect.Scale = new Vector2(_16_9 + (_21_9 - _16_9) * share);
    }
}
