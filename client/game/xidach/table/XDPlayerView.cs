/*
 * Keeps what one place shows in step with the player in Data, which only Construct and Vacate set.
 * Construct seats a player, clears the place and, if the table is shown in mid-round, lets Resume
 * rebuild what was visible. After that the table's events drive it: bets, the start and end of a
 * turn, a new dealer. Cleanup wipes the round but keeps the player, so it serves between rounds as
 * well as when seats change. Subclasses override the virtual steps and call the base.
 */
using System.Collections;

namespace Tolvix.Game;

/// <summary>One place at a Xi Dach table and who sits there.</summary>
public partial class XDPlayerView : PlayerViewBase
{
    const float LongestWaitForCharacter = 3;

    Routine? countdown;

    /// <summary>The dealer's cards and what belongs to them lie larger once it is the dealer's turn.</summary>
    bool isScaleLeader;

    /// <summary>
    /// Lets the words about the dealer's turn appear once per round, though OnBeginTurn may be
    /// called again. Resume sets it in mid-turn so that they are not repeated.
    /// </summary>
    bool isBeginTurnEver;

    [UIOutlet("Bet")] public UIResolver BetMoneyObj { get; set; } = null!;

    /// <summary>How much larger the dealer's cards lie.</summary>
    public float LeaderScale { get; set; } = 1.5f;

    public SceneObject[] LeaderScaleObjects { get; set; } = [];

    /// <summary>Seconds that the words about a new dealer stay.</summary>
    public float VfxText_BeLeader_ShowTime { get; set; } = 1.5f;

    /// <summary>Null while the place is empty.</summary>
    [NotAuthored] public IXDPlayerData? Data { get; private set; }

    public override IPublicProfile? Profile => Data?.Profile;

    protected override InGameCharacterTexts? InGameCharacterTexts => Scene?.TableView.InGameCharacterTexts;

    protected override ITime trustedTime => field ??= GlobalApp.Resolve<ITime>();

    protected override string? MainPlayerId => AccountData.I.UserId;

    protected static XDGameSceneComponents? Scene => XDGameSceneComponents.I;

    protected bool IsMine => Data is { IsMainPlayer: true };

    /// <summary>
    /// Needs both the state and a deadline that has not passed; the deadline's own millisecond
    /// still counts. A deadline of 0 means no running turn.
    /// </summary>
    protected bool IsInTurn(long expiredAt) => Data is { State: XDPlayerState.InTurn } && expiredAt > 0 && expiredAt >= trustedTime.Timestamp;

    /// <summary>Seats a player. A routine that ends when the character stands there.</summary>
    /// <param name="newTable">False when the table is shown in the middle of the turns.</param>
    public virtual IEnumerator Construct(IXDPlayerData data, bool newTable)
    {
        // Data comes first, because the profile, the dealer's mark and the connection sign are
        // read from it. Cleanup must precede the bet and Resume, since it hides the bet and sets
        // the card count to 0.
        Data = data;
        ShowProfileInfo();
        Cleanup();
        ViewState?.State = data.IsGuest ? "@[State] Promote" : "@[State] Default";
        if (data is { IsLeader: false, CurrentBet: > 0 }) OnPlayerBet(data.CurrentBet, false);
        if (!newTable && !data.IsGuest) Resume(data);
        yield return WaitForPlayerViewBeLoaded(Scene!, LongestWaitForCharacter);
    }

    /// <summary>The place is free again.</summary>
    public void Vacate()
    {
        Cleanup();
        Data = null;
    }

    /// <summary>Clears away what a round has left.</summary>
    public virtual void Cleanup()
    {
        CalmDown();
        ShowCardCount(0);
        EndCountdown();
        // Also raises the counter that delayed effects compare, so a special hand or bomb still
        // waiting from the old round does not appear in the new one.
        CleanupHand();
        Cheer?.SetActive(false);
        BetMoneyObj.Host.SetActive(false);
        ReplaceSpecialVFXText(null);
        ReplaceDealerVFXText(null);
        isScaleLeader = isBeginTurnEver = false;
        foreach (var part in LeaderScaleObjects) part.Rect.Scale = Vector2.One;
        ObjLeader?.SetActive(Data is { IsLeader: true });
        ShowConnection();
    }

    public void OnWalletUpdated()
    {
        if (Profile?.Wallet is { } wallet) SetTextCoin(wallet.gold);
    }

    /// <summary>The player takes part from now on.</summary>
    public void OnPromoted()
    {
        ViewState?.State = "@[State] Default";
        ObjLeader?.SetActive(Data is { IsLeader: true });
        OnWalletUpdated();
    }

    public void ShowConnection() => DisconnectedIndicator?.SetActive(Data is { IsDisconnected: true });

    public void OnLeaderChange(bool isLeader)
    {
        if (isLeader) ReplaceDealerVFXText(VFXTexts.BeDealer, VfxText_BeLeader_ShowTime);
        ObjLeader?.SetActive(isLeader);
    }

    public void OnPlayerBet(long bet, bool playSound)
    {
        BetMoneyObj.Host.SetActive(true);
        // The bet's position among the table's stakes picks the bubble; without a scene or table
        // data it is the first.
        var level = Scene?.Table.Data?.GetIndexOnBetArray(bet, 0) ?? 0;
        for (var i = 0; BetMoneyObj.FindSubView($"@bg_{i}") is { } bubble; i++) bubble.SetActive(i == level);
        BetMoneyObj.FindSubView<Label>("@[Text] Coin")?.Text = Utils.FormatMoneyBKM(bet);
        if (playSound) AssetSounds.Play(SoundNames.XiDachSoundBet);
    }

    public virtual void OnBeginTurn(long startAt, long expiredAt)
    {
        if (Data is not { IsGuest: false } player) return;
        if (player.IsLeader)
        {
            if (!isBeginTurnEver) ReplaceDealerVFXText(VFXTexts.DealerTurn);
            isBeginTurnEver = true;
            if (!IsMine) EnlargeDealer();
        }
        ShowCardCount(player.Cards?.Count ?? 0);
        // Stops the countdown of an earlier call before another starts; two would write to the
        // same image. The user's own place goes no further, as it has its own clock.
        EndCountdown();
        if (IsMine || !IsInTurn(expiredAt)) return;
        countdown = StartRoutine(CountDown(startAt, expiredAt));
        if (!player.IsLeader) return;
        ShowTheirCards("Leader_OnDeal");
        ShowTotalPoints();
    }

    /// <param name="nextPlayer">Whose turn comes now, if anybody's.</param>
    public virtual void OnPlayerPassTurn(IXDPlayerData? nextPlayer)
    {
        EndCountdown();
        ReplaceDealerVFXText(null);
        // Silent when the user is next, whose own place has a sound for the beginning turn.
        if (!GetPoints().IsAutoWin && nextPlayer is { IsMainPlayer: false }) AssetSounds.Play(SoundNames.XiDachIgnoreTurn);
    }

    protected override void OnStarted()
    {
        base.OnStarted();
        // If the profile came before the character, Dress left the skin pending; this puts it on
        // once the character is there.
        ViewHolder.OnCharacterLoaded += _ => Dress();
    }

    protected (int Points, XDSetKind Kind, bool IsAutoWin) GetPoints()
    {
        // An empty place counts as 0 points and no automatic win.
        if (Data == null) return default;
        Data.GetPoints(out var points, out var kind, out var isAutoWin);
        return (points, kind, isAutoWin);
    }

    /// <summary>What was seen of the round so far.</summary>
    protected virtual void Resume(IXDPlayerData player)
    {
        isBeginTurnEver = player.State == XDPlayerState.InTurn;
        var count = player.Cards?.Count ?? 0;
        ShowCardCount(count);
        // Two cards may be a hand that wins at once, so its announcement is played again.
        if (count == OpeningCards) StartRoutine(ShowSpecialCardSet());
        if (player is not { IsMainPlayer: false, IsLeader: true, State: XDPlayerState.InTurn } || count <= OpeningCards) return;
        ShowTheirCards("Construct_resume");
        ShowTotalPoints();
    }

    void EnlargeDealer()
    {
        // GetSupplyHole reads this too, so cards still to be dealt fly in at the larger size.
        isScaleLeader = true;
        foreach (var part in LeaderScaleObjects) part.Rect.Scale = new Vector2(LeaderScale);
    }

    IEnumerator CountDown(long startAt, long expiredAt)
    {
        ShowTurn(true);
        // Checked anew each frame, so the routine also ends when the player's state changes or the
        // place is vacated.
        while (IsInTurn(expiredAt))
        {
            var now = trustedTime.Timestamp;
            // The share of time left: from 10,000 to 30,000, at 15,000, it is 0.75. A span of zero
            // or less gives 0 instead of a division by zero.
            ImgTurnCountdown?.FillAmount = expiredAt > startAt ? 1 - (float)(now - startAt) / (expiredAt - startAt) : 0;
            // Rounds up, so 14,001 milliseconds show as 15 and the last one still as 1.
            ShowSeconds((int)((expiredAt - now + 999) / 1000));
            yield return null;
        }
        EndCountdown();
    }

    void EndCountdown()
    {
        ImgTurnCountdown?.FillAmount = 0;
        ShowTurn(false);
        // CountDown calls this at its own end as well; with no countdown running, only the display
        // is reset.
        countdown?.Stop();
        countdown = null;
    }
}
