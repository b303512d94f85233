namespace Tolvix.Core;

/// <summary>On a text: says how many frames there are a second.</summary>
public sealed class UIFps : Component
{
    int frameCount;
    double dt;
    Label text = null!;

    /// <summary>A second.</summary>
    public double UpdateRate { get; set; } = 4;

    protected override void OnCreated()
    {
        text = Get<Label>()!;
        text.Text = "";
    }

    protected override void OnUpdate()
    {
        frameCount++;
        dt += World.Current.Time.Delta;
        if (dt <= 1 / UpdateRate) return;
        text.Text = $"{Math.Round(frameCount / dt)} fps";
        (frameCount, dt) = (0, 0);
    }
}
