namespace Tolvix.Engine;

/// <summary>Moves the tweens of a world on, in the order of their start.</summary>
sealed class TweenRunner(FrameTime time)
{
    readonly List<Tween> tweens = [];

    public void Add(Tween tween)
    {
        if (tween.IsListed) return;
        tween.IsListed = true;
        tweens.Add(tween);
    }

    public void Run()
    {
        if (tweens.Count == 0) return;
        // What a tween's end starts begins in the next frame.
        var count = tweens.Count;
        for (var i = 0; i < count; i++)
        {
            var tween = tweens[i];
            tween.IsListed = !tween.Advance(tween.IsUnscaled ? time.UnscaledDelta : time.Delta);
        }
        tweens.RemoveAll(static tween => !tween.IsListed);
    }
}
