using System.Text.RegularExpressions;

namespace Engine;

/// <summary>Plays a text file with one command a line on a <see cref="ScriptDriver"/>. The commands are listed in docs/scripts.md.</summary>
public sealed partial class ScriptFile
{
    private readonly ScriptDriver _driver;

    public ScriptFile(ScriptDriver driver)
    {
        _driver = driver;
        Commands = new()
        {
            ["wait"] = words => driver.WaitFor(words[0]),
            ["gone"] = words => driver.WaitUntilGone(words[0]),
            ["expect"] = words => driver.Expect(words[0], words[1]),
            ["pause"] = words => driver.Pause(double.Parse(words[0])),
            ["patience"] = words => driver.Patience = double.Parse(words[0]),
            ["tap"] = words => driver.Tap(Point(words[0])),
            ["hover"] = words => InputFeed.MovePointer(Point(words[0])),
            ["drag"] = Drag,
            ["wheel"] = words => driver.TurnWheel(Point(words[0]), float.Parse(words[1])),
            ["type"] = words => driver.Type(words[0]),
            ["compose"] = words => driver.Compose(words[0]),
            ["key"] = words => driver.PressKey(Name<Key>(words[^1]), words[..^1].Aggregate(KeyModifiers.None, (all, one) => all | Name<KeyModifiers>(one))),
            ["focus"] = words => GameLoop.SetFocus(bool.Parse(words[0])),
            ["shot"] = words => driver.Shot(words[0]),
        };
    }

    /// <summary>The commands by their first word; a program adds its own. Each gets the words that follow.</summary>
    public Dictionary<string, Action<string[]>> Commands { get; }

    /// <exception cref="ScriptException">A line failed, or the program logged an exception; the message names file and line.</exception>
    public void Play(string path)
    {
        string? crash = null;
        Log.Written += NoteCrash;
        try
        {
            foreach (var (index, line) in File.ReadLines(path).Index())
            {
                if ((Run(line, Path.GetDirectoryName(path)!) ?? crash) is { } problem)
                    throw new ScriptException($"{path}({index + 1}): {line.Trim()}: {problem}");
            }
        }
        finally
        {
            Log.Written -= NoteCrash;
        }

        void NoteCrash(string message, string stackTrace, LogKind kind) => crash ??= kind == LogKind.Exception ? message : null;
    }

    [GeneratedRegex("\"(?<word>[^\"]*)\"|(?<word>[^\\s\"]+)")]
    private static partial Regex Word();

    private static T Name<T>(string word) where T : struct, Enum => Enum.Parse<T>(word, ignoreCase: true);

    private static Vector2? Pair(string word) =>
        word.Split(',') is [var x, var y] && float.TryParse(x, out var across) && float.TryParse(y, out var up) ? new Vector2(across, up) : null;

    /// <returns>What went wrong, or null.</returns>
    private string? Run(string line, string folder)
    {
        if (line.TrimStart() is "" or ['#', ..])
            return null;

        string[] words = [.. Word().Matches(line).Select(match => match.Groups["word"].Value)];
        try
        {
            if (words[0] == "include")
                Play(Path.Combine(folder, words[1]));
            else if (Commands.TryGetValue(words[0], out var command))
                command(words[1..]);
            else
                return "There is no such command.";
            return null;
        }
        catch (IndexOutOfRangeException)
        {
            return "The command needs more words.";
        }
        catch (Exception error) when (error is ScriptException or FormatException or ArgumentException or IOException)
        {
            return error.Message;
        }
    }

    private void Drag(string[] words)
    {
        var from = Point(words[0]);
        var (to, rest) = words[1] == "by" ? (from + (Pair(words[2]) ?? throw new FormatException("\"by\" takes x,y.")), 3) : (Point(words[1]), 2);
        _driver.Drag(from, to, words.Length > rest ? double.Parse(words[rest]) : 0.3);
    }

    private Vector2 Point(string word) => Pair(word) ?? _driver.PointOf(word);
}
