using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Vostrel.Core;

/// <summary>Requests and answers as the log may show them: without anybody's credentials.</summary>
static class ApiLogText
{
    public const string Hidden = "hide";

    static readonly string[] secretMembers = ["password", "token", "accessToken", "access_token"];

    public static string Header(Dictionary<string, string>? header) => header == null
        ? Hidden
        : WireJson.Write(header.ToDictionary(static entry => entry.Key, static entry => entry.Key == "Authorization" ? Hidden : entry.Value));

    public static string Body(string json)
    {
        try
        {
            if (WireJson.Read<JToken>(json) is not JContainer body) return json;
            foreach (var member in body.DescendantsAndSelf().OfType<JProperty>().Where(static member => secretMembers.Contains(member.Name)).ToArray())
                member.Value = Hidden;
            return body.ToString(Formatting.None);
        }
        catch (JsonException)
        {
            return json;
        }
    }
}
