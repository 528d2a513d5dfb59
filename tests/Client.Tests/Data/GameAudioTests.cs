/*
 * Checks which sounds can be heard after game events. LoadBank brings in the main bank, the
 * AudioManager is told what happens, and Hears or Audio.Audible shows the clips that are playing.
 * The sounds depend on states set earlier, so the steps of the long music test have to stay in
 * their order.
 */
namespace Client.Tests;

public sealed class GameAudioTests : ClientTest
{
    public GameAudioTests() => Boot();

    private static AudioManager Sound => AudioManager.Instance;

    [Fact]
    public void Nothing_plays_before_a_bank_has_loaded_but_whoever_waits_is_answered()
    {
        var answers = 0;
        // Adds 100 where the event adds 1, so the total of 1 shows that only the event's callback
        // ran.
        CoreUtils.audioService.LoadBank("no such bank", () => answers += 100);
        Step(2);
        Sound.PlayEvent(AudioManager.StartEvent, callback: () => answers++);
        Step(2);
        Assert.Equal(1, answers);
        Assert.Empty(Audio.Audible);
    }

    [Fact]
    public void Stored_volumes_apply_at_the_start()
    {
        // Has to be stored before the bank loads. The theme that otherwise plays from then on is
        // silent, and only the effect is left.
        Preferences.SetFloat("BGMVolume", 0);
        LoadBank();
        Sound.PlaySound(AudioEvent.UIBuildOk);
        Assert.Equal(["set_down"], Audio.Audible);
    }

    [Fact]
    public void Music_and_ambience_follow_place_and_time_of_day()
    {
        LoadBank();
        Hears("theme");

        var city = new SceneObject("city");
        Sound.PlayCivilizationSound(301, isCreate: true);
        Hears("myrrowen");
        // Stays 0 to the end: replacing the music again and again must not run this callback.
        var ends = 0;
        Sound.PlayEvent(AudioManager.LoginCompleteEvent, callback: () => ends++);
        Sound.PlayInnerCitySound(4, city);
        Sound.PlayInnerCitySound(1, city);
        Hears("hearth", "town");

        Sound.SetCityViewState(false);
        Sound.StopInnerCitySound();
        Hears("meadow", "road");
        Sound.SetTimeState(false);
        Sound.SetTimeSwitch(false);
        Hears("embers", "night");
        // 399.9 * 20 = 7998: at this zoom "heights" takes the place of "night", while the war
        // music replaces "embers".
        Sound.SetMapZoomRTPC(399.9f * 20);
        Sound.PlaySound(AudioEvent.MusicPvpStart);
        Hears("clash", "heights");

        // A window with music of its own gives back the war, not the peace before it.
        Sound.PlaySound(AudioEvent.UILotterySonvelEvent_Start);
        Hears("heights", "sanctuary");
        Sound.PlaySound(AudioEvent.UILotterySonvelEvent_End);
        Hears("clash", "heights");
        Sound.PlaySound(AudioEvent.MusicPvpEnd);
        Hears("embers", "heights");
        Assert.Equal(0, ends);
    }

    [Fact]
    public void A_button_that_closes_its_own_window_is_heard_to_the_end()
    {
        LoadBank();
        var button = new SceneObject("button").Add<GameButton>();
        button.TriggerClick();
        // Destroyed in the same frame as the click, so the sound must not depend on the button's
        // object.
        button.Object.Destroy();
        Step(2);
        Assert.Contains("click", Audio.Audible);
    }

    [Fact]
    public void Keep_one_refuses_a_second_sound_until_the_first_has_freed_the_object()
    {
        LoadBank();
        var unit = new SceneObject("unit");
        // With unregister the object is freed when the sound has ended; the four seconds below are
        // long enough for that.
        Assert.True(Sound.Play3DSound(AudioEvent.BattleCry, unit, keepOne: true, unregister: true));
        Assert.False(Sound.Play3DSound(AudioEvent.BattleCry, unit, keepOne: true));
        Clock.Run(4);
        Assert.True(Sound.Play3DSound(AudioEvent.BattleCry, unit, keepOne: true));
    }

    /// <summary>
    /// Each letter is a notification, "o" for opening and "c" for closing. An opening in the same
    /// round silences the closing sound, whichever comes first.
    /// </summary>
    [Theory]
    [InlineData("c", true)]
    [InlineData("co", false)]
    [InlineData("oc", false)]
    public void A_help_tip_that_replaces_another_makes_no_closing_sound(string openingsAndClosings, bool heard)
    {
        LoadBank();
        var mediator = new GlobalAudioMediator();
        Facade.RegisterMediator(mediator);
        foreach (var opens in openingsAndClosings.Select(letter => letter == 'o'))
            Facade.SendNotification("AudioHelpTip",
                new AudioData { IsOpenTip = opens, AudioEvent = opens ? default : AudioEvent.WindowTipClose });
        // The sound is decided here, after all notifications have been collected, so nothing can
        // be concluded before this call.
        mediator.LateUpdate();
        Assert.Equal(heard, Audio.Audible.Contains("tip_close"));
    }

    [Fact]
    public void The_bank_knows_every_registered_event()
    {
        LoadBank();
        // Lets warnings through, since a missing event shows only as a logged line.
        Log.Filter = LogKind.Warning;
        AudioEventRegister.Register((sound, _, _) =>
        {
            Sound.PlaySound(sound);
            Sound.StopSound(sound);
        });
        // A counter-check: this unknown name must give the one warning, which proves that the loop
        // above would have been noticed had it failed.
        Sound.PlaySound("nobody wrote this");
        Assert.Contains("nobody wrote this", Assert.Single(Logged, line => line.Contains("No sound bank")));
    }

    private void LoadBank()
    {
        Sound.LoadMainBank();
        Step(2);
    }

    private void Hears(params string[] sounds)
    {
        // Gives changes 0.2 seconds to take effect. The clips are sorted before comparing, so the
        // expected names must be given in alphabetical order.
        Clock.Run(0.2);
        Assert.Equal(sounds, Audio.Audible.Order());
    }
}
