namespace Content;

/// <summary>A tile of the world by column and row, or the corner at its south-west.</summary>
public readonly record struct Spot(int X, int Y)
{
    /// <summary>The steps across a tile's sides: south, east, north, west.</summary>
    public static readonly Spot[] Sides = [new(0, -1), new(1, 0), new(0, 1), new(-1, 0)];

    /// <summary>A tile's corners, anticlockwise from the south-west, so that side n runs from corner n to the next.</summary>
    public Spot[] Corners => [this, new(X + 1, Y), new(X + 1, Y + 1), new(X, Y + 1)];

    public Vector2 Point => new(X, Y);

    public static Spot operator +(Spot spot, Spot step) => new(spot.X + step.X, spot.Y + step.Y);

    /// <summary>All of a square, row by row.</summary>
    public static IEnumerable<Spot> Square(int side) =>
        Enumerable.Range(0, side * side).Select(index => new Spot(index % side, index / side));

    public bool IsWithin(int side) => X >= 0 && Y >= 0 && X < side && Y < side;
}
