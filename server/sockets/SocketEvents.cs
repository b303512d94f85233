using Newtonsoft.Json.Linq;

namespace Tolvix.Server;

static class SocketEvents
{
    public static string Encode(string space, string name, object? argument) =>
        new SocketPacket(SocketPacketKind.Event, space, null, $"[{Json.Write(name)},{Json.Write(argument)}]").Encode();

    /// <summary>An event's name and its first argument; anything else in the body is refused.</summary>
    public static (string Name, JToken? Data) ReadEvent(this SocketPacket packet)
    {
        if (Json.Parse(packet.Body) is not JArray { Count: > 0 } parts || parts[0].Type != JTokenType.String)
            throw Refusal.BadInput("An event is an array that begins with its name.");
        return ((string)parts[0]!, parts.Count > 1 ? parts[1] : null);
    }
}
