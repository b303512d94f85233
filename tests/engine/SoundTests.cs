/*
 * Checks how recipes become samples, how music loops, how a source keeps its time in a world and
 * how group levels combine. Samples are judged by their bytes, with Loudest turning them into a
 * peak from 0 to 1. Run moves the world on in small steps, so playback is measured in world time.
 * The audio groups are static, so the test that changes their levels has to put them back.
 */
using System.Runtime.InteropServices;
using Tolvix.Engine;

namespace Tolvix.Tests;

public sealed class SoundTests : IDisposable
{
    readonly World world = World.ForTests();

    public void Dispose() => world.Dispose();

    [Fact]
    public void Every_recipe_can_be_heard_and_no_two_sound_alike()
    {
        var seen = new Dictionary<string, string>();
        foreach (var name in AudioClip.Names)
        {
            var recipe = SoundRecipes.Find(name);
            Assert.True(recipe != null, $"{name} can't be understood");
            // Loops skip the checks of loudness, length and likeness, but their recipe must still
            // be found.
            if (recipe.IsLoop) continue;
            var samples = Synth.Render(recipe);
            var loudest = Loudest(samples);
            Assert.True(loudest is > 0.05f and < 0.9f && recipe.Length < 5, $"{name} is {loudest:0.00} loud and {recipe.Length:0.0} s long");
            // The whole output as hex is the key, so two names clash when their samples are equal
            // byte for byte.
            Assert.True(seen.TryAdd(Convert.ToHexString(samples), name), $"{name} sounds like another one");
        }
    }

    [Fact]
    public void Music_repeats_without_a_gap()
    {
        // At tempo 60 a beat lasts one second: C5 on the fourth step starts at 3 s and rings until
        // 5 s, one second past the end of the loop.
        string[] lines = ["Tune tempo=60 beats=4 loop", "  flute step=1 length=2 hold=0.8: A4 . . C5"];
        var recipe = SoundRecipe.Parse("Tune", lines, _ => null);
        Assert.Equal(4, recipe.Length);
        var music = new MusicStream(recipe);
        // Sixteen reads make up the 4 s loop, a quarter second each, so index 16 begins the second
        // pass.
        var quarters = Enumerable.Range(0, 32).Select(_ => music.Read()).ToArray();
        Assert.InRange(Loudest(quarters[0].AsSpan(0, 200)), 0, 0.05f);
        // The last note rings on when the first one comes again, before that one has come up.
        Assert.True(Loudest(quarters[16].AsSpan(0, 200)) > 0.1f);
        Assert.Equal(Loudest(quarters[4]), Loudest(quarters[20]), 0.05f);
    }

    [Theory]
    [InlineData("A", "  sine: H4", "H4")]
    [InlineData("A", "  trumpet: A4", "trumpet")]
    [InlineData("A", "  sine loudness=3: A4", "loudness")]
    [InlineData("A like=B", "  sine: A4", "B")]
    [InlineData("A loop", "  sine: A4", "beats")]
    public void What_is_wrong_in_a_recipe_is_named(string first, string voice, string problem) =>
        Assert.Contains(problem, Assert.Throws<FormatException>(() => SoundRecipe.Parse("A", [first, voice], _ => null)).Message);

    [Fact]
    public void A_source_keeps_time_without_a_device()
    {
        var source = new SceneObject("source").Add<AudioSource>();
        source.Clip = AudioClip.Read("Beeps\n  sine step=1 length=0.1: C5 C5 C5 C5 G5");
        Assert.True(SpinWait.SpinUntil(() => source.Clip.IsReady, 10_000));
        source.Play();
        Run(1);
        source.Pause();
        Run(1);
        Assert.Equal((1f, false), (MathF.Round(source.Time, 2), source.IsPlaying));
        source.Resume();
        source.Pitch = 2;
        Run(1);
        // One second at normal speed, none while paused and one at double pitch give 1 + 0 + 2 =
        // 3.
        Assert.Equal(3, source.Time, 0.1);
        Run(1);
        Assert.False(source.IsPlaying);
        source.Loops = true;
        source.Play();
        Run(10);
        Assert.True(source.IsPlaying);
        source.Host.SetActive(false);
        Assert.False(source.IsPlaying);
    }

    [Fact]
    public void Levels_add_up()
    {
        AudioGroup.Sound.Level = -20;
        AudioGroup.Interface.Level = -20;
        // Levels are decibels and add along the groups: -20 and -20 make -40, and 10^(-40/20) is
        // 0.01.
        Assert.Equal(0.01, AudioGroup.Interface.Volume, 0.0001);
        Assert.Equal(1, AudioGroup.Music.Volume);
        AudioGroup.Sound.Level = AudioGroup.Silence;
        Assert.Equal(0, AudioGroup.Effects.Volume);
        AudioGroup.Sound.Level = AudioGroup.Interface.Level = 0;
    }

    void Run(double seconds)
    {
        for (var i = 0; i < seconds * 20; i++) world.Step(0.05);
    }

    static float Loudest(ReadOnlySpan<byte> samples)
    {
        var loudest = 0;
        // The cast to int comes first because Math.Abs on the short -32768 would throw.
        foreach (var sample in MemoryMarshal.Cast<byte, short>(samples)) loudest = Math.Max(loudest, Math.Abs((int)sample));
        return loudest / 32768f;
    }
}
