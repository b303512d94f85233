namespace Tolvix.Core;

/// <summary>
/// The last picture of the window, which stays above a new one for a moment and fades. So one page goes over into the
/// other, though the first is gone already, and nobody watches drawings arrive. It is in nobody's way.
/// </summary>
public sealed class Afterimage : Component
{
    const float LongestFrame = 1 / 30f;
    const float MostlyThere = 0.6f;

    CanvasGroup group = null!;
    Image image = null!;
    Microsoft.Xna.Framework.Graphics.Texture2D? texture;
    float held;
    bool isNew;
    bool waits;

    /// <summary>To be called before anything changes. Of several changes in one frame the first counts.</summary>
    /// <param name="waits">For the drawings of what comes. Where people play, nothing stands still for that.</param>
    public void Take(bool waits = true)
    {
        if (isNew || Pictures.TryDrawWindow() is not { } taken) return;
        Forget();
        (texture, isNew, held, this.waits) = (taken, true, 0, waits);
        Host.SetActive(true);
        // At first nothing of what comes can be seen, so that is drawn only from the next frame on.
        image.Sprite = new Sprite(taken) { IsOpaque = true };
        group.Opacity = 1;
    }

    protected override void OnCreated()
    {
        group = Host.GetOrAdd<CanvasGroup>();
        image = Get<Image>()!;
    }

    protected override void OnLateUpdate()
    {
        if (isNew)
        {
            // What comes has yet to be drawn, and to ask for its drawings.
            isNew = false;
            return;
        }
        // Making a page may take longer than all of the fading.
        var passed = MathF.Min(World.Current.Time.UnscaledDelta, LongestFrame);
        held += passed;
        // Half-way it goes on, rather than stand still between two pages.
        if (waits && !Sprites.IsReady && held < Pace.Usual && group.Opacity > MostlyThere) return;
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

public static class AfterimageExtensions
{
    /// <summary>Shows or hides a part of the screen, and what was there before goes over into what is there then.</summary>
    public static void SetActiveSoftly(this SceneObject part, bool isActive)
    {
        if (part.ActiveSelf == isActive) return;
        UIManager.I?.Afterimage.Take();
        part.SetActive(isActive);
    }
}
