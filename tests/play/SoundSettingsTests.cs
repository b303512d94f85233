/*
 * Follows the sound settings through one long play: scene changes, toggles, a logout with a new
 * sign-in, and a restart of the program. Heard sums up the audio groups after each change, while
 * an Ear on the sound manager's object listens in each frame. Every step starts from the settings
 * that the one before left behind, so their order matters.
 */
namespace Tolvix.Tests;

public sealed class SoundSettingsTests : ProgramTest
{
    /// <summary>
    /// Music and sounds count as heard only near full level, but the master counts at any volume
    /// above zero, so a slider at 0.25 still gives true.
    /// </summary>
    static (bool Music, bool Sounds, bool Anything) Heard => (AudioGroup.Music.Level > -1, AudioGroup.Sound.Level > -1, AudioGroup.Master.Volume > 0);

    [Fact]
    public void What_was_turned_down_stays_so_in_every_scene_for_every_account_and_after_a_restart()
    {
        Launch();
        EnterAsGuest();
        var ear = Listen();
        Live(() => ear.Music is { Volume: 1, Clip.Name: "MusicLobby" });
        LoadingScene.Load(new GameSceneLoader(), false);
        Live(static () => World.Current.Scenes.Active.EndsWith(GameScenes.GameScene) && !LoadingView.I!.IsActiveAndLoading());
        SoundManager.I!.PlayMusic(SoundNames.MusicGame);
        Live(() => ear.Music is { Volume: 1, Clip.Name: "MusicGame" });
        LoadingScene.Load(new HomeSceneLoader(0, false), false);
        Live(() => LobbyController.I.Exists() && !LoadingView.I!.IsActiveAndLoading() && ear.Music is { Volume: 1, Clip.Name: "MusicLobby" });
        Assert.Equal((true, true, true), Heard);

        UIManager.I!.Show<SettingController>();
        Do("@[Toggle] Music");
        Play(1.5);
        Assert.Equal((false, true, true), Heard);
        Do("@[Toggle] Sound");
        See("@[Slider] Volume").Get<Slider>()!.Value = 0.25f;
        Play(1.5);
        Assert.Equal((false, false, true), Heard);

        SettingController.LogoutAndRestart().Forget();
        Live(() => Sees("@[Button] Device"));
        Do("@[Button] Device");
        ReturnToLobby();
        Assert.Equal((false, false, true), Heard);
        UIManager.I!.Show<SettingController>();
        Do("@[Toggle] Sound");
        Do("@[Toggle] Mute");
        Play(1.5);
        // Mute silences the master alone: the sound group is up again and the music group stays
        // down.
        Assert.Equal((false, true, false), Heard);
        // Must be read before the program ends, because the ear belongs to this run's sound
        // manager.
        Assert.Empty(ear.Faults);

        EndProgram();
        Launch();
        ReturnToLobby();
        Assert.Equal((false, true, false), Heard);
        UIManager.I!.Show<GameSettingController>();
        Do("@[Toggle] Mute");
        Play(1.5);
        Assert.Equal(0.25, See("@[Slider] Volume").Get<Slider>()!.Value, 0.001);
        // A volume of 0.25 is 20 · log10(0.25), about -12.04 decibels.
        Assert.Equal(-12, AudioGroup.Master.Level, 0.1);
        Do("@[Toggle] Music");
        Play(1.5);
        Assert.Equal((true, true, true), Heard);
    }

    static Ear Listen() => SoundManager.I!.Host.Add<Ear>();

    /// <summary>Notes what would hurt: music that breaks off, and a sound that begins twice at once.</summary>
    sealed class Ear : Component
    {
        AudioClip? lastTrack;
        float lastVolume;

        public List<string> Faults { get; } = [];

        public AudioSource Music => Host.Children.First(static child => child.Name == "music-src").Get<AudioSource>()!;

        protected override void OnLateUpdate()
        {
            // A track may change only once the previous frame's volume was down to 0.3 or less.
            // The volume starts at 0, so the first track is no fault.
            if (Music.Clip != lastTrack && lastVolume > 0.3f) Faults.Add($"{lastTrack?.Name} breaks off at {lastVolume}");
            (lastTrack, lastVolume) = (Music.Clip, Music.Volume);
            // Sources less than 0.03 seconds into their clip have just begun. Two of them with the
            // same clip are a fault, two with different clips are not.
            var begun = Host.GetAllInChildren<AudioSource>().Where(static source => source is { IsPlaying: true, Time: < 0.03f }).GroupBy(static source => source.Clip);
            Faults.AddRange(begun.Where(static sources => sources.Count() > 1).Select(static sources => $"{sources.Key?.Name} runs over itself"));
        }
    }
}
