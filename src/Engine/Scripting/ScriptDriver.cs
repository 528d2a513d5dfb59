using System.Diagnostics;
using Engine.UI;

namespace Engine;

/// <summary>
/// Plays a program as a person would, through its input alone, on a clock stepped by hand. Objects are named by <see cref="LoosePath"/>.
/// It needs a host only for pictures.
/// </summary>
public sealed class ScriptDriver(ManualClock clock, Host? host = null)
{
    private const double FrameSeconds = 1.0 / 60;

    private const double TapSeconds = 3 * FrameSeconds;

    /// <summary>What a frame counts for at most, so that a slow machine is given time, and a pause its frames.</summary>
    private const double MostSecondsPassed = 0.1;

    /// <summary>In pixels. More than a resting hand strays.</summary>
    private const float HandsWay = 30;

    /// <summary>An impatient player's pace: nobody taps sooner at the same place on something else.</summary>
    private const double GlanceSeconds = 0.8;

    /// <summary>So long he looks at what has come up there.</summary>
    private const double LookSeconds = 0.45;

    private readonly Stopwatch _sinceFrame = new();

    /// <summary>What was tapped last by its name.</summary>
    private string? _aim;

    private double _lastTap = double.NegativeInfinity;

    /// <summary>The order that has refused the last tap.</summary>
    private string? _refused;

    public event Action? FrameEnded;

    /// <summary>The program checks what is on screen now.</summary>
    public event Action? PictureTaken;

    /// <summary>The script has been played, well or not.</summary>
    public event Action? Ended;

    /// <summary>Faults that fail the run at its end, so that one run tells of all.</summary>
    public SortedSet<string> Findings { get; } = new(StringComparer.Ordinal);

    /// <summary>The seconds after which waiting fails.</summary>
    public double Patience { get; set; } = 30;

    public string ShotsFolder { get; set; } = ".";

    /// <summary>So soon after each tap of a script another one follows, as with people who click twice out of habit. 0 for none.</summary>
    public double SecondClick { get; init; }

    /// <summary>Frames take the time that they take, as they do for a player. Otherwise each takes a sixtieth of a second.</summary>
    public bool IsInRealTime { get; init; }

    /// <summary>The seconds that have passed since the script began, without those that it has skipped.</summary>
    public double Played { get; private set; }

    /// <summary>Lets time pass.</summary>
    public void Pause(double seconds)
    {
        const double Rounding = 1e-6;
        for (var rest = seconds; rest > Rounding; rest -= Frame())
        {
        }
    }

    /// <summary>Runs frames until a condition holds.</summary>
    /// <param name="condition">Asked before each frame.</param>
    /// <param name="failure">Words what did not happen, should patience run out.</param>
    public void WaitUntil(Func<bool> condition, Func<string> failure)
    {
        for (var waited = 0.0; !condition(); waited += Frame())
        {
            if (waited > Patience)
                throw new ScriptException($"After {Patience} s: {failure()}{_refused}");
        }
    }

    public SceneObject WaitFor(string path)
    {
        SceneObject? found = null;
        WaitUntil(() => (found = LoosePath.Find(path)) != null, () => $"\"{path}\" has not appeared.");
        return found!;
    }

    public void WaitUntilGone(string path) => WaitUntil(() => LoosePath.Find(path) == null, () => $"\"{path}\" is still there.");

    /// <summary>Waits until an object that stays active has faded in or out completely.</summary>
    public void WaitUntilSeen(string path, bool isSeen) => WaitUntil(
        () => LoosePath.Find(path) is { } found && CanvasGroup.AlphaAt(found) == (isSeen ? 1 : 0),
        () => $"\"{path}\" has not faded {(isSeen ? "in" : "out")}.");

    /// <summary>Waits until a label at or below the path contains a text.</summary>
    public void Expect(string path, string text) =>
        WaitUntil(() => ScriptWording.Fulfils(TextOf(path), text), () => $"\"{path}\" shows \"{TextOf(path)}\", not \"{text}\".");

    /// <summary>What the labels at and below the path show, a line each.</summary>
    public string TextOf(string path) =>
        string.Join('\n', LoosePath.Find(path)?.GetAllInChildren<Text>().Select(label => label.text) ?? []);

    /// <summary>The screen point of an object, once it has come to rest, nothing covers it and the input is not locked.</summary>
    public Vector2 PointOf(string path)
    {
        Vector2? point = null;
        SceneObject? cover = null;
        WaitUntil(IsReady, () => point == null
            ? $"\"{path}\" has not appeared." : $"\"{path}\" keeps moving or is covered by \"{cover}\".");
        return point!.Value;

        bool IsReady()
        {
            var (target, before) = (LoosePath.Find(path), point);
            point = target == null ? null : Locate(target);
            cover = point == null ? null : UIRaycast.Top(point.Value).Object;
            return point != null && before != null && Vector2.Distance(point.Value, before.Value) < 1 && Reaches(cover, target!)
                && EventDispatcher.Enabled;
        }
    }

    public void Tap(string path) => Tap(Aim(path, PointOf(path)));

    /// <summary>Whoever means something else than before at the same place looks before he taps. His hand rests there.</summary>
    public Vector2 Aim(string name, Vector2 point)
    {
        if (Vector2.Distance(point, Input.PointerPosition) < HandsWay)
        {
            if (name != _aim)
                Pause(Math.Max(_lastTap + GlanceSeconds - Played, LookSeconds));
            else
                WaitUntil(() => EventDispatcher.IsSeen, () => $"\"{name}\" keeps changing, and takes no tap.");
        }

        _aim = name;
        return point;
    }

    public void Tap(Vector2 point)
    {
        // A picture holds the clock up, and the tap would count as earlier than it is.
        if (IsInRealTime)
            Frame();
        _lastTap = Played;
        InputFeed.Click(point);
        Pause(TapSeconds);
        _refused = EventDispatcher.HeldBack is { } order
            ? $" The last tap was refused, as \"{order.Object}\" had only just come up under the resting pointer." : null;
    }

    /// <summary>Taps, and taps again after <see cref="SecondClick"/>. On a switch a second tap honestly counts.</summary>
    public void TapByHabit(Vector2 point)
    {
        var isSwitch = UIEvents.FindTarget(UIRaycast.Top(point).Object, UIEventKind.Click)?.Get<Toggle>() != null;
        Tap(point);
        if (SecondClick == 0 || isSwitch)
            return;

        Pause(SecondClick - TapSeconds);
        Tap(point);
    }

    public void Hover(Vector2 point)
    {
        InputFeed.MovePointer(point);
        Frame();
    }

    public void DoubleTap(Vector2 point)
    {
        Tap(point);
        Tap(point);
    }

    public void Hold(Vector2 point, double seconds)
    {
        Press(point);
        Pause(seconds);
        Release();
    }

    public void Drag(Vector2 from, Vector2 to, double seconds = 0.3)
    {
        Press(from);
        Move(to, seconds);
        Release();
    }

    public void Press(Vector2 point)
    {
        InputFeed.MovePointer(point);
        InputFeed.Press();
        Frame();
    }

    public void Move(Vector2 to, double seconds)
    {
        var (from, steps) = (Input.PointerPosition, Math.Max(1, (int)(seconds / FrameSeconds)));
        for (var step = 1; step <= steps; step++)
        {
            InputFeed.MovePointer(Vector2.Lerp(from, to, step / (float)steps));
            Pause(FrameSeconds);
        }
    }

    public void Release()
    {
        InputFeed.Release();
        Frame();
    }

    /// <summary>Turns the wheel over a scroll area, onwards and then back, until the path below it can be pressed.</summary>
    public void ScrollTo(string area, string path) =>
        WaitUntil(() => HasScrolledTo(area, path), () => $"\"{path}\" is nowhere in \"{area}\".");

    public void TurnWheel(Vector2 point, float notches)
    {
        InputFeed.MovePointer(point);
        InputFeed.TurnWheel(notches);
        Pause(2 * FrameSeconds);
        WaitUntil(() => Input.PinchPhase == null, () => "the pinch has not ended.");
    }

    public void Type(string text) => Feed(InputFeed.Type, text);

    public void Compose(string text) => Feed(InputFeed.Compose, text);

    public void PressKey(Key key, KeyModifiers modifiers = KeyModifiers.None) => Feed(code => InputFeed.PressKey(code, modifiers), key);

    /// <summary>Writes the screen to <c>name.png</c> in <see cref="ShotsFolder"/>.</summary>
    public void Shot(string name)
    {
        (host ?? throw new ScriptException("Pictures need a window, if only an off-screen one."))
            .SavePicture(Path.Combine(Directory.CreateDirectory(ShotsFolder).FullName, $"{name}.png"));
        PictureTaken?.Invoke();
    }

    internal void End() => Ended?.Invoke();

    private bool HasScrolledTo(string area, string path)
    {
        var scroll = WaitFor(area).GetInChildren<ScrollRect>() ?? throw new ScriptException($"\"{area}\" has no scroll area.");
        var point = PointOf(area);
        foreach (var notches in (float[])[-1, 1])
        {
            for (Vector2? before = null; before != scroll.Content?.AnchoredPosition; TurnWheel(point, notches))
            {
                if (LoosePath.Find($"{area}/{path}") is { } row && Locate(row) is { } centre && IsInView(scroll, centre))
                    return true;
                before = scroll.Content?.AnchoredPosition;
            }
        }

        return false;
    }

    /// <summary>A point on the very edge is not enough for a finger.</summary>
    private static bool IsInView(ScrollRect scroll, Vector2 point)
    {
        var (view, margin) = (scroll.Viewport ?? scroll.RectTransform, new Vector2(4));
        return view.ContainsScreenPoint(point - margin) && view.ContainsScreenPoint(point + margin);
    }

    private static Vector2? Locate(SceneObject target) =>
        target.Get<RectTransform>() is { } rect
            ? rect.LocalToScreen(rect.Rect.Center) : Camera.Main?.WorldToScreenPoint(target.Position).XY();

    /// <summary>Whether a press on the top hit is a press on the target: its own graphic, or that of the control around it.</summary>
    private static bool Reaches(SceneObject? hit, SceneObject target) =>
        target.Get<RectTransform>() == null
        || (hit != null && (hit.IsWithin(target) || target.IsWithin(UIEvents.FindTarget(hit, UIEventKind.Click) ?? hit)));

    private void Feed<T>(Action<T> feed, T input)
    {
        feed(input);
        Pause(2 * FrameSeconds);
    }

    /// <returns>The seconds by which a script's waiting has come forward.</returns>
    private double Frame()
    {
        // A server elsewhere does not wait for a slow frame, so the clock must not either.
        var seconds = IsInRealTime ? _sinceFrame.Elapsed.TotalSeconds : FrameSeconds;
        _sinceFrame.Restart();
        if (GameLoop.IsQuitRequested)
            return FrameSeconds;

        clock.Settle();
        clock.Advance(seconds);
        Played += seconds;
        if (host != null)
            host.Frame();
        else
            GameLoop.Step();
        FrameEnded?.Invoke();
        return Math.Min(seconds, MostSecondsPassed);
    }
}
