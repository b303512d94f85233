/*
 * Makes log copies of headers and JSON bodies in which credentials are replaced by one fixed word.
 * What is sent stays as it was: Header builds a new dictionary, and Body works on a tree read from
 * the text.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Tolvix.Core;

/// <summary>Requests, answers and messages as the log may show them: without anybody's credentials.</summary>
static class ApiLogText
{
    public const string Hidden = "hide";

    /// <summary>
    /// Whole names are compared, in any letter case: "token" doesn't cover "fcm_token", so a new
    /// secret member needs its own entry.
    /// </summary>
    static readonly HashSet<string> secretMembers = new(StringComparer.OrdinalIgnoreCase)
    {
        "password", "token", "accessToken", "access_token", "bearer", "deviceId", "device_id", "fcm_token", "redirectUrl",
    };

    public static string Header(Dictionary<string, string>? header) => header == null
        ? Hidden
        : WireJson.Write(header.ToDictionary(static entry => entry.Key, static entry => entry.Key == "Authorization" ? Hidden : entry.Value));

    public static string Body(string json)
    {
        try
        {
            if (WireJson.Read<JToken>(json) is not JContainer body) return json;
            // The array is needed because values are replaced during the walk.
            foreach (var member in body.DescendantsAndSelf().OfType<JProperty>().ToArray())
                if (secretMembers.Contains(member.Name)) member.Value = Hidden;
                // Messages carry their payload as JSON text.
                else if (member.Value is JValue { Value: string text } && text.StartsWith('{')) member.Value = Body(text);
            return body.ToString(Formatting.None);
        }
        catch (JsonException)
        {
            return json;
        }
    }
}
