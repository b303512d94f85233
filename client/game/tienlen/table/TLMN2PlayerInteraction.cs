namespace Tolvix.Game;

/// <inheritdoc/>
public sealed class TLMN2PlayerInteraction : PlayerInteraction<TLMN2PlayerView>;
