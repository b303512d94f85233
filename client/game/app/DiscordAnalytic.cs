/*
 * Posts reports as web forms to one of three addresses, chosen by the static method that is
 * called. Each goes through the living instance to Send, which checks the switch and the address;
 * Write then makes the text and Post sends it in the background. A post that is refused or doesn't
 * get through shows only in the game's log.
 */
using System.Text.RegularExpressions;

namespace Tolvix.Game;

/// <summary>
/// Sends short reports to the team's chat, each with the build, the player and the device. Nobody waits for them, and
/// without an address for its channel a report is dropped.
/// </summary>
public sealed partial class DiscordAnalytic : Component
{
    const string AttachmentName = "DiscordAnalyticTmpFile.txt";

    /// <summary>
    /// One client serves all reports, as HttpClient is meant to be reused. After 15 seconds it
    /// gives up with a TaskCanceledException, which Post catches.
    /// </summary>
    static readonly HttpClient client = new() { Timeout = TimeSpan.FromSeconds(15) };
    static DiscordAnalytic? instance;

    /// <summary>For what goes wrong at the start.</summary>
    public string webhook_link { get; set; } = "";

    /// <summary>For messages that the chat filter has caught.</summary>
    public string webhook_chat_warn { get; set; } = "";

    /// <summary>For files that staff send.</summary>
    public string webhook_build { get; set; } = "";

    public bool analyticEnable { get; set; } = true;

    ISystemInfo SystemInfo => field ??= GlobalApp.Resolve<ISystemInfo>();

    public static DiscordAnalytic? GetInstance() => instance;

    /// <summary>
    /// Before OnCreated and after OnDestroyed there is no instance, and the report is dropped
    /// without a word.
    /// </summary>
    public static void SendAnalytic(string? tag, string[]? contents) => instance?.Send(instance.webhook_link, tag, null, contents);

    public static void SendAnalyticToChatWarn(string? tag, string[]? contents) => instance?.Send(instance.webhook_chat_warn, tag, null, contents);

    public static void SendFileAnalytic(string? tag, string? fileContent, string[]? contents) =>
        instance?.Send(instance.webhook_build, tag, fileContent, contents);

    protected override void OnCreated() => instance = this;

    protected override void OnDestroyed()
    {
        // A newer instance may have taken the place already, and the end of an older one must not
        // remove it.
        if (instance == this) instance = null;
    }

    void Send(string hook, string? tag, string? fileContent, string[]? contents)
    {
        // Write runs before Send returns, so the report names the player of this moment; only the
        // post goes on by itself.
        if (analyticEnable && hook != "") Post(hook, Write(tag, contents), fileContent).Forget();
    }

    string Write(string? tag, string[]? contents)
    {
        // An account that isn't valid counts as none, and id and name both read "UnAuth".
        var account = AccountData.I is { IsValid: true } signedIn ? signedIn : null;
        // Null and an empty array both give "No contents". Otherwise each entry gets its own line
        // in italics: "a_b" becomes "- *a\_b*".
        var lines = contents is { Length: > 0 } ? string.Concat(contents.Select(static content => $"- *{Quote(content)}*\n")) : "No contents\n";
        return "**Info:** \n"
            + $"- *Tag: {(string.IsNullOrEmpty(tag) ? "Unknown" : tag)}*\n"
            + $"- *Version: {BuildInfo.FullVersion}*\n"
            + $"- *Id: {account?.UserId ?? "UnAuth"}*\n"
            + $"- *Name: {Quote(account?.DisplayName ?? "UnAuth")}*\n"
            + $"- *Device: {SystemInfo.DeviceMark}*\n"
            + $"- *Model: {Quote(SystemInfo.DeviceName)}*\n"
            + $"- *Os:* {Quote(Environment.OSVersion.VersionString)}*\n\n"
            + "**Contents:** \n" + lines;
    }

    /// <summary>
    /// A plain report goes as a URL-encoded form. One with a file needs a multipart form, with the
    /// text still under "content" and the file beside it.
    /// </summary>
    static async Task Post(string hook, string message, string? fileContent)
    {
        using HttpContent form = string.IsNullOrEmpty(fileContent)
            ? new FormUrlEncodedContent([new("content", message)])
            : new MultipartFormDataContent
            {
                { new StringContent(message), "content" },
                { new StringContent(fileContent), "file_data", AttachmentName },
            };
        // Nobody awaits the outcome, so failures have to be reported here. Besides network trouble
        // and the timeout, the catch covers an address that can't be used as one.
        try
        {
            using var answer = await client.PostAsync(hook, form);
            // PostAsync doesn't throw for an error status, so a 404 has to be noticed here; it is
            // logged as a protocol error with its number and reason.
            if (!answer.IsSuccessStatusCode) Complain(nameof(HttpResultKind.ProtocolError), $"{(int)answer.StatusCode} {answer.ReasonPhrase}");
        }
        catch (Exception exception) when (exception is HttpRequestException or TaskCanceledException or InvalidOperationException or UriFormatException)
        {
            Complain(nameof(HttpResultKind.ConnectionError), exception.Message);
        }
    }

    static void Complain(string result, string message) =>
        GameLogger.I.LogError($"[DiscordAnalytic] failed to send: {result}, messge: {message}");

    /// <summary>What players write stays text: it calls nobody and formats nothing.</summary>
    static string Quote(string text) => Markup().Replace(text, "\\$0").Replace("@", "@\u200B");

    /// <summary>
    /// Quote puts a backslash before each of these. The backslash is one of them, since one in the
    /// player's text would otherwise cancel the one that is added. The @ is missing because Quote
    /// breaks it with a zero-width space instead.
    /// </summary>
    [GeneratedRegex(@"[\\*_~`|<>\[\]()#]")]
    private static partial Regex Markup();
}
