using Server;
using Tables;

namespace Launcher;

/// <summary>What the command line, and the head of a script, ask of a run.</summary>
internal sealed record PlayOptions
{
    public const string Title = "Hearthmarch";

    public const string Usage = """
          --server HOST:PORT play on that login server, not on the local one
          --data FOLDER      where the player's data is kept
          --developer        allow the GM commands
          --scenario NAME    go straight into a prepared world (assets/scenarios), in developer mode and a folder of its own
          --language N       1 Arabic, 10 English, 15 German, 40 Chinese
          --delay MS         hold the server's answers back, as a slow line does
          --seed N           what the dice of a new world follow from; a script's is 1
          --platform FILE    what the platform's stand-in says: maintenance, updates, failures (docs/platform.md)
        """;

    public required string Data { get; init; }

    /// <summary>The data folder was made for this run and goes with it.</summary>
    public bool IsThrowaway { get; init; }

    /// <summary>A script plays, and other players of its own with it.</summary>
    public bool IsScripted { get; init; }

    public string? Server { get; init; }

    public string? PlatformFile { get; init; }

    public bool IsDeveloper { get; init; }

    public int? Language { get; init; }

    /// <summary>The milliseconds that an answer of the server is on its way.</summary>
    public int? Delay { get; init; }

    /// <summary>What the dice of a new world follow from; null for any.</summary>
    public int? Seed { get; init; }

    /// <summary>The GM lines that prepare a new world.</summary>
    public string[]? Scenario { get; init; }

    public string WorldFolder => Path.Combine(Data, "server");

    public string WorldFile => Path.Combine(WorldFolder, ServerOptions.DatabaseName);

    /// <exception cref="FormatException">The command line is badly written.</exception>
    public static PlayOptions Read(CommandLine line, string? script)
    {
        var (server, data, platform) = (line.Value("--server"), line.Value("--data"), line.Value("--platform"));
        var scenario = line.Value("--scenario") ?? ScenarioOf(script);
        var language = line.Value("--language");
        var delay = line.Value("--delay");
        var seed = line.Value("--seed");
        var isDeveloper = line.Flag("--developer") || scenario != null || script != null;
        line.RefuseRest();
        if (server != null && !HostAndPort.IsAddress(server))
            throw new FormatException($"\"{server}\" is no HOST:PORT.");
        if (server != null && scenario != null)
            throw new FormatException("A scenario needs the local server.");

        return new PlayOptions
        {
            IsScripted = script != null,
            Server = server,
            PlatformFile = platform,
            IsDeveloper = isDeveloper,
            Language = language == null ? null : int.Parse(language),
            Delay = delay == null ? null : int.Parse(delay),
            Seed = seed == null ? null : int.Parse(seed),
            Scenario = scenario == null ? null : ReadScenario(scenario),
            IsThrowaway = data == null && script != null,
            Data = data ?? (script != null ? Directory.CreateTempSubdirectory("road-").FullName
                : scenario != null ? Path.Combine(AppFolders.UserData($"{Title}-scenarios"), scenario)
                : AppFolders.UserData(Title)),
        };
    }

    private static string? ScenarioOf(string? script) =>
        File.Exists(script)
            && File.ReadLines(script).Select(ScriptFile.Words).FirstOrDefault(line => line.Length > 0) is ["scenario", .. var words]
            ? string.Join(' ', words)
            : null;

    /// <param name="scenario">The name of its file, and perhaps one more line.</param>
    private static string[] ReadScenario(string scenario)
    {
        var words = scenario.Split(' ', 2);
        var files = Directory.GetFiles(Path.Combine(ContentFolder.Find(), "scenarios"))
            .ToDictionary(file => Path.GetFileNameWithoutExtension(file));
        var lines = File.ReadAllLines(files.GetValueOrDefault(words[0])
            ?? throw new FormatException($"There is no scenario \"{words[0]}\", only {string.Join(", ", files.Keys.Order())}."));
        return [.. lines, .. words[1..]];
    }
}
