namespace Client;

/// <summary>Which sprite stands where in the picture of a town. Places are in cells, from the middle of the town.</summary>
public sealed class TownPlan
{
    private const int Wall = 6;
    private const int WatchTower = 8;
    private const int HalfGate = 3;

    /// <summary>The sides that each road sprite joins, in the order of the sprites' numbers.</summary>
    private static readonly string[] s_roadShapes =
        ["U", "D", "L", "R", "LR", "UD", "ULR", "DLR", "UDL", "UDR", "UL", "DR", "DL", "UR", "UDLR", ""];

    private readonly CityBuildingProxy m_city;

    public TownPlan(CityBuildingProxy city, int civilisation)
    {
        var age = city.GetCityAgeSizeDefine();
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
        foreach (var building in m_city.CityBuildingInfoDic.Values)
        {
            if (BuildingRules.TakesCells(building.type) && !BuildingRules.IsRoad(building.type)
                && m_city.GetBuildConfig(building.type) is { } row)
                yield return new Piece(SpriteOf(row.id), new Vector2(building.pos.x, building.pos.y) + new Vector2(row.size / 2f));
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
        var cells = m_city.GetAllBuildingInfoByType(EnumCityBuildingType.NewRoad)
            .Select(road => new Vector2(road.pos.x + 0.5f, road.pos.y + 0.5f)).ToHashSet();
        return cells.Select(cell => new Piece($"city_building_{Age}[build_200_{ShapeAt(cell)}]", cell));

        int ShapeAt(Vector2 cell) => 1 + Array.IndexOf(s_roadShapes, Link(cell + Vector2.UnitY, "U") + Link(cell - Vector2.UnitY, "D")
            + Link(cell - Vector2.UnitX, "L") + Link(cell + Vector2.UnitX, "R"));

        string Link(Vector2 neighbour, string side) => cells.Contains(neighbour) ? side : "";
    }

    private string SpriteOf(int type, string variant = "") => $"city_building_{Age}[build_{type}_{Civilisation}{variant}]";

    public readonly record struct Piece(string Sprite, Vector2 Place, float Scale = 1);
}
