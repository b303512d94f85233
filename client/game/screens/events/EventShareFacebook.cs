/*
 * Shares a link on Facebook and then claims the event's first gift. A press starts the Share
 * routine, which logs in if needed, opens the share and waits for its callback. Only a reported
 * success leads on to Claim, which asks the server, keeps its answer as the new Data and plays the
 * rewards. Failures along the way end in an alert, except when the server is in maintenance.
 */
using System.Collections;

namespace Tolvix.Game;

/// <summary>A gift for telling others about the game.</summary>
public sealed class EventShareFacebook : EventTabBase
{
    [Inject] readonly IFacebookService facebook = null!;

    [UIOutlet("@[Button] Share", true)] Button? btnShare = null;
    [UIOutlet("Gift", true)] UIItemId? gift = null;

    /// <summary>What is shared.</summary>
    public string Link { get; set; } = "";

    public string PhotoLink { get; set; } = "";

    public string TitleKey { get; set; } = "";

    public string ContentKey { get; set; } = "";

    public EventResponse? Data { get; private set; }

    public override void SetData(object data)
    {
        if (data is not EventResponse shown) return;
        Data = shown;
        if (shown.checkpoints is [{ rewards: [var reward, ..] }, ..]) gift?.SetItem(reward);
    }

    protected override void OnCreated()
    {
        // Fills the Facebook service, which Share relies on without a null check.
        GlobalApp.Inject(this);
        base.OnCreated();
    }

    protected override void OnStarted()
    {
        base.OnStarted();
        btnShare?.Clicked += OnClickShare;
    }

    /// <summary>
    /// An empty key gives an empty text without a lookup.
    /// </summary>
    static string Text(string key) => key == "" ? "" : LocalizationManager.I!.Get(key);

    static Task Tell(string key) => UIAlertController.ShowAlertAsync_LOC(LangCode.TITLE_INFO, key, AlertButton.Ok);

    void OnClickShare()
    {
        if (Data == null) return;
        // The routine gets the event as it is at the press, so the claim goes to that one even if
        // SetData brings another meanwhile.
        if (Data.checkpoints is [{ status: EventStatus.Claimed }, ..]) UIToast.I?.Show_LOC("EVENT_ALREADY_CLAIMED");
        else StartRoutine(Share(Data));
    }

    IEnumerator Share(EventResponse shared)
    {
        if (!facebook.IsLogin)
        {
            var login = facebook.Login();
            yield return login;
            if (!login.IsSuccess)
            {
                yield return Tell("AUTH_FACEBOOK_SERVICE_RETURN_FAILED");
                yield break;
            }
        }
        // Asked again after the login, since a login that reports success is not taken as proof.
        if (!facebook.IsLogin)
        {
            yield return Tell("AUTH_FACEBOOK_IS_NOT_LOGGED_IN");
            yield break;
        }
        var (isDone, isShared) = (false, false);
        // The callback comes later, so it sets two flags: one ends the wait below, the other holds
        // the result. Anything but true counts as not shared.
        facebook.ShareLink(Link, Text(TitleKey), Text(ContentKey), PhotoLink, result => (isDone, isShared) = (true, result == true));
        yield return Wait.Until(() => isDone);
        // Both are tasks, and the routine stays until the claim or the alert is through.
        yield return isShared ? Claim(shared) : Tell("EVENT_FAILED_TO_SHARED_FACEBOOK_LINK");
    }

    async Task Claim(EventResponse shared)
    {
        var call = await Busy.While(Api.EventClaimRequest(new() { id = shared.id, checkpointIndex = 0 }));
        if (!call.TryGet(out var answer, out var error))
        {
            // Maintenance gets no alert from here; other errors are shown with their code as the
            // text key.
            if (error != ApiCode.Maintain) await Tell(error);
            return;
        }
        // Later presses are judged by this answer; if it is null, they do nothing until SetData is
        // called.
        Data = answer;
        // The effect needs rewards to play, so an answer whose first checkpoint has none ends in
        // an alert.
        if (answer?.checkpoints is not [{ rewards: { Length: > 0 } rewards }, ..])
        {
            await Tell("EVENT_FAILED_TO_CLAIM_EMTPY_ITEMS");
            return;
        }
        VFXCollectAnyItems.Play(rewards);
        AccountData.I.RefreshInventory().Forget();
    }
}
