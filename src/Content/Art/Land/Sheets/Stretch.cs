using System.Globalization;

namespace Content;

/// <summary>A tile in its place: <paramref name="Turn"/> is degrees, clockwise seen from above.</summary>
internal sealed record LaidTile(TileShape Shape, int Column, int Row, float Turn)
{
    public Vector2 Middle => new Vector2(Column + 0.5f, Row + 0.5f) * TileShape.Side;

    public Matrix3x2 ToWorld => Matrix3x2.CreateRotation(-float.DegreesToRadians(Turn)) * Matrix3x2.CreateTranslation(Middle);

    public Terrain At(Vector2 place) => Shape.At(Vector2.Transform(place - Middle, Matrix3x2.CreateRotation(float.DegreesToRadians(Turn))));
}

/// <summary>The sample land that <c>stretch.txt</c> lays out.</summary>
internal sealed class Stretch
{
    private readonly ILookup<string, RecipeLine> _sections;
    private readonly int[][] _corners;

    public Stretch(Workspace workspace)
    {
        _sections = RecipeLine.Read(workspace, "assets/art/land/stretch.txt").ToLookup(line => line.Section);
        Provinces = Province.Read(workspace);
        _corners = [.. this["corners"].Reverse().Select(line => line.Words.Select(name => Provinces.FindIndex(province => province.Name == name)).ToArray())];
        var shapes = TileShape.Read(RecipeLine.Read(workspace, TileShape.Source)).ToDictionary(shape => shape.Name);
        Tiles =
        [
            .. from row in this["tiles"].Reverse().Index()
               from cell in row.Item.Words.Index()
               let parts = $"{cell.Item}@0".Split('@')
               select new LaidTile(shapes[parts[0]], cell.Index, row.Index, Number(parts[1])),
        ];
    }

    public List<Province> Provinces { get; }

    public List<LaidTile> Tiles { get; }

    public Vector2 Size => Tiles[^1].Middle + new Vector2(TileShape.Half);

    public IEnumerable<RecipeLine> this[string section] => _sections[section];

    public static float Number(string word) => float.Parse(word, CultureInfo.InvariantCulture);

    public static Vector2 PlaceOf(RecipeLine line, int word = 1) => new(Number(line.Word(word)), Number(line.Word(word + 1)));

    /// <summary>
    /// The provinces to draw on a tile, from below, with their shares at its corners. Each also runs under all later ones, so that no gap
    /// opens between them.
    /// </summary>
    public IEnumerable<(int Province, float[] Corners)> LayersOf(LaidTile tile)
    {
        int[] corners = [.. Enumerable.Range(0, 4).Select(corner => _corners[tile.Row + corner / 2][tile.Column + corner % 2])];
        return corners.Distinct().Order().Select(province => (province, Array.ConvertAll(corners, other => other >= province ? 1f : 0)));
    }
}
