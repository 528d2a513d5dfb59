/*
 * Draws one recipe into a single large bitmap and scales every output from it: a 256-pixel sprite
 * for the atlas, then a PNG, an ICO and an ICNS in the output's program folder. IconFiles asks for
 * its sizes through a callback, so the sizes inside the ICO and ICNS are chosen there.
 */
using SkiaSharp;

namespace Content;

/// <summary>Draws the program's own icon, as a sprite for its window and as the files that Windows, macOS and Linux want.</summary>
internal sealed class EmblemMaker : IMaker
{
    private const string Library = "assets/art/kit/parts", Recipe = "assets/art/emblem/emblem.txt";

    public string Name => "emblem";

    public IEnumerable<string> Inputs =>
    [
        .. AtlasWriter.Inputs, "src/Content/Art/Emblem", "src/Content/Art/Kit", "src/Content/Art/Icons", IconPackage.Manifest, Library, Recipe,
    ];

    public void Make(Workspace workspace, string output)
    {
        var composer = new KitComposer(workspace, RecipeLine.Read(workspace, Library));
        // Single throws unless the recipe file yields exactly one group.
        var recipe = KitRecipe.Group(RecipeLine.Read(workspace, Recipe)).Single();
        using var large = composer.Draw(recipe).Bitmap;
        var atlas = new AtlasWriter(Name);
        atlas.Add(recipe.Head.Section, new DrawnSprite(recipe.Head.Name, Scaled(large, 256)));
        atlas.Write(output);

        var file = Path.Combine(Directory.CreateDirectory(Path.Combine(output, "program")).FullName, Name);
        File.WriteAllBytes($"{file}.png", PngOf(large, 256));
        // Both callbacks have run by the time ForWindows and ForMac return, so they use the large
        // bitmap before it is disposed.
        File.WriteAllBytes($"{file}.ico", IconFiles.ForWindows(side => PngOf(large, side)));
        File.WriteAllBytes($"{file}.icns", IconFiles.ForMac(side => PngOf(large, side)));
    }

    /// <summary>
    /// At density 1 a canvas unit is one pixel; a picture that is not square is stretched to fit.
    /// </summary>
    private static SKBitmap Scaled(SKBitmap picture, int side) =>
        Pictures.Draw(side, side, 1, canvas => canvas.Put(picture, SKRect.Create(side, side)));

    private static byte[] PngOf(SKBitmap picture, int side)
    {
        using var scaled = Scaled(picture, side);
        using var data = scaled.Encode(SKEncodedImageFormat.Png, 100);
        return data.ToArray();
    }
}
