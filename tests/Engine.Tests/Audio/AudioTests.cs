/*
 * Posts events from a small bank and listens by mixing samples and reading their peaks. The bank
 * and three sound files are written to a temporary content folder, which the constructor puts in
 * place of the usual one and Dispose removes. _ends counts the end callbacks, and Audio.Audible
 * names what sounds at the moment. The mixer and the content folder are shared beyond a single
 * test, so each test has to leave them quiet and restored.
 */
namespace Engine.Tests;

public sealed class AudioTests : EngineTest
{
    /// <summary>
    /// A slot holds one event at a time. A local slot belongs to the object that the event is
    /// posted on, while music is shared by all. Halt plays nothing and so just empties its slot.
    /// </summary>
    private const string Bank = """
        {
          "states": { "time": "day" },
          "parameters": { "volume": 100 },
          "events": {
            "hit": [{ "play": ["loud.wav"], "scale": { "volume": "0: 0, 100: 1" } }],
            "near": [{ "play": ["loud.wav"], "range": 10 }],
            "march": [{ "play": ["day.wav"], "loop": true, "slot": "move", "local": true }],
            "halt": [{ "slot": "move", "local": true }],
            "war": [{ "play": ["loud.wav"], "loop": true, "slot": "music" }],
            "peace": [
              { "play": ["day.wav"], "loop": true, "slot": "music", "when": { "time": "day" } },
              { "play": ["night.wav"], "loop": true, "slot": "music", "when": { "time": "night" } }
            ]
          }
        }
        """;

    /// <summary>
    /// This is read before the constructor's body switches the folder, so it holds the folder that
    /// Dispose has to bring back.
    /// </summary>
    private readonly string _content = AppFolders.Content;
    private int _ends;

    public AudioTests()
    {
        AppFolders.Use(Directory.CreateTempSubdirectory().FullName);
        var folder = Directory.CreateDirectory(Path.Combine(AppFolders.Content, "audio")).FullName;
        File.WriteAllText(Path.Combine(folder, "test.json"), Bank);
        foreach (var name in (string[])["loud", "day", "night"])
            File.WriteAllBytes(Path.Combine(folder, $"{name}.wav"), OneSecondOf(0.8f));
        // Assert.True receives the success of the load, so a bank that cannot be read fails at
        // once. The step lets the answer arrive.
        Audio.LoadBank("test", Assert.True);
        Step();
    }

    /// <summary>
    /// The seconds say when the end is due. Hit lasts one second, an unknown event ends in the next
    /// frame, and march loops, so only the interruption can end it.
    /// </summary>
    [Theory]
    [InlineData("hit", "", 1)]
    [InlineData("nobody wrote this", "", 0)]
    [InlineData("march", "halt", 0.5)]
    [InlineData("march", "destroy", 0.5)]
    [InlineData("march", "park", 0.5)]
    [InlineData("march", "unregister", 0.5)]
    public void The_end_callback_comes_once_and_when_the_sound_is_over(string name, string interruption, double seconds)
    {
        var unit = new SceneObject("unit");
        Audio.Post(name, unit, () => _ends++);
        // Stopping 0.05 early shows that the callback does not come too soon. With 0 seconds
        // nothing runs here, so the callback must not come from within Post either.
        Clock.Run(Math.Max(0, seconds - 0.05));
        Assert.Equal(0, _ends);

        Action? interrupt = interruption switch
        {
            "halt" => () => Audio.Post("halt", unit),
            "destroy" => unit.Destroy,
            "park" => () => unit.Park(null),
            "unregister" => () => Audio.Unregister(unit),
            _ => null,
        };
        interrupt?.Invoke();
        Step(seconds > 0 ? 4 : 1);
        Assert.Equal(1, _ends);
        Clock.Run(2);
        Assert.Equal(1, _ends);
        Assert.Equal(0, Loudest().Left);
    }

    [Fact]
    public void A_slot_holds_one_event_whose_layers_follow_the_states_and_go_on_when_it_is_posted_again()
    {
        Audio.Post("war");
        Audio.Post("peace", onEnd: () => _ends++);
        Clock.Run(0.5);
        // Peace has taken the slot from war, so the loud sound is gone, and only the layer that
        // matches the state day is heard.
        Assert.Equal(["day"], Audio.Audible);

        // Posting the running event again must not end it, so neither callback has come, and the
        // change of state only swaps the layer that is heard.
        Audio.Post("peace", onEnd: () => _ends++);
        Audio.SetState("time", "night");
        Clock.Run(0.5);
        Assert.Equal(["night"], Audio.Audible);
        Assert.Equal(0, _ends);
    }

    [Fact]
    public void Stopping_on_one_object_leaves_the_others_sounding()
    {
        SceneObject a = new("a"), b = new("b");
        Audio.Post("march", a);
        Audio.Post("march", b);
        Audio.Post("halt", a);
        Assert.Single(Audio.Audible);
    }

    [Fact]
    public void Parameters_and_places_set_the_gains()
    {
        Audio.SetParameter("volume", 25);
        Audio.Post("hit");
        // Volume 25 on the scale from 0 to 100 gives a gain of 0.25, and 0.25 times the recorded
        // level of 0.8 is 0.2.
        Assert.Equal(0.2f, Loudest().Left, 0.01f);
        // Hit lasts one second and has to be over, or it would add to the next measurement.
        Clock.Run(1.5);

        new SceneObject("ears").Add<SoundListener>();
        Audio.Post("near", new SceneObject("to the right") { Position = new Vector3(5, 0, 0) });
        var (left, right) = Loudest();
        // At half its range and to the right of the listener, the sound has to be heard on the
        // left too, but at most half as loud as on the right.
        Assert.InRange(left, 0.01f, right / 2);
    }

    /// <summary>The sound device calls the mixer, and an exception there would end the program.</summary>
    [Fact]
    public void A_sound_file_that_was_cut_off_is_silent()
    {
        // The header takes 44 bytes, so 45 leave one byte of sound, half of a 16-bit sample.
        File.WriteAllBytes(Path.Combine(AppFolders.Content, "audio", "loud.wav"), OneSecondOf(0.8f)[..45]);
        Audio.Post("war");
        Assert.Equal(0, Loudest().Left);
        Assert.Contains(Logged, message => message.Contains("loud.wav"));
    }

    [Fact]
    public void Many_loud_sounds_together_do_not_clip()
    {
        // Each unit has its own local slot, so all eight sound together. Their sum would be 8 *
        // 0.8 = 6.4, which has to be held just below or at 1.
        for (var i = 0; i < 8; i++)
            Audio.Post("march", new SceneObject("unit"));
        Assert.InRange(Loudest().Left, 0.9f, 1);
    }

    public override void Dispose()
    {
        base.Dispose();

        // A second of silence lets the limiter recover for the next test.
        Mixer.Mix(new float[Mixer.Rate * 4]);
        // Content still means the temporary folder here. If Use came first, this would delete the
        // real content folder.
        Directory.Delete(AppFolders.Content, recursive: true);
        AppFolders.Use(_content);
    }

    private static (float Left, float Right) Loudest()
    {
        // The samples are interleaved, left before right, so 512 of them are 256 pairs. Each call
        // mixes a new block.
        var samples = new float[512];
        Mixer.Mix(samples);
        return (samples.Chunk(2).Max(frame => frame[0]), samples.Chunk(2).Max(frame => frame[1]));
    }

    /// <summary>
    /// Builds a mono file with 16 bits a sample and 8000 samples a second. All samples have the
    /// same value, so a peak shows the gain wherever in the sound it is measured.
    /// </summary>
    private static byte[] OneSecondOf(float level) =>
    [
        .. "RIFF\0\0\0\0WAVEfmt "u8, 16, 0, 0, 0, 1, 0, 1, 0, .. BitConverter.GetBytes(8000), 0, 0, 0, 0, 2, 0, 16, 0, .. "data\0\0\0\0"u8,
        .. Enumerable.Repeat(BitConverter.GetBytes((short)(level * short.MaxValue)), 8000).SelectMany(bytes => bytes),
    ];
}
