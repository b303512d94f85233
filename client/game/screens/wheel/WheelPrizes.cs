namespace Tolvix.Game;

/// <summary>The pictures of the prizes on the wheel.</summary>
public sealed class WheelPrizes : Component
{
    [UIOutlet("Prize")] UIItemId template = null!;

    public bool IsGolden { get; set; }

    /// <summary>From the middle of the wheel to that of a prize.</summary>
    public float Radius { get; set; }

    protected override void OnCreated()
    {
        var prizes = IsGolden ? LuckyWheelPrizes.Golden : LuckyWheelPrizes.Normal;
        for (var i = 0; i < prizes.Count; i++)
        {
            var angle = 360f * i / prizes.Count;
            var (sin, cos) = MathF.SinCos(MathHelper.ToRadians(angle));
            var prize = template.Host.Clone(Host);
            prize.Rect.AnchoredPosition = new Vector2(sin, cos) * Radius;
            prize.Rect.Rotation = new Vector3(0, 0, -angle);
            prize.SetActive(true);
            prize.Get<UIItemId>()!.SetItem(prizes[i]);
        }
    }
}
