/*
 * Registers a device's push token; the path names no member, so all three fields go in the POST
 * body.
 */
using static Vostrel.Core.ApiMethod;

namespace Vostrel.Core;

[Endpoint(POST, "v1/fcm_tokens")]
public class SetFCMTokenRequest : IApiRequest<EmptyResponse>
{
    public string? user_id, device_id, fcm_token;
}
