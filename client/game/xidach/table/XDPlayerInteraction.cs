namespace Vostrel.Game;

/// <inheritdoc/>
public sealed class XDPlayerInteraction : PlayerInteraction<XDPlayerView>;
