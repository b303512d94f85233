/*
 * Shows a user record from the server through IPublicProfile, reading it afresh at each access.
 * Until SetApiProfile has run, the texts are empty and the other members null, apart from a rank
 * that was set.
 */
namespace Tolvix.Protocol;

public sealed class PublicProfileImpl : IPublicProfile
{
    FindUserSingleResponse? apiProfile;
    IUserRank? overridedRanked;

    public string UserId => apiProfile?.id ?? "";
    public string ShortId => apiProfile?.short_id ?? "";
    public string Name => apiProfile?.display_name ?? "";
    public string Avatar => apiProfile?.metadata?.avatar ?? "";
    public UserWallet? Wallet => apiProfile?.wallet;
    public UserSingleMetadata? UserMetadata => apiProfile?.metadata;
    public ProfileAchievementInfo? Achievements => apiProfile?.achievements;

    /// <summary>A rank that was set replaces the server's.</summary>
    public IUserRank? Ranked { get => overridedRanked ?? apiProfile?.ranked_tournament; set => overridedRanked = value; }

    public static PublicProfileImpl FromApiProfile(FindUserSingleResponse apiProfile)
    {
        var profile = new PublicProfileImpl();
        profile.SetApiProfile(apiProfile);
        return profile;
    }

    public void SetApiProfile(FindUserSingleResponse apiProfile)
    {
        this.apiProfile = apiProfile;
        // Ranked prefers the rank that was set, so that one, if present, takes the new user's id
        // and the server's stays untouched.
        if (Ranked is { } ranked) ranked.UserId = apiProfile.id;
    }

    /// <summary>
    /// Writes into the response object itself, so whoever else holds it sees the new name. Does
    /// nothing before a profile is there.
    /// </summary>
    public void Rename(string displayName)
    {
        if (apiProfile != null) apiProfile.display_name = displayName;
    }
}
