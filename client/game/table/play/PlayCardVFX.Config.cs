namespace Tolvix.Game;

partial class PlayCardVFX
{
    /// <summary>Where a seat's cards begin their way to the table, and how they look there.</summary>
    [Authored]
    public sealed class Config
    {
        public EffectHole Hole { get; set; } = null!;

        public float FromScale { get; set; } = 1;

        /// <summary>Degrees about x, y and z.</summary>
        public Vector3 FromRotate { get; set; }

        /// <summary>They lie open before the player, leave at once and fly over the hand.</summary>
        public bool IsFromHand { get; set; }

        /// <summary>They turn over on their way.</summary>
        public bool IsHidenCard { get; set; }

        public Config Clone() => (Config)MemberwiseClone();

        public Config WithHole(EffectHole hole)
        {
            Hole = hole;
            return this;
        }
    }

    /// <param name="cardId">As in the rules.</param>
    public sealed record ConfigPlayCard(int cardId, Config config);
}
