/*
 * Keeps a dot and a number in step with the pending friend requests. The start and three events
 * all lead to Refresh, which fetches the list anew and then writes both outputs, so no count is
 * kept here.
 */
namespace Tolvix.Game;

/// <summary>Says how many people would like to be friends, until the player has looked at them.</summary>
public sealed class FriendRequestBadge : Component
{
    public SceneObject DotContainer { get; set; } = null!;

    public Label Count { get; set; } = null!;

    static IFeatureDataManager Features => GlobalApp.Resolve<IFeatureDataManager>();

    protected override void OnStarted()
    {
        Features.OnFeatureDataChanged += OnFeatureDataChanged;
        FriendData.I.onHasNewFriendRequest += OnHasNewFriendRequest;
        FriendData.I.onBeChanged += OnBeChanged;
        Refresh().Forget();
    }

    protected override void OnDestroyed()
    {
        FriendData.I.onHasNewFriendRequest -= OnHasNewFriendRequest;
        FriendData.I.onBeChanged -= OnBeChanged;
        Features?.OnFeatureDataChanged -= OnFeatureDataChanged;
    }

    /// <summary>Requests may have come while nobody listened.</summary>
    void OnFeatureDataChanged(FeatureData feature)
    {
        if (feature is FriendData) Refresh().Forget();
    }

    void OnHasNewFriendRequest(bool hasNew) => Refresh().Forget();

    void OnBeChanged(string userId) => Refresh().Forget();

    async Task Refresh()
    {
        var requests = await FriendData.I.GetFriends(FriendState.Pending, false);
        // The fetch may outlast this badge, so its outlets are left alone once it is gone.
        if (!this.Exists()) return;
        // The dot follows the flag, the number the list: three pending requests without the flag
        // write "3" while the container is off.
        DotContainer.SetActive(FriendData.I.HasNewFriendRequest());
        Count.Text = $"{requests.Length}";
    }
}
