using System.Xml.Linq;

namespace Content;

/// <summary>Paints the ground of every province and writes its materials.</summary>
internal sealed class GroundMaker : IMaker
{
    private const int GroundQueue = 1000;

    private static readonly string[] s_colours = ["Lush", "Dry", "Earth", "Floor", "Scree", "Sand", "Shallows", "Depths"];

    public string Name => "ground";

    public IEnumerable<string> Inputs => [Province.Source, "src/Content/Art/Land/Ground", .. Model.Inputs];

    public void Make(Workspace workspace, string output)
    {
        var materials = Directory.CreateDirectory(Path.Combine(output, "materials")).FullName;
        Work.Each(Province.Read(workspace).Index(), item =>
        {
            var (province, path) = (item.Item, Path.Combine(materials, $"land_{item.Item.Name}"));
            var ground = GroundPainter.Paint(province);
            var pixels = ground.Pixels;
            var average = new Vector3((float)pixels.Average(pixel => pixel.Red), (float)pixels.Average(pixel => pixel.Green),
                (float)pixels.Average(pixel => pixel.Blue));
            Raster.SaveTexture(output, $"ground_{province.Name}", ground);
            Material(province, average, "", GroundQueue).Save($"{path}.material");
            Material(province, average, "TILE", GroundQueue).Save($"{path}_tile.material");
            Material(province, average, "TILE FRONTIER", GroundQueue + 1 + item.Index).Save($"{path}_frontier.material");
        });
        Raster.SaveTexture(output, "ground_patches", GroundPatterns.Patches());
        Raster.SaveTexture(output, "ground_water", GroundPatterns.Water());
    }

    // The ground is drawn first and without depth, so that feet and shadows of sprites may dip below it.
    private static XElement Material(Province province, Vector3 average, string keywords, int queue) => new("material",
        new XAttribute("shader", "land"),
        new XAttribute("blend", queue == GroundQueue ? "Opaque" : "Alpha"),
        new XAttribute("queue", queue),
        new XAttribute("depthTest", "Off"),
        new XAttribute("depthWrite", false),
        new XAttribute("keywords", keywords),
        Repeating("_Ground", $"ground_{province.Name}"),
        Repeating("_Patches", "ground_patches"),
        Repeating("_Water", "ground_water"),
        Value("texture", "_Chart", "map_chart"),
        Value("texture", "_FreeHand", "map_freehand"),
        Value("color", "_Average", $"#{(int)average.X:x2}{(int)average.Y:x2}{(int)average.Z:x2}"),
        s_colours.Select(name => Value("color", $"_{name}", $"#{(uint)province.Head.Colour(name.ToLowerInvariant()) & 0xFFFFFF:x6}")),
        Value("number", "_Bare", province.Head.Number("bare")),
        Value("number", "_Pools", province.Head.Number("pools", 0)));

    private static XElement Repeating(string name, string texture) =>
        Value("texture", name, texture, new XAttribute("wrap", "Repeat"), new XAttribute("mipLevels", 8));

    private static XElement Value(string kind, string name, object value, params XAttribute[] more) =>
        new(kind, new XAttribute("name", name), new XAttribute("value", value), more);
}
