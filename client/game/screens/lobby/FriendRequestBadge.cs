namespace Tolvix.Game;

/// <summary>Says how many people would like to be friends, until the player has looked at them.</summary>
public sealed class FriendRequestBadge : Component
{
    public SceneObject DotContainer { get; set; } = null!;

    public Label Count { get; set; } = null!;

    protected override void OnStarted()
    {
        FriendData.I.onHasNewFriendRequest += OnHasNewFriendRequest;
        FriendData.I.onBeChanged += OnBeChanged;
        Refresh().Forget();
    }

    protected override void OnDestroyed()
    {
        FriendData.I.onHasNewFriendRequest -= OnHasNewFriendRequest;
        FriendData.I.onBeChanged -= OnBeChanged;
    }

    void OnHasNewFriendRequest(bool hasNew) => Refresh().Forget();

    void OnBeChanged(string userId) => Refresh().Forget();

    async Task Refresh()
    {
        var requests = await FriendData.I.GetFriends(FriendState.Pending, false);
        if (!this.Exists()) return;
        DotContainer.SetActive(FriendData.I.HasNewFriendRequest());
        Count.Text = $"{requests.Length}";
    }
}
