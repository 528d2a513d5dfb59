namespace Engine;

/// <summary>
/// A texture that a camera draws into. It has a depth and a stencil buffer, and its pixels live on the graphics card only.
/// </summary>
public sealed class RenderTexture(int width, int height)
    : Texture(Math.Clamp(width, 1, MaxSize), Math.Clamp(height, 1, MaxSize), TextureFormat.Rgba, hasPixels: false)
{
    private const int MaxPooled = 4;

    private static readonly List<RenderTexture> s_pool = [];

    /// <summary>Takes a texture of that size from the pool, or makes one. What it shows is undefined.</summary>
    public static RenderTexture Rent(int width, int height)
    {
        for (var i = s_pool.Count - 1; i >= 0; i--)
        {
            var pooled = s_pool[i];
            if (pooled.Width != width || pooled.Height != height || pooled.IsDestroyed)
                continue;

            s_pool.RemoveAt(i);
            return pooled;
        }

        return new RenderTexture(width, height);
    }

    /// <summary>Gives a texture back to the pool, which frees those that have waited longest.</summary>
    public static void Return(RenderTexture? texture)
    {
        if (texture is null or { IsDestroyed: true } || s_pool.Contains(texture))
            return;

        s_pool.Add(texture);
        if (s_pool.Count <= MaxPooled)
            return;

        s_pool[0].DestroyNow();
        s_pool.RemoveAt(0);
    }

    /// <summary>Copies what has been drawn into a new, ordinary texture, at once. Without a graphics device that is transparent.</summary>
    public Texture Read() => GraphicsDevice.Current?.Read(this) ?? new Texture(Width, Height);
}
