namespace Engine;

/// <summary>Key codes. Printing keys have their lower-case ASCII code, so any such character can be cast to one.</summary>
public enum Key
{
    None = 0,
    Backspace = 8,
    Tab = 9,
    Return = 13,
    Escape = 27,
    Space = 32,
    A = 'a', B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    Delete = 127,
    KeypadEnter = 271,
    Up = 273,
    Down = 274,
    Right = 275,
    Left = 276,
    Insert = 277,
    Home = 278,
    End = 279,
    PageUp = 280,
    PageDown = 281,
    F1 = 282, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12,
}

[Flags]
public enum KeyModifiers
{
    None = 0,
    Shift = 1,
    Control = 2,
    Alt = 4,
    Command = 8,
}

/// <summary>
/// A key going down, repeats included. Typed text has no key and one UTF-16 unit as its character; a real key has the character 0,
/// but for Return, Enter and Tab.
/// </summary>
public readonly record struct KeyEvent(Key Key, char Character, KeyModifiers Modifiers = KeyModifiers.None)
{
    /// <summary>The key was down already and is still held.</summary>
    public bool IsRepeat { get; init; }
}
