/*
 * Turns the text of a Socket.IO packet into its parts and back. TryParse reads from left to right:
 * the kind, a count of attachments for the binary kinds, the address, the acknowledgement number,
 * and whatever is left as the body. It doesn't look into the body; ReadEvent parses that as JSON
 * when it is called. Encode and Event write the transport's digit 4 in front, which TryParse
 * expects to be gone already.
 */
using System.Globalization;
using Newtonsoft.Json.Linq;

namespace Tolvix.Server;

/// <summary>
/// The order is the wire format: TryParse casts the digit to a member and Encode prints the
/// member's number.
/// </summary>
enum PacketKind { Connect, Disconnect, Event, Ack, ConnectError, BinaryEvent, BinaryAck }

/// <summary>One Socket.IO packet, as it stands in a text message behind the transport's own first digit.</summary>
readonly record struct SocketPacket(PacketKind Kind, string Space, long? Id, string Body, int Attachments = 0)
{
    public const string DefaultSpace = "/";

    public static bool TryParse(ReadOnlySpan<char> text, out SocketPacket packet)
    {
        packet = default;
        if (text.IsEmpty || text[0] is < '0' or > '6') return false;
        var kind = (PacketKind)(text[0] - '0');
        text = text[1..];

        var attachments = 0;
        if (kind is PacketKind.BinaryEvent or PacketKind.BinaryAck)
        {
            var dash = text.IndexOf('-');
            // A dash at 0 means that the count is missing, at -1 that the dash is. After the kind,
            // 1-["a"] gives one attachment.
            if (dash < 1 || !int.TryParse(text[..dash], NumberStyles.None, CultureInfo.InvariantCulture, out attachments)) return false;
            text = text[(dash + 1)..];
        }

        var space = DefaultSpace;
        if (!text.IsEmpty && text[0] == '/')
        {
            var comma = text.IndexOf(',');
            space = (comma < 0 ? text : text[..comma]).ToString();
            text = comma < 0 ? [] : text[(comma + 1)..];
        }

        var digits = 0;
        while (digits < text.Length && char.IsAsciiDigit(text[digits])) digits++;
        long? id = null;
        if (digits > 0)
        {
            if (!long.TryParse(text[..digits], NumberStyles.None, CultureInfo.InvariantCulture, out var number)) return false;
            id = number;
        }

        // 2/tienlen,17["move",3] ends here as Event, /tienlen, 17 and ["move",3].
        packet = new SocketPacket(kind, space, id, text[digits..].ToString(), attachments);
        return true;
    }

    /// <summary>The whole text message, the transport's "message" digit included.</summary>
    public string Encode() =>
        $"4{(int)Kind}{(Space == DefaultSpace ? "" : Space + ",")}{Id?.ToString(CultureInfo.InvariantCulture)}{Body}";

    public static string Event(string space, string name, object? argument) =>
        new SocketPacket(PacketKind.Event, space, null, $"[{Json.Write(name)},{Json.Write(argument)}]").Encode();

    /// <summary>An event's name and its first argument; anything else in the body is refused.</summary>
    public (string Name, JToken? Data) ReadEvent()
    {
        if (Json.Parse(Body) is not JArray { Count: > 0 } parts || parts[0].Type != JTokenType.String)
            throw Refusal.BadInput("An event is an array that begins with its name.");
        return ((string)parts[0]!, parts.Count > 1 ? parts[1] : null);
    }
}
