/*
 * Keeps a static list of the seats' path holders, which each joins when created and leaves when
 * destroyed. The static getters find a seat's holder and pick from it a path to another seat, to
 * the pot or from it. They give null when the seat, its holder or the path is missing, so callers
 * must be ready for that. A holder is found by its Player, which TablePaths sets along with the
 * arrays.
 */
namespace Tolvix.Game;

/// <summary>The paths that begin or end at a seat.</summary>
public sealed class PlayerBeziers : Component
{
    /// <summary>Those of all seats that there are.</summary>
    public static readonly List<PlayerBeziers> Beziers = [];

    public PlayerViewBase Player { get; set; } = null!;

    /// <summary>For money on its way to other seats.</summary>
    public BezierTarget[] GoldBeziers { get; set; } = [];

    /// <summary>For what is thrown at them.</summary>
    public BezierTarget[] ThrowBeziers { get; set; } = [];

    /// <summary>The first one counts, here and below.</summary>
    public BezierMoveVFX[] BetToPoolBeziers { get; set; } = [];

    public BezierMoveVFX[] PoolToWinnerBeziers { get; set; } = [];

    public static PlayerBeziers? GetPlayerBezier(PlayerViewBase? owner)
    {
        // Drops holders that no longer exist before the search, even for a null owner. If two
        // holders carry the same seat, the one added last wins.
        Beziers.RemoveAll(static paths => !paths.Exists());
        return owner == null ? null : Beziers.FindLast(paths => paths.Player == owner);
    }

    public static BezierMoveVFX? GetGoldBezierVFX(PlayerViewBase? from, PlayerViewBase? target) => GetBezierByTarget(GetPlayerBezier(from)?.GoldBeziers, target);

    public static BezierMoveVFX? GetThrowBezierVFX(PlayerViewBase? from, PlayerViewBase? target) => GetBezierByTarget(GetPlayerBezier(from)?.ThrowBeziers, target);

    /// <summary>
    /// Null while the array is empty, which is how TablePaths leaves it at tables without a pot.
    /// </summary>
    public static BezierMoveVFX? GetBetToPoolConfigVFX(PlayerViewBase? from) => GetPlayerBezier(from)?.BetToPoolBeziers.FirstOrDefault();

    public static BezierMoveVFX? GetPoolToWinnerConfigVFX(PlayerViewBase? target) => GetPlayerBezier(target)?.PoolToWinnerBeziers.FirstOrDefault();

    /// <summary>
    /// TablePaths lays no path from a seat to itself, so asking for one gives null.
    /// </summary>
    public static BezierMoveVFX? GetBezierByTarget(BezierTarget[]? beziers, PlayerViewBase? target) =>
        target == null || beziers == null ? null : Array.Find(beziers, path => path.Target == target)?.Bezier;

    protected override void OnCreated() => Beziers.Add(this);

    protected override void OnDestroyed() => Beziers.Remove(this);
}

[Authored]
public sealed class BezierTarget
{
    public PlayerViewBase Target { get; set; } = null!;

    public BezierMoveVFX Bezier { get; set; } = null!;
}
