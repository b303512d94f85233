namespace Tolvix.Protocol;

/// <summary>What the content of every chat message says. Equal messages of one sender share an object.</summary>
public sealed class ChatModel
{
    public const string TYPE_GLOBAL = "global";
    public const string TYPE_GLOBAL_BROADCAST = "global_broadcast";
    public const string TYPE_INVITE_MATCH = "invite_match";
    public const string TYPE_INGAME_CHAT = "ingame_chat";
    public const string TYPE_ONLINE_STATUS = "online_status";

    /// <summary>The sender of messages that no user wrote.</summary>
    public const string SENDER_SYS = "SYS";

    static readonly Dictionary<string, ChatModel> cache = [];

    public string UserId = "";
    public string Name = "";
    public string Avatar = "";
    public string Frame = "";
    public string Message = "";
    public long SendAt;
    public string Type = "";
    public bool IsVip;
    public int ConfigVipLevel;

    /// <summary>Whether there is something to read again later. The others only say what is so just now.</summary>
    public static bool IsTalk(string? type) => type is not (TYPE_INVITE_MATCH or TYPE_INGAME_CHAT or TYPE_ONLINE_STATUS);

    /// <summary>Null for a message that says nothing readable.</summary>
    public static ChatModel? From(IChatMessage? raw)
    {
        if (string.IsNullOrEmpty(raw?.Content)) return null;
        var key = ProtectedText.Md5(raw.SenderId + raw.Content);
        if (cache.TryGetValue(key, out var known)) return known;
        if (raw.DeserializeContent<ChatModel>() is not { } model) return null;
        // The server says who sends; the content is the writer's word.
        model.UserId = raw.SenderId;
        return cache[key] = model;
    }

    public string ToJson() => WireJson.Write(this);
}
