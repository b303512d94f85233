/*
 * Lets staff set their own points in a running tournament. Open shows the panel and loads the
 * player's entry; SetPoints checks that entry and the input, sends the points, and on success
 * opens the panel again to read them back. Both work on the tournament and entry kept in the
 * fields.
 */
using System.Globalization;

namespace Tolvix.Game;

/// <summary>For staff who try a tournament out: sets their own points.</summary>
public sealed class Tournament_AdminPanel : Component
{
    Tourney? tourneyData;
    /// <summary>
    /// Null until the entry has arrived. Open resets it first, so SetPoints refuses while another
    /// tournament's entry is still loading.
    /// </summary>
    ITourneyMe? me;

    [UIOutlet("@[Text] UserId")] Label textUserId = null!;
    [UIOutlet("@[Text] TourneyId")] Label textTourneyId = null!;
    [UIOutlet("@[Input] Points")] TextInput inputPoints = null!;
    [UIOutlet("@[Button] SetPoints")] Button btnSetPoints = null!;
    [UIOutlet("@[Button] ClosePoints")] Button btnClose = null!;

    public async Task Open(Tourney tourney)
    {
        Host.SetActive(true);
        (tourneyData, me) = (tourney, null);
        (textUserId.Text, textTourneyId.Text, inputPoints.Text) = (AccountData.I.UserId, tourney.Id, "0");
        using (Busy.Cover()) me = (await TourneyData.I.TourneyGetMe(tourney.Id, false)).Result;
        if (this.Exists() && me is ITourneyProfile { Points: var points }) inputPoints.Text = $"{points}";
    }

    protected override void OnStarted()
    {
        btnClose.Clicked += () => Host.SetActive(false);
        btnSetPoints.Clicked += () => SetPoints().Forget();
    }

    async Task SetPoints()
    {
        var reason = tourneyData is not { IsPlaying: true } || me == null ? "Tourney not found or not found my data"
            : tourneyData.RegisterState != TourneyJoinState.Active ? "Player ticket is not active"
            : null;
        // Accepts a sign, as in "-50", but no separators or spaces. An earlier reason is kept, so
        // only the first obstacle is told.
        if (!long.TryParse(inputPoints.Text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var points)) reason ??= "Invalid points";
        if (reason != null)
        {
            UIToast.I?.Show(reason);
            return;
        }
        var set = await Busy.While(TourneyData.I.STAGING_SetPoints(tourneyData!.Id, points));
        UIToast.I?.Show_LOC(set.IsSuccess ? "Successed" : set.CodeStr ?? "");
        // The panel may have gone while the server answered; otherwise Open reads the points
        // afresh.
        if (set.IsSuccess && this.Exists()) await Open(tourneyData);
    }
}
