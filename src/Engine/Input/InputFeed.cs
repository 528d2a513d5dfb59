namespace Engine;

/// <summary>
/// Where input enters: the window, scripts and tests all call this, and <see cref="Input"/> shows it from the next frame on.
/// </summary>
public static class InputFeed
{
    /// <summary>A point in logical pixels from the bottom left.</summary>
    public static void MovePointer(Vector2 point) => Input.Enqueue(new RawInput(RawInputKind.Move) { Point = point });

    /// <param name="age">The seconds since it happened, while the program was busy.</param>
    public static void Press(double age = 0) => Input.Enqueue(new RawInput(RawInputKind.Press) { Time = Time.RealNow - age });

    public static void Release() => Input.Enqueue(new RawInput(RawInputKind.Release));

    /// <summary>Move, press and release; it takes two frames.</summary>
    public static void Click(Vector2 point)
    {
        MovePointer(point);
        Press();
        Release();
    }

    /// <summary>Notches of the wheel; up is positive, and so is right, which touchpads and some wheels know too.</summary>
    public static void TurnWheel(float notches, float across = 0) =>
        Input.Enqueue(new RawInput(RawInputKind.Wheel) { Point = new Vector2(across, notches) });

    /// <summary>Two fingers on a touchpad; above 1 they spread.</summary>
    /// <param name="scale">Their distance as a multiple of that before.</param>
    public static void Pinch(float scale) => Input.Enqueue(new RawInput(RawInputKind.Pinch) { Point = new Vector2(scale) });

    public static void KeyDown(Key key, KeyModifiers modifiers = KeyModifiers.None)
    {
        var character = key switch
        {
            Key.Return or Key.KeypadEnter => '\n',
            Key.Tab => '\t',
            _ => '\0',
        };
        Input.Enqueue(new RawInput(RawInputKind.KeyDown) { Key = new KeyEvent(key, character, modifiers) });
    }

    public static void KeyUp(Key key) => Input.Enqueue(new RawInput(RawInputKind.KeyUp) { Key = new KeyEvent(key, '\0') });

    public static void PressKey(Key key, KeyModifiers modifiers = KeyModifiers.None)
    {
        KeyDown(key, modifiers);
        KeyUp(key);
    }

    /// <summary>Text from the keyboard or a finished composition, which it ends.</summary>
    public static void Type(string text) => Input.Enqueue(new RawInput(RawInputKind.Text) { Text = text });

    /// <summary>The unfinished text of an input method; empty when it is given up.</summary>
    public static void Compose(string text) => Input.Enqueue(new RawInput(RawInputKind.Composition) { Text = text });
}

internal enum RawInputKind
{
    Move,
    Press,
    Release,
    Wheel,
    Pinch,
    KeyDown,
    KeyUp,
    Text,
    Composition,
}

internal readonly record struct RawInput(
    RawInputKind Kind, Vector2 Point = default, KeyEvent Key = default, string Text = "", double Time = 0);
