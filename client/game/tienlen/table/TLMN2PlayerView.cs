namespace Tolvix.Game;

/// <summary>One place at a Tien Len table and who sits there.</summary>
public partial class TLMN2PlayerView : PlayerViewBase
{
    /// <summary>Until when a player's entrance doesn't show again. All places share it.</summary>
    static readonly Dictionary<string, long> nextAppearAt = [];

    static string? appearedInMatch;

    int remainCardCount;
    long huongSaiIndicatorVfxId = -1;

    /// <summary>Whoever was done before the match ended stands there with the place already.</summary>
    bool isPlaceShown;
    long profiles;
    bool showsAppear;

    /// <summary>The cards that are left at the end.</summary>
    [UIOutlet("CardsLeft", true)] public PlayerRemaingCards? PlayerRemaingCards { get; set; }

    /// <summary>For the leader of a friends' table.</summary>
    [UIOutlet("@[Button] Kick", true)] public Button? BtnKick { get; set; }

    /// <summary>How played cards leave this place.</summary>
    public PlayCardVFX.Config ConfigPlayCard { get; set; } = new();

    /// <summary>Null while the place is empty.</summary>
    [NotAuthored] public ITLMN2PlayerData? Player { get; private set; }

    protected override InGameCharacterTexts? InGameCharacterTexts => Scene?.TableView.InGameCharacterTexts;

    protected override ITime trustedTime => Table!.TrustedTime;

    public override IPublicProfile? Profile => Player?.Profile;

    protected override string? MainPlayerId => AccountData.I.UserId;

    protected static TLMN2GameSceneComponents? Scene => TLMN2GameSceneComponents.I;

    protected static ITLMN2Data? Client => TLMN2GameSceneComponents.TLMN2;

    protected static ITLMN2TableData? Table => TLMN2GameSceneComponents.Shown;

    /// <summary>The signed-in player's, unless a recorded match is shown.</summary>
    protected bool IsMine => Player is { IsMainPlayer: true };

    /// <param name="isResume">The cards that are held show at once.</param>
    /// <param name="isDealing">The cards will be counted when they arrive.</param>
    public virtual void SetPlayer(ITLMN2PlayerData player, bool isResume, bool playAppearVfx, bool isDealing)
    {
        Player = player;
        if (!isDealing || isResume) ShowHeld(player.Cards.Length);
        ShowLeader(player.IsLeader);
        ShowProfile(playAppearVfx);
    }

    /// <summary>Makes the place look as before a match; it may also become empty.</summary>
    public virtual void Cleanup(bool resetProfile)
    {
        isPlaceShown = false;
        if (!(Table is { Settings.IsReplay: true, State: TLMN2TableState.Ended } && IsReplayPlayer)) OnReconnected();
        ViewState?.State = "@[State] Default";
        ShowCardCount(0);
        HideCountdown();
        CalmDown();
        HideHuongSaiIndicator();
        CollectAllVFXTexts();
        PlayerRemaingCards?.HideAll();
        Result?.Hide();
        Cheer?.SetActive(false);
        ShowBetMoney(-1, false);
        if (resetProfile) Player = null;
    }

    /// <summary>The player waits for the next match.</summary>
    public virtual void SetPromotePlayer()
    {
        ViewState?.State = "@[State] Promote";
        ObjLeader?.SetActive(false);
        BtnKick?.Host.SetActive(false);
        ButtonAddFriend?.Host.SetActive(false);
    }

    /// <summary>Also whom the user may show out: that goes with leading.</summary>
    public void ShowLeader(bool isLeader)
    {
        ObjLeader?.SetActive(isLeader && Table!.Settings.IsFriendMode);
        BtnKick?.Host.SetActive(Table!.GetKickButtonVisibility(Player?.Id));
    }

    public void StartTurn()
    {
        if (Table?.CurrentTurn is not { } turn) return;
        if (IsMine && turn.IsActor(Player!.Id)) Play(SoundNames.BeginTurn);
        StartCountdown(turn.EndTimestamp, (turn.EndTimestamp - trustedTime.Timestamp) * 0.001f);
    }

    public virtual void OnTurnChange() => HideCountdown();

    public virtual void EndInput()
    {
        HideCountdown();
        HideHuongSaiIndicator();
    }

    /// <summary>The player's cards lie on the table now.</summary>
    public virtual void UseCardSet(ICardSet playedSet) => ShowHeld(Player!.CardCount);

    public void IgnoreTurn(ITLMN2PassTurn passTurn, bool isPlayedLocally)
    {
        if (isPlayedLocally || passTurn.Turn!.IsForceTakenInput(Player!.Id)) return;
        if (passTurn.GetHuongSaiPlayerId() == Player.Id) ShowHuongSaiIndicator();
        else PlayOnce(VFXTexts.Pass);
    }

    /// <summary>The player can't beat the table's cards.</summary>
    public void AutoSkipTurnIndicator() => PlayOnce(VFXTexts.KhongTheBatBai);

    /// <summary>Stays until the player's next move.</summary>
    public void ShowHuongSaiIndicator()
    {
        HideHuongSaiIndicator();
        huongSaiIndicatorVfxId = PlayVFXText(VFXTexts.HuongSai, false, -1, false);
    }

    /// <param name="finishedAnEndGame">The match is over with this, and its end will be heard.</param>
    public void OnPlayerFinished(ITLMN2PlayerResult? result, bool finishedAnEndGame)
    {
        if (result != null) PlayPlayerRankVfx(result, true, !finishedAnEndGame);
    }

    /// <summary>A player who has lost the connection stays seated but can't be seen.</summary>
    public void OnDisconnected()
    {
        if (Player == null || IsMine && !IsReplayPlayer) return;
        ShowCharacter(false);
        DisconnectedIndicator?.SetActive(true);
    }

    public void OnReconnected()
    {
        ShowCharacter(true);
        DisconnectedIndicator?.SetActive(false);
    }

    public void OnRankedUpDown() => AvatarController?.SetProfile(Profile, Table!.Settings.IsRankingMatch);

    public virtual PlayCardVFX.ConfigPlayCard[] GetPlayCardConfig(int[] cardIds)
    {
        var config = ConfigPlayCard.Clone();
        config.IsHidenCard &= !IsReplayPlayer;
        return [.. cardIds.Select(id => new PlayCardVFX.ConfigPlayCard(id, config))];
    }

    protected override List<LoadingComponentInfo> GetInitFuncs() => [];

    protected static Card[] ToCards(int[] ids) => [.. ids.Select(Card.FromId)];

    protected virtual void ShowUnusedCards(ITLMN2PlayerResult result, bool isInstantWin) => ShowOpen(ToCards(result.GetLegacyCardsLeft()), result.Rank, isInstantWin);

    /// <summary>Shows so many cards. In a recorded match all hands lie open as soon as they are complete.</summary>
    void ShowHeld(int count)
    {
        ShowCardCount(count);
        if (!IsReplayPlayer || IsMine || Player == null || count != Player.CardCount) return;
        PlayerRemaingCards?.HideAll();
        ShowOpen([.. Player.Cards.Select(static card => card.ToLegacy(null, false))], 0, true);
    }

    void ShowOpen(Card[] cards, int place, bool isInstantWin)
    {
        OpponentSupplyHole?.SetActive(false);
        if (cards.Length == 0 || PlayerRemaingCards == null) return;
        Card.SortCards(cards);
        PlayerRemaingCards.SetRemainingCards(place, cards, isInstantWin);
    }

    /// <summary>In ranked matches nobody sees how many cards the others hold.</summary>
    protected void ShowCardCount(int count)
    {
        remainCardCount = count;
        OpponentSupplyHole?.SetActive(count > 0);
        TextCardCount?.Text = Table is { Settings.IsRankingMatch: false } ? $"{count}" : "";
        ObjCardCount?.SetActive(Table is { Settings.IsRankingMatch: false });
    }

    protected void ShowCharacter(bool isShown) => ViewHolder.Host.GetOrAdd<LeavesSoftly>().Show(isShown);

    public override void OnCardFlyTo()
    {
        base.OnCardFlyTo();
        ShowHeld(remainCardCount + 1);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        BtnKick?.Clicked += OnClickKickPlayer;
        ViewHolder.OnCharacterLoaded += _ => ShowAppearance();
    }

    protected static void Play(SoundNames sound) => GlobalApp.Resolve<ISoundManager>().PlaySound(AssetSounds.I?.GetSound(sound, MixerGroup.SoundEffect));

    protected void PlayOnce(VFXTexts text) => PlayVFXText(text, true, -1, false);

    /// <summary>The end of the match will say the place where there is room for it now.</summary>
    protected void ShowPlaceAgain()
    {
        CollectAllVFXTexts();
        isPlaceShown = false;
    }

    void HideHuongSaiIndicator()
    {
        if (huongSaiIndicatorVfxId >= 0) CollectVFXText(huongSaiIndicatorVfxId);
        huongSaiIndicatorVfxId = -1;
    }

    void PlayPlayerRankVfx(ITLMN2PlayerResult result, bool showsText, bool playSound)
    {
        VFXTexts? text = result.Rank switch
        {
            1 => VFXTexts.First,
            2 => VFXTexts.Second,
            3 => VFXTexts.Third,
            4 => result.IsFrozen ? VFXTexts.Locked : VFXTexts.Last,
            _ => null,
        };
        ShowPlace(text, result.Rank <= 2, showsText, playSound);
    }

    /// <param name="showsText">Otherwise it shows already, and only its sound is due.</param>
    void ShowPlace(VFXTexts? text, bool isHappy, bool showsText, bool playSound)
    {
        ShowMood(isHappy);
        if (text is not { } word || InGameCharacterTexts is not { } texts) return;
        isPlaceShown = true;
        if (showsText) AddHoldingTextVfx(texts.PlayEffectAtTarget(playSound && IsMine, GetCharacterTextHole(word)!, word, false, -1, true));
        else if (playSound && IsMine && texts.TryGetSound(word, out var sound, out _)) Play(sound!.Value);
    }

    void ShowProfile(bool playAppearVfx)
    {
        if (Profile is not { } profile || Table is not { } table) return;
        var showing = ++profiles;
        Host.Name = profile.UserId ?? "";
        TextPlayerName?.Text = profile.Name ?? "";
        AvatarController?.SetProfile(profile, table.Settings.IsRankingMatch);
        SetTextCoin((table.Settings.IsRealMode ? profile.Wallet?.gold : profile.Wallet?.silver) ?? 0);
        ButtonAddFriend?.Host.SetActive(false);
        if (ButtonAddFriend != null && !IsMine && !IsReplayPlayer) OfferFriendship(profile.UserId ?? "", showing).Forget();
        showsAppear = playAppearVfx;
        Dress(profile);
    }

    async Task OfferFriendship(string userId, long showing)
    {
        if (await FriendData.I.GetFriendState(userId) is FriendState.Connected or FriendState.Sent) return;
        if (showing == profiles && this.Exists()) ButtonAddFriend!.Host.SetActive(true);
    }

    void Dress(IPublicProfile profile)
    {
        var holder = ViewHolder;
        var set = GlobalApp.Resolve<ISkinManager>().ValidOrDefault(profile.UserMetadata?.skinIds);
        var isVip = VIPData.I.HasVipAndActive(profile);
        (holder.InitSet, holder.InitCheckVip, holder.InitIsVip) = (set, true, isVip);
        holder.ApplySkinOnStart = true;
        if (holder.View?.CurrentSet.SequenceEqual(set) != true) HideUntilDressed();
        if (holder.View is not { } character) return;
        (character.CheckVip, character.IsVip) = (true, isVip);
        if (!character.CurrentSet.SequenceEqual(set)) character.SetSkinAsync(set, true, true);
        ShowAppearance();
    }

    /// <summary>The entrance of somebody who has just come. Others' shows only now and then.</summary>
    void ShowAppearance()
    {
        if (!showsAppear || Profile is not { UserId: { } userId } || ViewHolder.View is not { } character || Table is not { } table) return;
        showsAppear = false;
        if (appearedInMatch != table.GameId) nextAppearAt.Clear();
        appearedInMatch = table.GameId;
        if (!IsMine && nextAppearAt.GetValueOrDefault(userId) > trustedTime.Timestamp) return;
        nextAppearAt[userId] = trustedTime.Timestamp + GlobalApp.Resolve<IConfigAll>().ConfigConstants.GetInt(ConstantEnums.InGameAppearAnimSpamInterval) * 1000L;
        character.PlayForegroundAppearFX(character.CurrentSet);
        if (!IsMine) Greet(Scene?.TableView.GetPlayerView(MainPlayerId));
    }

    void OnClickKickPlayer()
    {
        if (Player != null && Table is { State: TLMN2TableState.Initial, MainPlayer.IsLeader: true }) Client!.Send_LeaderKick(Player.Id!).Forget();
    }
}
