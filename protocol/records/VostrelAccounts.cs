using static Tolvix.Protocol.ApiMethod;

namespace Tolvix.Protocol;

/// <summary>A short-lived token for the sign-in page on the web.</summary>
[Endpoint(POST, "api/auth/vostrel/tmp/1")]
public class VostrelTokenRequest : IApiRequest<VostrelTokenResponse>
{
    public string? deviceId;
}

public class VostrelTokenResponse
{
    public string? token;
    public string? redirectUrl; // the web page that the client opens
}

/// <summary>Asks for a code by mail, which <see cref="VostrelLinkOTPConfirmationRequest"/> then confirms.</summary>
[Endpoint(POST, "api/auth/vostrel/link/1")]
public class VostrelLinkRequest : IApiRequest<VostrelLinkResponse>
{
    public string? deviceId, username, password, email, referrer;
}

public class VostrelLinkResponse
{
    public string? userId, status;
    public string? id; // the id that step 2 sends back
}

[Endpoint(POST, "api/auth/vostrel/link/2")]
public class VostrelLinkOTPConfirmationRequest : IApiRequest<EmptyResponse>
{
    public string? token, id;
}

/// <summary>First of three steps: the code comes by mail, is confirmed, then pays for the new password.</summary>
[Endpoint(POST, "api/auth/vostrel/reset/1")]
public class VostrelForgotPasswordRequest : IApiRequest<VostrelForgotPasswordResponse>
{
    public string? email;
}

public class VostrelForgotPasswordResponse
{
    public string? id; // the id that steps 2 and 3 send back
}

[Endpoint(POST, "api/auth/vostrel/reset/2")]
public class VostrelResetOTPConfirmationRequest : IApiRequest<VostrelResetOTPConfirmationResponse>
{
    public string? token, id;
}

public class VostrelResetOTPConfirmationResponse
{
    public string? id;
}

[Endpoint(POST, "api/auth/vostrel/reset/3")]
public class VostrelUpdatePasswordRequest : IApiRequest<EmptyResponse>
{
    public string? password, token, id;
}
