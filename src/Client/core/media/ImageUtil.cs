namespace Client;

/// <summary>Picture files to and from textures. A failure is logged and answered with null or false.</summary>
public static class ImageUtil
{
    /// <summary>Named after the line about which the picture is turned over.</summary>
    public enum FlipType
    {
        /// <summary>Swaps left and right.</summary>
        UpDownFlip,

        /// <summary>Swaps top and bottom.</summary>
        LeftRightFlip,

        /// <summary>A plain copy.</summary>
        AllFlip,
    }

    /// <summary>Reads a PNG or JPEG. The engine keeps the pixels of every texture, also of an <paramref name="unreadable"/> one.</summary>
    public static Texture? ReadFromFile(string path, bool unreadable = false)
    {
        try
        {
            return Texture.Load(path);
        }
        catch (Exception error)
        {
            Log.Error($"{path}: {error.Message}");
            return null;
        }
    }

    /// <summary>Writes a JPEG if the extension says so, else a PNG.</summary>
    public static bool SaveImageFile(string? path, Texture? target) =>
        !string.IsNullOrEmpty(path) && target.Exists() && TryWrite(path, target, IsJpeg(path));

    public static Texture? Flip(Texture? texture, FlipType flipType) => texture.IsMissing()
        ? null
        : Remap(texture, texture.Width, texture.Height, (x, y) => flipType switch
        {
            FlipType.UpDownFlip => (texture.Width - 1 - x, y),
            FlipType.LeftRightFlip => (x, texture.Height - 1 - y),
            _ => (x, y),
        });

    /// <summary>A smaller copy: each side is the given share, above 0 and at most 1, of the original's.</summary>
    public static Texture? Compress(Texture? originTexture, float proportion)
    {
        if (originTexture.IsMissing() || proportion is not (> 0 and <= 1))
            return null;

        var width = Math.Max(1, (int)(originTexture.Width * proportion));
        var height = Math.Max(1, (int)(originTexture.Height * proportion));
        var scale = originTexture.Size / new Vector2(width, height);
        return Remap(originTexture, width, height, (x, y) => ((int)((x + 0.5f) * scale.X), (int)((y + 0.5f) * scale.Y)));
    }

    /// <summary>Writes a smaller copy of a picture file, in the format of the original.</summary>
    public static bool CompressFromPath(string originPath, string targetPath, float proportion)
    {
        var original = ReadFromFile(originPath);
        var smaller = Compress(original, proportion);
        var written = smaller != null && TryWrite(targetPath, smaller, IsJpeg(originPath));
        original?.DestroyNow();
        smaller?.DestroyNow();
        return written;
    }

    /// <summary>A new texture of the source pixels that the function names; clear where they lie outside.</summary>
    internal static Texture Remap(Texture source, int width, int height, Func<int, int, (int X, int Y)> sourcePixel)
    {
        var result = new Texture(width, height);
        for (var y = 0; y < height; y++)
        {
            for (var x = 0; x < width; x++)
            {
                var from = sourcePixel(x, y);
                if (from.X.IsInsideRange(0, source.Width - 1) && from.Y.IsInsideRange(0, source.Height - 1))
                    result.SetPixel(x, y, source.GetPixel(from.X, from.Y));
            }
        }

        return result;
    }

    private static bool IsJpeg(string path) => Path.GetExtension(path).ToLowerInvariant() is ".jpg" or ".jpeg";

    private static bool TryWrite(string path, Texture texture, bool asJpeg)
    {
        try
        {
            Files.Write(path, asJpeg ? texture.EncodeJpeg() : texture.EncodePng());
            return true;
        }
        catch (Exception error)
        {
            Log.Error($"{path}: {error.Message}");
            return false;
        }
    }
}
