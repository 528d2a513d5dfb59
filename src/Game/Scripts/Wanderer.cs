/*
 * Plays for a span of the driver's time by repeating one step: Act rolls a deed, Do notes it and
 * carries it out, and a pause of up to 1.5 seconds follows. After each step a game that asked to
 * quit is opened again, and a logged error ends the play with a list of the last deeds. The
 * choices come from one seeded generator, so adding, removing or reordering a draw changes
 * everything that a seed plays afterwards.
 */
using Client;
using Engine.UI;

namespace Launcher;

/// <summary>Plays at random, through real input, as a child with a mouse would. The same seed plays the same.</summary>
/// <param name="driver">Carries out the input.</param>
/// <param name="seed">Each gives another play.</param>
/// <param name="hasFailed">The game has logged an error; the last deeds are then told.</param>
/// <param name="interruptions">What may befall the game, now and then; none for a calm play.</param>
/// <param name="reopen">Starts the game again when it has been left.</param>
internal sealed class Wanderer(
    ScriptDriver driver, int seed, Func<bool> hasFailed, (string Name, Action Run)[] interruptions, Action reopen)
{
    private const int ToldDeeds = 25, SecondsBetweenReports = 300;
    private const int Across = 32, Up = 18;

    private static readonly string[] s_texts =
        ["7", "250", "-1", "999999999999", "Aldric", "🐎 hurra!", "<b>bold", "مرحبا", "字", new string('x', 300)];

    private static readonly (int Width, int Height)[] s_sizes = [(1440, 810), (1024, 768), (2400, 1080), (800, 600)];

    private readonly Random _dice = new(seed);
    private readonly Queue<string> _deeds = new();

    public void Play(double seconds)
    {
        var (start, report) = (driver.Played, SecondsBetweenReports);
        while (driver.Played - start < seconds)
        {
            Act();
            driver.Pause(_dice.NextDouble() * 1.5);
            if (GameLoop.IsQuitRequested)
                Do("opens the game again", reopen);
            if (hasFailed())
                throw new ScriptException($"The last deeds were:\n{string.Join('\n', _deeds)}");
            if (driver.Played - start < report)
                continue;

            // The collection is forced so that the first figure leaves out garbage, and its growth
            // between reports shows memory that is still held. Shifting by 20 bits turns bytes
            // into megabytes.
            Console.WriteLine($"{report / 60} min: {GC.GetTotalMemory(forceFullCollection: true) >> 20} MB in use, "
                + $"{Environment.WorkingSet >> 20} MB in all");
            report += SecondsBetweenReports;
        }
    }

    private static SceneObject? TargetAt(Vector2 point) => UIEvents.FindTarget(UIRaycast.Top(point).Object, UIEventKind.Click);

    private void Act()
    {
        // The bounds are running totals: 66 in 100 are taps, 12 drags, 6 wheel turns, 10 steps
        // back, and 2 each holds, new window sizes and interruptions. In a calm play the rolls 98
        // and 99 match no case and do nothing.
        switch (_dice.Next(100))
        {
            case < 66:
                TapSomething();
                break;
            case < 78:
                var (from, to) = (AnyPoint(), AnyPoint());
                Do($"drags from {from:0} to {to:0}", () => driver.Drag(from, to, 0.1 + _dice.NextDouble()));
                break;
            case < 84:
                // The upper bound is excluded, so the notches run from -8 to 8, and 0 can occur.
                var (point, notches) = (AnyPoint(), _dice.Next(-8, 9));
                Do($"turns the wheel at {point:0} by {notches}", () => driver.TurnWheel(point, notches));
                break;
            case < 94:
                Do("goes back", () => driver.PressKey(Key.Escape));
                break;
            case < 96:
                var place = AnyPoint();
                Do($"holds {place:0}", () => driver.Hold(place, 1.5));
                break;
            case < 98:
                var (width, height) = Any(s_sizes);
                Do($"makes the window {width} by {height}", () => Window.Current!.Resize(width, height));
                break;
            case < 100 when interruptions.Length > 0:
                var (name, run) = Any(interruptions);
                Do(name, run);
                break;
        }
    }

    /// <summary>Each control has the same chance, whatever its size.</summary>
    private void TapSomething()
    {
        var controls = new Dictionary<SceneObject, Vector2>();
        var cell = Screen.Size / new Vector2(Across, Up);
        for (var i = 0; i < Across * Up; i++)
        {
            // Cell 40 is column 8 of row 1, as the row comes from a whole-number division. The
            // random part then moves the point to somewhere within that cell.
            var point = new Vector2(i % Across, i / Across) * cell + new Vector2(_dice.NextSingle(), _dice.NextSingle()) * cell;
            // A control found in many cells stays one entry. Each further hit replaces its point
            // one time in four, so the tap is not bound to the first cell that met it.
            if (TargetAt(point) is { } target && (!controls.ContainsKey(target) || _dice.Next(4) == 0))
                controls[target] = point;
        }

        if (controls.Count == 0)
            return;

        var (control, place) = Any([.. controls]);
        if (_dice.Next(12) == 0)
            Do($"double taps {control}", () => driver.DoubleTap(place));
        else
            Do($"taps {control}", () => driver.Tap(place));
        // Typing needs a selected text field, which an earlier tap may have selected too, and then
        // follows three times in four.
        if (EventDispatcher.Selected?.Get<InputField>() != null && _dice.Next(4) > 0)
        {
            var text = Any(s_texts);
            Do($"types \"{text}\"", () => driver.Type(text));
        }
    }

    private void Do(string deed, Action act)
    {
        // Noted before it is carried out; beyond 25 deeds the oldest is dropped.
        _deeds.Enqueue(deed);
        if (_deeds.Count > ToldDeeds)
            _deeds.Dequeue();
        act();
    }

    private Vector2 AnyPoint() => new Vector2(_dice.NextSingle(), _dice.NextSingle()) * Screen.Size;

    private T Any<T>(T[] choices) => choices[_dice.Next(choices.Length)];
}
