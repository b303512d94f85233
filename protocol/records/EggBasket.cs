using static Tolvix.Protocol.ApiMethod;

namespace Tolvix.Protocol;

[Endpoint(GET, "api/game/egg-basket")]
public class EggBasketRequest : IApiRequest<EggBasketResponse>;

[Endpoint(POST, "api/game/egg-basket/roll")]
public class EggBasketRollRequest : IApiRequest<EggBasketRollResponse>;

[Endpoint(POST, "api/game/egg-basket/break")]
public class EggBasketBreakRequest : IApiRequest<EggBasketResponse>
{
    public int[]? indexes;
    public string? source;
    public int hammerId, configLegendSetId;
}

public class EggBasketResponse
{
    public string? id, userId;
    public EggInfo[]? eggs; // the current set
    public Dictionary<string, long>? wallet; // counts of egg-basket items keyed by the item id in decimal ("13" eggs, "12" hammers, other hammer ids likewise)
    public Dictionary<string, LegendSetProgress>? progress; // keyed by the legend set id in decimal
}

public class EggBasketRollResponse
{
    public EggBasketResponse? previous; // the state before the roll
    public EggBasketResponse? updated; // the state after it
}

public class EggInfo
{
    public string? status;
    public EggRewardItem[]? items; // the egg's contents
}

public class EggRewardItem : ApiItem
{
    public int alternativeId;
    public long alternativeQuantity;
    public string? rarity;

    /// <summary>False, with gray, when the server names no rarity that we know.</summary>
    public bool GetItemRarity(out ItemRarity result)
    {
        var known = GetItemRarity();
        result = known ?? ItemRarity.Gray;
        return known != null;
    }

    public ItemRarity? GetItemRarity() =>
        rarity is { Length: > 0 } && char.IsLetter(rarity[0]) && Enum.TryParse<ItemRarity>(rarity, out var known) ? known : null;
}

public class LegendSetProgress
{
    public int current; // eggs of the set broken so far
    public int target; // the most that can be broken
}

[Endpoint(GET, "api/game/egg-basket/history")]
public class GetGachaHistory : IApiRequest<GachaHistoryItem[]>;

public class GachaHistoryItem : ApiItemExtend
{
    public long time;
}
