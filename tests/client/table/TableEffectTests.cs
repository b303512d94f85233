/*
 * Checks the short-lived effects of a table: words at the seats, flying coins, the clock and the
 * countdown to a start. They all run by the played time, so the tests stop just before and just
 * after a moment and compare both. What an effect has shown must be gone afterwards, and whoever
 * waits for its end must be told, also when it is cut short.
 */
namespace Tolvix.Tests;

public sealed class TableEffectTests : TableTest
{
    InGameCharacterTexts Texts => Table.Texts!;

    /// <summary>
    /// Counts active children only, for words that were taken back may stay in the container
    /// switched off.
    /// </summary>
    int Shown => Texts.Container.Children.Count(static item => item.ActiveSelf);

    [Fact]
    public void Words_go_one_a_frame_or_when_they_are_told_to()
    {
        // Without an end of its own, this text stays until it is collected by the id returned
        // here.
        var held = Seats[1].PlayVFXText(VFXTexts.First, false, 0, false);
        var (first, second) = (Seats[2].PlayVFXText(VFXTexts.Pass, true, 0.5f, false), Seats[3].PlayVFXText(VFXTexts.Pass, true, 0.5f, false));
        Assert.Equal([held + 1, held + 2], [first, second]);
        Play(0.48);
        Assert.Equal(3, Shown);
        // Both texts of 0.5 seconds are due in this long frame, but only one goes. The other
        // follows in the next frame, however short.
        World.Step(0.1);
        Assert.Equal(2, Shown);
        World.Step(0.001);
        Assert.Equal(1, Shown);
        Seats[1].CollectAllVFXTexts();
        // Collecting an id that is already gone must do nothing.
        Seats[1].CollectVFXText(held);
        Assert.Equal(0, Shown);

        // A text that goes by itself needs a duration above 0. With 0 none is shown, and -1 comes
        // back in place of an id.
        Assert.Equal(-1, Texts.PlayTMPTextAtTarget(Seats[1].TextMeshEffectHole!, "+5", VFXTmpText.GoldInc, true, 0, false, SoundNames.None, -1));
        ExpectError("false duration");
    }

    [Fact]
    public void What_flies_arrives_in_its_time_and_goes_back_also_when_its_table_closes()
    {
        var (arrived, isDone) = (0, false);
        var path = PlayerBeziers.GetGoldBezierVFX(Seats[1], Seats[2])!;
        var coins = Table.Find<GamePool>().FlyGoldPool!;
        // At speed 2 a flight takes about 1 / 2 second and the coins start 0.1 apart, so they
        // arrive at about 0.5, 0.6 and 0.7. The 0.2 passed to the first chain holds back its end
        // until about 0.9.
        var config = new BezierMoveVFXConfig { Count = 3, DelayItem = 0.1f, Speed = 2 };
        Table.StartRoutine(path.FlyByChainCoroutine(Table, coins, null, config, null, () => arrived++, 0.2f, onFinishedChain: () => isDone = true));
        Play(0.46);
        Assert.Equal(0, arrived);
        Play(0.06);
        Assert.Equal(1, arrived);
        Play(0.2);
        Assert.Equal((3, false), (arrived, isDone));
        Play(0.26);
        Assert.True(isDone);

        var flyer = new SceneObject("Flyer", Table.Host).Add<FlightHost>();
        isDone = false;
        Table.StartRoutine(path.FlyByChainCoroutine(flyer, coins, null, config, onFinishedChain: () => isDone = true));
        Play(0.3);
        // After 0.3 seconds coins are still in the air. Destroying the component that carries the
        // flight must call the end and take them off the table.
        flyer.Host.Destroy();
        Play(0.1);
        Assert.True(isDone);
        Assert.DoesNotContain(Table.Find<GamePool>().Host.Children, static coin => coin.Name == "FlyGold");
        // From a seat to itself there is no path.
        Assert.Null(PlayerBeziers.GetGoldBezierVFX(Seats[1], Seats[1]));
    }

    [Theory]
    [InlineData(3.5f, false, "4 3 2 1")]
    [InlineData(3.5f, true, "3 2 1 0")]
    public void The_clock_counts_and_goes(float seconds, bool floor, string shown)
    {
        var clock = Templates.Instantiate("VFXClock", Table.Host).Get<VFXClock>()!;
        clock.Floor = floor;
        clock.Show(seconds, false);
        var texts = new List<string>();
        // Looks every 0.1 seconds and notes a text only when it has changed and the clock is
        // visible.
        for (var end = Now + 4; Now < end; Play(0.1))
            if (clock.Container.ActiveSelf && (texts.Count == 0 || texts[^1] != clock.TextTime.Text)) texts.Add(clock.TextTime.Text);
        Assert.Equal((shown, false), (string.Join(' ', texts), clock.Container.ActiveSelf));
    }

    [Fact]
    public void A_start_is_counted_down_and_each_caller_is_told_once()
    {
        var countdown = Templates.Instantiate("VFXStartGameCountdown", Table.Host).Get<VFXStartGameCountdown>()!;
        List<string> ended = [];
        countdown.Play(5, false, () => ended.Add("first"));
        Play(1.5);
        Assert.Equal("4", countdown.TextCountdown!.Text);
        // A countdown of 0 tells its caller at once and leaves the running one alone. The next
        // call replaces that one, whose caller is then told before its time.
        countdown.Play(0, false, () => ended.Add("nothing"));
        Assert.True(countdown.IsPlaying);
        countdown.Play(2, false, () => ended.Add("second"));
        Assert.Equal(["nothing", "first"], ended);
        Play(1.9);
        Assert.Equal(("1", true), (countdown.TextCountdown.Text, countdown.IsPlaying));
        Play(0.2);
        // The countdown has already ended by itself, so Stop must not tell the caller again.
        countdown.Stop();
        Assert.Equal(["nothing", "first", "second"], ended);
    }

    sealed class FlightHost : Component;
}
