namespace Tolvix.Protocol;

/// <summary>The kinds of channel as the server calls them.</summary>
public static class ChatChannelType
{
    public const string ROOM = "room";
    public const string Group = "group";
    public const string Direct = "direct";
}

public sealed class ChatJoinInput
{
    public string? type, targetId;
}

public sealed class ChatJoinResult
{
    public string? channelId, type;
}

public sealed class ChatLeaveInput
{
    public string? channelId;
}

public sealed class ChatListInput
{
    public string? channelId;
}

/// <summary>One chat message as it travels. Its content is the writers' business.</summary>
public sealed class NodejsChatDTO
{
    public string? id, userId, channelId;
    public object? content, createTime;
}

/// <summary>How the lobby's socket answers questions.</summary>
public sealed class AppResponseDto
{
    public const string Success = "success";

    public string? code, message;
    public object? data;

    /// <summary>The default of T without data, or when it does not fit, which is logged.</summary>
    public T? DeserializeData<T>()
    {
        var text = data as string ?? (data == null ? "" : WireJson.Write(data));
        return text == "" ? default : WireJson.ReadOrDefault<T>(text);
    }
}
