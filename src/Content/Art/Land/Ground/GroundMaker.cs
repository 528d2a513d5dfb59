/*
 * Turns the list of provinces into ground textures and the materials that use them. Make first
 * composes the painters, then paints, averages and saves each ground, and only then writes three
 * materials for every province, because those need the averages. A province that wears another's
 * ground gets materials but no texture of its own. The two shared pattern textures come last.
 */
using System.Collections.Concurrent;
using System.Xml.Linq;
using SkiaSharp;

namespace Content;

/// <summary>Paints the ground of every province and writes its materials.</summary>
internal sealed class GroundMaker : IMaker
{
    private const int GroundQueue = 1000;

    public string Name => "ground";

    public IEnumerable<string> Inputs => [Province.Source, "src/Content/Art/Land/Ground", .. Model.Inputs];

    public void Make(Workspace workspace, string output)
    {
        var (provinces, averages) = (Province.Read(workspace), new ConcurrentDictionary<string, SKColor>());
        // Compose reads the marks here, so a faulty line stops the work before any ground is
        // painted.
        var painters = provinces.FindAll(province => province.Ground == province.Name)
            .ConvertAll(province => (province.Name, Paint: GroundPainter.Compose(province)));
        Work.Each(painters, painter =>
        {
            var ground = painter.Paint();
            // The average must be taken before SaveTexture, which frees the picture.
            averages[painter.Name] = AverageOf(ground.Pixels);
            Raster.SaveTexture(output, $"ground_{painter.Name}", ground);
        });
        var materials = Directory.CreateDirectory(Path.Combine(output, "materials")).FullName;
        foreach (var (index, province) in provinces.Index())
        {
            // Averages exist only for provinces that paint their own ground, so province.Ground
            // has to name one of those.
            var (path, average) = (Path.Combine(materials, $"land_{province.Name}"), averages[province.Ground]);
            Material(province, average, "", GroundQueue).Save($"{path}.material");
            Material(province, average, "TILE", GroundQueue).Save($"{path}_tile.material");
            // Each frontier has a queue of its own in the order of the list: the third province
            // has index 2 and gets 1003. A queue other than GroundQueue also makes Material choose
            // alpha blending.
            Material(province, average, "TILE FRONTIER", GroundQueue + 1 + index).Save($"{path}_frontier.material");
        }

        Raster.SaveTexture(output, "ground_patches", GroundPatterns.Patches());
        Raster.SaveTexture(output, "ground_water", GroundPatterns.Water());
    }

    /// <summary>
    /// The casts cut off fractions, so 100 and 101 average to 100; the result is opaque.
    /// </summary>
    private static SKColor AverageOf(SKColor[] pixels) => new((byte)pixels.Average(pixel => pixel.Red),
        (byte)pixels.Average(pixel => pixel.Green), (byte)pixels.Average(pixel => pixel.Blue));

    // The ground is drawn first and without depth, so that feet and shadows of sprites may dip below it.
    private static XElement Material(Province province, SKColor average, string keywords, int queue) => new("material",
        new XAttribute("shader", "land"),
        new XAttribute("blend", queue == GroundQueue ? "Opaque" : "Alpha"),
        new XAttribute("queue", queue),
        new XAttribute("depthTest", "Off"),
        new XAttribute("depthWrite", false),
        new XAttribute("keywords", keywords),
        Repeating("_Ground", $"ground_{province.Ground}"),
        Repeating("_Patches", "ground_patches"),
        Repeating("_Water", "ground_water"),
        Value("texture", "_Chart", "map_chart"),
        Value("texture", "_FreeHand", "map_freehand"),
        Colour("_Average", average),
        Colour("_Open", AverageOf(province.Open)),
        Province.Materials.Select(name => Colour($"_{name}", province.Head.Colour(name.ToLowerInvariant()))),
        Value("number", "_Bare", province.Head.Number("bare")),
        Value("number", "_Pools", province.Head.Number("pools", 0)));

    private static XElement Repeating(string name, string texture) =>
        Value("texture", name, texture, new XAttribute("wrap", "Repeat"), new XAttribute("mipLevels", 8));

    /// <summary>
    /// The mask drops the alpha, and x6 keeps leading zeros: red 10, green 200, blue 0 becomes
    /// #0ac800.
    /// </summary>
    private static XElement Colour(string name, SKColor colour) => Value("color", name, $"#{(uint)colour & 0xFFFFFF:x6}");

    /// <summary>
    /// XAttribute writes numbers and booleans in XML's own form, so the machine's culture doesn't
    /// alter them.
    /// </summary>
    private static XElement Value(string kind, string name, object value, params XAttribute[] more) =>
        new(kind, new XAttribute("name", name), new XAttribute("value", value), more);
}
