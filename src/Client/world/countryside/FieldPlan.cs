namespace Client;

/// <summary>Where the fields of a city may lie: in the turn of its grid, beside the lanes that lead to its gates.</summary>
internal static class FieldPlan
{
    /// <summary>Half a lane's width, the distance at which the outskirts end, and what is left between two fields.</summary>
    private const float Lane = 0.65f, Outskirts = 2.45f, Baulk = 0.3f;

    private const float GridTurn = MathF.PI / 4, MostSkew = 0.07f;

    public static List<Plot> Around(Vector2 city)
    {
        var (luck, plots) = (Luck.Of(city), new List<Plot>());
        for (var quarter = 0; quarter < 4; quarter++)
        {
            var (turn, isMirrored) = (GridTurn + (quarter * MathF.PI / 2) + luck.Between(-MostSkew, MostSkew), luck.Has(0.5f));
            var (width, depth) = (luck.Between(2.2f, 3.6f), luck.Between(2, 3.6f));

            // On some sides most of the land is still wild, or all cities would look alike from afar.
            var tilled = luck.Between(0.45f, 1.3f);
            Add(0.5f + (0.5f * tilled), new(Lane, Outskirts), new(width, depth));
            Add(0.5f + (0.5f * tilled), new(Outskirts, Lane), new(luck.Between(2, 4.2f), Outskirts - Baulk - Lane));
            Add(0.85f * tilled, new(Lane + width + Baulk, Outskirts), new(luck.Between(1.7f, 3), luck.Between(1.6f, 3.2f)));
            Add(0.65f * tilled, new(Lane, Outskirts + depth + Baulk), new(luck.Between(1.8f, width), luck.Between(1.5f, 2.6f)));

            void Add(float share, Vector2 corner, Vector2 size)
            {
                var (isThere, skew, isAcross) = (luck.Has(share), luck.Between(-MostSkew, MostSkew), luck.Has(0.4f));
                var middle = corner + (size / 2);
                if (isMirrored)
                    (middle, size) = (new(middle.Y, middle.X), new(size.Y, size.X));
                if (!isThere)
                    return;

                middle = city + Vector2.Transform(middle, Matrix3x2.CreateRotation(turn));
                plots.Add(isAcross
                    ? new Plot(middle, new(size.Y, size.X), turn + skew + (MathF.PI / 2))
                    : new Plot(middle, size, turn + skew));
            }
        }

        return plots;
    }
}
