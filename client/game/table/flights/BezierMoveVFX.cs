using System.Collections;

namespace Tolvix.Game;

/// <summary>
/// A path on which things from a pool fly, one after the other. It is either drawn by the curve on its object, or runs
/// in a bow between two places wherever those are.
/// </summary>
public sealed class BezierMoveVFX : Component
{
    /// <summary>Of two places with a bow between them, the one where the path begins.</summary>
    public SceneObject? From { get; set; }

    public SceneObject? To { get; set; }

    /// <summary>How far the path leaves the straight line upward, as a share of its length.</summary>
    public float Bow { get; set; }

    /// <summary>How far things stray from the path halfway, each to a side of its own.</summary>
    public float Spread { get; set; }

    public Ease Easing { get; set; } = Ease.Linear;

    /// <summary>Between two places, as they lie now.</summary>
    public BezierCurve Curve
    {
        get
        {
            var curve = field ??= Host.GetOrAdd<BezierCurve>();
            if (From.Exists() && To.Exists()) Lay(curve, Rect.ToLocal(From.Rect.Position), Rect.ToLocal(To.Rect.Position));
            return curve;
        }
    }

    /// <inheritdoc cref="FlyByChainCoroutine{T}(Component?, QuickPool{T}, Action{T}?, int, float, float, float[], Action{OnBezierUpdate}?, Action?, float, float, bool, Action?)"/>
    public IEnumerator FlyByChainCoroutine<T>(Component? context, QuickPool<T> pool, Action<T>? onItemInit, BezierMoveVFXConfig config,
        Action<OnBezierUpdate>? onFlying = null, Action? onItemReachTarget = null, float delayCollect = 0, float teleportRatio = 0,
        bool moveAfterTeleport = true, Action? onFinishedChain = null) where T : Component =>
        FlyByChainCoroutine(context, pool, onItemInit, config.Count, config.DelayItem, config.Speed, config.Scales,
            onFlying, onItemReachTarget, delayCollect, teleportRatio, moveAfterTeleport, onFinishedChain);

    /// <summary>A routine that ends when the last thing has gone back to its pool.</summary>
    /// <param name="context">Ends the flights when it goes; the things are taken back then too.</param>
    /// <param name="onFlying">Every frame of every flight.</param>
    /// <param name="delayCollect">Seconds that things stay where they arrived.</param>
    /// <param name="teleportRatio">Where on the path they start.</param>
    /// <param name="moveAfterTeleport">Otherwise they have arrived where they start.</param>
    /// <param name="onFinishedChain">Not called when nothing was to fly.</param>
    public IEnumerator FlyByChainCoroutine<T>(Component? context, QuickPool<T> pool, Action<T>? onItemInit, int count, float delay, float speed,
        float[]? scales, Action<OnBezierUpdate>? onFlying = null, Action? onItemReachTarget = null, float delayCollect = 0,
        float teleportRatio = 0, bool moveAfterTeleport = true, Action? onFinishedChain = null) where T : Component
    {
        if (count < 1) yield break;
        var curve = Curve;
        float[] sizes = scales is { Length: > 0 } ? [.. scales] : [1];
        var isLastBack = false;
        for (var i = 0; i < count; i++)
        {
            var item = pool.ProvideT();
            onItemInit?.Invoke(item);
            var flight = Fly(item, i == count - 1);
            if (context == null) GlobalCoroutine.I.StartCoroutine(flight);
            else if (context.Exists()) context.StartRoutine(flight);
            else pool.CollectT(item);
            yield return Wait.Seconds(delay);
        }
        while (!isLastBack) yield return null;
        onFinishedChain?.Invoke();

        IEnumerator Fly(T item, bool isLast)
        {
            try
            {
                var jumps = teleportRatio > 0 && !moveAfterTeleport;
                var at = new OnBezierUpdate { Ratio = Math.Clamp(teleportRatio, 0, 1), StartPoint = curve.GetPoint(0), EndPoint = curve.GetPoint(1) };
                var way = at.EndPoint - at.StartPoint;
                var aside = Spread == 0 || way == Vector2.Zero ? Vector2.Zero : Vector2.Normalize(new Vector2(-way.Y, way.X)) * Spread * (Random.Shared.NextSingle() * 2 - 1);
                while (true)
                {
                    at.Ratio += World.Current.Time.Delta * speed;
                    var share = Easing.At(Math.Min(at.Ratio, 1));
                    at.Point = curve.GetPoint(share) + aside * MathF.Sin(share * MathF.PI);
                    item.Rect.Position = at.Point;
                    item.Rect.Scale = new Vector2(Utils.LerpArray(sizes, at.Ratio));
                    onFlying?.Invoke(at);
                    if (at.Ratio >= 1 || jumps) break;
                    yield return null;
                }
                onItemReachTarget?.Invoke();
                if (delayCollect > 0) yield return Wait.Seconds(delayCollect);
            }
            finally
            {
                pool.CollectT(item);
                isLastBack |= isLast;
            }
        }
    }

    void Lay(BezierCurve curve, Vector2 from, Vector2 to)
    {
        if (curve.Points[0] == from && curve.Points[3] == to) return;
        var way = to - from;
        var aside = new Vector2(-way.Y, way.X) * (way.X < 0 ? -Bow : Bow);
        curve.Points = [from, from + way * 0.25f + aside, from + way * 0.75f + aside, to];
    }
}
