/*
 * Shows a tournament's best places with the gold they win and, once there is a ranking, the
 * winners' characters. SetPrizes writes the amounts and clears the places, so it has to come
 * before SetWinners, which fetches the skins and dresses the characters.
 */
namespace Tolvix.Game;

/// <summary>The first three places with their prizes, and who has won them.</summary>
public sealed class TournamentPodium : UIResolver
{
    /// <summary>From the first place on.</summary>
    public List<Label> Prizes { get; set; } = [];

    /// <inheritdoc cref="Prizes"/>
    public List<CharacterViewPlaceholder> Winners { get; set; } = [];

    /// <summary>Stands on the first place until it is taken.</summary>
    [UIOutlet("Host")] public SceneObject Hostess { get; set; } = null!;

    public void SetPrizes(Tourney tourney)
    {
        // Rewards are taken by position, not by their rank, so they must be listed from the first
        // place on. A missing reward, or one without gold, is written as 0.
        for (var i = 0; i < Prizes.Count; i++)
            Prizes[i].Text = Utils.FormatMoneyBKM(tourney.Setting.rewards?.ElementAtOrDefault(i)?.items?.FirstOrDefault(static item => item.item_id == ItemIds.Gold)?.item_quantity ?? 0);
        // With an empty ranking SetWinners returns before its first await, so the places are
        // cleared at once.
        SetWinners([]).Forget();
    }

    public async Task SetWinners(ITourneyPlayerRank[] ranking)
    {
        ITourneyPlayerRank[] best = [.. ranking.Take(Winners.Count)];
        Hostess.SetActive(best.Length == 0);
        // Places without a winner are hidden at once, those with one are shown only when dressed:
        // two winners on three places hide index 2 here.
        for (var i = best.Length; i < Winners.Count; i++) Winners[i].Host.SetActive(false);
        if (best.Length == 0) return;
        var profiles = (await PublicProfileCache.LightApiUsers.TryGetAsync([.. best.Select(static player => player.UserId!)])).Result;
        if (!this.Exists()) return;
        for (var i = 0; i < best.Length; i++)
        {
            // Profiles are matched with the players by position. Without one the skins are null,
            // and ValidOrDefault chooses.
            Dress(Winners[i], profiles?.ElementAtOrDefault(i)?.UserMetadata?.skinIds);
            Winners[i].Host.SetActive(true);
        }
    }

    static void Dress(CharacterViewPlaceholder place, int[]? skins)
    {
        place.InitSet = GlobalApp.Resolve<ISkinManager>().ValidOrDefault(skins);
        place.View?.SetSkinAsync(place.InitSet, true, true);
    }
}
