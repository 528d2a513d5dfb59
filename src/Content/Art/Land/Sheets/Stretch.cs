/*
 * Turns the lines of stretch.txt into a sample land of tiles and provinces. The constructor checks
 * the lines, groups them by section and resolves the names of shapes and provinces, so a wrong one
 * stops it with an error at its line. Other sections are read through the indexer and parsed with
 * Number and PlaceOf, which rely on that check. The file lists its rows from the north down, so
 * tiles and corners are reversed to make row 0 the southernmost.
 */
using System.Globalization;

namespace Content;

/// <summary>A tile in its place: <paramref name="Turn"/> is degrees, clockwise seen from above.</summary>
internal sealed record LaidTile(TileShape Shape, int Column, int Row, float Turn)
{
    public Vector2 Middle => new Vector2(Column + 0.5f, Row + 0.5f) * TileShape.Side;

    /// <summary>
    /// With y to the north, a negative angle turns clockwise: at 90 degrees the tile's point (0,
    /// 90) lands 90 east of Middle. At undoes this with the opposite angle.
    /// </summary>
    public Matrix3x2 ToWorld => Matrix3x2.CreateRotation(-float.DegreesToRadians(Turn)) * Matrix3x2.CreateTranslation(Middle);

    public Terrain At(Vector2 place) => Shape.At(Vector2.Transform(place - Middle, Matrix3x2.CreateRotation(float.DegreesToRadians(Turn))));
}

/// <summary>The sample land that <c>stretch.txt</c> lays out.</summary>
internal sealed class Stretch
{
    /// <summary>How many numbers follow the name in each section of things.</summary>
    private static readonly Dictionary<string, int> s_numbers = new() { ["views"] = 3, ["sites"] = 2, ["armies"] = 5, ["afar"] = 2, ["explored"] = 3 };

    private readonly ILookup<string, RecipeLine> _sections;
    /// <summary>
    /// Indices into Provinces, by row and column. LayersOf reads the corners beyond a tile too, so
    /// there must be one more row and column than of tiles.
    /// </summary>
    private readonly int[][] _corners;

    public Stretch(Workspace workspace)
    {
        var lines = RecipeLine.Read(workspace, "assets/art/land/stretch.txt");
        lines.ForEach(Verify);
        _sections = lines.ToLookup(line => line.Section);
        Provinces = Province.Read(workspace);
        _corners = [.. this["corners"].Reverse().Select(line => line.Words.Select(name =>
            Provinces.FindIndex(province => province.Name == name) is >= 0 and var index ? index : throw line.Error($"'{name}' is no province")).ToArray())];
        var shapes = TileShape.Read(RecipeLine.Read(workspace, TileShape.Source)).ToDictionary(shape => shape.Name);
        Tiles =
        [
            .. from row in this["tiles"].Reverse().Index()
               from cell in row.Item.Words.Index()
               let parts = $"{cell.Item}@0".Split('@')
               let shape = shapes.GetValueOrDefault(parts[0]) ?? throw row.Item.Error($"'{parts[0]}' is no shape of a tile")
               select new LaidTile(shape, cell.Index, row.Index, row.Item.Convert(parts[1], RecipeLine.ToNumber)),
        ];
    }

    public List<Province> Provinces { get; }

    public List<LaidTile> Tiles { get; }

    /// <summary>
    /// Takes the last tile for the north-east one: 4 columns and 3 rows give (630, 450) + 90 =
    /// (720, 540).
    /// </summary>
    public Vector2 Size => Tiles[^1].Middle + new Vector2(TileShape.Half);

    public IEnumerable<RecipeLine> this[string section] => _sections[section];

    public static float Number(string word) => float.Parse(word, CultureInfo.InvariantCulture);

    public static Vector2 PlaceOf(RecipeLine line, int word = 1) => new(Number(line.Word(word)), Number(line.Word(word + 1)));

    private static void Verify(RecipeLine line)
    {
        var numbers = s_numbers.TryGetValue(line.Section, out var count) ? Enumerable.Range(1, count)
            : line.Section == "borders" ? Enumerable.Range(1, Math.Max(6, line.Words.Count - 1))
            : line.Section is "tiles" or "corners" ? []
            : throw line.Error($"'{line.Section}' is none of tiles, corners, borders, {string.Join(", ", s_numbers.Keys)}");
        foreach (var word in numbers)
            line.Convert(line.Word(word), RecipeLine.ToNumber);
    }

    /// <summary>
    /// The provinces to draw on a tile, from below, with their shares at its corners. Each also runs under all later ones, so that no gap
    /// opens between them.
    /// </summary>
    public IEnumerable<(int Province, float[] Corners)> LayersOf(LaidTile tile)
    {
        int[] corners = [.. Enumerable.Range(0, 4).Select(corner => _corners[tile.Row + corner / 2][tile.Column + corner % 2])];
        // Corners 0, 1, 1, 2 give province 0 the shares 1, 1, 1, 1, province 1 the shares 0, 1, 1,
        // 1 and province 2 the shares 0, 0, 0, 1.
        return corners.Distinct().Order().Select(province => (province, Array.ConvertAll(corners, other => other >= province ? 1f : 0)));
    }
}
