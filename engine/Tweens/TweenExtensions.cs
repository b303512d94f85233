/*
 * Turns properties of objects into tweens by handing ValueTween a delegate that reads the
 * property, one that writes it and the value to end at. The builders on Tween pack numbers and
 * vectors into a Vector4, the one type that ValueTween moves, and unpack it on each write. The
 * methods on SceneObject go through those builders, while colours make their ValueTween directly.
 * The start value is read when the tween begins, not when one of these methods is called.
 */
namespace Tolvix.Engine;

/// <summary>
/// Movements of the things that objects have. Each ends at the given value after the given seconds; "snap" keeps to
/// whole units on the way.
/// </summary>
public static class TweenExtensions
{
    extension(Tween)
    {
        /// <summary>Moves any number; it ends with the target, when there is one.</summary>
        public static Tween Float(EngineObject? target, Func<float> read, Action<float> write, float to, float seconds, bool snap = false) =>
            new ValueTween(target, () => new Vector4(read()), value => write(value.X), new Vector4(to), seconds, snap);

        // W is 0 at both ends, so it stays 0 on the way and is dropped on writing.
        public static Tween Vector(EngineObject? target, Func<Vector3> read, Action<Vector3> write, Vector3 to, float seconds, bool snap = false) =>
            new ValueTween(target, () => new Vector4(read(), 0), value => write(new Vector3(value.X, value.Y, value.Z)), new Vector4(to, 0), seconds, snap);

        public static Tween Vector(EngineObject? target, Func<Vector2> read, Action<Vector2> write, Vector2 to, float seconds, bool snap = false) =>
            new ValueTween(target, () => new Vector4(read(), 0, 0), value => write(new Vector2(value.X, value.Y)), new Vector4(to, 0, 0), seconds, snap);
    }

    extension(SceneObject target)
    {
        /// <summary>In the world.</summary>
        public Tween TweenPosition(Vector2 to, float seconds, bool snap = false) =>
            Tween.Vector(target, () => target.Rect.Position, value => target.Rect.Position = value, to, seconds, snap);

        public Tween TweenLocalPosition(Vector2 to, float seconds, bool snap = false) =>
            Tween.Vector(target, () => target.Rect.LocalPosition, value => target.Rect.LocalPosition = value, to, seconds, snap);

        public Tween TweenAnchoredPosition(Vector2 to, float seconds, bool snap = false) =>
            Tween.Vector(target, () => target.Rect.AnchoredPosition, value => target.Rect.AnchoredPosition = value, to, seconds, snap);

        // Only X is replaced, and the rest of the position is read anew at each write, so Y may be
        // moved by something else meanwhile. TweenAnchoredPosition overwrites both.
        public Tween TweenAnchoredX(float to, float seconds, bool snap = false) =>
            Tween.Float(target, () => target.Rect.AnchoredPosition.X, value => target.Rect.AnchoredPosition = target.Rect.AnchoredPosition with { X = value }, to, seconds, snap);

        public Tween TweenScale(float to, float seconds) => target.TweenScale(new Vector2(to), seconds);

        public Tween TweenScale(Vector2 to, float seconds) =>
            Tween.Vector(target, () => target.Rect.Scale, value => target.Rect.Scale = value, to, seconds);

        /// <summary>Degrees about x, y and z; more than a full turn turns that often.</summary>
        public Tween TweenRotation(Vector3 to, float seconds) =>
            Tween.Vector(target, () => target.Rect.Rotation, value => target.Rect.Rotation = value, to, seconds);

        public Tween TweenSize(Vector2 to, float seconds, bool snap = false) =>
            Tween.Vector(target, () => target.Rect.Size, value => target.Rect.Size = value, to, seconds, snap);

        /// <summary>Fades the object with all below it.</summary>
        public Tween TweenOpacity(float to, float seconds)
        {
            // An object without a CanvasGroup gets one at the call, before the tween begins. The
            // group, not the object, is the tween's target.
            var group = target.GetOrAdd<CanvasGroup>();
            return Tween.Float(group, () => group.Opacity, value => group.Opacity = value, to, seconds);
        }
    }

    /// <summary>
    /// Alpha moves along with the other channels. As a vector they run from 0 to 1, so snapping
    /// would leave nothing between the two and is off.
    /// </summary>
    public static Tween TweenColor(this Graphic target, Color to, float seconds) =>
        new ValueTween(target, () => target.Color.ToVector4(), value => target.Color = new Color(value), to.ToVector4(), seconds, false);
}
