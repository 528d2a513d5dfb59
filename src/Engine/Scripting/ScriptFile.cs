using System.Collections.Concurrent;
using System.Text.RegularExpressions;
using Engine.UI;

namespace Engine;

/// <summary>
/// Plays a text file with one command a line on a <see cref="ScriptDriver"/>. The commands are listed in docs/scripts.md.
/// </summary>
public sealed partial class ScriptFile
{
    private const double DragSeconds = 0.3;

    /// <summary>The place where it is already.</summary>
    private const string Pointer = "pointer";

    private static readonly TimeSpan s_frame = TimeSpan.FromSeconds(1.0 / 60);

    private string[] _tolerated = [];
    private volatile string? _error;

    public ScriptFile(ScriptDriver driver)
    {
        Driver = driver;
        Numbers = new ScriptNumbers(driver);
        Commands = new()
        {
            ["wait"] = words => driver.WaitFor(words[0]),
            ["gone"] = words => driver.WaitUntilGone(words[0]),
            ["seen"] = words => Array.ForEach(words, path => driver.WaitUntilSeen(path, isSeen: true)),
            ["unseen"] = words => Array.ForEach(words, path => driver.WaitUntilSeen(path, isSeen: false)),
            ["expect"] = words => driver.Expect(words[0], words[1]),
            ["pause"] = words => driver.Pause(double.Parse(words[0])),
            ["patience"] = words => driver.Patience = double.Parse(words[0]),
            ["tap"] = Tap,
            ["doubletap"] = words => driver.DoubleTap(Point(words[0])),
            ["hold"] = words => driver.Hold(Point(words[0]), words.Length > 1 ? double.Parse(words[1]) : 1),
            ["hover"] = words => driver.Hover(Point(words[0])),
            ["press"] = words => driver.Press(Point(words[0])),
            ["move"] = words => Move(words),
            ["release"] = _ => driver.Release(),
            ["drag"] = Drag,
            ["wheel"] = words => driver.TurnWheel(Point(words[0]), float.Parse(words[1])),
            ["scroll"] = words => driver.ScrollTo(words[0], words[1]),
            ["type"] = words => driver.Type(words[0]),
            ["compose"] = words => driver.Compose(words[0]),
            ["key"] = words =>
                driver.PressKey(Name<Key>(words[^1]),
                words[..^1].Aggregate(KeyModifiers.None, (all, one) => all | Name<KeyModifiers>(one))),
            ["focus"] = words => GameLoop.SetFocus(bool.Parse(words[0])),
            ["resize"] = words => Window.Current?.Resize(int.Parse(words[0]), int.Parse(words[1])),
            ["shot"] = words => driver.Shot(words[0]),
            ["remember"] = words => Numbers.Remember(words[0], Numbers.WaitFor(words[1..])),
            ["check"] = Numbers.Check,
            ["tolerate"] = words => Tolerate(words[0]),
        };
    }

    public ScriptDriver Driver { get; }

    public ScriptNumbers Numbers { get; }

    /// <summary>The commands by their first word; a program adds its own. Each gets the words that follow.</summary>
    public Dictionary<string, Action<string[]>> Commands { get; }

    /// <summary>The program's own kinds of place, written "kind:x,y". Each turns its pair into a point of the screen.</summary>
    public Dictionary<string, Func<Vector2, Vector2>> Places { get; } = [];

    /// <summary>The same for places that are written "kind:name".</summary>
    public Dictionary<string, Func<string, Vector2>> NamedPlaces { get; } = [];

    /// <summary>The program has logged an error since the last line.</summary>
    public bool HasFailed => _error != null;

    /// <summary>The words of a line; none for a comment.</summary>
    public static string[] Words(string line) =>
        line.TrimStart() is ['#', ..] ? [] : [.. Word().Matches(line).Select(match => match.Groups["word"].Value)];

    /// <exception cref="ScriptException">A line failed, or the program logged an error; the message names file and line.</exception>
    public void Play(string path)
    {
        Log.Written += NoteError;
        try
        {
            PlayLines(path, []);
        }
        finally
        {
            Log.Written -= NoteError;
        }
    }

    /// <summary>
    /// Plays lines as they come. Each is answered with "ok" and what it asks for, or with "failed" and the reason. Between them the
    /// program goes on.
    /// </summary>
    /// <param name="input">Its end ends the run.</param>
    /// <param name="output">Gets one line for each.</param>
    /// <param name="failed">Runs at each failure, before the answer.</param>
    public void Converse(TextReader input, TextWriter output, Action failed)
    {
        var answer = "";
        Commands["text"] = words => answer = Driver.TextOf(words[0]).Replace("\n", " | ");
        Commands["number"] = words => answer = $"{Numbers.WaitFor(words)}";
        var lines = new BlockingCollection<string>();
        _ = Task.Run(() => Hear(input, lines));
        Log.Written += NoteError;
        while (!lines.IsCompleted && !GameLoop.IsQuitRequested)
        {
            if (!lines.TryTake(out var line, s_frame))
            {
                Driver.Pause(s_frame.TotalSeconds);
                continue;
            }

            answer = "";
            var failure = Run(Words(line), Environment.CurrentDirectory);
            failure = $"{Interlocked.Exchange(ref _error, null)} {failure}".Trim();
            if (failure.Length > 0)
                failed();
            output.WriteLine((failure.Length > 0 ? $"failed {failure}" : $"ok {answer}").ReplaceLineEndings(" ").TrimEnd());
            output.Flush();
        }

        Log.Written -= NoteError;
    }

    /// <summary>From here on, a logged error that contains the text is expected.</summary>
    public void Tolerate(string text) => _tolerated = [.. _tolerated, text];

    [GeneratedRegex("\"(?<word>[^\"]*)\"|(?<word>[^\\s\"]+)")]
    private static partial Regex Word();

    private static void Hear(TextReader input, BlockingCollection<string> lines)
    {
        while (input.ReadLine() is { } line)
            lines.Add(line);
        lines.CompleteAdding();
    }

    private static T Name<T>(string word) where T : struct, Enum => Enum.Parse<T>(word, ignoreCase: true);

    private static Vector2? Pair(string word) =>
        word.Split(',') is [var x, var y] && float.TryParse(x, out var across) && float.TryParse(y, out var up)
            ? new Vector2(across, up) : null;

    /// <summary>Whether the place is on a slider that fills from right to left: a script drags towards more or less.</summary>
    private static bool IsLeftwards(string place) =>
        LoosePath.Find(place)?.GetInParents<Slider>() is { Direction: TrackDirection.RightToLeft };

    private void NoteError(string message, string stackTrace, LogKind kind)
    {
        if (kind is not (LogKind.Log or LogKind.Warning) && !Array.Exists(_tolerated, message.Contains))
            _error ??= $"An error was logged: {message}";
    }

    /// <param name="path">The script.</param>
    /// <param name="arguments">What stands in it as $1, $2 and so on.</param>
    private void PlayLines(string path, string[] arguments)
    {
        foreach (var (index, line) in File.ReadLines(path).Index())
        {
            // What was logged is more often the cause than what then did not come.
            var words = arguments.Index().Aggregate(
                Words(line), (all, argument) => [.. all.Select(word => word.Replace($"${argument.Index + 1}", argument.Item))]);
            var failure = Run(words, Path.GetDirectoryName(path)!);
            if (failure != null || _error != null)
                throw new ScriptException(
                    $"{path}({index + 1}): {line.Trim()}: {$"{Interlocked.Exchange(ref _error, null)} {failure}".Trim()}");
        }
    }

    /// <returns>What went wrong, or null.</returns>
    private string? Run(string[] words, string folder)
    {
        try
        {
            if (words is ["include", var file, .. var arguments])
                PlayLines(Path.Combine(folder, file), arguments);
            else if (words is ["repeat", var times, var again, .. var each])
                Repeat(int.Parse(times), Path.Combine(folder, again), each);
            else if (words is [var name, .. var rest])
                (Commands.GetValueOrDefault(name)
                    ?? throw new ScriptException("There is no such command."))([.. rest.Select(Numbers.Expand)]);
            return null;
        }
        catch (IndexOutOfRangeException)
        {
            return "The command needs more words.";
        }
        catch (Exception error) when (error is ScriptException or FormatException or ArgumentException or IOException or TimeoutException)
        {
            return error.Message;
        }
    }

    private void Tap(string[] words)
    {
        var point = words[0] == Pointer ? Input.PointerPosition : Driver.Aim(words[0], Point(words[0]));
        if (words is [_, "once"])
            Driver.Tap(point);
        else
            Driver.TapByHabit(point);
    }

    private void Repeat(int times, string path, string[] arguments)
    {
        for (var time = 0; time < times; time++)
            PlayLines(path, arguments);
    }

    private void Drag(string[] words)
    {
        // Finding the target may move the view, which then rests until the finger is lifted.
        if (words[1] != "by")
            Point(words[1]);
        Driver.Press(Point(words[0]));
        Move(words[1..], IsLeftwards(words[0]));
        Driver.Release();
    }

    /// <summary>Reads "PLACE [SECONDS]" or "by X,Y [SECONDS]".</summary>
    /// <param name="words">What follows the command.</param>
    /// <param name="isLeftwards">X counts to the left.</param>
    private void Move(string[] words, bool isLeftwards = false)
    {
        if (words[0] != "by")
        {
            Driver.Move(Point(words[0]), Seconds(words[1..]));
            return;
        }

        var way = OnScreen(words[1]) ?? throw new FormatException("\"by\" takes x,y.");
        Driver.Move(Input.PointerPosition + (isLeftwards ? way with { X = -way.X } : way), Seconds(words[2..]));

        static double Seconds(string[] rest) => rest is [var seconds, ..] ? double.Parse(seconds) : DragSeconds;
    }

    private Vector2 Point(string word) => word.Split(':') switch
    {
        [var kind, var pair] when Places.TryGetValue(kind, out var locate) && Pair(pair) is { } place => locate(place),
        [var kind, var name] when NamedPlaces.TryGetValue(kind, out var locate) => locate(name),
        [Pointer] => Input.PointerPosition,
        _ => OnScreen(word) ?? Driver.PointOf(word),
    };

    /// <summary>Scripts are written for a window of the default size; in others the same share of the screen is meant.</summary>
    private static Vector2? OnScreen(string word) => Pair(word) * Screen.Size / new Vector2(Screen.DefaultWidth, Screen.DefaultHeight);
}
