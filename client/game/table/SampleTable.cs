/*
 * Builds a table with four made-up players, then plays one scene on it. Open signs in,
 * instantiates the table and starts Prepare, which seats the players, lays out the hand and loads
 * sounds, texts and the loading steps before it runs the scene. Scenes may therefore count on
 * Seats, Slots and Texts.
 */
using System.Collections;

namespace Tolvix.Game;

/// <summary>A table without a match, on which everything that moves can be looked at.</summary>
sealed class SampleTable : UIResolver, ITableTalk
{
    const int HandSize = 13;

    /// <summary>
    /// Read by seat index, so there must be at least as many players as seats.
    /// </summary>
    static readonly (string Name, long Gold)[] players = [("Minh Anh", 1_250_000), ("Thầy Ba", 96_000), ("Bé Na", 1_100_000), ("Hùng Cờ", 842_000)];

    public SampleSeat[] Seats { get; set; } = [];

    public SceneObject Hand { get; set; } = null!;

    public InGameCharacterTexts? Texts { get; private set; }

    public bool CanPlayEmoji => true;

    public bool CanThrowItems => true;

    /// <summary>
    /// Returns at once, while Prepare still runs; work that needs a finished table belongs in play.
    /// </summary>
    public static SampleTable Open(SceneObject stage, Func<SampleTable, IEnumerator> play)
    {
        SampleServer.SignIn();
        var table = Templates.Instantiate("SampleTable", stage).Get<SampleTable>()!;
        table.StartRoutine(table.Prepare(play));
        return table;
    }

    public T Find<T>() where T : Component => Host.GetInChildren<T>(true)!;

    IEnumerator Prepare(Func<SampleTable, IEnumerator> play)
    {
        var outfits = GlobalApp.Resolve<IConfigAll>().ConfigBotClothes.Records;
        foreach (var (index, seat) in Seats.Index()) seat.SetPlayer(players[index].Name, players[index].Gold, [.. outfits[index].SkinSet.SplitNumbers<int>()]);
        // The card views start hidden inside holders of their own. The holders become the slots of
        // seat 0, and OnCardFlyTo shows the cards one by one.
        for (var i = 0; i < HandSize; i++) Templates.Instantiate("MyCardView", new SceneObject($"Card_{i}", Hand) { Rect = { SizeDelta = new(184, 256) } }).SetActive(false);
        Seats[0].Slots = [.. Hand.Children];
        yield return AssetSounds.I!.PreloadPhase(SoundPhase.GameScene, SoundPhase.TLMN);
        Texts = Templates.Instantiate("InGameCharacterTexts", Host).Get<InGameCharacterTexts>();
        yield return Texts!.Initialize();
        foreach (var step in Host.GetAllInChildren<LoadingStepComponent>())
        {
            var result = new AsyncAction();
            yield return step.Run(result);
            // A failed step is only logged, so the scene still plays.
            if (!result.IsSuccess) Log.Error(result.Message ?? "");
        }
        yield return play(this);
    }
}
