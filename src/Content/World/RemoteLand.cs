using Tables;

namespace Content;

/// <summary>
/// Finds the dry land that no march can reach from the province it counts to while the passes are closed: islands, corners behind a ridge, and
/// strips along one that bear the number of its other side. So the free land of a province is all of one piece.
/// </summary>
internal sealed class RemoteLand
{
    private const int CellsInBlock = BlockedGround.Side / WayMap.Side;

    private readonly Provinces _provinces;
    private readonly BlockedGround _ground;
    private readonly WayMap _ways;

    /// <summary>A number for each block of ways, which it shares with those that can be reached from it; 0 for one that is not free.</summary>
    private readonly int[] _regions = new int[WayMap.Side * WayMap.Side];

    /// <summary>The largest region of each province.</summary>
    private readonly Dictionary<int, int> _mainlands;

    public RemoteLand(WorldPlan plan, BlockedGround ground)
    {
        (_provinces, _ground) = (plan.Provinces, ground);
        _ways = new WayMap(ground, plan.Passes.Select(pass => (pass.Point + new Vector2(0.5f)) * MapTiles.TileWidth));
        var free = Enumerable.Range(0, _regions.Length).Where(block => _ways.IsFree(block % WayMap.Side, block / WayMap.Side)).ToList();
        var regions = 0;
        foreach (var block in free.Where(block => _regions[block] == 0))
            Flood(block, ++regions);
        _mainlands = free.GroupBy(block => _provinces.At(WayMap.MiddleOf(block)))
            .ToDictionary(province => province.Key, province => province.CountBy(block => _regions[block]).MaxBy(count => count.Value).Key);
    }

    /// <summary>In map positions.</summary>
    public IEnumerable<Spot> Find() =>
        Spot.Square(BlockedGround.Side).Where(cell => !_ground.IsBlocked(cell.X, cell.Y) && IsRemote(cell));

    private bool IsRemote(Spot cell)
    {
        var middle = (cell.Point + new Vector2(0.5f)) * BlockedGround.CellWidth;
        var mainland = _mainlands[_provinces.At(middle)];
        return _regions[(cell.X / CellsInBlock) + (cell.Y / CellsInBlock * WayMap.Side)] != mainland
            && !_ways.BlocksInSight(middle, _ways.Gates).Any(block => _regions[block] == mainland);
    }

    private void Flood(int start, int region)
    {
        var front = new Queue<int>([start]);
        _regions[start] = region;
        while (front.TryDequeue(out var block))
        {
            var (y, x) = Math.DivRem(block, WayMap.Side);
            foreach (var step in Spot.Square(3))
            {
                var (nextX, nextY) = (x + step.X - 1, y + step.Y - 1);
                var next = nextX + (nextY * WayMap.Side);
                if (!_ways.CanStep(x, y, nextX, nextY) || _regions[next] != 0)
                    continue;

                _regions[next] = region;
                front.Enqueue(next);
            }
        }
    }
}
