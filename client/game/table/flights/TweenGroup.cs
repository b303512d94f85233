namespace Tolvix.Game;

/// <summary>Movements that must end together, because the things that they move are used again.</summary>
sealed class TweenGroup
{
    readonly List<Tween> tweens = [];

    public Tween Add(Tween tween, Ease ease = Ease.OutQuad)
    {
        tweens.RemoveAll(static old => old.IsDone);
        tweens.Add(tween);
        return tween.SetEase(ease);
    }

    public void Kill()
    {
        foreach (var tween in tweens) tween.Kill();
        tweens.Clear();
    }
}
