namespace Content;

/// <summary>
/// The way of a river, ridge or coast before it is bent: straight across a tile, a quarter circle around a corner, or from a side to the
/// middle. Each meets a side in its middle and at a right angle, so the distance to it is the same along every side that it crosses.
/// </summary>
internal readonly record struct Course(Vector2 From, Vector2 To)
{
    private bool IsBend => To != Vector2.Zero && From + To != Vector2.Zero;

    public static Course Read(RecipeLine line) => new(Side(line, 1), line.Words.Count > 2 ? Side(line, 2) : Vector2.Zero);

    public float Distance(Vector2 point)
    {
        if (IsBend)
            return Math.Abs(Outside(point));
        var along = Math.Clamp(Vector2.Dot(point - From, To - From) / Vector2.DistanceSquared(From, To), 0, 1);
        return Vector2.Distance(point, Vector2.Lerp(From, To, along));
    }

    /// <summary>How far a point lies outside the corner that a bend cuts off, or outside the half at a lone side.</summary>
    public float Outside(Vector2 point) =>
        IsBend ? Vector2.Distance(point, From + To) - TileShape.Half : -Vector2.Dot(point, From) / TileShape.Half;

    private static Vector2 Side(RecipeLine line, int word) => TileShape.Half * line.Word(word) switch
    {
        "east" => Vector2.UnitX,
        "west" => -Vector2.UnitX,
        "north" => Vector2.UnitY,
        "south" => -Vector2.UnitY,
        var other => throw line.Error($"'{other}' is no side"),
    };
}
