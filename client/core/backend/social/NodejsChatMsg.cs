/*
 * Adapts a NodejsChatDTO to IChatMessage: the content is written back to JSON text once, at
 * construction, and DeserializeContent parses that text on each call, giving the default when
 * there is none.
 */
using System.Globalization;

namespace Tolvix.Core;

public sealed class NodejsChatMsg(string channelId, NodejsChatDTO? source) : IChatMessage
{
    public string ChannelId => channelId;
    public int Code => 0;
    public string Content { get; } = source?.content == null ? "" : WireJson.Write(source.content);
    public string CreateTime => Convert.ToString(source?.createTime, CultureInfo.InvariantCulture) ?? "";
    public string GroupId => "";
    public string MessageId => source?.id ?? "";
    public string RoomName => "";
    public string SenderId => source?.userId ?? "";

    public T? DeserializeContent<T>() => Content == "" ? default : WireJson.ReadOrDefault<T>(Content);
}
