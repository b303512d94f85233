/*
 * Reads the user's inventory page by page and sets which skins and medals are in use. Skins are
 * named by number and medals by string.
 */
using static Tolvix.Protocol.ApiMethod;

namespace Tolvix.Protocol;

[Endpoint(GET, "api/me/inventories")]
public class InventoryRequest : PageRequest, IApiRequest<UserInventoryItem[]>;

public class UserInventoryItem
{
    public string? id; // the inventory record's id
    public string? userId;
    public int itemId, itemQuantity;
    public bool isUsing; // the item is worn or in use
    public long expireTime;
    public string? createTime;
}

[Endpoint(POST, "api/me/skins/use")]
public class EquipSkinRequest : IApiRequest<EquipSkinResponse>
{
    public int[]? itemsId;
}

public class EquipSkinResponse
{
    public bool success;
}

[Endpoint(POST, "api/me/medals2/use")]
public class EquipMedalV2Request : IApiRequest<EmptyResponse>
{
    /// <summary>
    /// Entries may be null as well as the array itself, so code that reads them must check each
    /// one.
    /// </summary>
    public string?[]? medal2Ids;
}
