namespace Tolvix.Game;

/// <summary>The Xi Dach table, played against the simulator or stopped at one of its moments.</summary>
static class XiDachEntries
{
    [GalleryEntry("xidach", "play", "waiting", "take-bank", "continue", "bottle", "bet", "deal", "own-turn", "own-bank", "talk", "moods", "things", "bust", "their-turn", "dealer-turn", "end", "blackjack", "bank-wins")]
    static void Show(SceneObject stage, string state)
    {
        SampleServer.SignIn();
        var round = state == "play" ? new XDDataFake(new Random(3)) : new SampleRound(state);
        round.JoinTable(null, 1, "Gallery");
        SampleApp.OpenUI(stage).Show<XDGameSpawner>(UIMode.FullScreen)!.SpawnGame();
    }

    /// <summary>Six dressed characters with cards, to be measured.</summary>
    [GalleryEntry("xidach-table")]
    static void ShowFull(SceneObject stage) => Show(stage, "own-turn");
}
