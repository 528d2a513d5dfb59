using System.Runtime.InteropServices;
using SDL;
using Silk.NET.OpenGL;
using static SDL.SDL3;

namespace Engine;

/// <summary>The program's one window with its OpenGL 3.3 context, on the desktop or off screen.</summary>
public sealed unsafe partial class Window : IDisposable
{
    private readonly string _title;
    private readonly SDL_GLContextState* _context;
    private readonly ScreenSaver _screenSaver = new();
    private SDL_Window* _window;
    private WindowPlace? _place;
    private Timer? _titleTimer;

    /// <summary>Makes the window; <see cref="Show"/> lets it be seen.</summary>
    /// <exception cref="PlatformNotSupportedException">There is no display or no OpenGL 3.3; the message says what to do.</exception>
    public Window(string title, int width, int height, bool offscreen = false)
    {
        _title = title;
        IsOffscreen = offscreen || Environment.GetEnvironmentVariable("SDL_VIDEO_DRIVER") == "offscreen";
        StartVideo();

        var scale = IsOffscreen ? 1 : Math.Max(1, SDL_GetDisplayContentScale(SDL_GetPrimaryDisplay()));
        var place = IsOffscreen ? new SDL_Rect { w = width, h = height } : FitOnDesktop(width * scale, height * scale);
        _window = Create(place.w, place.h);
        _context = _window == null ? null : SDL_GL_CreateContext(_window);
        if (_context == null)
            throw new PlatformNotSupportedException($"OpenGL 3.3 is not available ({SDL_GetError()}). Install a graphics driver.");

        SDL_GL_SetSwapInterval(IsOffscreen ? 0 : 1);
        if (!IsOffscreen)
        {
            SDL_SetWindowPosition(_window, place.x, place.y);
            SDL_SetWindowMinimumSize(_window, (int)(640 * scale), (int)(360 * scale));
            SDL_AddEventWatch(&Watch, 0);
            AllowAllCharacters();
        }

        Gl = GL.GetApi(name => SDL_GL_GetProcAddress(name));
        Current = this;
        Measure();
    }

    public static Window? Current { get; private set; }

    /// <summary>The loop stands still until the player has answered.</summary>
    public static bool IsShowingBox { get; private set; }

    public bool IsOffscreen { get; }

    /// <summary>Hidden, minimised or wholly covered.</summary>
    public bool IsOutOfSight => !IsOffscreen && (SDL_GetWindowFlags(_window)
        & (SDL_WindowFlags.SDL_WINDOW_HIDDEN | SDL_WindowFlags.SDL_WINDOW_MINIMIZED | SDL_WindowFlags.SDL_WINDOW_OCCLUDED)) != 0;

    public GL Gl { get; }

    public int PixelWidth { get; private set; }

    public int PixelHeight { get; private set; }

    /// <summary>When it fills the screen, in real pixels.</summary>
    public Vector2 LargestSize
    {
        get
        {
            SDL_Rect display;
            return !IsOffscreen && SDL_GetDisplayBounds(SDL_GetDisplayForWindow(_window), &display)
                ? new Vector2(display.w, display.h) * Screen.Density
                : new Vector2(PixelWidth, PixelHeight);
        }
    }

    /// <param name="whereLeft">Shows it as the player has left it the last time, and keeps how he leaves it.</param>
    public void Show(bool whereLeft)
    {
        if (IsOffscreen)
            return;

        if (whereLeft)
        {
            _place = new WindowPlace(_window);
            _place.TakeUp();
        }

        SDL_ShowWindow(_window);
    }

    /// <summary>Tells why there is no window to a player who has no console.</summary>
    public static void ShowError(string title, string message) =>
        SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, title, message, null);

    public void Present() => SDL_GL_SwapWindow(_window);

    public void Resize(int width, int height)
    {
        if (!IsOffscreen)
        {
            SDL_SetWindowSize(_window, width, height);
            return;
        }

        // Off screen, what a window is drawn on keeps its first size.
        var old = _window;
        _window = Create(width, height);
        SDL_GL_MakeCurrent(_window, _context);
        SDL_DestroyWindow(old);
    }

    public void Dispose()
    {
        Current = null;
        SDL_RemoveEventWatch(&Watch, 0);
        SDL_GL_DestroyContext(_context);
        SDL_DestroyWindow(_window);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
    }

    internal void ShowInTitle(string text, double seconds)
    {
        SDL_SetWindowTitle(_window, $"{_title} – {text}");
        _titleTimer?.Cancel();
        _titleTimer = Timer.Start(seconds, () => SDL_SetWindowTitle(_window, _title), realTime: true).ForEngine();
    }

    internal void AskForAttention() => SDL_FlashWindow(_window, SDL_FlashOperation.SDL_FLASH_UNTIL_FOCUSED);

    internal int ShowMessageBox(string title, string message, string[] buttons)
    {
        var texts = buttons.Append(title).Append(message).Select(Marshal.StringToCoTaskMemUTF8).ToArray();
        var choices = stackalloc SDL_MessageBoxButtonData[buttons.Length];
        for (var i = 0; i < buttons.Length; i++)
            choices[i] = new SDL_MessageBoxButtonData { buttonID = i, text = (byte*)texts[i] };

        var box = new SDL_MessageBoxData
        {
            // Nobody would find a box that belongs to a hidden window.
            window = IsOutOfSight ? null : _window,
            title = (byte*)texts[^2],
            message = (byte*)texts[^1],
            numbuttons = buttons.Length,
            buttons = choices,
        };
        var chosen = -1;
        IsShowingBox = true;
        SDL_ShowMessageBox(&box, &chosen);
        IsShowingBox = false;
        Array.ForEach(texts, Marshal.FreeCoTaskMem);

        // A box that was closed, or could not be shown, has not been agreed to: the last button is the one that refuses.
        return chosen >= 0 ? chosen : buttons.Length - 1;
    }

    /// <summary>Where a window may lie on a screen. Its title bar and its frame lie around that, and have to be seen as well.</summary>
    internal static bool FindRoom(SDL_DisplayID display, out SDL_Rect room)
    {
        SDL_Rect usable;
        var isKnown = SDL_GetDisplayUsableBounds(display, &usable);
        var scale = Math.Max(1, SDL_GetDisplayContentScale(display));
        var (titleBar, frame) = ((int)(32 * scale), (int)(8 * scale));
        room = new SDL_Rect { x = usable.x + frame, y = usable.y + titleBar, w = usable.w - (2 * frame), h = usable.h - titleBar - frame };
        return isKnown;
    }

    private static SDL_Rect FitOnDesktop(float width, float height)
    {
        if (!FindRoom(SDL_GetPrimaryDisplay(), out var room))
            return new SDL_Rect { w = (int)width, h = (int)height };

        var share = Math.Min(1, Math.Min(room.w / width, room.h / height));
        (width, height) = (width * share, height * share);
        return new SDL_Rect
        {
            x = (int)(room.x + ((room.w - width) / 2)),
            y = (int)(room.y + ((room.h - height) / 2)),
            w = (int)width,
            h = (int)height,
        };
    }

    /// <summary>
    /// In the C library's default locale X11 drops a title that is not plain ASCII, and cuts a message box's text. It is changed after
    /// the window is made, since tools that find a window by its name cannot read a title that was set in the new one.
    /// </summary>
    private static void AllowAllCharacters()
    {
        const int CharacterTypes = 0;
        if (OperatingSystem.IsLinux())
            SetLocale(CharacterTypes, "C.UTF-8");
    }

    [LibraryImport("libc", EntryPoint = "setlocale", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint SetLocale(int category, string locale);

    private void StartVideo()
    {
        // Elsewhere that driver finds no OpenGL, but a window can stay hidden.
        if (IsOffscreen && OperatingSystem.IsLinux())
            SDL_SetHintWithPriority(SDL_HINT_VIDEO_DRIVER, "offscreen", SDL_HintPriority.SDL_HINT_OVERRIDE);

        // By this the task switcher and the volume mixer name the program.
        SDL_SetAppMetadata(_title, null, _title);

        // Text fields draw the unfinished text themselves; the input method shows only its choices.
        SDL_SetHint(SDL_HINT_IME_IMPLEMENTED_UI, "composition");
        SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");

        // The desktop would else be drawn without its compositor, and flicker, for as long as the window is open.
        SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0");
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO) || (!IsOffscreen && SDL_GetCurrentVideoDriver() is "offscreen" or "dummy"))
            throw new PlatformNotSupportedException("There is no display. Set SDL_VIDEO_DRIVER=offscreen to run without one.");

        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_FLAGS, (int)SDL_GLContextFlag.SDL_GL_CONTEXT_FORWARD_COMPATIBLE_FLAG);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_RED_SIZE, 8);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_GREEN_SIZE, 8);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_BLUE_SIZE, 8);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_DEPTH_SIZE, 24);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_STENCIL_SIZE, 8);
    }

    private SDL_Window* Create(int width, int height) => SDL_CreateWindow(_title, width, height, SDL_WindowFlags.SDL_WINDOW_OPENGL
        | SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY | SDL_WindowFlags.SDL_WINDOW_HIDDEN);

    /// <summary>Reads the window's size into <see cref="Screen"/>.</summary>
    private void Measure()
    {
        int width, height, pixelWidth, pixelHeight;
        SDL_GetWindowSize(_window, &width, &height);
        SDL_GetWindowSizeInPixels(_window, &pixelWidth, &pixelHeight);
        (PixelWidth, PixelHeight) = (pixelWidth, pixelHeight);
        Screen.Resize(width, height, pixelWidth / (float)Math.Max(1, width), SDL_GetWindowDisplayScale(_window));
    }
}
