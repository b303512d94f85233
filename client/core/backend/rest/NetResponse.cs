/*
 * Read-only answer that Json.NET can fill only through the constructor, whose parameters it
 * matches by name; Response<T> wraps it.
 */
using Newtonsoft.Json;

namespace Tolvix.Core;

/// <summary>The envelope of every REST answer.</summary>
public sealed class NetResponse(string? code, string? message, object? data, double time)
{
    [JsonProperty("code")] public string? Code => code;
    [JsonProperty("message")] public string? Message => message;
    [JsonProperty("data")] public object? Data => data;
    [JsonProperty("time")] public double Time => time;
}
