namespace Client;

/// <summary>A square of fog tiles from its lowest corner, walked column by column.</summary>
internal readonly record struct FogBlock(int X, int Y, int Size)
{
    /// <summary>The one that holds a tile when the map is cut into blocks of that size.</summary>
    public static FogBlock Around(int x, int y, int size) => new(x / size * size, y / size * size, size);

    public bool Contains(int x, int y) => x >= X && x < X + Size && y >= Y && y < Y + Size;

    public int CountFog(bool withTemp)
    {
        var count = 0;
        foreach (var (x, y) in this)
            count += FogOfWar.HasFogAt(x, y, withTemp) ? 1 : 0;
        return count;
    }

    public Enumerator GetEnumerator() => new(this);

    public struct Enumerator(FogBlock block)
    {
        private int m_index = -1;

        public readonly (int x, int y) Current => (block.X + (m_index / block.Size), block.Y + (m_index % block.Size));

        public bool MoveNext() => ++m_index < block.Size * block.Size;
    }
}
