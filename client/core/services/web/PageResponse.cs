using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Tolvix.Core;

/// <summary>A message of the page: the answer to a request, or an event, whose name is the id.</summary>
public sealed class PageResponse
{
    public string id = "";
    public string code = "";
    public JToken? data;

    public T? DeserializeData<T>()
    {
        try
        {
            return data == null ? default : data.ToObject<T>();
        }
        catch (Exception exception) when (exception is JsonException or FormatException or ArgumentException)
        {
            GameLogger.I.LogException(exception);
            return default;
        }
    }
}

/// <summary>The page's first message: where the program runs.</summary>
public sealed class GameInitAckModal
{
    public string? ua;
    public string? pl;
    public string? platform;
    public OS? os;
    public Player? player;

    public sealed class OS
    {
        public string? os;
        public bool isMobile;
    }

    public sealed class Player
    {
        public string? id;
        public string? name;
        public string? avatar;
    }
}

/// <param name="Position">On the canvas.</param>
/// <param name="type">The page's name for what happened.</param>
public sealed record WebglInputArgs(Vector2 Position, string type);
