using SkiaSharp;

namespace Content;

/// <summary>
/// Sprites that share one page, and their masks as a texture with the same layout, so that a shader reads both at the same coordinates.
/// </summary>
public sealed class MaskedAtlas(string maker, string atlas, string maskTexture)
{
    private readonly AtlasWriter _pictures = new(maker);
    private readonly AtlasWriter _masks = new(maker);

    public void Add(string name, ModelPicture drawn, float density)
    {
        _pictures.Add(atlas, drawn.ToSprite(name, density));
        _masks.Add(atlas, new DrawnSprite(name, drawn.Mask ?? throw new ArgumentException($"{name} has no mask.", nameof(drawn))));
    }

    public void Write(string output)
    {
        var scratch = Path.Combine(output, maskTexture);
        _pictures.Write(output);
        _masks.Write(scratch);
        if (Directory.GetFiles(scratch, "*.png", SearchOption.AllDirectories) is not [var page])
            throw new InvalidOperationException($"The sprites of {maskTexture} do not fit on one page.");

        Halve(page, Path.Combine(output, "textures", $"{maskTexture}.png"));
        Directory.Delete(scratch, recursive: true);
    }

    /// <summary>A mask only says where cloth and windows are, for which a quarter of the pixels will do.</summary>
    private static void Halve(string file, string target)
    {
        using var whole = SKBitmap.Decode(file);
        using var half = whole.Resize(new SKSizeI((whole.Width + 1) / 2, (whole.Height + 1) / 2), Pictures.Smooth);
        Pictures.Save(half, target);
    }
}
