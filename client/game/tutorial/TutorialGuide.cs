namespace Tolvix.Game;

/// <summary>
/// Leaves only one thing in the light, with a hand that points at it and the host beside it, who never covers it. All of
/// this follows the thing, wherever the window's size or an animation takes it.
/// </summary>
public sealed class TutorialGuide : Component
{
    const float Far = 5000;
    const float Rim = 10;
    const float HostDistance = 230;
    const float HostMargin = 210;
    const float SpeechDistance = 60;
    const float SpeechMargin = 30;
    const float Nod = 12;

    [UIOutlet("Left")] public SceneObject Left { get; set; } = null!;
    [UIOutlet("Right")] public SceneObject Right { get; set; } = null!;
    [UIOutlet("Above")] public SceneObject Above { get; set; } = null!;
    [UIOutlet("Below")] public SceneObject Below { get; set; } = null!;

    /// <summary>Lies exactly over the thing.</summary>
    [UIOutlet("Frame")] public SceneObject Frame { get; set; } = null!;

    [UIOutlet("Hand")] public SceneObject Hand { get; set; } = null!;

    [UIOutlet("Host")] public SceneObject Speaker { get; set; } = null!;

    [UIOutlet("SpeechRight")] public SceneObject SpeechRight { get; set; } = null!;

    [UIOutlet("SpeechLeft")] public SceneObject SpeechLeft { get; set; } = null!;

    /// <summary>Goes on when the thing is only shown. Then the hand points here.</summary>
    [UIOutlet("Finish", true)] public SceneObject? Finish { get; set; }

    /// <summary>Goes from one bubble to the other.</summary>
    [UIOutlet("Words")] public SceneObject Words { get; set; } = null!;

    /// <summary>Without anything to point at there are only the dark and the host.</summary>
    public void PointAt(SceneObject? target)
    {
        var (min, max) = target == null ? (new Vector2(-Far), new Vector2(-Far)) : FindPlace(target);
        Lay(Left, new(-Far), new(min.X, Far));
        Lay(Right, new(max.X, -Far), new(Far));
        Lay(Above, new(min.X, max.Y), new(max.X, Far));
        Lay(Below, new(min.X, -Far), new(max.X, min.Y));
        Lay(Frame, min, max);
        Frame.SetActive(target != null);
        Hand.SetActive(target != null);
        if (target == null) PlaceHost(Rect.Size.X * 0.47f, true);
        else
        {
            var isLeft = (min.X + max.X) / 2 > Rect.Size.X / 2;
            var x = isLeft ? min.X - HostDistance : max.X + HostDistance;
            // What lies around the thing is often worth seeing as well.
            var hasRoomAside = x - SpeechDistance - SpeechRight.Rect.Size.X > SpeechMargin;
            PlaceHost(x, !isLeft || !hasRoomAside && IsBelowSpeech(max.Y));
            if (Finish != null) (min, max) = FindPlace(Finish);
            PointFrom(min, max, Finish == null);
        }
    }

    static void Lay(SceneObject part, Vector2 min, Vector2 max)
    {
        part.Rect.AnchoredPosition = min;
        part.Rect.SizeDelta = max - min;
    }

    (Vector2 Min, Vector2 Max) FindPlace(SceneObject target)
    {
        Span<Vector2> corners = stackalloc Vector2[4];
        target.Rect.GetWorldCorners(corners);
        var origin = Rect.Min;
        var (a, b) = (Rect.ToLocal(corners[0]) - origin, Rect.ToLocal(corners[2]) - origin);
        return (Vector2.Min(a, b) - new Vector2(Rim), Vector2.Max(a, b) + new Vector2(Rim));
    }

    /// <summary>From above, or from below where there is no room, with the fist on the side away from the host, if the window goes on there.</summary>
    /// <param name="mayBeAbove">No words stand there.</param>
    void PointFrom(Vector2 min, Vector2 max, bool mayBeAbove)
    {
        var isAbove = mayBeAbove && max.Y + Hand.Rect.Size.Y + Nod < Rect.Size.Y;
        var nod = Nod * (1 + MathF.Sin((float)(World.Current.Time.Real % 1) * MathF.Tau));
        var middle = (min.X + max.X) / 2;
        var reach = Hand.Rect.Size.X / 2;
        var isRight = middle > Rect.Size.X / 2 ? middle + reach < Rect.Size.X : middle < reach;
        // Drawn pointing down, with the fist to the right.
        var side = isRight == isAbove ? 1 : -1;
        Hand.Rect.AnchoredPosition = new(middle, isAbove ? max.Y + nod : min.Y - nod);
        Hand.Rect.Scale = new(side, 1);
        Hand.Rect.Rotation = new(0, 0, (isAbove ? 0 : 180) - 8 * side);
    }

    /// <summary>The hand has room between the thing and the words.</summary>
    bool IsBelowSpeech(float top) => top + Hand.Rect.Size.Y + 2 * Nod < SpeechRight.Rect.AnchoredPosition.Y;

    void PlaceHost(float x, bool speaksRight)
    {
        x = Math.Clamp(x, HostMargin, Rect.Size.X - HostMargin);
        Speaker.Rect.AnchoredPosition = Speaker.Rect.AnchoredPosition with { X = x };
        var speech = speaksRight ? SpeechRight : SpeechLeft;
        SpeechRight.SetActive(speaksRight);
        SpeechLeft.SetActive(!speaksRight);
        var width = speech.Rect.Size.X;
        var left = Math.Clamp(speaksRight ? x + SpeechDistance : x - SpeechDistance - width, SpeechMargin, Rect.Size.X - SpeechMargin - width);
        speech.Rect.AnchoredPosition = speech.Rect.AnchoredPosition with { X = left };
        if (Words.Parent != speech) Words.SetParent(speech, false);
    }
}
