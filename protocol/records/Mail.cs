using static Tolvix.Protocol.ApiMethod;

namespace Tolvix.Protocol;

[Endpoint(GET, "api/me/mail")]
public class MailsGetRequest : PageRequest, IApiRequest<UserMailResponse>;

public class UserMailResponse
{
    public UserMail[]? items;
    public UserMailMetadata? metadata;
}

public class UserMail
{
    public string? id, senderId, userId, title, content, createTime, updateTime;
    public long expireTime;
    public UserMailItem[]? items; // attached rewards
    public string? status, source;
}

public class UserMailItem : ApiItem;

public class UserMailMetadata
{
    public string? sendCurrency;
    public long sendCurrencyPrice;
}

[Endpoint(POST, "api/me/mail/{id}/mark-as-read")]
public class MailMarkAsReadRequest : IApiRequest<UserMail>
{
    public string? id;
}

[Endpoint(POST, "api/me/mail/{id}/claim")]
public class MailClaimRequest : IApiRequest<UserMail>
{
    public string? id;
}
