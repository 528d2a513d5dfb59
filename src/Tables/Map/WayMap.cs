using System.Numerics;

namespace Tables;

/// <summary>
/// Where one can walk. Straight lines are tested on the mask; detours are searched on blocks of 4 × 4 of its cells, of which only the
/// wholly free ones count. In client units.
/// </summary>
public sealed class WayMap
{
    public const int Side = BlockedGround.Side / CellsInBlock;

    private const int CellsInBlock = 4, BlockWidth = CellsInBlock * BlockedGround.CellWidth;
    private const int SnapBlocks = 3;

    private readonly BlockedGround _ground;
    private readonly bool[] _isFree = new bool[Side * Side];

    public WayMap(BlockedGround ground, IEnumerable<Vector2> passes)
    {
        _ground = ground;
        Array.Fill(_isFree, true);
        for (var y = 0; y < BlockedGround.Side; y++)
        {
            for (var x = 0; x < BlockedGround.Side; x++)
                _isFree[(x / CellsInBlock) + (y / CellsInBlock * Side)] &= !ground.IsImpassable(x, y);
        }

        Gates = [.. passes.Select(middle => new Gate(middle, DirectionThrough(middle)))];
        foreach (var gate in Gates)
        {
            for (var along = -Gate.HalfWidth; along <= Gate.HalfWidth; along++)
                _isFree[BlockAt(gate.Middle + (gate.Across * along))] = false;
        }
    }

    public Gate[] Gates { get; }

    /// <summary>A little off the middle, which is a corner of four cells: a way is not to run along their edges.</summary>
    public static Vector2 MiddleOf(int block) => (new Vector2(block % Side, block / Side) * BlockWidth) + new Vector2(15, 14);

    public bool IsFree(int x, int y) => x is >= 0 and < Side && y is >= 0 and < Side && _isFree[x + (y * Side)];

    /// <summary>Whether one gets from a free block to the next, which may touch it with a corner only.</summary>
    public bool CanStep(int x, int y, int nextX, int nextY) => IsFree(nextX, nextY) && IsFree(nextX, y) && IsFree(x, nextY);

    /// <summary>Whether the straight line meets no water, no mountain and none of the closed gates.</summary>
    public bool IsClear(Vector2 from, Vector2 to, Gate[] closed) =>
        !Array.Exists(closed, gate => gate.IsCrossedBy(from, to)) && IsOverFreeGround(from, to);

    /// <summary>The free blocks near a place that can be reached from it in a straight line.</summary>
    public IEnumerable<int> BlocksInSight(Vector2 place, Gate[] closed) =>
        from y in Enumerable.Range((int)(place.Y / BlockWidth) - SnapBlocks, (2 * SnapBlocks) + 1)
        from x in Enumerable.Range((int)(place.X / BlockWidth) - SnapBlocks, (2 * SnapBlocks) + 1)
        where IsFree(x, y) && IsClear(place, MiddleOf(x + (y * Side)), closed)
        select x + (y * Side);

    private static int BlockAt(Vector2 place) => (int)(place.X / BlockWidth) + ((int)(place.Y / BlockWidth) * Side);

    private Vector2 DirectionThrough(Vector2 middle) =>
        IsOverFreeGround(middle - (Vector2.UnitX * Gate.HalfWidth), middle + (Vector2.UnitX * Gate.HalfWidth))
            ? Vector2.UnitX : Vector2.UnitY;

    /// <summary>Visits each cell that the line touches.</summary>
    private bool IsOverFreeGround(Vector2 from, Vector2 to)
    {
        (from, to) = (from / BlockedGround.CellWidth, to / BlockedGround.CellWidth);
        var (x, y, way) = ((int)MathF.Floor(from.X), (int)MathF.Floor(from.Y), to - from);
        var (stepX, stepY) = (way.X < 0 ? -1 : 1, way.Y < 0 ? -1 : 1);
        var (spanX, spanY) = (1d / Math.Abs(way.X), 1d / Math.Abs(way.Y));
        var (nextX, nextY) = ((stepX > 0 ? x + 1 - from.X : from.X - x) * spanX, (stepY > 0 ? y + 1 - from.Y : from.Y - y) * spanY);
        for (var steps = Math.Abs((int)MathF.Floor(to.X) - x) + Math.Abs((int)MathF.Floor(to.Y) - y); !_ground.IsImpassable(x, y); steps--)
        {
            if (steps == 0)
                return true;

            if (nextX < nextY)
                (x, nextX) = (x + stepX, nextX + spanX);
            else
                (y, nextY) = (y + stepY, nextY + spanY);
        }

        return false;
    }
}
