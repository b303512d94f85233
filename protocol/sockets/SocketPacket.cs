/*
 * Splits a text into the parts of a packet and joins them again. TryParse eats the text from the
 * left in the fixed order kind, attachment count, namespace, id, and leaves the rest as the body,
 * unparsed. Its input lacks the transport's leading digit, which Encode adds.
 */
using System.Globalization;

namespace Tolvix.Protocol;

public enum SocketPacketKind { Connect, Disconnect, Event, Ack, ConnectError, BinaryEvent, BinaryAck }

/// <summary>One Socket.IO v4 packet, as it stands in a text message behind the transport's own first digit.</summary>
public readonly record struct SocketPacket(SocketPacketKind Kind, string Space, long? Id, string Body, int Attachments = 0)
{
    public const string DefaultSpace = "/";

    /// <summary>
    /// For example, 2/chat,12["a"] gives Event, space /chat, id 12 and body ["a"]. On false, packet
    /// is the default value.
    /// </summary>
    public static bool TryParse(ReadOnlySpan<char> text, out SocketPacket packet)
    {
        packet = default;
        if (text.IsEmpty || text[0] is < '0' or > '6') return false;
        var kind = (SocketPacketKind)(text[0] - '0');
        text = text[1..];

        var attachments = 0;
        if (kind is SocketPacketKind.BinaryEvent or SocketPacketKind.BinaryAck)
        {
            var dash = text.IndexOf('-');
            // The count needs at least one digit before the dash: 51-["a"] has one attachment,
            // 5-["a"] is refused.
            if (dash < 1 || !int.TryParse(text[..dash], NumberStyles.None, CultureInfo.InvariantCulture, out attachments)) return false;
            text = text[(dash + 1)..];
        }

        var space = DefaultSpace;
        if (!text.IsEmpty && text[0] == '/')
        {
            // Without a comma the namespace takes all that is left, so id and body stay empty.
            var comma = text.IndexOf(',');
            space = (comma < 0 ? text : text[..comma]).ToString();
            text = comma < 0 ? [] : text[(comma + 1)..];
        }

        var digits = 0;
        while (digits < text.Length && char.IsAsciiDigit(text[digits])) digits++;
        long? id = null;
        if (digits > 0)
        {
            // Only digits get here, so this fails just for a number too big for a long.
            if (!long.TryParse(text[..digits], NumberStyles.None, CultureInfo.InvariantCulture, out var number)) return false;
            id = number;
        }

        packet = new SocketPacket(kind, space, id, text[digits..].ToString(), attachments);
        return true;
    }

    /// <summary>The whole text message, the transport's "message" digit included.</summary>
    public string Encode() =>
        $"4{(int)Kind}{(Space == DefaultSpace ? "" : Space + ",")}{Id?.ToString(CultureInfo.InvariantCulture)}{Body}";
}
