using Newtonsoft.Json.Linq;

namespace Tolvix.Protocol;

static class ReplayFormat
{
    public static bool IsTlmn2(object? metadata) =>
        metadata is JObject members && members["serializer"] is JValue { Value: MatchHistorySerializer.TLMN2 };
}
