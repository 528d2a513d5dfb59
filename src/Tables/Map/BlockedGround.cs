using System.Numerics;

namespace Tables;

/// <summary>The water and mountains of the world, where nothing can stand: a byte for each map position, in square blocks.</summary>
public sealed class BlockedGround
{
    /// <summary>In map positions.</summary>
    public const int Side = 1200, BlockSide = 60;

    /// <summary>The side of a map position in client units.</summary>
    public const int CellWidth = 6;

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
    public bool IsBlocked(int x, int y) => x is < 0 or >= Side || y is < 0 or >= Side || _mask[IndexOf(x, y)] != 0;

    /// <summary>Whether a circle, in client units, has its middle beyond the map or reaches a blocked position of it.</summary>
    public bool Touches(Vector2 middle, float radius)
    {
        if (middle is not { X: >= 0 and < Side * CellWidth, Y: >= 0 and < Side * CellWidth })
            return true;

        for (var y = CellAt(middle.Y - radius); y <= CellAt(middle.Y + radius); y++)
        {
            for (var x = CellAt(middle.X - radius); x <= CellAt(middle.X + radius); x++)
            {
                var nearest = Vector2.Clamp(middle, new Vector2(x, y) * CellWidth, new Vector2(x + 1, y + 1) * CellWidth);
                if (IsBlocked(x, y) && Vector2.DistanceSquared(nearest, middle) <= radius * radius)
                    return true;
            }
        }

        return false;
    }

    private static int CellAt(float unit) => Math.Clamp((int)(unit / CellWidth), 0, Side - 1);
}
