namespace Tolvix.Game;

/// <summary>On a button anywhere: shares the link that brings friends.</summary>
public sealed class UIButtonShareReferral : Component
{
    protected override void OnCreated() => Get<Button>()!.Clicked += Referrals.Share;

    protected override void OnActivated() => InviteFriendData.I.Load();
}
