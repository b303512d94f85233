/*
 * Runs the sound manager against authored tables and real sound resources, and checks which
 * sources play, how loud they are and what is loaded. The constructor serves the store, the
 * resources and the settings, then adds the manager and loads the default phase, so each test
 * starts with the button click ready. Tests change the shared store or call the manager, let game
 * time pass, and then look at the audio sources below the manager's object. Loading and composing
 * take real time, so those are awaited and not merely played through.
 */
namespace Tolvix.Tests;

public sealed class SoundManagerTests : PersonTest
{
    readonly LocalStore store = new();
    readonly BuildInResourceManager resources;
    readonly SoundManager sounds;

    public SoundManagerTests()
    {
        ServeAuthoredTables();
        App.Serve<ILocalBaseStore>(store);
        App.Serve<IResourceManager>(resources = new SceneObject("Resources").Add<BuildInResourceManager>());
        App.Serve<ISoundSetting>(Templates.Instantiate("SoundSetting").Get<SoundSetting>()!);
        sounds = new SceneObject("Sounds").Add<SoundManager>();
        Load(SoundPhase.Default);
    }

    /// <summary>
    /// Looked up afresh at each call, so it shows what is playing now; music counts too if it is
    /// on.
    /// </summary>
    IEnumerable<AudioSource> Playing => sounds.Host.GetAllInChildren<AudioSource>().Where(source => source.IsPlaying);

    AudioSource Music => sounds.Host.Children.First(child => child.Name == "music-src").Get<AudioSource>()!;

    [Fact]
    public void Ten_sounds_play_at_once_and_their_sources_come_back()
    {
        var click = AssetSounds.I!.GetSound(SoundNames.ButtonClick, MixerGroup.UI);
        // Two who call for the same sound at once get one.
        for (var i = 0; i < 2; i++) sounds.PlaySound(click);
        Assert.Single(Playing);
        // One click is already playing, so ten more calls end at ten sources and not at eleven.
        for (var i = 0; i < 10; i++) sounds.PlaySound(click, new Vector2(i, 0));
        Assert.Equal(10, Playing.Count());
        Play(1);
        Assert.Empty(Playing);

        var target = new SceneObject("target");
        sounds.PlaySound(click, target);
        // The target moves after the sound has begun; one short step must bring the source along
        // while the click still lasts.
        target.Rect.Position = new Vector2(700, 300);
        World.Step(0.01);
        Assert.Equal(new Vector2(700, 300), Assert.Single(Playing).Rect.Position);
        // The sound outlives its target here, and the frames that follow must cope with a target
        // that is gone.
        target.Destroy();
        Play(1);

        var loops = true;
        sounds.PlaySoundLoop(click, () => loops);
        // A condition that is false from the start gives no lasting loop, so after 3 seconds only
        // the first of the two is left.
        sounds.PlaySoundLoop(click, () => false);
        Play(3);
        Assert.Single(Playing);
        loops = false;
        Play(0.1);
        Assert.Empty(Playing);

        store.SoundOn.Value = false;
        sounds.PlaySound(click);
        Assert.Empty(Playing);
    }

    [Fact]
    public void Music_heads_for_what_was_asked_for_last()
    {
        sounds.PlayMusic(SoundNames.MusicLobby);
        // Asked for before the lobby track could begin; the later call wins, and 1.1 seconds after
        // the track is set it has full volume.
        sounds.PlayMusic(SoundNames.MusicGame);
        AwaitTrack("MusicGame");
        Play(1.1);
        Assert.Equal(1, Music.Volume);

        sounds.PlayMusic(SoundNames.MusicLobby);
        AwaitTrack("MusicLobby");

        sounds.StopMusic();
        Play(0.3);
        // Comes 0.3 seconds into the stop, so the same track has to turn round and rise to full
        // volume again.
        sounds.PlayMusic(SoundNames.MusicLobby);
        Play(1.2);
        Assert.Equal((true, 1f), (Music.IsPlaying, Music.Volume));
        sounds.PauseMusic(true);
        var time = Music.Time;
        Play(1);
        sounds.PauseMusic(false);
        Play(0.1);
        // About 1.1 seconds have passed since the time was read, but only the 0.1 after the pause
        // may count.
        Assert.InRange(Music.Time - time, 0.05, 0.15);
        sounds.PlayMusic(SoundNames.MusicGame);
        // Waits until the change of tracks has begun to lower the volume, so that the stop falls
        // in the middle of it and must cancel the track to come.
        Await(() => Music.Volume < 1);
        sounds.StopMusic();
        Play(3);
        Assert.Null(Music.Clip);
    }

    [Fact]
    public void A_track_with_a_pause_gets_quieter_and_comes_again()
    {
        var track = AudioClip.Read("Hum\n  sine length=3: A4");
        Await(() => track.IsReady);
        var music = sounds.Host.GetAllInChildren<MusicManager>(true).Single();
        // The track lasts 3 seconds and the pause after it 2. At 1.5 it is at full volume, at 2.7
        // it is fading towards its end, and at 3.5 it is silent inside the pause.
        music.Play(track, 2);
        Play(1.5);
        Assert.Equal(1, Music.Volume);
        Play(1.2);
        Assert.InRange(Music.Volume, 0.01f, 0.9f);
        Play(0.8);
        Assert.Equal((false, 0f), (Music.IsPlaying, Music.Volume));
        // An advertisement in the pause hears nothing of it.
        music.PauseMusic();
        // Without the hold the track would be back after 5 seconds in all; here 6.5 have passed
        // and it must still be silent.
        Play(3);
        Assert.False(Music.IsPlaying);
        music.ResumeMusic();
        Play(3);
        Assert.Equal((true, 1f), (Music.IsPlaying, Music.Volume));
    }

    [Fact]
    public void Phases_load_and_free_their_sounds()
    {
        Assert.Null(AssetSounds.I!.GetSound("play1", false));
        Load(SoundPhase.GameScene, SoundPhase.TLMN);
        // The name asked for and the name of the clip differ: play1 leads to TLPlay1, and only
        // once its phase is loaded.
        Assert.Equal("TLPlay1", AssetSounds.I.GetSound("play1", false)?.Name);
        Assert.NotNull(AssetSounds.I.GetSound(SoundNames.DealCards, MixerGroup.SoundEffect));
        AssetSounds.I.UnloadPhase(SoundPhase.TLMN, SoundPhase.Default);
        Assert.Equal((ResourceState.Idle, ResourceState.Loaded, ResourceState.Loaded), (StateOf("TLPlay1"), StateOf("DealCards"), StateOf("ButtonClick")));
        Assert.Null(AssetSounds.I.GetSound(SoundNames.TLPlay1, MixerGroup.SoundEffect));
        // The first request after unloading gives null but sets the loading going, so asking again
        // in time brings the sound back.
        Await(() => AssetSounds.I.GetSound(SoundNames.TLPlay1, MixerGroup.SoundEffect) != null);
        var config = GlobalApp.Resolve<IConfigAll>().ConfigAudio;
        Assert.Empty(config.Records.Where(sound => resources.Get($"SOUND_{sound.Name}") == null).Select(sound => sound.Name));
        // Every name but None needs a record in the audio table, and by the check above each
        // record needs a resource, so a new sound has to be added in all three places.
        Assert.Empty(Enum.GetValues<SoundNames>().Except([SoundNames.None, .. config.Records.Select(sound => sound.Id)]));
    }

    [Fact]
    public void Levels_follow_the_settings_and_muted_stays_silent()
    {
        Assert.Equal(0, AudioGroup.Master.Level);
        store.VolumeDecibel.Value = -12;
        Assert.Equal(-12, AudioGroup.Master.Level);
        store.Mute.Value = true;
        Play(1);
        // A volume set while muted must not be heard at once, yet it must be the one that applies
        // when the mute ends.
        store.VolumeDecibel.Value = -6;
        Assert.Equal(AudioGroup.Silence, AudioGroup.Master.Level);
        store.Mute.Value = false;
        Play(1);
        Assert.Equal(-6, AudioGroup.Master.Level);
        // Off and on again within one fade.
        store.MusicOn.Value = false;
        Play(0.25);
        // After a quarter of a second the level is on its way down, neither at 0 nor at silence,
        // and turning music on again must lead it back from there.
        Assert.InRange(AudioGroup.Music.Level, -50, -30);
        store.MusicOn.Value = true;
        Play(1.1);
        Assert.Equal(0, AudioGroup.Music.Level);
        store.VolumeDecibel.Value = 6;
        // A setting above zero does not raise the level by that much: 6 ends at 0.0001.
        Assert.Equal(0.0001f, AudioGroup.Master.Level);
    }

    [Fact]
    public void What_a_person_presses_clicks()
    {
        Templates.Add("TestControls", "test", """
            <Object anchor="stretch">
              <Button name="Plain" with="Image" x="-300" size="100"/>
              <Button name="Popping" with="Image SoundClickButton" x="0" size="100" sound="PopSFX"/>
              <Toggle name="Toggle" with="Image" x="300" size="100"/>
            </Object>
            """);
        var controls = Templates.Instantiate("TestControls");
        // Set by code and not by a press, so it must make no sound.
        controls.Find("Toggle")!.Get<Toggle>()!.IsOn = true;
        Assert.Empty(Playing);
        foreach (var (control, sound) in new[] { ("Plain", "ButtonClick"), ("Popping", "PopSFX"), ("Toggle", "ButtonClick") })
        {
            Click(control);
            // Exactly one source may play, so a control with a sound of its own has it in place of
            // the usual click, not on top of it.
            Assert.Equal(sound, Assert.Single(Playing).Clip?.Name);
        }
        // The template was added to a shared register and is taken out again, so that it does not
        // stay for other tests.
        Templates.Remove("TestControls");
    }

    /// <summary>It is composed beside the frames, however long that takes.</summary>
    void AwaitTrack(string name) => Await(() =>
    {
        // Each look at the condition moves the game on by 20 milliseconds, so fades go on while
        // the track is being made.
        World.Step(0.02);
        return Music.Clip?.Name == name;
    });

    void Load(params string[] phases)
    {
        // The preloading is a routine of the world; returning before it has ended would let
        // GetSound answer null.
        var loading = World.StartRoutine(AssetSounds.I!.PreloadPhase(phases));
        Await(() => !loading.IsRunning);
    }

    ResourceState StateOf(string sound) => resources.Get($"SOUND_{sound}")!.State;
}
