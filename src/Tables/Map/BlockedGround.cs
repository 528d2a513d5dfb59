using System.Numerics;

namespace Tables;

/// <summary>
/// Where nothing can be built, for water, mountains or want of a way: a byte for each map position, in square blocks. 0 is free ground.
/// </summary>
public sealed class BlockedGround
{
    /// <summary>In map positions.</summary>
    public const int Side = 1200, BlockSide = 60;

    /// <summary>The side of a map position in client units.</summary>
    public const int CellWidth = 6;

    /// <summary>
    /// Dry land to which no way leads from the rest of its province. Nothing new is built there; whoever stands there can walk on it.
    /// </summary>
    public const byte Remote = 2;

    private readonly byte[] _mask;

    /// <exception cref="MapFileException"/>
    public BlockedGround(byte[] mask) => _mask = mask.Length == Side * Side
        ? mask
        : throw new MapFileException(MapFile.BlockedGround, $"has {mask.Length} bytes in place of {Side * Side}");

    /// <exception cref="MapFileException"/>
    public static BlockedGround Load(string contentFolder) => new(MapFile.Load(contentFolder, MapFile.BlockedGround));

    /// <summary>Where a map position's byte lies: the blocks come row by row, and so do the positions in each.</summary>
    public static int IndexOf(int x, int y) =>
        (((((y / BlockSide * (Side / BlockSide)) + (x / BlockSide)) * BlockSide) + (y % BlockSide)) * BlockSide) + (x % BlockSide);

    /// <summary>Of a map position. All beyond the map is blocked.</summary>
    public bool IsBlocked(int x, int y) => KindAt(x, y) != 0;

    /// <summary>Whether a map position is blocked by water or mountains, which nobody crosses.</summary>
    public bool IsImpassable(int x, int y) => KindAt(x, y) is not (0 or Remote);

    /// <summary>Whether a circle, in client units, has its middle beyond the map or reaches a blocked position of it.</summary>
    /// <param name="middle">Of the circle.</param>
    /// <param name="radius">Of the circle.</param>
    /// <param name="ignoresRemote">Only water and mountains count.</param>
    public bool Touches(Vector2 middle, float radius, bool ignoresRemote = false)
    {
        if (middle is not { X: >= 0 and < Side * CellWidth, Y: >= 0 and < Side * CellWidth })
            return true;

        for (var y = CellAt(middle.Y - radius); y <= CellAt(middle.Y + radius); y++)
        {
            for (var x = CellAt(middle.X - radius); x <= CellAt(middle.X + radius); x++)
            {
                var nearest = Vector2.Clamp(middle, new Vector2(x, y) * CellWidth, new Vector2(x + 1, y + 1) * CellWidth);
                if ((ignoresRemote ? IsImpassable(x, y) : IsBlocked(x, y)) && Vector2.DistanceSquared(nearest, middle) <= radius * radius)
                    return true;
            }
        }

        return false;
    }

    private static int CellAt(float unit) => Math.Clamp((int)(unit / CellWidth), 0, Side - 1);

    private byte KindAt(int x, int y) => x is < 0 or >= Side || y is < 0 or >= Side ? byte.MaxValue : _mask[IndexOf(x, y)];
}
