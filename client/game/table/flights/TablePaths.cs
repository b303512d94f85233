namespace Tolvix.Game;

/// <summary>
/// Lays the paths of a table between all of its seats, and between those and the pot. They follow the seats, wherever a
/// window puts them.
/// </summary>
public sealed class TablePaths : Component
{
    public PlayerViewBase[] Seats { get; set; } = [];

    /// <summary>Null at tables without one.</summary>
    public SceneObject? Pot { get; set; }

    /// <summary>Gets a way down to every seat.</summary>
    public DropItemVFX? Drops { get; set; }

    /// <summary>How far above a seat that begins.</summary>
    public float DropHeight { get; set; } = 560;

    /// <inheritdoc cref="BezierMoveVFX.Bow"/>
    public float Bow { get; set; } = 0.25f;

    /// <summary>How far coins stray from each other on their way.</summary>
    public float CoinSpread { get; set; } = 60;

    protected override void OnCreated()
    {
        foreach (var seat in Seats)
        {
            var paths = seat.Host.GetOrAdd<PlayerBeziers>();
            paths.Player = seat;
            var others = Seats.Where(other => other != seat).ToArray();
            paths.GoldBeziers = [.. others.Select(other => new BezierTarget { Target = other, Bezier = LayForCoins(seat.MoneyHole, other.MoneyHole) })];
            paths.ThrowBeziers = [.. others.Select(other => new BezierTarget { Target = other, Bezier = Lay(seat.ThrowHole, other.ThrowHole) })];
            if (Drops.Exists())
            {
                var above = new SceneObject("Above", seat.ThrowHole) { Rect = { AnchoredPosition = new Vector2(0, DropHeight) } };
                Drops.Beziers[seat] = Lay(above, seat.ThrowHole);
            }
            if (!Pot.Exists()) continue;
            paths.BetToPoolBeziers = [LayForCoins(seat.MoneyHole, Pot)];
            paths.PoolToWinnerBeziers = [LayForCoins(Pot, seat.MoneyHole)];
        }
    }

    BezierMoveVFX LayForCoins(SceneObject from, SceneObject to)
    {
        var path = Lay(from, to);
        (path.Spread, path.Easing) = (CoinSpread, Ease.InOutSine);
        return path;
    }

    BezierMoveVFX Lay(SceneObject from, SceneObject to)
    {
        var path = new SceneObject("Path", Host).Add<BezierMoveVFX>();
        (path.From, path.To, path.Bow) = (from, to, Bow);
        return path;
    }
}
