namespace Engine;

/// <summary>One run of a program in its window: played by a person in real time, or off screen from a script.</summary>
public sealed class Launch
{
    public const string Usage = """
          --size WxH         the size of the window, which else opens as it was left
          --script FILE      play off screen from a script; "-" takes its lines from the console as they come
          --shots FOLDER     where the script's pictures go
          --double SECONDS   the script taps each time again so soon after, as people do who click twice
          --window           play the script in a real window, with sound, as fast as a person would
        """;

    /// <summary>The script's name when somebody types it, or another program.</summary>
    private const string Live = "-";

    private readonly (int Width, int Height)? _size;
    private readonly string _shots;
    private readonly double _secondClick;
    private readonly bool _offscreen;

    /// <summary>Takes its options from the command line and starts the engine's clocks.</summary>
    /// <exception cref="FormatException">An option is badly written.</exception>
    public Launch(CommandLine line)
    {
        _size = line.GivenSize();
        Script = line.Value("--script");
        _shots = line.Value("--shots") ?? ".";
        _secondClick = double.Parse(line.Value("--double") ?? "0");
        _offscreen = !line.Flag("--window") && Script != null;
        GameLoop.Reset(Script == null ? TimeProvider.System : new ManualClock());
        if (IsScripted)
            Dice.Seed(1);
    }

    /// <summary>The program adds its own commands and checks.</summary>
    public event Action<ScriptFile>? ScriptStarting;

    /// <summary>The script's file; null when a person plays.</summary>
    public string? Script { get; }

    public bool IsScripted => Script != null;

    /// <summary>Opens the window, lets the program set up its scene and runs to the end.</summary>
    /// <returns>The exit code.</returns>
    public int Run(string title, Action start)
    {
        try
        {
            var (width, height) = _size ?? (Screen.DefaultWidth, Screen.DefaultHeight);
            using var host = new Host(title, width, height, _offscreen) { DrawsEveryFrame = !_offscreen };
            using var sound = _offscreen ? null : new SoundDevice();

            // The desktop makes it the one to play on a moment later.
            host.Window.SoundDeviceAdded += () => Timer.Start(1, () => sound?.Open(), realTime: true).ForEngine();
            return Run(host, start);
        }
        catch (PlatformNotSupportedException error)
        {
            Console.Error.WriteLine(error.Message);
            if (!IsScripted)
                Window.ShowError(title, error.Message);
            return 1;
        }
    }

    /// <summary>Runs in a window that is open already, perhaps from an earlier run.</summary>
    /// <inheritdoc cref="Run(string, Action)"/>
    public int Run(Host host, Action start)
    {
        try
        {
            SynchronizationContext.SetSynchronizationContext(MainThread.Context);
            start();
            host.Window.Show(whereLeft: !IsScripted && _size == null);
            if (Script == null)
                host.Run();
            else if (!GameLoop.IsQuitRequested)
                Play(host, Script);
            return 0;
        }
        catch (Exception error) when (error is PlatformNotSupportedException or ScriptException or FileNotFoundException)
        {
            Console.Error.WriteLine(error.Message);
            return 1;
        }
    }

    private void Play(Host host, string path)
    {
        var driver = new ScriptDriver((ManualClock)Time.Clock, host)
        {
            ShotsFolder = _shots, SecondClick = _secondClick, IsInRealTime = !_offscreen || path == Live,
        };
        var script = new ScriptFile(driver);
        ScriptStarting?.Invoke(script);
        try
        {
            if (path == Live)
                script.Converse(Console.In, Console.Out, ShowFailure);
            else
                script.Play(path);
        }
        catch (ScriptException)
        {
            ShowFailure();
            throw;
        }
        finally
        {
            driver.End();
            GameLoop.Shutdown();
        }

        if (driver.Findings.Count > 0)
            throw new ScriptException($"{path} has played, but its layout is faulty:\n{string.Join('\n', driver.Findings)}");

        void ShowFailure()
        {
            Console.Error.WriteLine(LoosePath.DescribeScene());
            driver.Shot("failure");
        }
    }
}
