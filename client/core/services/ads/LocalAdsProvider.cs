namespace Tolvix.Core;

/// <summary>Stands in for a network on machines that have none: its one video is a scene of the game.</summary>
public sealed class LocalAdsProvider : AdsProviderBase
{
    public override ProviderType Type => ProviderType.AdMob;

    public override AsyncAction Initialize(bool isTest) => AsyncAction.FromResult(true, message: "OK");

    public override bool IsRewardVideoAvailable() => UIManager.I.Exists();

    public override AsyncAction<AdsCode> ShowRewardVideo() => AdsVideo.Open(UIManager.I!.DialogContainer).Watched;
}
