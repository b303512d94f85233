using static Tolvix.Protocol.ApiMethod;

namespace Tolvix.Protocol;

[Endpoint(GET, "api/game/lucky-wheel")]
public class GetLuckyWheel : IApiRequest<LuckyWheelData>;

[Endpoint(POST, "api/game/lucky-wheel/spin")]
public class LuckyWheelSpin : IApiRequest<LuckyWheelSpinData>
{
    public string? type;
}

[Endpoint(POST, "api/game/lucky-wheel/claim-spin")]
public class LuckyWheelAdsSpin : IApiRequest<LuckyWheelSpinData>
{
    public string? adTicketId;
}

public class LuckyWheelData
{
    public string? id, userId;
    public int spin; // free spins left
    public int premiumSpin; // premium spins left
    public long nextClaimableSpinTime;
}

public class LuckyWheelSpinData : LuckyWheelData
{
    public int index; // the slot of the wheel that won
    public ApiItemExtend[]? items; // what the spin granted
}
