using SDL;
using static SDL.SDL3;

namespace Engine;

public sealed unsafe partial class Window
{
    /// <summary>Shows a sprite as the mouse pointer, at its logical size; its pivot is the point that clicks.</summary>
    public void SetCursor(Sprite? sprite)
    {
        if (sprite == null)
            return;
        var sharp = SurfaceOf(sprite);
        var (width, height) = ((int)sprite.Size.X, (int)sprite.Size.Y);
        var plain = SDL_ScaleSurface(sharp, width, height, SDL_ScaleMode.SDL_SCALEMODE_LINEAR);
        SDL_AddSurfaceAlternateImage(plain, sharp);
        SDL_SetCursor(SDL_CreateColorCursor(plain, (int)(sprite.Pivot.X * width), (int)((1 - sprite.Pivot.Y) * height)));
        SDL_DestroySurface(plain);
        SDL_DestroySurface(sharp);
    }

    /// <summary>Shows a sprite for the window in the title bar and the task bar.</summary>
    public void SetIcon(Sprite? sprite)
    {
        if (sprite == null)
            return;
        var surface = SurfaceOf(sprite);
        SDL_SetWindowIcon(_window, surface);
        SDL_DestroySurface(surface);
    }

    private static SDL_Surface* SurfaceOf(Sprite sprite)
    {
        var (left, top) = ((int)sprite.Rect.X, (int)sprite.Rect.YMax - 1);
        var surface = SDL_CreateSurface((int)sprite.Rect.Width, (int)sprite.Rect.Height, SDL_PixelFormat.SDL_PIXELFORMAT_ABGR8888);
        for (var y = 0; y < surface->h; y++)
        {
            var row = (Color32*)(surface->pixels + (y * surface->pitch));
            for (var x = 0; x < surface->w; x++)
                row[x] = sprite.Texture.GetPixel(left + x, top - y);
        }

        return surface;
    }
}
