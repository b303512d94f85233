using static Tolvix.Protocol.ApiMethod;

namespace Tolvix.Protocol;

[Endpoint(GET, "v1/medals")]
public class UserMedalsRequest : IApiRequest<UserMedal[]>;

public class UserMedal : IMedal
{
    public string? user_id;
    public int medal_id; // the medal's item id
    public string? equip_id; // the id by which an equipped slot refers to this medal

    public int GetItemId() => medal_id;
    public string GetEquipName() => equip_id ?? "";
    public bool IsEmpty() => string.IsNullOrEmpty(equip_id);
}

[Endpoint(POST, "v1/medals/equip")]
public class UserMedalsEquip : IApiRequest<EmptyResponse>
{
    public string?[]? equip_ids;
}
