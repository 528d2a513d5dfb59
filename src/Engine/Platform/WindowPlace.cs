using SDL;
using static SDL.SDL3;

namespace Engine;

/// <summary>
/// Where the player leaves the window. It is kept in the preferences, and taken up again if it still lies on a screen, which may have
/// become smaller.
/// </summary>
internal sealed unsafe class WindowPlace(SDL_Window* window)
{
    private const string Key = "WindowPlace";

    /// <summary>So many pixels of the title bar must be there to hold it by.</summary>
    private const int LeastGrip = 100;

    /// <summary>In seconds. A window that is being maximised has its new size before it is told why.</summary>
    private const double Settling = 0.5;

    private SDL_Rect _free;
    private (SDL_Rect Bounds, bool IsMaximized, bool IsFullscreen) _last;
    private double _settledAt = double.PositiveInfinity;

    public void TakeUp()
    {
        var kept = Preferences.GetString(Key).Split(' ').Select(word => int.TryParse(word, out var number) ? number : 0).ToArray();
        if (kept is not [var x, var y, > 0 and var width, > 0 and var height, var isMaximized, var isFullscreen])
            return;

        _free = new SDL_Rect { x = x, y = y, w = width, h = height };
        if (ScreenOf(_free) is not { } screen)
            return;

        _free = KeepOn(screen, _free);
        SDL_SetWindowSize(window, _free.w, _free.h);
        SDL_SetWindowPosition(window, _free.x, _free.y);
        if (isMaximized != 0)
            SDL_MaximizeWindow(window);
        if (isFullscreen != 0)
            SDL_SetWindowFullscreen(window, true);
    }

    /// <summary>Keeps what the player has changed, once it has settled.</summary>
    public void Follow()
    {
        SDL_Rect bounds;
        SDL_GetWindowPosition(window, &bounds.x, &bounds.y);
        SDL_GetWindowSize(window, &bounds.w, &bounds.h);
        var flags = SDL_GetWindowFlags(window);
        var now = (bounds, flags.HasFlag(SDL_WindowFlags.SDL_WINDOW_MAXIMIZED), flags.HasFlag(SDL_WindowFlags.SDL_WINDOW_FULLSCREEN));
        if (!now.Equals(_last))
            (_last, _settledAt) = (now, Time.RealNow + Settling);
        if (Time.RealNow < _settledAt || flags.HasFlag(SDL_WindowFlags.SDL_WINDOW_MINIMIZED))
            return;

        _settledAt = double.PositiveInfinity;
        var (_, isMaximized, isFullscreen) = now;
        if (!isMaximized && !isFullscreen)
            _free = bounds;
        if (_free.w > 0)
            Preferences.SetString(Key, $"{_free.x} {_free.y} {_free.w} {_free.h} {(isMaximized ? 1 : 0)} {(isFullscreen ? 1 : 0)}");
    }

    private static SDL_DisplayID? ScreenOf(SDL_Rect bounds)
    {
        using var screens = SDL_GetDisplays();
        for (var i = 0; i < screens?.Count; i++)
        {
            SDL_Rect room, shared;
            if (SDL_GetDisplayUsableBounds(screens[i], &room) && bounds.y >= room.y && bounds.y < room.y + room.h - LeastGrip
                && SDL_GetRectIntersection(&bounds, &room, &shared) && shared.w >= LeastGrip)
                return screens[i];
        }

        return null;
    }

    /// <summary>
    /// What hangs over the lower or the right edge comes in, smaller if need be: there lie the main buttons. The next screen may go on there.
    /// </summary>
    private static SDL_Rect KeepOn(SDL_DisplayID screen, SDL_Rect bounds)
    {
        SDL_Rect usable;
        var corner = new SDL_Point { x = bounds.x + bounds.w, y = bounds.y + bounds.h };
        if (!SDL_GetDisplayUsableBounds(SDL_GetDisplayForPoint(&corner), &usable) || !Window.FindRoom(screen, out var room)
            || (corner.x <= usable.x + usable.w && corner.y <= usable.y + usable.h))
            return bounds;

        var (width, height) = (Math.Min(bounds.w, room.w), Math.Min(bounds.h, room.h));
        return new SDL_Rect
        {
            x = Math.Clamp(bounds.x, room.x, room.x + room.w - width),
            y = Math.Clamp(bounds.y, room.y, room.y + room.h - height),
            w = width,
            h = height,
        };
    }
}
