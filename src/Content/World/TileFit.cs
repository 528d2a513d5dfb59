namespace Content;

/// <summary>
/// What a tile must have in common with its neighbours: a bit for each corner in the sea, and for each side with a river or a ridge.
/// </summary>
public readonly record struct TileFit(int Sea, int Rivers, int Ridges)
{
    public static int Bits(Func<int, bool> isSet) => Enumerable.Range(0, 4).Sum(index => isSet(index) ? 1 << index : 0);

    /// <summary>Measured on the shape itself, so that a recipe cannot say one thing and do another.</summary>
    public static TileFit Of(TurnedShape tile)
    {
        var corners = Array.ConvertAll(default(Spot).Corners, corner => (corner.Point * TileShape.Side) - new Vector2(TileShape.Half));
        var sea = Bits(corner => tile.At(corners[corner]).Shore < 0);
        Terrain AtSide(int side) => tile.At(Spot.Sides[side].Point * TileShape.Half);
        bool IsInland(int side) => (sea & ((1 << side) | (1 << ((side + 1) % 4)))) == 0;
        return new(sea, Bits(side => IsInland(side) && AtSide(side).Shore < 0), Bits(side => AtSide(side).Ridge < 0));
    }
}

/// <summary>A shape that is turned clockwise, seen from above, by a multiple of 90 degrees.</summary>
public sealed record TurnedShape(TileShape Shape, int Degrees)
{
    /// <summary>A point counts from the tile's middle.</summary>
    public Terrain At(Vector2 point) => Shape.At(Vector2.Transform(point, Matrix3x2.CreateRotation(float.DegreesToRadians(Degrees))));
}
