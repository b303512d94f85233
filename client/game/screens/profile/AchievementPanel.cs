/*
 * Fills a panel with match counts, win rate, level and medals. The abstract panel fetches nothing:
 * its subclasses gather the data and hand it to ShowMatches, ShowLevel and ShowMedals, which write
 * to separate labels and cells and so can run in whatever order. The variant for another player
 * takes all three from one loaded profile, with zeros where the profile lacks a value.
 */
namespace Tolvix.Game;

/// <summary>What a player has achieved, in numbers and medals.</summary>
public abstract class AchievementPanel : UIResolver
{
    /// <summary>
    /// Collected by the first ShowMedals and kept from then on, so cells put under GroupMedals
    /// later are not picked up.
    /// </summary>
    UICellUserMedal[]? medalItems;

    [UIOutlet("@[Text] Total")] public Label TextTotal { get; set; } = null!;

    [UIOutlet("@[Text] Skins")] public Label TextSkinCount { get; set; } = null!;

    [UIOutlet("@[Text] WinRate")] public Label TextWinRate { get; set; } = null!;

    [UIOutlet("@[Text] ChatHeo")] public Label TextChatHeo { get; set; } = null!;

    [UIOutlet("@[Text] NhotHeo")] public Label TextNhotHeo { get; set; } = null!;

    /// <summary>Its children are the places for medals.</summary>
    [UIOutlet("Medals")] public SceneObject GroupMedals { get; set; } = null!;

    [UIOutlet("NoMedal", true)] public SceneObject? GaNoMedal { get; set; }

    [UIOutlet("@[Text] Level", true)] public Label? TextUserLevel { get; set; }

    [UIOutlet("@[Slider] Level", true)] public Slider? LevelProgress { get; set; }

    static ILocalizationManager Texts => GlobalApp.Resolve<ILocalizationManager>();

    protected void ShowMatches(ProfileAchievementInfo played, long skins)
    {
        var total = played.WIN_ALL + played.LOSE_ALL;
        TextTotal.Text = Utils.FormatNumber(total);
        // With no matches the division would be 0 by 0, so that case is 0. The cast keeps the
        // fraction: 3 wins and 1 loss give 3 / 4f * 100 = 75.
        TextWinRate.Text = Texts.Get("PROFILE_ACH_WIN_RATE", Utils.RoundToDecimals(total == 0 ? 0 : played.WIN_ALL / (float)total * 100));
        TextChatHeo.Text = Utils.FormatNumber(played.CHAT_HEO);
        TextNhotHeo.Text = Utils.FormatNumber(played.NHOT_HEO);
        TextSkinCount.Text = Utils.FormatNumber(skins);
    }

    protected void ShowLevel(int level, long exp)
    {
        TextUserLevel?.Text = Texts.Get("LEVEL_USER_LEVEL_TEXT", level);
        LevelProgress?.SetWithoutNotify(LevelData.I.GetProgress(level, exp));
    }

    protected void ShowMedals(IEnumerable<string?>? equipNames)
    {
        medalItems ??= [.. GroupMedals.Children.Select(static child => child.Get<UICellUserMedal>()).OfType<UICellUserMedal>()];
        var medals = (equipNames ?? []).Where(static medal => !string.IsNullOrEmpty(medal)).ToArray();
        // Names fill the cells in order: with 3 cells and 2 names the third cell is hidden, and
        // names beyond the last cell are not shown.
        for (var i = 0; i < medalItems.Length; i++)
        {
            medalItems[i].Host.SetActive(i < medals.Length);
            if (i < medals.Length) medalItems[i].SetDataContext(new UICellUserMedalData { Medal = medals[i]! }, true);
        }
        if (GaNoMedal.Exists()) GaNoMedal.SetActive(medals.Length == 0);
    }
}

/// <summary>Another player's, as their profile has it.</summary>
public sealed class PublicProfileAchievement : AchievementPanel
{
    public void Refresh(IPublicProfile profile)
    {
        var metadata = profile.UserMetadata;
        if (profile.Achievements is { } played) ShowMatches(played, metadata?.totalSkins ?? 0);
        else
        {
            // Without achievements the skin count is 0 too, even when the metadata has a total.
            ShowMatches(new(), 0);
            TextWinRate.Text = GlobalApp.Resolve<ILocalizationManager>().Get("PROFILE_ACH_WIN_RATE", 0);
        }
        ShowMedals(metadata?.medals);
        ShowLevel(metadata?.level ?? 0, profile.Wallet?.exp ?? 0);
    }
}
