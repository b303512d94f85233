/*
 * Hands a player's picture, frame and name, given directly or as an AvatarDetailsProps context, to
 * the avatar inside it; a context of another type changes nothing.
 */
namespace Tolvix.Game;

public sealed record AvatarDetailsProps(string? avatarStr, string? frameStr, string? nameStr);

/// <summary>A player's picture, large.</summary>
public sealed class AvatarDetailController : UIController
{
    [UIOutlet("Avatar")] AvatarPublicController avatarController = null!;

    public void SetData(string? avatarStr, string? frameStr, string? nameStr) => avatarController.SetData(avatarStr, frameStr, nameStr);

    protected override void OnDataContextChanged()
    {
        if (DataContext is AvatarDetailsProps player) SetData(player.avatarStr, player.frameStr, player.nameStr);
    }
}
