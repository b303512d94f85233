/*
 * Holds the outlets and the drawing that the profile screens share. ShowIdentity writes the name,
 * ID, status and gold, and ShowRank writes the rank title and medal. Neither loads a profile:
 * derived screens call them once they have the data, and may call them again after each change.
 * Dressing the character is left to those screens.
 */
using System.Globalization;

namespace Tolvix.Game;

/// <summary>What the own and the public profile share: who it is, how rich, of which rank, and in which clothes.</summary>
public abstract class ProfileScreen : UIController
{
    const string MedalSkeleton = "rank-medals";

    [UIOutlet("@[Text] Name")] public Label TextDisplayName { get; set; } = null!;

    [UIOutlet("@[Text] Emoji Status")] public Label TextEmojiStatus { get; set; } = null!;

    [UIOutlet("@[Text] Money")] public Label TextTotalMoney { get; set; } = null!;

    [UIOutlet("@[Text] PlayerID")] public Label TextPlayerID { get; set; } = null!;

    [UIOutlet("Character")] public CharacterViewPlaceholder CharacterView { get; set; } = null!;

    [UIOutlet("@[Text] Rank")] public Label TextRank { get; set; } = null!;

    [UIOutlet("RankMedal")] public SkeletonPlaceholder AnimMedal { get; set; } = null!;

    [UIOutlet("@[Button] Clothes Detail", true)] public Button? BtnClothesDetail { get; set; }

    [UIOutlet("@[Button] Avatar Details", true)] public Button? BtnAvatarDetails { get; set; }

    protected static ILocalizationManager Texts => GlobalApp.Resolve<ILocalizationManager>();

    protected void ShowIdentity(string? name, string? shortId, string? emojiStatus, long gold)
    {
        TextDisplayName.Text = name ?? "";
        TextPlayerID.Text = $"ID: {shortId}";
        TextEmojiStatus.Text = emojiStatus ?? "";
        TextTotalMoney.Text = Utils.FormatMoneyBKM(gold);
    }

    /// <summary>
    /// Null, or a ConfigRankId of 0 or less, counts as unranked and gets the general title and the
    /// medal from the config. An id of 3 looks up RANK_TITLE_3.
    /// </summary>
    protected void ShowRank(IUserRank? rank)
    {
        var isRanked = rank is { ConfigRankId: > 0 };
        TextRank.Text = Texts.Get(isRanked ? $"RANK_TITLE_{rank!.ConfigRankId}" : "PROFILE_ACH_UNRANK");
        var medal = isRanked ? rank!.RankedMedal : GlobalApp.Resolve<IConfigAll>().ConfigConstants.GetInt(ConstantEnums.DefaultRankMedal);
        // The number becomes a name for the loader, so it is written independently of the player's
        // culture. The load is not awaited.
        AnimMedal.LoadCustom(MedalSkeleton, medal.ToString(CultureInfo.InvariantCulture), "animation", true).Forget();
    }
}
