using System.ComponentModel;

namespace Tolvix.Game;

/// <summary>The signed-in user, as they are now. A click on it opens their profile.</summary>
public sealed class AvatarController : AvatarBaseController
{
    /// <summary>Shows the rank's frame instead of the chosen one.</summary>
    public bool IsRank { get; set; }

    protected override void OnCreated()
    {
        base.OnCreated();
        BtnAvatar?.Clicked += ProfileController.ShowProfileController;
    }

    protected override void OnStarted()
    {
        AccountData.I.PropertyChanged += OnAccountChanged;
        Apply();
    }

    protected override void OnDestroyed() => AccountData.I?.PropertyChanged -= OnAccountChanged;

    void OnAccountChanged(object? sender, PropertyChangedEventArgs change) => Apply();

    void Apply()
    {
        if (AccountData.I is not { IsValid: true, Me: { } me }) SetData(null, null, "");
        else SetData(me.metadata.avatar, IsRank ? RankData.I.GetMyRanked(true)?.RankedFrame ?? InventoryConst.RankedDefaultFrame : me.metadata.avatarFrame, me.displayName);
    }
}
