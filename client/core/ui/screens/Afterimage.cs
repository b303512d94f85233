namespace Tolvix.Core;

/// <summary>
/// The last picture of the window, which stays above a new one for a moment and fades. So one page goes over into the
/// other, though the first is gone already, and nobody watches drawings arrive. It is in nobody's way.
/// </summary>
public sealed class Afterimage : Component
{
    const float LongestFrame = 1 / 30f;

    CanvasGroup group = null!;
    Image image = null!;
    Microsoft.Xna.Framework.Graphics.Texture2D? texture;
    float held;
    bool isNew;

    /// <summary>To be called before anything changes. Of several changes in one frame the first counts.</summary>
    public void Take()
    {
        if (isNew || Pictures.TryDrawWindow() is not { } taken) return;
        Forget();
        (texture, isNew, held) = (taken, true, 0);
        Host.SetActive(true);
        image.Sprite = new Sprite(taken);
        group.Opacity = 1;
    }

    protected override void OnCreated()
    {
        group = Host.GetOrAdd<CanvasGroup>();
        image = Get<Image>()!;
    }

    protected override void OnLateUpdate()
    {
        isNew = false;
        // Making a page may take longer than all of the fading.
        var passed = MathF.Min(World.Current.Time.UnscaledDelta, LongestFrame);
        held += passed;
        if (!Sprites.IsReady && held < Pace.Quick) return;
        group.Opacity -= passed / Pace.Leave;
        if (group.Opacity <= 0) Host.SetActive(false);
    }

    protected override void OnDeactivated() => Forget();

    void Forget()
    {
        image?.Sprite = null;
        texture?.Dispose();
        texture = null;
    }
}
