/*
 * Checks the geometry of BezierCurve and BezierSpline: points, directions and ratios by distance
 * on a single curve, and the way a spline's control points move each other around a joint.
 */
namespace Tolvix.Tests;

public sealed class BezierTests : ClientTest
{
    [Fact]
    public void A_flying_thing_knows_where_it_is_by_the_distance()
    {
        var curve = new SceneObject("path").Add<BezierCurve>();
        curve.Host.Rect.Position = new Vector2(10, 20);
        Assert.Equal(new Vector2(160, 20), curve.GetPoint(0.5f));
        Assert.Equal(Vector2.UnitX, curve.GetDirection(0.5f));
        Assert.Equal(0.005f, curve.GetRatioByDistance(1));
        // The ratio is approximate, hence the tolerance; 298.6 already counts as the end, and a
        // negative distance as the start.
        Assert.Equal(0.5f, curve.GetRatioByDistance(149.9f), 0.006f);
        Assert.Equal((0f, 1f, 1f), (curve.GetRatioByDistance(-5), curve.GetRatioByDistance(298.6f), curve.GetRatioByDistanceInvert(0)));
        Assert.Equal(curve.GetPoint(1), curve.GetPoint(2));
    }

    [Fact]
    public void The_joints_of_a_spline_keep_their_mode()
    {
        var spline = new SceneObject("path").Add<BezierSpline>();
        spline.AddCurve();
        spline.SetControlPointMode(3, BezierControlPointMode.Mirrored);
        spline.SetControlPoint(2, new Vector2(4, 5));
        // Point 3 is the joint at (4, 0), so mirroring (4, 5) through it gives (4, -5).
        Assert.Equal(new Vector2(4, -5), spline.GetControlPoint(4));
        spline.SetControlPointMode(3, BezierControlPointMode.Aligned);
        spline.SetControlPoint(4, new Vector2(4, -1));
        // Aligned keeps the opposite point's own distance: 2 stays 5 away from the joint although
        // 4 is now only 1 away.
        Assert.Equal(new Vector2(4, 5), spline.GetControlPoint(2));
        spline.SetControlPoint(3, new Vector2(14, 0));
        // Moving the joint by (10, 0) takes both neighbours along by the same amount.
        Assert.Equal((new Vector2(14, 5), new Vector2(14, -1)), (spline.GetControlPoint(2), spline.GetControlPoint(4)));

        spline.Loop = true;
        spline.SetControlPoint(0, new Vector2(-3, -3));
        // In a loop the first and last points are one, so moving point 0 moves the end as well.
        Assert.Equal(spline.GetPoint(0), spline.GetPoint(1));
        Assert.Equal(2, spline.CurveCount);
    }
}
