using static Tolvix.Protocol.ApiMethod;

namespace Tolvix.Protocol;

[Endpoint(POST, "v1/stamina")]
public class StaminaV1Request : IApiRequest<StaminaV1Response>
{
    public string? stamina_type;
}

[Endpoint(POST, "v1/stamina/buy-with-vora")]
public class BuyStaminaV1 : IApiRequest<BuyStaminaV1Response>
{
    public string? stamina_type;
}

[Endpoint(POST, "v1/ad-ticket/claim-stamina")]
public class ClaimStaminaV1Request : IApiRequest<ClaimStaminaV1Response>
{
    public string? stamina_type, ad_ticket_id;
}

public class StaminaV1Response
{
    public string? user_id, stamina_type;
    public long value; // the current stamina
    public long last_refreshed_at;
    public bool is_vip;
    public Stamina2Config? config;
}

public class BuyStaminaV1Response : StaminaV1Response;

public class ClaimStaminaV1Response : StaminaV1Response;

public class Stamina2Config
{
    public long vora_cost; // premium-currency price of one purchase
    public long stamina_gain_from_vora; // stamina one purchase adds
    public long recover_interval; // the recovery interval in seconds
}
