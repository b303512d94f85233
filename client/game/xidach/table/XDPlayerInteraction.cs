namespace Tolvix.Game;

/// <inheritdoc/>
public sealed class XDPlayerInteraction : PlayerInteraction<XDPlayerView>;
