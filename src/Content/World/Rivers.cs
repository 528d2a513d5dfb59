using Tables;

namespace Content;

/// <summary>Leads rivers from their springs to a coast, another river or the world's edge; where none is near, into a lake.</summary>
internal sealed class Rivers(Provinces provinces, string seed)
{
    private const int Side = MapTiles.WorldWidth, Shortest = 4, Longest = 9, Attempts = 60;

    private readonly Dictionary<Spot, int> _sides = [];
    private readonly Chance _chance = new($"{seed} rivers");

    /// <summary>A bit for each side of the tile that a river crosses.</summary>
    public int SidesOf(Spot tile) => _sides.GetValueOrDefault(tile);

    public void Rise(int province, int count)
    {
        var tiles = provinces.TilesIn(province);
        for (var attempt = 0; count > 0 && attempt < Attempts; attempt++)
        {
            // The first attempts hold out for a river that reaches an outlet.
            if (Wander(_chance.Pick(tiles)) is (var course, var hasOutlet) && course.Count >= Shortest
                && (hasOutlet || attempt >= Attempts / 2))
            {
                Lay(course);
                count--;
            }
        }
    }

    private bool IsFree(Spot tile) => tile.IsWithin(Side) && provinces.FitOf(tile) == default && SidesOf(tile) == 0;

    private bool IsOutlet(Spot tile, int entrySide)
    {
        if (!tile.IsWithin(Side))
            return true;

        var far = (entrySide + 2) % 4;
        var isMouth = SidesOf(tile) == 0 && provinces.FitOf(tile).Sea == ((1 << far) | (1 << ((far + 1) % 4)));
        return isMouth || int.PopCount(SidesOf(tile)) == 2;
    }

    /// <summary>The steps of a course. It keeps to a general direction, so it never meets itself.</summary>
    private (List<(Spot From, int Side)> Course, bool HasOutlet) Wander(Spot spring)
    {
        var (course, heading) = (new List<(Spot From, int Side)>(), _chance.Below(4));
        for (var tile = spring; IsFree(tile) && course.Count < Longest;)
        {
            var turned = _chance.Next() < 0.55f ? (heading + _chance.Pick([1, 3])) % 4 : heading;
            var side = course.Count > 0 && turned == (course[^1].Side + 2) % 4 ? heading : turned;
            var next = tile + Spot.Sides[side];
            if (!IsFree(next) && !IsOutlet(next, (side + 2) % 4))
                break;

            course.Add((tile, side));
            if (!IsFree(next))
                return (course, true);

            tile = next;
        }

        return (course, false);
    }

    private void Lay(List<(Spot From, int Side)> course)
    {
        foreach (var (from, side) in course)
        {
            var to = from + Spot.Sides[side];
            (_sides[from], _sides[to]) = (SidesOf(from) | (1 << side), SidesOf(to) | (1 << ((side + 2) % 4)));
        }
    }
}
