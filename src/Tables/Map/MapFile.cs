using System.Numerics;

namespace Tables;

/// <summary>
/// Reads the fields of a map file: little-endian, without gaps and not scrambled, texts after their length as .NET writes them.
/// </summary>
public sealed class MapFile(string name, byte[] bytes) : BinaryReader(new MemoryStream(bytes, writable: false))
{
    public const string WorldTiles = "map_world_1_data", TileSamples = "tile_data", BlockedGround = "tile_mask_client";

    /// <summary>The land beyond the world, where the expedition's battles are.</summary>
    public const string ExpeditionTiles = "map_expedition_1_data";

    /// <summary>A text: the kind of country of each province, one a line.</summary>
    public const string Countries = "map_world_1_countries";

    /// <summary>Where a file lies in the compiled content.</summary>
    public static string PathOf(string name) => $"data/{name}.bytes";

    /// <summary>For the server and the tools; the client asks its asset service for the same name.</summary>
    public static byte[] Load(string contentFolder, string name)
    {
        var path = Path.Combine(contentFolder, PathOf(name));
        return File.Exists(path) ? File.ReadAllBytes(path) : throw Missing(name);
    }

    public static MapFileException Missing(string name) => new(name, "is missing");

    public static T Parse<T>(string name, byte[] bytes, Func<MapFile, T> read)
    {
        using var file = new MapFile(name, bytes);
        try
        {
            return read(file);
        }
        catch (Exception error) when (error is IOException or FormatException)
        {
            throw file.Cut();
        }
    }

    public Vector3 ReadVector() => new(ReadSingle(), ReadSingle(), ReadSingle());

    /// <summary>Each entry takes a byte at least, so no count can ask for more memory than the file is long.</summary>
    public int ReadCount() => ReadInt32() is >= 0 and var count && count <= bytes.Length - BaseStream.Position ? count : throw Cut();

    public List<T> ReadList<T>(Func<int, T> readEntry) => ReadList(ReadCount(), readEntry);

    public List<T> ReadList<T>(int count, Func<int, T> readEntry) => [.. Enumerable.Range(0, count).Select(readEntry)];

    public MapFileException Fault(string fault) => new(name, fault);

    private MapFileException Cut() => Fault($"is cut or damaged at byte {BaseStream.Position} of {bytes.Length}");
}
