using static Tolvix.Protocol.ApiMethod;

namespace Tolvix.Protocol;

[Endpoint(GET, "api/game/quests")]
public class QuestsRequest : IApiRequest<UserQuest[]>;

[Endpoint(POST, "api/game/quests/{id}/claim")]
public class QuestClaimRequest : IApiRequest<UserQuest>
{
    public string? id;
}

[Endpoint(POST, "api/game/quests/{id}/complete")]
public class QuestCompleteRequest : IApiRequest<UserQuest>
{
    public string? id, adTicketId;
}

public class UserQuest
{
    public string? id, userId, status;
    public long expireTime;
    public QuestReward[]? items;
    public string? title;
    public string[]? titleParams;
    public string? description;
    public string[]? descriptionParams;
    public long currentScore, targetScore;
    public string? limitType;
    public int limitCount, thumbId, configQuestId;
    public string? category;
}

public class QuestReward : ApiItem;

[Endpoint(POST, "api/game/tutorial/finish")]
public class TutorialFinishAndClaimRequest : IApiRequest<UserQuest>
{
    public string? step;
}

[Endpoint(POST, "api/game/tutorial/claim-starter")]
public class TutorialClaimDefaultSkinRequest : IApiRequest<TutorialClaimDefaultSkinResponse>
{
    public int[]? itemIds;
}

public class TutorialClaimDefaultSkinResponse
{
    public ApiItem[]? items;
}
