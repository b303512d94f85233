namespace Tolvix.Server;

static class PushTokens
{
    /// <summary>This server pushes nothing to sleeping devices, so there is nothing to keep.</summary>
    public static EmptyResponse Set(Work work, SetFCMTokenRequest request) =>
        request.user_id == work.User ? new EmptyResponse() : throw new Refusal("api.auth.forbidden", "That isn't you.");
}
