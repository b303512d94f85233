using System.Globalization;
using Newtonsoft.Json;

namespace Vostrel.Core;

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

    public T? DeserializeContent<T>()
    {
        if (Content == "") return default;
        try
        {
            return WireJson.Read<T>(Content);
        }
        catch (JsonException exception)
        {
            GameLogger.I.LogException(exception);
            return default;
        }
    }
}
