using Tables;

namespace Content;

/// <summary>
/// Gives each corner of the tiles its province and says which lie in the sea. A ridge runs between corners of different provinces and a
/// coast between sea and land, so both are closed lines by themselves.
/// </summary>
public sealed class Provinces
{
    public const int Outer = 6, Middle = 3, Centre = Outer + Middle;

    private const int Side = MapTiles.WorldWidth;

    private static readonly Vector2 s_middle = new(Side / 2f);

    private readonly Dictionary<Spot, int> _provinces;
    private readonly HashSet<Spot> _sea = [];
    private readonly int _seed;

    public Provinces(RecipeLine kingdom, IReadOnlyList<RecipeLine> lines)
    {
        if (lines.Count != Centre + 1)
            throw kingdom.Error($"a kingdom has {Centre + 1} provinces");

        _seed = Noise.Seed(kingdom.Text("seed"));
        _provinces = Spot.Square(Side + 1).ToDictionary(corner => corner, corner => Choose(kingdom, corner.Point));
        AbsorbEnclaves();
        PartCrossings(kingdom);
        foreach (var (province, line) in lines.Index())
            Flood(province, line.Number("sea", 0));
        DrainDiagonals();
    }

    public int this[Spot corner] => _provinces[corner];

    /// <summary>By the nearest corner. Beside a ridge that bends, this is not always the side on which a place lies.</summary>
    public int At(Vector2 place) =>
        this[new Spot((int)MathF.Round(place.X / MapTiles.TileWidth), (int)MathF.Round(place.Y / MapTiles.TileWidth))];

    /// <summary>Ridges and sea of a tile; rivers are not known here.</summary>
    public TileFit FitOf(Spot tile)
    {
        var corners = tile.Corners;
        return new(TileFit.Bits(corner => _sea.Contains(corners[corner])), 0,
            TileFit.Bits(side => this[corners[side]] != this[corners[(side + 1) % 4]]));
    }

    /// <summary>The tiles that lie wholly in a province.</summary>
    public List<Spot> TilesIn(int province) => [.. Spot.Square(Side).Where(tile => tile.Corners.All(corner => this[corner] == province))];

    private int Choose(RecipeLine kingdom, Vector2 corner)
    {
        var offset = corner - s_middle + (new Vector2(Swell(corner, 7, 0), Swell(corner, 7, 5)) * 2 * kingdom.Number("wind"));
        var turns = (MathF.Atan2(offset.Y, offset.X) / MathF.Tau) + 1.5f;

        // The middle ring is turned against the outer one, so that no four provinces meet.
        return offset.Length() < kingdom.Number("centre") ? Centre
            : offset.Length() < kingdom.Number("middle") ? Outer + ((int)((turns + (0.5f / Outer)) * Middle) % Middle)
            : (int)(turns * Outer) % Outer;
    }

    private float Swell(Vector2 corner, float size, int seed) => Raster.Swell(corner.X / size, corner.Y / size, 2, _seed + seed) - 0.5f;

    /// <summary>A corner that is cut off from its province would be a valley that nobody can enter.</summary>
    private void AbsorbEnclaves()
    {
        foreach (var corner in Spot.Square(Side + 1))
        {
            var neighbours = Spot.Sides.Select(step => corner + step).Where(_provinces.ContainsKey).Select(other => this[other]).ToList();
            if (!neighbours.Contains(this[corner]))
                _provinces[corner] = neighbours.CountBy(province => province).MaxBy(count => count.Value).Key;
        }
    }

    /// <summary>No shape has a ridge on every side.</summary>
    private void PartCrossings(RecipeLine kingdom)
    {
        for (var round = 0; Spot.Square(Side).Where(tile => FitOf(tile).Ridges == 0b1111).ToList() is { Count: > 0 } crossings; round++)
        {
            if (round == Side)
                throw kingdom.Error("the borders wind too much");

            crossings.ForEach(tile => _provinces[tile] = this[tile.Corners[1]]);
        }
    }

    /// <summary>The sea lies at the province's far end, and keeps a tile's distance from its ridges.</summary>
    private void Flood(int province, float radius)
    {
        var inner = Spot.Square(Side + 1).Where(corner => Around(corner, 2).All(other => this[other] == province)).ToList();
        if (radius <= 0 || inner.Count == 0)
            return;

        var deepest = inner.MaxBy(corner =>
            Vector2.Distance(corner.Point, s_middle) + (Around(corner, 3).Count(inner.Contains) * 0.2f)).Point;
        _sea.UnionWith(inner.Where(corner =>
            Vector2.Distance(corner.Point, deepest) < radius * (1 + (1.4f * Swell(corner.Point, 3.5f, 9)))));
    }

    /// <summary>Nor has a shape the sea in two opposite corners only.</summary>
    private void DrainDiagonals()
    {
        while (Spot.Square(Side).Where(tile => FitOf(tile).Sea is 0b0101 or 0b1010).ToList() is { Count: > 0 } straits)
            straits.ForEach(tile => _sea.ExceptWith(tile.Corners[..2]));
    }

    private static IEnumerable<Spot> Around(Spot corner, int reach) =>
        Spot.Square((2 * reach) + 1).Select(step => corner + step + new Spot(-reach, -reach)).Where(other => other.IsWithin(Side + 1));
}
