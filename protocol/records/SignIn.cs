using static Tolvix.Protocol.ApiMethod;

namespace Tolvix.Protocol;

[Endpoint(POST, "api/auth/device")]
public class LoginDeviceRequest : IApiRequest<LoginResponse>
{
    public string? deviceId;
    public bool create = true;
    public string? referrer;
}

/// <summary>Signs in the account that this device last signed in with.</summary>
[Endpoint(POST, "api/auth/auto")]
public class LoginAuto : IApiRequest<LoginResponse>
{
    public string? deviceId;
}

[Endpoint(POST, "api/auth/facebook")]
public class LoginFacebookRequest : IApiRequest<LoginResponse>
{
    public string? token, deviceId, referrer;
}

[Endpoint(POST, "api/auth/google")]
public class LoginGoogleRequest : IApiRequest<LoginResponse>
{
    public string? deviceId, token, referrer;
}

[Endpoint(POST, "api/auth/apple")]
public class LoginAppleRequest : IApiRequest<LoginResponse>
{
    public string? token, deviceId, referrer;
}

[Endpoint(POST, "api/auth/vostrel")]
public class LoginVostrelRequest : IApiRequest<LoginResponse>
{
    public string? username, password, deviceId, referrer;
}

public class LoginResponse
{
    public string? accessToken; // the bearer token for all later calls
}

[Endpoint(POST, "api/auth/logout")]
public class LogoutRequest : IApiRequest<EmptyResponse>
{
    public string? deviceId;
}

[Endpoint(POST, "api/auth/facebook/link")]
public class LinkFacebookRequest : IApiRequest<EmptyResponse>
{
    public string? token, deviceId;
}

[Endpoint(POST, "api/auth/google/link")]
public class LinkGoogleRequest : IApiRequest<EmptyResponse>
{
    public string? deviceId, token;
}

[Endpoint(POST, "api/auth/apple/link")]
public class LinkAppleRequest : IApiRequest<EmptyResponse>
{
    public string? token, deviceId;
}

[Endpoint(POST, "v1/auth/device")]
public class AuthDeviceV1 : IApiRequest<LoginResponseV1>
{
    public string? device_id;
    public bool create;
}

[Endpoint(POST, "v1/auth/social")]
public class AuthSocial : IApiRequest<LoginResponseV1>
{
    public string? device_id;
    public bool create;
    public string? token, provider;
}

[Endpoint(POST, "v1/auth/fbinstant")]
public class AuthSocialFbInstant : IApiRequest<LoginResponseV1>
{
    public string? device_id;
    public bool create;
    public string? token, player_id, avatar, payload;
}

[Endpoint(POST, "v1/auth/vostrel")]
public class AuthVostrelV1 : IApiRequest<LoginResponseV1>
{
    public string? device_id, username, password;
}

public class LoginResponseV1
{
    public string? access_token, user_id;
    public LoginUserV1? user;
}

public class LoginUserV1 : FriendSearchResponse;
