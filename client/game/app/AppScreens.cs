/*
 * Serves four contracts by passing their calls on to the alert, toast, chat and screen classes, so
 * that services needn't know those. Toasts, chat and the hiding of screens are skipped where the
 * controller isn't there, so they may be asked for at any stage of the start.
 */
namespace Tolvix.Game;

/// <summary>Lets the services speak to the player through the real screens.</summary>
sealed class AppScreens : IAlerts, IToasts, IFailureNotice, IConnectionScreens
{
    /// <summary>
    /// Subscribes for good, so one object should serve all contracts, as the composition root
    /// arranges it.
    /// </summary>
    public AppScreens() => UIManager.OnUIStackChanged += _ => Changed?.Invoke();

    public event Action? Changed;

    public bool IsOpen => UIAlertController.IsOpen;

    public bool IsLobbyReady => LobbyController.I.Exists();

    public AsyncAction<AlertButton> ShowAlert(string title, string message, params AlertButton[] commands) =>
        UIAlertController.ShowAlert(title, message, commands);

    public AsyncAction<AlertButton> ShowAlert_LOC(string titleKey, string messageKey, params AlertButton[] commands) =>
        UIAlertController.ShowAlert_LOC(titleKey, messageKey, commands);

    /// <summary>
    /// The keys only label the buttons. Whatever they say, the caller is answered with
    /// PositiveCustom or NegativeCustom.
    /// </summary>
    public AsyncAction<AlertButton> ShowChoice_LOC(string titleKey, string messageKey, string positiveKey, string negativeKey) =>
        UIAlertController.ShowAlertCustom_LOC(titleKey, messageKey, positiveKey, negativeKey, AlertButton.PositiveCustom, AlertButton.NegativeCustom);

    public void Show(string text, float seconds) => UIToast.I?.Show(text, seconds);

    public void Show_LOC(string key, float seconds) => UIToast.I?.Show_LOC(key, seconds);

    /// <summary>What exactly failed is in the log and means nothing to players.</summary>
    IWaitable IFailureNotice.Show(string title, string message) => ShowAlert_LOC(LangCode.TITLE_ERROR, "START_FAILED_TO_LOAD_DATA", AlertButton.Ok);

    public IDisposable Cover() => Busy.Cover();

    public void RenewChat()
    {
        // Nobody waits for the global chat, so the method returns before its renewal is done.
        AllChatController.I?.GetChatT<GlobalChatController>(AllChatTypes.Global)?.Renew().Forget();
        AllChatController.I?.FriendChat?.Renew();
    }

    public void HideAll()
    {
        AllChatController.I?.Hide();
        FriendController.I?.Hide();
        UIManager.I?.HideAll();
    }

    public void Restart(bool silent) => LoadingScene.Load(new StartSceneLoader(), silent);
}
