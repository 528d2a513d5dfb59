/*
 * Draws one vector sheet into a texture and cuts all sprites from it, so that they share that
 * texture. The constructor does all the work, and its order matters: the folder comes first, then
 * the sheet, then the cells that measure it. Coordinates are those of the drawing, and Density
 * turns them into pixels.
 */
using SkiaSharp;
using Svg.Skia;

namespace Gallery;

/// <summary>The sample scene's sprites and materials, from the folder "gallery/world" of the content.</summary>
internal sealed class SampleArt
{
    private const int Density = 2;

    private readonly string _folder;
    private readonly Texture _sheet;

    public SampleArt(string contentFolder)
    {
        _folder = Path.Combine(contentFolder, "gallery", "world");
        _sheet = DrawSheet(Path.Combine(_folder, "sheet.svg"));
        // Cell flips Y, since its rectangle counts from the bottom. In a drawing 256 high, whose
        // texture has 512 pixels, the cell at Y = 128 starts at 512 - 256 * 2 = 0.
        Pine = Cell(0, 0);
        Oak = Cell(128, 0);
        House = Cell(256, 0);
        Castle = Cell(384, 0);
        Rock = Cell(0, 128);
        Field = Cell(128, 128);
        // Pivoted in its middle, so that it lies centred on its position; the other cells use a
        // pivot near the foot.
        Ring = Cell(256, 128, pivotY: 0.5f);
        // Four quarters of one ordinary cell, in the order in which they are played.
        Walk = [Cell(384, 128, 64), Cell(448, 128, 64), Cell(384, 192, 64), Cell(448, 192, 64)];
        Livery = LoadMaterial("livery");
        Terrain = LoadMaterial("terrain");
        Route = LoadMaterial("route");
    }

    public Sprite Pine { get; }

    public Sprite Oak { get; }

    public Sprite House { get; }

    public Sprite Castle { get; }

    public Sprite Rock { get; }

    public Sprite Field { get; }

    public Sprite Ring { get; }

    /// <summary>A soldier's step to the right.</summary>
    public Sprite[] Walk { get; }

    public Material Livery { get; }

    public Material Terrain { get; }

    public Material Route { get; }

    private static Texture DrawSheet(string path)
    {
        using var svg = new SKSvg();
        using var png = new MemoryStream();
        svg.Load(path);
        // Goes through a PNG in memory, scaled by Density, to hand the drawing to the texture
        // decoder.
        svg.Save(png, SKColors.Transparent, SKEncodedImageFormat.Png, 100, Density, Density);
        var sheet = Texture.Decode(png.ToArray(), "sample sheet");
        sheet.MipLevels = 4;
        return sheet;
    }

    /// <summary>A square of the sheet, by its top left corner in the drawing.</summary>
    private Sprite Cell(int x, int y, int size = 128, float pivotY = 0.13f) => new(
        _sheet,
        new Rect(x * Density, _sheet.Height - (y + size) * Density, size * Density, size * Density),
        new Vector2(0.5f, pivotY),
        density: Density);

    private Material LoadMaterial(string name) => MaterialFile.Load(Path.Combine(_folder, name + MaterialFile.Extension), _ => null);
}
