namespace Tolvix.Core;

/// <summary>Stands in for an advertising network on machines that have none: its videos are a scene of the game, and nobody earns money by them.</summary>
public sealed class LocalAdNetwork : IAdNetwork
{
    public async void Initialize(Action<string> onReady)
    {
        await World.Current.NextFrame();
        onReady("local");
    }

    public async void Load(string unitId, Action<IRewardedAd?, string?> onLoaded)
    {
        await World.Current.NextFrame();
        onLoaded(new Video(), null);
    }

    sealed class Video : IRewardedAd
    {
        public event Action? Opened;
        public event Action<string>? FailedToShow;
        public event Action? Closed;

        // The interface wants it, but nobody pays.
        public event Action? Paid { add { } remove { } }

        public async void Show(Action onRewarded)
        {
            if (UIManager.I is not { } screens)
            {
                FailedToShow?.Invoke("There is no screen");
                return;
            }
            var video = AdsVideo.Open(screens.DialogContainer);
            Opened?.Invoke();
            if (await video.Watched) onRewarded();
            Closed?.Invoke();
        }

        public void Destroy() { }
    }
}
