using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>Keeps the desktop from darkening and locking a screen that is being watched.</summary>
internal sealed unsafe partial class ScreenSaver
{
    private const string XExtension = "libXss.so.1";

    private bool? _isHeldOff;

    public void HoldOff(bool isHeldOff, SDL_Window* window)
    {
        if (_isHeldOff == isHeldOff)
            return;

        _isHeldOff = isHeldOff;
        if (isHeldOff)
        {
            SDL_DisableScreenSaver();
            return;
        }

        SDL_EnableScreenSaver();

        // On a desktop that has no service for it SDL suspends the X server's own saver, and forgets to resume it.
        var display = SDL_GetPointerProperty(SDL_GetWindowProperties(window), SDL_PROP_WINDOW_X11_DISPLAY_POINTER, 0);
        if (display != 0 && NativeLibrary.TryLoad(XExtension, out _))
            Suspend(display, 0);
    }

    [LibraryImport(XExtension, EntryPoint = "XScreenSaverSuspend")]
    private static partial void Suspend(nint display, int isSuspended);
}
