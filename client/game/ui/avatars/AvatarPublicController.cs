namespace Tolvix.Game;

/// <summary>Another player.</summary>
public sealed class AvatarPublicController : AvatarBaseController
{
    /// <summary>Who is shown; null for nobody.</summary>
    public PAvatarModel? Model { get; private set; }

    /// <param name="isRank">Shows the rank's frame instead of the chosen one.</param>
    public void SetProfile(IPublicProfile? profile, bool isRank)
    {
        Model = profile == null ? null : new(profile.Ranked?.ConfigRankId ?? 0, profile.Name, profile.Avatar, profile.UserMetadata?.avatarFrame);
        Show(isRank ? profile?.Ranked?.RankedFrame ?? InventoryConst.RankedDefaultFrame : Model?.Frame);
    }

    /// <inheritdoc cref="SetProfile"/>
    public void SetReplayProfile(IMatchSimpleProfile? profile, bool isRank)
    {
        Model = profile == null ? null : new(profile.GetConfigRankId(), profile.DisplayName, profile.Avatar, profile.Frame);
        Show(isRank ? profile?.GetRankedFrame() : Model?.Frame);
    }

    public void SetFriend(IFriend? friend)
    {
        Model = friend == null ? null : new(friend.UserMetadata.ConfigRankId, friend.Name, friend.Avatar, friend.UserMetadata.AvatarFrame);
        Show(Model?.Frame);
    }

    void Show(string? frame)
    {
        if (Model == null) SetData(null, null, "");
        else SetData(Model.Avatar, frame, Model.Name ?? "");
    }
}

/// <param name="Rank">The id in the ladder; 0 without a rank.</param>
public sealed record PAvatarModel(int Rank, string? Name, string? Avatar, string? Frame);
