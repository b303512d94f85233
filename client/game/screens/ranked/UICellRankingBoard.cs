/*
 * Draws one player's leaderboard row, both in the list and as the player's own row with IsMe set.
 * Refresh fills it from UICellRankingBoardData and lets the signed-in user's live account data win
 * over what the board says about them. The friend button is settled afterwards by OfferFriendship,
 * which has to ask for the friend state and so may answer when the cell already shows another row.
 * The buttons read the current data at the moment of the click for the same reason.
 */
namespace Tolvix.Game;

/// <param name="item">Null for the own row of somebody who isn't on the board.</param>
public sealed class UICellRankingBoardData(IRankingboardRecord? item, string type) : BaseCellData
{
    public IRankingboardRecord? Item => item;

    public string Type => type;
}

/// <summary>A player's row of a leaderboard, or the one's own that stays below the list.</summary>
public sealed class UICellRankingBoard : UICell
{
    /// <summary>
    /// Places with a state of their own, Rank1 to Rank3 in the layout; raising this needs further
    /// states there.
    /// </summary>
    const int Medals = 3;
    const string STATE_NORMAL = "@[State] Normal";
    const string STATE_RANK = "@[State] Rank";

    [UIOutlet("@[Text] Name")] Label textName = null!;
    [UIOutlet("@[Text] Title")] Label textTitle = null!;
    [UIOutlet("@[Text] Score")] Label textCenterScore = null!;
    [UIOutlet("@Avatar")] AvatarPublicController avatar = null!;
    [UIOutlet("@[Button] View")] Button btnViewProfile = null!;
    [UIOutlet("@[Button] Add Friend", true)] Button? btnAddFriend = null;
    [UIOutlet("@RankState", true)] UIResolver? rankState = null;
    [UIOutlet("@[Text] Rank")] Label textRank = null!;
    [UIOutlet("@ScoreState")] UIResolver scoreState = null!;
    [UIOutlet("@[Text] Current Rank")] Label textCurrentRank = null!;
    [UIOutlet("@[Text] Current Rank Score")] Label textCurrentRankScore = null!;

    /// <summary>Shows the signed-in user, also when they have no place.</summary>
    public bool IsMe { get; set; }

    /// <summary>Of the first places; the last colour is everybody else's.</summary>
    public List<Color> TextColorByRanks { get; set; } = [];

    static ILocalizationManager Texts => LocalizationManager.I!;

    /// <summary>
    /// A null Item is only meant for a cell with IsMe set: the row's fields are read directly
    /// wherever the row isn't the user's own.
    /// </summary>
    public override void Refresh()
    {
        base.Refresh();
        if (DataContext is not UICellRankingBoardData { Item: var row, Type: var type }) return;
        // On the lists the user is recognised by id, so their row there also shows the account's
        // current name, avatar and status.
        var isOwn = IsMe || row?.UserId == AccountData.I.UserId;
        var isRanked = type == RankingboardData.Ranked && row != null;
        var mine = AccountData.I.Me?.metadata;
        // The ranked board has a frame of its own that goes before the account's, even on the
        // user's own row.
        var frame = isRanked ? row!.RankedFrame : isOwn ? mine?.avatarFrame.Value : row!.AvatarFrame;
        textName.Text = (isOwn ? AccountData.I.DisplayName : row!.DisplayName) ?? "";
        var status = isOwn ? mine?.emojiStatus : row!.EmojiStatus;
        // No row means no place on the board; a row with an empty status gets the placeholder
        // instead.
        textTitle.Text = row == null ? Texts.Get("LEADERBOARD_RANK_NO") : string.IsNullOrEmpty(status) ? Texts.Get("PROFILE_EMOJI_STATUS_PLACEHOLDER") : status;
        avatar.SetData(isOwn ? mine?.avatar.Value : row!.Avatar, frame, "");
        textCenterScore.Text = row == null ? "_" : Utils.FormatMoneyBKM(row.Score);
        // A position of 0 or less counts as no place and shows as "_", like a missing row.
        textRank.Text = row is { Position: > 0 and var place } ? $"{place}" : "_";
        scoreState.State = isRanked ? STATE_RANK : STATE_NORMAL;
        textCurrentRank.Text = Texts.Get($"RANK_TITLE_{row?.ConfigRankId ?? 0}");
        textCurrentRankScore.Text = Texts.Get("LEADERBOARD_POINTS", row?.SubScore ?? 0);
        // The user's own row below the list keeps its plain look whatever its place.
        if (!IsMe) ShowPlace(row?.Position ?? 0);
        // Null for the user's own row, which keeps the button hidden, as nobody befriends
        // themselves.
        if (btnAddFriend.Exists()) OfferFriendship(btnAddFriend, isOwn ? null : row?.UserId).Forget();
    }

    protected override void OnStarted()
    {
        btnViewProfile.Clicked += () => ShowProfile(IsMe ? AccountData.I.UserId : (DataContext as UICellRankingBoardData)?.Item?.UserId);
        btnAddFriend?.Clicked += () => SendFriendRequest().Forget();
    }

    /// <summary>
    /// Does nothing without an id, as with an empty row; the user's own id opens the editable
    /// profile controller rather than the public one.
    /// </summary>
    public static void ShowProfile(string? userId)
    {
        if (userId == null) return;
        if (userId == AccountData.I.UserId) ProfileController.ShowProfileController();
        else PublicProfileController.ShowPublicProfile(new(userId));
    }

    void ShowPlace(int position)
    {
        rankState?.State = position is >= 1 and <= Medals ? $"@[State] Rank{position}" : STATE_NORMAL;
        if (TextColorByRanks.Count == 0) return;
        // With four colours, places 1 to 3 take the first three and place 4 and later the last;
        // place 0 gives index -1 and also takes the last.
        var index = position - 1;
        textName.Color = textCenterScore.Color = textCurrentRankScore.Color = TextColorByRanks[index < 0 || index >= TextColorByRanks.Count ? ^1 : index];
    }

    async Task OfferFriendship(Button button, string? userId)
    {
        // Hidden before the request, so a reused cell doesn't offer the previous player's button
        // while the answer is on its way.
        button.Host.SetActive(false);
        if (userId == null || await FriendData.I.GetFriendState(userId) is FriendState.Connected or FriendState.Sent) return;
        // The cell may show somebody else by now.
        if (this.Exists() && Host.ActiveInTree && (DataContext as UICellRankingBoardData)?.Item?.UserId == userId) button.Host.SetActive(true);
    }

    async Task SendFriendRequest()
    {
        if (DataContext is not UICellRankingBoardData { Item.UserId: { } userId }) return;
        // AddFriend takes a profile and the row has only a user id, so the profile is fetched
        // first; when none is found nothing is sent.
        var found = await Busy.While(PublicProfileCache.GetPublicProfilesByApiUserId("light", [userId]));
        if (found.Result?.FirstOrDefault() is not { } profile) return;
        await Busy.While(() => PublicProfileController.AddFriend(profile));
        // Asks for the friend state again, which hides the button once the request counts as sent.
        if (this.Exists()) Refresh();
    }
}
