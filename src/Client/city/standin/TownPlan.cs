using Protomsg;

namespace Client;

/// <summary>Which sprite stands where in the picture of a town. Places are in cells, from the middle of the town.</summary>
public sealed class TownPlan
{
    public const int TownHall = 1;

    private const int Wall = 6;
    private const int WatchTower = 8;
    private const int HalfGate = 3;

    /// <summary>The server counts cells from a corner of the largest city.</summary>
    private const int Middle = 20;

    /// <summary>The sides that each road sprite joins, in the order of the sprites' numbers.</summary>
    private static readonly string[] s_roadShapes =
        ["U", "D", "L", "R", "LR", "UD", "ULR", "DLR", "UDL", "UDR", "UL", "DR", "DL", "UR", "UDLR", ""];

    private readonly CityInfo m_city;

    public TownPlan(CityInfo city, int civilisation, long level)
    {
        var ages = CoreUtils.dataService.QueryRecords<CityAgeSizeDefine>();
        var age = ages.FindLast(row => row.townLevel <= level) ?? ages[0];
        (m_city, Civilisation, Age, HalfSide) = (city, civilisation, age.age, age.wallSize / 2);
    }

    public int Civilisation { get; }

    public int Age { get; }

    /// <summary>From the middle to the wall.</summary>
    public int HalfSide { get; }

    /// <summary>The texture that tells pennants and lights in the sprites of <see cref="Buildings"/> and <see cref="WallRing"/>.</summary>
    public string Mask => $"city_mask_{Age}_{Civilisation}";

    public IEnumerable<Piece> Buildings()
    {
        foreach (var building in m_city.Buildings)
        {
            var row = CoreUtils.dataService.QueryRecord<CityBuildingDefine>((int)building.Type);
            if (row != null && building is { Type: not (Wall or WatchTower), Position: { } cell })
                yield return new Piece(SpriteOf(row.id), new Vector2(cell.X - Middle, cell.Y - Middle) + new Vector2(row.size / 2f));
        }
    }

    /// <summary>Pieces of two cells between four towers, with a gate in each of the two near sides.</summary>
    public IEnumerable<Piece> WallRing()
    {
        // The piece beside a corner is pushed back, so that it ends at the tower's face.
        var last = HalfSide - 1 - 2f / 3;
        yield return new Piece(SpriteOf(Wall), new Vector2(0, -HalfSide));
        yield return new Piece(SpriteOf(Wall, "_across"), new Vector2(-HalfSide, 0));
        foreach (var side in (int[])[-HalfSide, HalfSide])
        {
            yield return new Piece(SpriteOf(WatchTower), new Vector2(side, -HalfSide));
            yield return new Piece(SpriteOf(WatchTower), new Vector2(side, HalfSide));
            for (var along = -HalfSide / 2 * 2; along <= HalfSide; along += 2)
            {
                if (side < 0 && Math.Abs(along) <= HalfGate)
                    continue;

                var place = Math.Clamp(along, -last, last);
                yield return new Piece(SpriteOf(Wall, "_x"), new Vector2(place, side));
                yield return new Piece(SpriteOf(Wall, "_z"), new Vector2(side, place));
            }
        }
    }

    public IEnumerable<Piece> Roads()
    {
        var cells = new HashSet<Vector2>();
        foreach (var row in m_city.Road?.Rows ?? [])
        {
            foreach (var run in row.E)
                cells.UnionWith(run.V.Select((_, step) => new Vector2(run.X + step + 0.5f - Middle, row.Y + 0.5f - Middle)));
        }

        return cells.Select(cell => new Piece($"city_building_{Age}[build_200_{ShapeAt(cell)}]", cell));

        int ShapeAt(Vector2 cell) => 1 + Array.IndexOf(s_roadShapes, Link(cell + Vector2.UnitY, "U") + Link(cell - Vector2.UnitY, "D")
            + Link(cell - Vector2.UnitX, "L") + Link(cell + Vector2.UnitX, "R"));

        string Link(Vector2 neighbour, string side) => cells.Contains(neighbour) ? side : "";
    }

    private string SpriteOf(int type, string variant = "") => $"city_building_{Age}[build_{type}_{Civilisation}{variant}]";

    public readonly record struct Piece(string Sprite, Vector2 Place, float Scale = 1);
}
