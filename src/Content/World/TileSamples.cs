using System.Xml.Linq;
using Tables;

namespace Content;

/// <summary>What the terrain puts on a tile of each shape: nine pieces of ground and the scenery from near, one model from afar.</summary>
public static class TileSamples
{
    private const string GroundPiece = "I_TYPE_land";

    private static readonly int[] s_farLevels = [2, 3, 4, 5];

    public static string IdOf(TileShape shape) => $"Tile-{shape.Name}";

    public static byte[] Write(List<TileShape> shapes)
    {
        using var bytes = new MemoryStream();
        using var file = new BinaryWriter(bytes);
        file.Write(shapes.Count);
        foreach (var (shape, things) in shapes.AsParallel().AsOrdered().Select(shape => (shape, TileThing.Scatter(shape).ToList())))
        {
            file.Write(IdOf(shape));
            file.Write(TileSample.PiecesInRow * TileSample.PiecesInRow);
            for (var piece = 0; piece < TileSample.PiecesInRow * TileSample.PiecesInRow; piece++)
                Write(file, GroundPiece, 0, 1, 1, 1);

            file.Write(things.Count);
            foreach (var thing in things)
            {
                Write(file, thing.Look.Id, thing.At.X, 0, thing.At.Y, 0, thing.Scale, thing.Scale, thing.Scale);
                file.Write(true);
            }
        }

        return bytes.ToArray();
    }

    /// <summary>A tile's model looks its shape up itself, so most are one template under many names.</summary>
    public static XElement Models(List<TileShape> shapes) => new("templates",
        from shape in shapes
        from level in s_farLevels
        select new XElement("TileModel_base", new XAttribute("name", $"{IdOf(shape)}_lod{level}"),
            shape.Afar != shape.Name && level == s_farLevels[^1] ? new XAttribute("TileGround.shape", shape.Afar) : null));

    private static void Write(BinaryWriter file, string id, params ReadOnlySpan<float> numbers)
    {
        file.Write(id);
        foreach (var number in numbers)
            file.Write(number);
    }
}
