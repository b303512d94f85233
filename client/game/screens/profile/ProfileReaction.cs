/*
 * Shows a profile's reaction total and, for another player, runs the react button through its
 * waiting time. Data enters through SetData, whether from the owning screen, from ShowMine or
 * after a successful reaction; on an inactive host it is only stored, and OnActivated draws it.
 * With IsMe set, the total follows the account instead and the button is not wired. OnLateUpdate
 * enables the button again once the wait is over.
 */
using System.ComponentModel;

namespace Tolvix.Game;

/// <summary>How many people like a profile, and, on another's, the button to say the same once in a while.</summary>
public sealed class ProfileReaction : UIResolver
{
    const string STATE_NORMAL = "@[State] Normal";
    const string STATE_DISABLE = "@[State] Disable";
    const float CheckSeconds = 5;

    /// <summary>
    /// isDirty starts as true so that the first activation draws even if SetData has not been
    /// called.
    /// </summary>
    bool isDirty = true, isCheckingInterval;
    string userId = "";
    int totalReacts;
    long lastReactAt;
    float nextCheck = CheckSeconds;

    [UIOutlet("@[Button] React", true)] public UIButton? BtnReactThem { get; set; }

    [UIOutlet("@[Text] Reactions", true)] public Label? TextReactCount { get; set; }

    /// <summary>Shows the signed-in user's own total.</summary>
    public bool IsMe { get; set; }

    ITime TrustedTime => field ??= GlobalApp.Resolve<ITime>();

    static GameApiServices Api => GlobalApp.Resolve<GameApiServices>();

    static IConfigAll Config => GlobalApp.Resolve<IConfigAll>();

    /// <summary>Milliseconds until the user may react again; none are left at 0 or less.</summary>
    long Remaining => lastReactAt + Config.ConfigConstants.GetInt(ConstantEnums.ReactProfileIntervalSeconds, 3600) * 1000L - TrustedTime.Timestamp;

    /// <param name="lastReactAt">When the signed-in user last reacted to this one; 0 for never.</param>
    public void SetData(string? userId, int totalReacts, long lastReactAt)
    {
        (this.userId, this.totalReacts, this.lastReactAt) = (userId ?? "", totalReacts, lastReactAt);
        isCheckingInterval = false;
        isDirty = !Host.ActiveInTree;
        if (isDirty) return;
        // 9,999 is written in full; from 10,000 on the shorter money format is used.
        TextReactCount?.Text = totalReacts < 10_000 ? Utils.FormatNumber(totalReacts) : Utils.FormatMoneyBKM(totalReacts);
        if (!BtnReactThem.Exists()) return;
        var isOther = userId != AccountData.I.UserId;
        BtnReactThem.Host.SetActive(isOther);
        if (!isOther) return;
        // A reaction at 1,000,000 ms with an interval of 3600 s keeps Remaining above 0 until the
        // clock reaches 4,600,000 ms.
        isCheckingInterval = Remaining > 0;
        BtnReactThem.State = isCheckingInterval ? STATE_DISABLE : STATE_NORMAL;
    }

    protected override void OnStarted()
    {
        // IsMe must have its final value by now: it decides which event is subscribed, and
        // OnDestroyed relies on it to unsubscribe.
        if (!IsMe)
        {
            BtnReactThem?.OnClick += () => OnClickReact().Forget();
            return;
        }
        AccountData.I.PropertyChanged += OnAccountChanged;
        if (AccountData.I.IsValid) ShowMine();
    }

    protected override void OnActivated()
    {
        if (IsMe) ShowMine();
        else if (isDirty) SetData(userId, totalReacts, lastReactAt);
    }

    protected override void OnLateUpdate()
    {
        // The countdown moves only while a wait is on, and the clock is compared once per 5
        // seconds, so the button may return a few seconds late.
        if (!isCheckingInterval || (nextCheck -= World.Current.Time.Delta) > 0) return;
        nextCheck = CheckSeconds;
        if (Remaining > 0) return;
        isCheckingInterval = false;
        BtnReactThem?.State = STATE_NORMAL;
    }

    protected override void OnDestroyed()
    {
        if (IsMe) AccountData.I.PropertyChanged -= OnAccountChanged;
    }

    void ShowMine() => SetData(AccountData.I.UserId, AccountData.I.TotalReactions, 0);

    void OnAccountChanged(object? sender, PropertyChangedEventArgs change)
    {
        if (change.PropertyName == "TotalReactions") ShowMine();
    }

    async Task OnClickReact()
    {
        // SetData turns a missing id into "", and the button may be visible even then, so that
        // case ends here.
        if (userId == "" || !AccountData.I.IsValid || userId == AccountData.I.UserId) return;
        if (Remaining is > 0 and var wait)
        {
            UIToast.I?.Show(GlobalApp.Resolve<ILocalizationManager>().Get("REACT_INVALID_INTERVAL", Utils.FormatTimeSpan(wait, true)));
            return;
        }
        // The panel may be given another player during the request; this keeps the one who was
        // clicked.
        var target = userId;
        var call = await Busy.While(Api.ProfileReactionRequest(new() { id = target }));
        if (!call.TryGet(out var reaction, out var errorKey))
        {
            UIToast.I?.Show_LOC(errorKey);
            return;
        }
        if (reaction == null) return;
        // The cached profile and the account get the new values even if this panel is gone or
        // shows somebody else, so reopening the profile from the cache has the new total.
        if (PublicProfileCache.FullApiUsers.TryGet(target, out var profile, false) && profile?.UserMetadata is { } metadata) metadata.totalReactions = reaction.totalReactions;
        if (AccountData.I is { IsValid: true, Me: { } me }) me.metadata.source.lastReactions = reaction.myLastReactions;
        if (this.Exists() && userId == target) SetData(target, reaction.totalReactions, reaction.trackedTime);
    }
}
