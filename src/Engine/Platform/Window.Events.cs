/*
 * Fetches SDL's events once a frame and hands them on: Handle gives pointer, keys and text to
 * InputFeed, and focus and quitting to GameLoop. When the queue is empty, PumpEvents measures the
 * window for the coming frame and passes on what the engine wants of text entry and the screen
 * saver. Watch is called by SDL itself while it gathers events, and can run a frame from inside
 * that call; _isPumping limits this to the time spent in PumpEvents or AwaitEvent.
 */
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine;

public sealed unsafe partial class Window
{
    private bool _isPumping;
    /// <summary>
    /// Nanoseconds on SDL's clock at the start of this pump and of the one before; AgeOf judges
    /// event times by them.
    /// </summary>
    private ulong _pumpTime, _lastPumpTime;
    private int _textEntryChanges;
    private Vector2 _caret;

    /// <summary>Raised when headphones or loudspeakers have been plugged in.</summary>
    public event Action? SoundDeviceAdded;

    /// <summary>
    /// Raised for a frame from within <see cref="PumpEvents"/>: Windows keeps that waiting for as long as the player holds the frame.
    /// </summary>
    public event Action? Held;

    /// <summary>Turns the desktop's events into input, and tells the desktop what the last frame has asked of it.</summary>
    public void PumpEvents()
    {
        SDL_Event next;
        (_lastPumpTime, _pumpTime) = (_pumpTime, SDL_GetTicksNS());
        _isPumping = true;
        while (SDL_PollEvent(&next))
            Handle(next);
        _isPumping = false;
        // Comes after the events, so that the next step already sees a new size.
        Measure();
        FollowTextEntry();
        _place?.Follow();
        _screenSaver.HoldOff(Screen.KeepAwake && GameLoop.HasFocus, _window);
    }

    /// <summary>Waits until the desktop has something to tell, which <see cref="PumpEvents"/> then takes.</summary>
    /// <returns>False if nothing has come in that time.</returns>
    public bool AwaitEvent(TimeSpan patience)
    {
        _isPumping = true;
        // Null leaves the event in the queue. The cast drops fractions: 16.7 ms waits 16, and less
        // than 1 ms only looks without waiting.
        var hasCome = SDL_WaitEventTimeout(null, (int)patience.TotalMilliseconds);
        _isPumping = false;
        return hasCome;
    }

    /// <summary>
    /// Native code calls this without an instance, so the window is found through Current.
    /// </summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static SDLBool Watch(nint userData, SDL_Event* next)
    {
        const int WhileHeld = 1;
        if (next->Type == SDL_EventType.SDL_EVENT_WINDOW_EXPOSED && next->window.data1 == WhileHeld
            && Current is { _isPumping: true } window)
        {
            // PumpEvents is still stuck in its polling, so its own measuring has not been reached
            // and the frame would have the old size.
            window.Measure();
            window.Held?.Invoke();
        }

        return true;
    }

    /// <summary>
    /// SDL counts y downwards from the top, the engine upwards from the bottom: with a height of
    /// 810, y = 0.5 becomes 809 and y = 809 becomes 0.
    /// </summary>
    private static void MovePointer(float x, float y) => InputFeed.MovePointer(new Vector2(x, Screen.Height - 1 - MathF.Floor(y)));

    /// <summary>
    /// Codes up to Delete, 127, are cast, so Key must keep those numbers, and F1 to F12 must follow
    /// each other: F3 is Key.F1 + 2. SDL's codes for the other named keys lie far above.
    /// </summary>
    private static Key KeyOf(SDL_Keycode code) => code switch
    {
        SDL_Keycode.SDLK_KP_ENTER => Key.KeypadEnter,
        SDL_Keycode.SDLK_UP => Key.Up,
        SDL_Keycode.SDLK_DOWN => Key.Down,
        SDL_Keycode.SDLK_RIGHT => Key.Right,
        SDL_Keycode.SDLK_LEFT => Key.Left,
        SDL_Keycode.SDLK_INSERT => Key.Insert,
        SDL_Keycode.SDLK_HOME => Key.Home,
        SDL_Keycode.SDLK_END => Key.End,
        SDL_Keycode.SDLK_PAGEUP => Key.PageUp,
        SDL_Keycode.SDLK_PAGEDOWN => Key.PageDown,
        >= SDL_Keycode.SDLK_F1 and <= SDL_Keycode.SDLK_F12 => Key.F1 + (int)(code - SDL_Keycode.SDLK_F1),
        <= SDL_Keycode.SDLK_DELETE => (Key)code,
        _ => Key.None,
    };

    private static KeyModifiers ModifiersOf(SDL_Keymod held) =>
        ((held & SDL_Keymod.SDL_KMOD_SHIFT) != 0 ? KeyModifiers.Shift : 0)
        | ((held & SDL_Keymod.SDL_KMOD_CTRL) != 0 ? KeyModifiers.Control : 0)
        | ((held & SDL_Keymod.SDL_KMOD_ALT) != 0 ? KeyModifiers.Alt : 0)
        | ((held & SDL_Keymod.SDL_KMOD_GUI) != 0 ? KeyModifiers.Command : 0);

    private static bool SwitchesFullscreen(in SDL_KeyboardEvent key) =>
        key.key == SDL_Keycode.SDLK_F11 || (key.key == SDL_Keycode.SDLK_RETURN && (key.mod & SDL_Keymod.SDL_KMOD_ALT) != 0);

    private void Handle(in SDL_Event next)
    {
        switch (next.Type)
        {
            case SDL_EventType.SDL_EVENT_QUIT:
                GameLoop.RequestQuit();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED or SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST when !IsOffscreen:
                GameLoop.SetFocus(next.Type == SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED);
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                MovePointer(next.motion.x, next.motion.y);
                break;
            // The pointer is moved first, so that the press lands where the button went down even
            // if no motion was reported.
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN when next.button.Button == SDLButton.SDL_BUTTON_LEFT:
                MovePointer(next.button.x, next.button.y);
                // With pumps at 100 and 116 ms and the clock at 117, an event stamped 110 is 7 ms
                // old; one stamped 116.5 counts from 100, so 17 ms.
                InputFeed.Press(AgeOf(next.button.timestamp));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP when next.button.Button == SDLButton.SDL_BUTTON_LEFT:
                MovePointer(next.button.x, next.button.y);
                InputFeed.Release();
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                InputFeed.TurnWheel(next.wheel.y, next.wheel.x);
                break;
            case SDL_EventType.SDL_EVENT_PINCH_UPDATE:
                InputFeed.Pinch(next.pinch.scale);
                break;
            case SDL_EventType.SDL_EVENT_AUDIO_DEVICE_ADDED when !next.adevice.recording:
                SoundDeviceAdded?.Invoke();
                break;
            // Must stand before the general key case. Repeats are swallowed here too, or holding
            // the key would flicker between modes. Off screen the key goes on to the game.
            case SDL_EventType.SDL_EVENT_KEY_DOWN when SwitchesFullscreen(next.key) && !IsOffscreen:
                if (!next.key.repeat)
                    SDL_SetWindowFullscreen(_window, !SDL_GetWindowFlags(_window).HasFlag(SDL_WindowFlags.SDL_WINDOW_FULLSCREEN));
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN when KeyOf(next.key.key) is not Key.None and var key:
                InputFeed.KeyDown(key, ModifiersOf(next.key.mod));
                break;
            case SDL_EventType.SDL_EVENT_KEY_UP:
                InputFeed.KeyUp(KeyOf(next.key.key));
                break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                InputFeed.Type(next.text.GetText() ?? "");
                break;
            case SDL_EventType.SDL_EVENT_TEXT_EDITING:
                InputFeed.Compose(next.edit.GetText() ?? "");
                break;
        }
    }

    /// <summary>
    /// The seconds since an event. X11's get their time only when they are fetched, and so have come at some moment since the last fetch.
    /// </summary>
    private double AgeOf(ulong timestamp) => (SDL_GetTicksNS() - (timestamp < _pumpTime ? timestamp : _lastPumpTime)) / 1e9;

    private void FollowTextEntry()
    {
        // A count, unlike a flag, also shows that entry ended and began again between two pumps,
        // as when another field takes over.
        if (_textEntryChanges != Input.TextEntryChanges)
        {
            _textEntryChanges = Input.TextEntryChanges;
            SDL_StopTextInput(_window);
            if (Input.TextEntry)
                SDL_StartTextInput(_window);
            // Drops the unfinished text, which belonged to the entry before.
            InputFeed.Compose("");
        }

        if (!Input.TextEntry || _caret == Input.CaretPosition)
            return;
        _caret = Input.CaretPosition;
        // Turned over for SDL, which measures from the top: a caret at 100 in a height of 810 lies
        // at 710.
        var area = new SDL_Rect { x = (int)_caret.X, y = Screen.Height - (int)_caret.Y, w = 1, h = 1 };
        SDL_SetTextInputArea(_window, &area, 0);
    }
}
