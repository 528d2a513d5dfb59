namespace Client;

/// <summary>
/// A set of squares of ground, each a unit wide. They are kept in blocks of eight by eight, since every plant that comes into view asks, and
/// most of them grow far from any.
/// </summary>
internal sealed class Squares
{
    /// <summary>As many bits of a square's number say where in its row it lies.</summary>
    private const int RowBits = 13;

    private readonly Dictionary<int, ulong> m_blocks = [];

    public bool IsEmpty => m_blocks.Count == 0;

    /// <summary>The number of the square with that point.</summary>
    public static int At(Vector2 point) => (Mathf.FloorToInt(point.Y) << RowBits) + Mathf.FloorToInt(point.X);

    public void Add(int square)
    {
        var (block, place) = Split(square);
        m_blocks[block] = m_blocks.GetValueOrDefault(block) | place;
    }

    public bool Contains(Vector2 point)
    {
        var (block, place) = Split(At(point));
        return m_blocks.TryGetValue(block, out var squares) && (squares & place) != 0;
    }

    private static (int Block, ulong Place) Split(int square)
    {
        const int InBlock = 7, BlocksInRow = 1 << (RowBits - 3);
        var (x, z) = (square & ((1 << RowBits) - 1), square >> RowBits);
        return (((z >> 3) * BlocksInRow) + (x >> 3), 1UL << (((z & InBlock) << 3) + (x & InBlock)));
    }
}
