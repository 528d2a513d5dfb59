using Tables;

namespace Content;

/// <summary>The kingdom as its recipe lays it out: the shape on every tile, the provinces and the passes between them.</summary>
public sealed class WorldPlan
{
    public const string Source = "assets/art/land/world.txt", Expedition = "assets/art/land/expedition.txt";
    public const int Side = MapTiles.WorldWidth;

    private const string PassShape = "ridge_pass";

    private readonly Dictionary<Spot, TurnedShape> _tiles;

    public WorldPlan(Workspace workspace, string source = Source)
        : this(RecipeLine.Read(workspace, source), TileShape.Read(RecipeLine.Read(workspace, TileShape.Source)))
    {
        var known = RecipeLine.Read(workspace, Province.Source).Where(line => !line.IsIndented).Select(line => line.Name).ToList();
        foreach (var line in RecipeLine.Read(workspace, source).Where(line => line.Section == "provinces" && !known.Contains(line.Name)))
            throw line.Error($"'{line.Name}' is none of {string.Join(", ", known)}");
    }

    public WorldPlan(List<RecipeLine> recipe, List<TileShape> shapes)
    {
        recipe.ForEach(line => Verify(line, shapes));
        var sections = recipe.ToLookup(line => line.Section);
        var kingdom = sections["world"].Single();
        (Shapes, Countries) = (shapes, [.. sections["provinces"].Select(line => line.Name)]);
        Provinces = new Provinces(kingdom, [.. sections["provinces"]]);
        Passes = [.. Enumerable.Range(0, Provinces.Centre).SelectMany(province => PassesOf(province, kingdom))];

        var rivers = new Rivers(Provinces, kingdom.Text("seed"));
        foreach (var (province, line) in sections["provinces"].Index())
            rivers.Rise(province, line.Whole("rivers", 0));

        var weights = sections["open"].ToDictionary(line => line.Name, line => line.Whole("weight"));
        var fitting = (
            from shape in shapes
            where shape.Original == shape.Name
            from quarter in Enumerable.Range(0, 4)
            from copy in Enumerable.Range(0, weights.GetValueOrDefault(shape.Name, 1))
            select new TurnedShape(shape, quarter * 90)).ToLookup(tile => (TileFit.Of(tile), tile.Shape.Name == PassShape));
        var chance = new Chance(kingdom.Text("seed"));
        _tiles = Spot.Square(Side).ToDictionary(tile => tile, tile =>
            fitting[(Provinces.FitOf(tile) with { Rivers = rivers.SidesOf(tile) },
                Passes.Contains(tile))].ToList() is { Count: > 0 } choices
                ? chance.Pick(choices)
                : throw kingdom.Error($"no shape fits the tile {tile}"));
    }

    public List<TileShape> Shapes { get; }

    /// <summary>The kind of country of each province.</summary>
    public List<string> Countries { get; }

    public Provinces Provinces { get; }

    /// <summary>The tiles in whose middle a pass stands.</summary>
    public List<Spot> Passes { get; }

    public TurnedShape this[Spot tile] => _tiles[tile];

    /// <summary>What a tile shows: its shape or another look of it, so that equal tiles do not lie in a row.</summary>
    public TileShape LookOf(Spot tile) =>
        new Chance($"look {tile.X} {tile.Y}").Pick(Shapes.FindAll(shape => shape.Original == _tiles[tile].Shape.Name));

    /// <summary>The tile that bears a province's name: the one of its land that is nearest to its middle.</summary>
    public Spot HeartOf(int province) => MiddleOf([.. Provinces.TilesIn(province).Where(tile => Provinces.FitOf(tile).Sea == 0)]);

    /// <summary>What is passed over would give another kingdom, in which the cities of saved games stand in the sea.</summary>
    private static void Verify(RecipeLine line, List<TileShape> shapes)
    {
        line.AllowWords(1);
        switch (line.Section)
        {
            case "world":
                line.Allow("seed", "centre", "middle", "wind", "villages", "caves", "points");
                break;
            case "provinces":
                line.Allow("rivers", "sea");
                break;
            case "open":
                line.Allow("weight");
                if (!shapes.Exists(shape => shape.Original == line.Name))
                    throw line.Error($"'{line.Name}' is none of {string.Join(", ", shapes.Select(shape => shape.Original).Distinct())}");
                break;
            default:
                throw line.Error($"'{line.Section}' is no section of a world: world, provinces, open");
        }
    }

    private static Spot MiddleOf(List<Spot> tiles)
    {
        var mean = tiles.Aggregate(Vector2.Zero, (sum, tile) => sum + tile.Point) / tiles.Count;
        return tiles.MinBy(tile => Vector2.Distance(tile.Point, mean));
    }

    /// <summary>An outer province has a pass to its next neighbour and one inwards, a middle one a pass to the centre.</summary>
    private IEnumerable<Spot> PassesOf(int province, RecipeLine kingdom)
    {
        var borders = Spot.Square(Side)
            .Where(tile => Provinces.FitOf(tile).Ridges is 0b0101 or 0b1010 && tile.Corners.Any(corner => Provinces[corner] == province))
            .ToLookup(tile => tile.Corners.Select(corner => Provinces[corner]).First(other => other != province));
        int[] neighbours = province < Provinces.Outer
            ? [(province + 1) % Provinces.Outer, Enumerable.Range(Provinces.Outer, Provinces.Middle).MaxBy(other => borders[other].Count())]
            : [Provinces.Centre];
        return neighbours.Select(other => borders.Contains(other)
            ? MiddleOf([.. borders[other]])
            : throw kingdom.Error($"the provinces {province + 1} and {other + 1} have no straight ridge for a pass"));
    }
}
