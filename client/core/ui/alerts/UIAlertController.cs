using System.Collections;

namespace Tolvix.Core;

/// <summary>
/// The game's notices and questions. Anybody may ask at any time: they are shown one after the other, in the order in
/// which they were asked. The answer is the pressed button, or Unknown when all screens were closed. Whoever completes the answer himself
/// takes the alert back.
/// </summary>
public class UIAlertController : UIAlert
{
    static readonly Queue<(UIAlertData Data, AsyncAction<AlertButton> Answer)> queue = [];

    /// <summary>The one that is open.</summary>
    static (UIAlertData Data, AsyncAction<AlertButton> Answer) current;

    /// <summary>They all say that the connection is bad.</summary>
    static readonly string[] connectionNotices = [CoroutineExtension.TimeoutCode, LangCode.code_network_connection, LangCode.RECONNECT_MESSAGE];

    [UIOutlet("@[Text] Title")] Label textTitle = null!;
    [UIOutlet("@[Text] Message")] Label textMessage = null!;
    [UIOutlet("@[Text] Positive")] Label textBtnPositive = null!;
    [UIOutlet("@[Text] Negative")] Label textBtnNegative = null!;
    [UIOutlet("Loss", true)] SceneObject? lossLook = null;

    /// <summary>Whether an alert is open or about to open.</summary>
    public static bool IsOpen { get; private set; }

    public static AsyncAction<AlertButton> ShowAlert(string title, string message, params AlertButton[] commands) =>
        Ask(new UIAlertData { Title = title, Message = message, Commands = commands });

    /// <summary>With words of its own on the custom buttons.</summary>
    public static AsyncAction<AlertButton> ShowAlertCustom(string title, string message, string titlePositive, string titleNegative, params AlertButton[] commands) =>
        Ask(new UIAlertData { Title = title, Message = message, PositiveTitle = titlePositive, NegativeTitle = titleNegative, Commands = commands });

    /// <summary>With text keys.</summary>
    public static AsyncAction<AlertButton> ShowAlert_LOC(string titleKey, string messageKey, params AlertButton[] commands) =>
        ShowAlert(TextOf(titleKey), TextOf(messageKey), commands);

    /// <inheritdoc cref="ShowAlertCustom"/>
    public static AsyncAction<AlertButton> ShowAlertCustom_LOC(string titleKey, string messageKey, string titlePositiveKey, string titleNegativeKey, params AlertButton[] commands) =>
        ShowAlertCustom(TextOf(titleKey), TextOf(messageKey), TextOf(titlePositiveKey), TextOf(titleNegativeKey), commands);

    /// <summary>For those who await nothing but the button.</summary>
    public static async Task<AlertButton> ShowAlertAsync(string title, string message, params AlertButton[] commands) =>
        (await ShowAlert(title, message, commands)).Result;

    /// <inheritdoc cref="ShowAlertAsync"/>
    public static async Task<AlertButton> ShowAlertAsync_LOC(string titleKey, string messageKey, params AlertButton[] commands) =>
        (await ShowAlert_LOC(titleKey, messageKey, commands)).Result;

    /// <inheritdoc cref="ShowAlertAsync"/>
    public static async Task<AlertButton> ShowAlertCustomAsync(string title, string message, string titlePositive, string titleNegative, params AlertButton[] commands) =>
        (await ShowAlertCustom(title, message, titlePositive, titleNegative, commands)).Result;

    /// <inheritdoc cref="ShowAlertAsync"/>
    public static async Task<AlertButton> ShowAlertCustomAsync_LOC(string titleKey, string messageKey, string titlePositiveKey, string titleNegativeKey, params AlertButton[] commands) =>
        (await ShowAlertCustom_LOC(titleKey, messageKey, titlePositiveKey, titleNegativeKey, commands)).Result;

    /// <summary>Says what went wrong. Of maintenance people hear from others.</summary>
    public static async Task TellFailure(string? code, string titleKey = LangCode.TITLE_ALERT)
    {
        if (code != ApiCode.Maintain) await ShowAlertAsync_LOC(titleKey, string.IsNullOrEmpty(code) ? LangCode.UNKNOWN_ERROR : code, AlertButton.Ok);
    }

    /// <summary>Whether the player says yes.</summary>
    public static async Task<bool> Confirm(string title, string question) => await ShowAlertAsync(title, question, AlertButton.Yes, AlertButton.No) == AlertButton.Yes;

    /// <inheritdoc cref="Confirm"/>
    public static Task<bool> Confirm_LOC(string titleKey, string questionKey) => Confirm(TextOf(titleKey), TextOf(questionKey));

    /// <summary>Whether the player agrees to lose something for good.</summary>
    public static async Task<bool> ConfirmLoss(string title, string question) =>
        (await Ask(new UIAlertData { Title = title, Message = question, Commands = [AlertButton.Yes, AlertButton.No], IsLoss = true })).Result == AlertButton.Yes;

    /// <inheritdoc cref="ConfirmLoss"/>
    public static Task<bool> ConfirmLoss_LOC(string titleKey, string questionKey) => ConfirmLoss(TextOf(titleKey), TextOf(questionKey));

    protected override void OnDataContextChanged()
    {
        base.OnDataContextChanged();
        if (Data == null) return;
        textTitle.Text = Data.Title;
        textMessage.Text = Data.Message;
        textBtnPositive.Text = Data.PositiveTitle;
        textBtnNegative.Text = Data.NegativeTitle;
        lossLook?.SetActive(Data.IsLoss);
    }

    static AsyncAction<AlertButton> Ask(UIAlertData data)
    {
        GameLogger.I.Log($"[UIAlert] title: {data.Title}, msg: {data.Message}");
        UIManager.I?.HideWaiting();
        // Whatever fails together, people need to be told once.
        if (queue.Append(current).FirstOrDefault(asked => asked.Answer is { IsDone: false } && IsSameNotice(asked.Data, data)) is { Answer: { } shared }) return shared;
        var answer = new AsyncAction<AlertButton>();
        queue.Enqueue((data, answer));
        if (!IsOpen) GlobalCoroutine.I.StartCoroutine(DequeueAlerts());
        return answer;
    }

    static IEnumerator DequeueAlerts()
    {
        SetOpen(true);
        try
        {
            while (queue.TryDequeue(out var next))
            {
                if (next.Answer.IsDone) continue;
                current = next;
                if (UIManager.I?.Show<UIAlertController>(UIMode.Overlay, next.Data) is { } alert) yield return alert.WaitButton(next.Answer);
                else next.Answer.Invoke(false, "No UIAlertController found.", AlertButton.Unknown);
                yield return null;
            }
        }
        finally
        {
            // The program may end in the middle.
            queue.Clear();
            current = default;
            SetOpen(false);
        }
    }

    static bool IsSameNotice(UIAlertData one, UIAlertData other) =>
        one.Commands.Length < 2 && other.Commands.Length < 2 && (one.Message == other.Message || IsAboutConnection(one) && IsAboutConnection(other));

    static bool IsAboutConnection(UIAlertData data) => connectionNotices.Any(key => data.Message == TextOf(key));

    static void SetOpen(bool isOpen)
    {
        IsOpen = isOpen;
        if (UIManager.I.Exists()) UIManager.I.RefreshWaiting();
    }

    static string TextOf(string key) => LocalizationManager.I?.Get(key) ?? key;
}
