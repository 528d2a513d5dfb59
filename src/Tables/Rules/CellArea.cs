namespace Tables;

/// <summary>A square of a city's cells, from its lowest corner.</summary>
public readonly record struct CellArea(int X, int Y, int Size)
{
    /// <summary>The side of the largest city. Cells keep their numbers as a city grows, so a smaller one lies in the middle.</summary>
    public const int LargestCity = 40;

    public IEnumerable<(int X, int Y)> Cells
    {
        get
        {
            for (var cell = 0; cell < Size * Size; cell++)
                yield return (X + (cell % Size), Y + (cell / Size));
        }
    }

    /// <summary>The cells of a city with this side.</summary>
    public static CellArea Ground(int side) => new((LargestCity - side) / 2, (LargestCity - side) / 2, side);

    public CellArea Grown(int margin) => new(X - margin, Y - margin, Size + (2 * margin));

    public bool Contains(CellArea other) =>
        other.X >= X && other.Y >= Y && (long)other.X + other.Size <= X + Size && (long)other.Y + other.Size <= Y + Size;

    public bool Overlaps(CellArea other) =>
        X < other.X + other.Size && other.X < X + Size && Y < other.Y + other.Size && other.Y < Y + Size;

    /// <summary>Between the middles, in half cells.</summary>
    public int SquaredDistanceTo(CellArea other)
    {
        var (across, up) = ((2 * (X - other.X)) + Size - other.Size, (2 * (Y - other.Y)) + Size - other.Size);
        return (across * across) + (up * up);
    }
}
