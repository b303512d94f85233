using static Tolvix.Protocol.ApiMethod;

namespace Tolvix.Protocol;

[Endpoint(POST, "api/ad-ticket")]
public class GetAdTicket : IApiRequest<GetAdTicketResponse>
{
    public string? type;
}

/// <summary>The same ticket from the other root.</summary>
[Endpoint(POST, "v1/ad-ticket")]
public class AdTicketRequestV2 : IApiRequest<GetAdTicketResponse>
{
    public string? type;
}

public class GetAdTicketResponse
{
    public string? id; // the ticket id
}
