using static Tolvix.Protocol.ApiMethod;

namespace Tolvix.Protocol;

[Endpoint(POST, "v1/fcm_tokens")]
public class SetFCMTokenRequest : IApiRequest<EmptyResponse>
{
    public string? user_id, device_id, fcm_token;
}
