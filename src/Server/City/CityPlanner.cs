using static Tables.EnumCityBuildingType;

namespace Server;

/// <summary>Lays a city out as a player might: streets, a quarter for each trade along them, and trees. It costs nothing.</summary>
/// <param name="variant">Which of the eight ways to turn and mirror the quarters.</param>
internal sealed class CityPlanner(Turn turn, Player player, int variant = 0)
{
    /// <summary>The lowest and highest cell of the road round the town hall.</summary>
    private const int SquareLow = 16, SquareHigh = 23;

    /// <summary>The row and column of the gates, and the row of the street that passes behind the first barracks.</summary>
    private const int GateStreet = 20, SideStreet = 22;

    /// <summary>In squared half cells: how much farther a building goes to have a lane round it, and to stand on a street.</summary>
    private const int WorthOfLane = 900, WorthOfStreet = 160;

    private const int MostLevelsBehind = 3;
    private const float GoldenAngle = 2.39996f;

    /// <summary>The lowest cell of each ring road, and the age from which a city has it.</summary>
    private static readonly (int Low, EnumAgeType From)[] s_rings =
        [(SquareLow, EnumAgeType.StoneAge), (10, EnumAgeType.StoneAge + 1), (5, EnumAgeType.StoneAge + 3)];

    /// <summary>What the computer's lords build, the largest first.</summary>
    public static readonly IReadOnlyList<EnumCityBuildingType> Plan =
    [
        Barracks, Stable, ArcheryRange, SiegeWorkshop, Academy, AllianceCenter, Castel, EnumCityBuildingType.Tavern, TradingPost,
        Farm, Sawmill, Quarry, SilverMine, EnumCityBuildingType.Hospital, Storage, Market, CourierStation, ScoutCamp, Monument, Smithy,
        BuilderHut, BulletinBoard, CityWall, GuardTower, tree, tree2, tree3, tree4,
    ];

    public CityGround Ground { get; } = new(turn, player);

    /// <summary>Gives a city as much of its plan as a town hall of this level allows, at levels a little below its own. None falls back.</summary>
    public static void Grow(Turn turn, Player player, int hallLevel)
    {
        Buildings.SetLevel(turn, player, Building.Of(turn, player).First(building => building.Kind == TownCenter), hallLevel);

        // Dice of its own, so that the world goes on alike whatever is built here.
        var dice = new Random(turn.Dice.Next());
        var planner = new CityPlanner(turn, player, dice.Next(8));
        planner.LayStreets();
        foreach (var row in Plan.Select(type => turn.Tables.Find<CityBuildingDefine>((int)type)).OfType<CityBuildingDefine>())
            planner.Fill(row, dice);
    }

    /// <summary>
    /// From the gates through the square, and the ring roads of its age; as far as cells and the limit allow.
    /// </summary>
    public void LayStreets()
    {
        var (low, age) = (Ground.Bounds.X, AgeRules.AgeOf(turn.Tables, Ground.HallLevel));
        var rings = s_rings.Where(ring => ring.From <= age).Select(ring => ring.Low).ToList();
        var last = CellArea.LargestCity - 1 - rings[^1];
        var cells = Line(GateStreet, low, GateStreet, SquareLow).Concat(Line(low, GateStreet, SquareLow, GateStreet))
            .Concat(Line(GateStreet, SquareHigh, GateStreet, last)).Concat(Line(SquareHigh, SideStreet, last, SideStreet))
            .Concat(rings.SelectMany(Ring));
        foreach (var cell in cells.Where(Ground.IsFree).Take(Road.Limit(turn.Tables, Ground.HallLevel) - Ground.Roads.Count))
        {
            Ground.Mark(cell, Cover.Road);
            Ground.Roads.Add(new Road { PlayerId = player.Id, Type = (int)NewRoad, X = cell.X, Y = cell.Y });
            turn.Save(Ground.Roads[^1]);
        }
    }

    /// <summary>A further building on the best free place, not stored yet; null if there is no room.</summary>
    public Building? Add(CityBuildingDefine type)
    {
        var (bounds, wish) = (Ground.Bounds, QuarterOf(type));
        var (best, bestScore) = (default(CellArea?), int.MaxValue);
        foreach (var (x, y) in bounds.Cells)
        {
            var area = new CellArea(x, y, type.size);
            var score = area.SquaredDistanceTo(wish);
            if (score >= bestScore || !Ground.IsFree(area))
                continue;

            var around = area.Grown(1);
            score += Ground.Has(around, Cover.Building) || !bounds.Contains(around) ? WorthOfLane : 0;
            score += Ground.Has(around, Cover.Road) ? 0 : WorthOfStreet;
            if (score < bestScore)
                (best, bestScore) = (area, score);
        }

        if (best is not { } place)
            return null;

        Ground.Mark(place, Cover.Building);
        Ground.Buildings.Add(new Building { PlayerId = player.Id, Number = Ground.FreeNumber, Type = type.id, X = place.X, Y = place.Y });
        return Ground.Buildings[^1];
    }

    private static IEnumerable<CellArea> Line(int fromX, int fromY, int toX, int toY) =>
        from y in Enumerable.Range(fromY, toY - fromY + 1)
        from x in Enumerable.Range(fromX, toX - fromX + 1)
        select new CellArea(x, y, 1);

    private static IEnumerable<CellArea> Ring(int low)
    {
        var high = CellArea.LargestCity - 1 - low;
        return [.. Line(low, low, high, low), .. Line(low, low, low, high), .. Line(low, high, high, high), .. Line(high, low, high, high)];
    }

    private void Fill(CityBuildingDefine type, Random dice)
    {
        var kind = (EnumCityBuildingType)type.id;
        var count = BuildingRules.CountLimit(turn.Tables, kind, Ground.HallLevel);
        if (BuildingRules.IsTree(kind))
            count = dice.Next(2, Math.Max(2, count / 2) + 1);
        for (var missing = count - Ground.CountOf(type.id); missing > 0; missing--)
            Add(type);

        foreach (var building in Ground.Buildings.Where(building => building.Type == type.id))
        {
            var behind = kind == CityWall ? 0 : dice.Next(MostLevelsBehind + 1);
            building.Level = BuildingRules.CanUpgrade(kind) ? Math.Max(Math.Max(1, building.Level), Ground.HallLevel - behind) : 1;
            turn.Save(building);
        }
    }

    /// <summary>The cell near which the next one of a type would like to stand.</summary>
    private CellArea QuarterOf(CityBuildingDefine type)
    {
        var (x, y) = (EnumCityBuildingType)type.id switch
        {
            Farm => (-0.55f, -0.5f),
            Sawmill => (-0.65f, 0.6f),
            Quarry => (0.6f, 0.7f),
            SilverMine => (0.6f, -0.65f),
            EnumCityBuildingType.Hospital => (-0.6f, 0.1f),
            Barracks or Stable or ArcheryRange or SiegeWorkshop or ScoutCamp => (0.55f, -0.15f),

            // What is tall stands behind the town hall, what is low before it.
            _ when type.size > 3 => (-0.05f, 0.4f),
            var kind when BuildingRules.IsTree(kind) => Scattered(Ground.Buildings.Count),
            _ => (-0.1f, -0.2f),
        };
        (x, y) = ((variant & 1) == 0 ? x : -x, (variant & 2) == 0 ? y : -y);
        (x, y) = (variant & 4) == 0 ? (x, y) : (y, x);
        var (middle, reach) = (CellArea.LargestCity / 2, Ground.Bounds.Size / 2f);
        return new CellArea(middle + (int)(x * reach), middle + (int)(y * reach), 0);
    }

    private static (float X, float Y) Scattered(int number)
    {
        var (sin, cos) = MathF.SinCos(number * GoldenAngle);
        var radius = 0.4f + (number % 5 * 0.18f);
        return (cos * radius, sin * radius);
    }
}
