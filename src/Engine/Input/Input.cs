using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// The input of the current frame. The held left button is one finger and the wheel is two, unless the UI scrolls with it.
/// Reading takes nothing away from the UI. Points are whole logical pixels from the bottom left.
/// </summary>
public static class Input
{
    /// <summary>A click is over sooner.</summary>
    private const double HoldSeconds = 0.3;

    private static readonly Queue<RawInput> s_waiting = new();
    private static readonly List<KeyEvent> s_keyEvents = [];
    private static readonly HashSet<Key> s_held = [];
    private static readonly HashSet<Key> s_pressed = [];
    private static readonly HashSet<Key> s_released = [];
    private static WheelPinch s_pinch = new();

    /// <summary>Where and when a press was dropped whose button is still down, and how far from there it becomes a drag.</summary>
    private static (Vector2 Place, float Reach, double Time)? s_dropped;

    static Input()
    {
        GameLoop.Add(FramePhase.Input, BeginFrame);
        GameLoop.Resetting += Reset;
    }

    public static Vector2 PointerPosition { get; private set; }

    public static Vector2 PointerDelta { get; private set; }

    /// <summary>The button went down in this frame.</summary>
    public static bool PointerPressed { get; private set; }

    /// <summary>When the player last pressed the button, by the clock of <see cref="Time.UnscaledNow"/>. A slow frame hears of it later.</summary>
    internal static double PressTime { get; private set; }

    /// <summary>This frame's press was dropped, and comes after all, since it has turned out to be a drag or a long one.</summary>
    internal static bool IsLatePress { get; private set; }

    /// <summary>The button is down, in the frame of the press too.</summary>
    public static bool PointerHeld { get; private set; }

    /// <summary>The button came up in this frame, which is never the frame of its press.</summary>
    public static bool PointerReleased { get; private set; }

    /// <summary>
    /// Notches turned in this frame, right and up positive. Unless <see cref="UseWheel"/> is called, those up and down become a pinch in
    /// the next.
    /// </summary>
    public static Vector2 Wheel { get; private set; }

    /// <summary>The wheel was turned in this frame, whoever has used it.</summary>
    public static bool WheelTurned { get; private set; }

    /// <summary>The phase of the wheel's two fingers, or null while there are none.</summary>
    public static TouchPhase? PinchPhase => s_pinch.Phase;

    /// <summary>Real fingers: 1 from the press to the frame of the release, else 0.</summary>
    public static int FingerCount => PointerHeld || PointerReleased ? 1 : 0;

    /// <summary>
    /// A press or release ends the frame's input: each gets a frame of its own, at the place where it happened. So do the keys that lead
    /// from one text field to the next, which shall get what is typed after them.
    /// </summary>
    private static bool IsFrameFull =>
        PointerPressed || PointerReleased || s_keyEvents is [.., { IsRepeat: false, Key: Key.Tab or Key.Return or Key.KeypadEnter }];

    /// <summary>The touches that <see cref="GetTouch"/> gives: the real finger, or else the wheel's two.</summary>
    public static int TouchCount => FingerCount > 0 ? 1 : PinchPhase != null ? 2 : 0;

    /// <summary>The keys and text of this frame in the order typed.</summary>
    public static ReadOnlySpan<KeyEvent> KeyEvents => CollectionsMarshal.AsSpan(s_keyEvents);

    /// <summary>The text that an input method is still composing.</summary>
    public static string Composition { get; private set; } = "";

    /// <summary>Whether a text field has the focus, so that the window sends text and lets an input method compose.</summary>
    public static bool TextEntry
    {
        get;
        set
        {
            if (field == value)
                return;

            field = value;
            Composition = "";
            TextEntryChanges++;
        }
    }

    /// <summary>By this the window tells one field from the next, which takes over within a frame.</summary>
    internal static int TextEntryChanges { get; private set; }

    /// <summary>The screen point of the caret, by which an input method shows its choices.</summary>
    public static Vector2 CaretPosition { get; set; }

    public static Touch GetTouch(int index)
    {
        ArgumentOutOfRangeException.ThrowIfGreaterThanOrEqual((uint)index, (uint)TouchCount, nameof(index));
        if (FingerCount == 0)
            return s_pinch.Finger(index);

        var phase = PointerPressed ? TouchPhase.Began
            : PointerReleased ? TouchPhase.Ended
            : PointerDelta == Vector2.Zero ? TouchPhase.Stationary : TouchPhase.Moved;
        return new Touch(PointerPosition, PointerPressed ? Vector2.Zero : PointerDelta, phase);
    }

    public static bool KeyPressed(Key key) => s_pressed.Contains(key);

    public static bool KeyHeld(Key key) => s_held.Contains(key);

    public static bool KeyReleased(Key key) => s_released.Contains(key);

    /// <summary>Claims this frame's turn of the wheel for scrolling.</summary>
    public static void UseWheel() => Wheel = Vector2.Zero;

    /// <summary>Takes this frame's press back, with its release: nobody sees either, unless it drags or is held.</summary>
    /// <param name="reach">How far it may go on each axis, in pixels.</param>
    internal static void DropPress(float reach)
    {
        PointerPressed = PointerHeld = false;
        s_dropped = (PointerPosition, reach, Time.UnscaledNow);
    }

    internal static void Enqueue(RawInput input)
    {
        s_waiting.Enqueue(input);
        FramePace.Hurry();
    }

    private static void BeginFrame()
    {
        if (Wheel.Y != 0)
            s_pinch.Turn(Wheel.Y);
        var before = PointerPosition;
        ClearFrame();

        while (!IsFrameFull && s_waiting.TryPeek(out var input))
        {
            if (!BeginsDroppedDrag(input))
                Apply(s_waiting.Dequeue());
        }

        if (!IsFrameFull && s_dropped is var (place, _, time) && Time.UnscaledNow - time >= HoldSeconds)
            PressLate(place);
        PointerDelta = PointerPosition - before;

        if (FingerCount > 0)
            s_pinch.Cancel();
        else
            s_pinch.Advance(PointerPosition);
    }

    /// <summary>The press gets its frame at its own place, and the movement comes in the next.</summary>
    private static bool BeginsDroppedDrag(RawInput input)
    {
        if (input.Kind == RawInputKind.Release)
            s_dropped = null;
        if (input.Kind != RawInputKind.Move || s_dropped is not var (place, reach, _))
            return false;

        var way = Vector2.Abs(input.Point - place);
        if (MathF.Max(way.X, way.Y) < reach + 1)
            return false;

        PressLate(place);
        return true;
    }

    private static void PressLate(Vector2 place)
    {
        PointerPosition = place;
        PointerPressed = PointerHeld = IsLatePress = true;
        s_dropped = null;
    }

    private static void Apply(RawInput input)
    {
        switch (input.Kind)
        {
            case RawInputKind.Move:
                PointerPosition = new Vector2(MathF.Floor(input.Point.X), MathF.Floor(input.Point.Y));
                break;
            case RawInputKind.Press when !PointerHeld:
                (PointerPressed, PointerHeld, PressTime) = (true, true, input.Time);
                break;
            case RawInputKind.Release when PointerHeld:
                (PointerReleased, PointerHeld) = (true, false);
                break;
            case RawInputKind.Wheel:
                Wheel += input.Point;
                WheelTurned = true;
                break;
            case RawInputKind.Pinch:
                s_pinch.Scale(input.Point.X);
                break;
            case RawInputKind.KeyDown:
                var isFirst = s_held.Add(input.Key.Key);
                s_keyEvents.Add(input.Key with { IsRepeat = !isFirst });
                if (isFirst)
                    s_pressed.Add(input.Key.Key);
                break;
            case RawInputKind.KeyUp when s_held.Remove(input.Key.Key):
                s_released.Add(input.Key.Key);
                break;
            case RawInputKind.Text:
                Composition = "";
                foreach (var unit in input.Text)
                    s_keyEvents.Add(new KeyEvent(Key.None, unit));
                break;
            case RawInputKind.Composition:
                Composition = input.Text;
                break;
        }
    }

    private static void ClearFrame()
    {
        PointerPressed = IsLatePress = PointerReleased = WheelTurned = false;
        Wheel = Vector2.Zero;
        s_keyEvents.Clear();
        s_pressed.Clear();
        s_released.Clear();
    }

    private static void Reset()
    {
        ClearFrame();
        s_waiting.Clear();
        s_held.Clear();
        s_pinch = new WheelPinch();
        PointerHeld = TextEntry = false;
        s_dropped = null;
        PointerPosition = PointerDelta = default;
        Composition = "";
    }
}
