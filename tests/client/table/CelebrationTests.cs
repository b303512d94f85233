/*
 * Checks when OverlayVFXManager shows a change of rank or level, and what takes it away again. The
 * constructor signs in, loads the ranks and puts the manager into the effect container, in that
 * order. BeAt then changes the user's rank, where a higher id is a rise, and a frame later the
 * tests look for the medal.
 */
namespace Tolvix.Tests;

public sealed class CelebrationTests : UITest
{
    readonly OverlayVFXManager effects;

    public CelebrationTests()
    {
        SampleServer.SignIn();
        Await(RankData.I.Load(true));
        effects = Templates.Instantiate(nameof(OverlayVFXManager), UI.EffectContainer).Get<OverlayVFXManager>()!;
        World.Step();
    }

    [Fact]
    public void A_fall_stays_until_it_is_read_and_a_rise_goes_by_itself()
    {
        BeAt(4);
        World.Step();
        Assert.False(Sees("Medal"));
        BeAt(5);
        BeAt(3);
        World.Step();
        // Only the latest change counts.
        Assert.Equal((false, true), (Sees("Medal"), Sees("LostMedal")));
        Press(Microsoft.Xna.Framework.Input.Keys.Escape);
        Play(0.1);
        Assert.False(Sees("LostMedal"));
        BeAt(4);
        World.Step();
        Assert.True(Sees("Medal"));
        Play(4);
        Assert.False(Sees("Medal"));
        // Once up and down between the same ranks is enough.
        BeAt(3);
        BeAt(4);
        Play(0.1);
        Assert.False(Sees("Medal") || Sees("LostMedal"));
    }

    [Fact]
    public void A_level_waits_for_the_bare_lobby_and_keeps_nobody_else_waiting()
    {
        effects.EnqueueVfx(nameof(VFXLevelUpDown), 12, true);
        BeAt(4);
        BeAt(5);
        World.Step();
        // The level was queued first, but the medal overtakes it and isn't held back by it.
        Assert.Equal((true, false), (Sees("Medal"), Sees("Level")));
        Play(0.5);
        // The medal has been up for only half a second, so it is the logout that removes it.
        GlobalApp.Resolve<IAuthentication>().Logout(false);
        Play(0.2);
        Assert.False(Sees("Medal"));
    }

    [Fact]
    public void No_rank_lies_on_a_hand_that_is_played()
    {
        var match = new SampleMatch();
        Services.Serve<ITLMN2Server>(match);
        match.Open(4, TLMN2Category.Ranked);
        TLMN2GameSpawner.QuickPlay();
        PlayUntil(static () => TLMN2GameSceneComponents.I is { IsStanding: true });
        BeAt(4);
        BeAt(3);
        World.Step();
        Assert.True(Sees("LostMedal"));
        match.Deal();
        // The button can be clicked only when nothing covers it, so the medal shown before the
        // deal must have gone without a key press.
        PlayUntil(() => CanClick("@[Button] Play"));
        BeAt(2);
        Play(0.1);
        Assert.True(CanClick("@[Button] Play"));
    }

    static void BeAt(int rank)
    {
        // Changes the loaded object itself and passes it back to RankData, so the ranks must have
        // been loaded before.
        var mine = (RankedTournamentUser)RankData.I.GetMyRanked(false)!;
        mine.current_rank = new() { rank_id = rank };
        RankData.I.SetUserRanked(mine);
    }
}
