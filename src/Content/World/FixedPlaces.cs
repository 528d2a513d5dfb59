using Tables;

namespace Content;

/// <summary>Finds the ground for what never moves: passes, temples, villages, caves and the alliances' resource points.</summary>
public sealed class FixedPlaces
{
    private const int FirstPoint = 30_001, FirstCave = 50_000, FirstVillage = 55_000;
    private const int VillageType = 80_001, CaveType = 90_001, FirstPointType = 4, PointTypes = 4;
    private const int Side = WorldPlan.Side * MapTiles.TileWidth;

    /// <summary>In client units: between two places, from water and mountains, and from a pass to the ground on either side.</summary>
    private const float Apart = 30, Room = 12, PassDepth = 30;

    /// <summary>The side of a tile of fog, and how far inside one a place lies that must not vanish under its neighbours' clouds.</summary>
    private const float FogTile = MapTiles.TileWidth / 10f, FogRim = 7;

    /// <summary>So many pairs of birth plots around the first have a village and a cave next to each.</summary>
    private const int CradleReach = 3;

    private readonly WorldPlan _plan;
    private readonly IReadOnlyDictionary<string, TableSource> _tables;
    private readonly RecipeLine _kingdom;
    private readonly Chance _chance;
    private readonly List<Vector2> _taken = [];

    private FixedPlaces(Workspace workspace, IReadOnlyDictionary<string, TableSource> tables)
    {
        (_plan, _tables) = (new WorldPlan(workspace), tables);
        _kingdom = RecipeLine.Read(workspace, WorldPlan.Source).Single(line => line.Section == "world");
        _chance = new Chance($"{_kingdom.Text("seed")} places");
    }

    /// <summary>Completes the written rows of Pass and Temple, and makes those of the other places and of StaticObjectConfig.</summary>
    public static void AddTo(IReadOnlyDictionary<string, TableSource> tables, Workspace workspace)
    {
        if (workspace.Files(WorldPlan.Source).Count > 0)
            new FixedPlaces(workspace, tables).Lay();
    }

    private void Lay()
    {
        LayPasses(_tables["Pass"]);
        var temples = _tables["Temple"];
        foreach (var row in temples.Rows)
        {
            var province = int.Parse(row.Cells[temples.IndexOf(nameof(TempleDefine.index))]) - 1;

            // A tile south of where the far view writes the province's name.
            var heart = MiddleOf(_plan.HeartOf(province) + Spot.Sides[0]);
            Take(row.Cells[0], Find(attempt => heart + _chance.InDisc(40 + (attempt * 12)), province, apart: 10 * Apart));
        }

        LayVisited("Village", FirstVillage, VillageType, _kingdom.Whole("villages"), towards: 1);
        LayVisited("Cave", FirstCave, CaveType, _kingdom.Whole("caves"), towards: -1);
        for (var i = 0; i < _kingdom.Whole("points"); i++)
        {
            // The first of each kind lie where the first alliances will claim land.
            var place = i < 2 * PointTypes ? Find(_ => new Vector2(BirthPlots.First) + _chance.InDisc(260)) : Find(Anywhere);
            _tables["AllianceResource"].Make(_kingdom.Place, FirstPoint + i, FirstPointType + (i % PointTypes));
            Take(FirstPoint + i, place);
        }
    }

    private void LayPasses(TableSource passes)
    {
        if (passes.Rows.Count != _plan.Passes.Count)
            throw _kingdom.Error($"the kingdom has {_plan.Passes.Count} passes, and Pass.csv {passes.Rows.Count} rows");

        foreach (var (row, tile) in passes.Rows.Zip(_plan.Passes))
        {
            var isAlongX = _plan[tile].Degrees % 180 == 0;
            var through = (isAlongX ? Vector2.UnitY : Vector2.UnitX) * PassDepth;
            Vector2[] sides = [MiddleOf(tile) - through, MiddleOf(tile) + through];
            foreach (var (index, side) in sides.OrderBy(_plan.Provinces.At).Index())
            {
                passes.Set(row, $"province{index + 1}", _plan.Provinces.At(side) + 1);
                passes.Set(row, $"posX{index + 1}", (int)side.X);
                passes.Set(row, $"posY{index + 1}", (int)side.Y);
            }

            passes.Set(row, nameof(PassDefine.model), isAlongX ? "pass_along_x" : "pass_along_z");
            Take(row.Cells[0], MiddleOf(tile));
        }
    }

    /// <summary>Each of the first birth plots gets one across a corner, within the fog that a new city has open.</summary>
    private void LayVisited(string table, int firstId, int type, int count, int towards)
    {
        var near = Spot.Square((2 * CradleReach) + 1)
            .Select(spot => (spot.Point - new Vector2(CradleReach)) * 2 * BirthPlots.Spacing)
            .Select(offset => InFogTile(new Vector2(BirthPlots.First + (towards * BirthPlots.Spacing / 2)) + offset + _chance.InDisc(7)))
            .Where(place => IsFree(place, Apart)).ToList();
        for (var i = 0; i < count; i++)
        {
            _tables[table].Make(_kingdom.Place, firstId + i, i, type);
            Take(firstId + i, i < near.Count ? near[i] : Find(attempt => InFogTile(Anywhere(attempt))));
        }
    }

    private static Vector2 InFogTile(Vector2 place)
    {
        var corner = new Vector2(MathF.Floor(place.X / FogTile), MathF.Floor(place.Y / FogTile)) * FogTile;
        return Vector2.Clamp(place, corner + new Vector2(FogRim), corner + new Vector2(FogTile - FogRim));
    }

    private Vector2 Anywhere(int attempt) => new(_chance.Next(0, Side), _chance.Next(0, Side));

    private Vector2 Find(Func<int, Vector2> propose, int? province = null, float apart = Apart) =>
        Enumerable.Range(0, 500).Select(propose)
            .Where(place => IsFree(place, apart) && (province ?? _plan.Provinces.At(place)) == _plan.Provinces.At(place) && !IsOnBirthPlot(place))
            .Take(1).ToArray() is [var found] ? found : throw _kingdom.Error("there is no room for all of its places");

    private static bool IsOnBirthPlot(Vector2 place) => Room > float.Hypot(
        MathF.IEEERemainder(place.X - BirthPlots.First, BirthPlots.Spacing),
        MathF.IEEERemainder(place.Y - BirthPlots.First, BirthPlots.Spacing));

    private bool IsFree(Vector2 place, float apart) => place is { X: > Apart and < Side - Apart, Y: > Apart and < Side - Apart }
        && Spot.Square(3).All(step =>
            TerrainAt(place + ((step.Point - Vector2.One) * Room / 2)) is { Shore: > Room / 2, Ridge: > Room / 2 })
        && _taken.TrueForAll(other => Vector2.Distance(other, place) >= apart);

    /// <summary>A tile knows nothing of its neighbours' water and mountains, so a place is probed all round.</summary>
    private Terrain TerrainAt(Vector2 place)
    {
        var tile = new Spot((int)(place.X / MapTiles.TileWidth), (int)(place.Y / MapTiles.TileWidth));
        return _plan[tile].At(place - MiddleOf(tile));
    }

    private static Vector2 MiddleOf(Spot tile) => (tile.Point + new Vector2(0.5f)) * MapTiles.TileWidth;

    private void Take(object id, Vector2 place)
    {
        _taken.Add(place);
        _tables["StaticObjectConfig"].Make(_kingdom.Place, id, (int)place.X, (int)place.Y);
    }
}
