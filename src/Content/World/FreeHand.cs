using SkiaSharp;

namespace Content;

/// <summary>
/// How far from its true place each point of the kingdom is drawn from afar, as if by a free hand: rivers, ridges and coasts cut the corners
/// that they have from the tiles, and what is straight meanders. Passes and the edge of the kingdom stay where they are.
/// </summary>
internal sealed class FreeHand
{
    /// <summary>Points of the chart along a texel.</summary>
    private const int Texel = 2;

    /// <summary>In client units: how far a line draws the land beside it along, and the most that a point of one may move.</summary>
    private const float Reach = 210, Furthest = 75;

    /// <summary>Lone mountains are drawn here until the hand is quite free.</summary>
    private const float Lowlands = 0.015f;

    private const int Rounds = 16, Softness = 4;

    /// <summary>The shapes that are nothing without their mountains.</summary>
    private static readonly string[] s_mountainous = ["ridge", "island"];

    private readonly WorldPlan _plan;
    private readonly ChartField _east, _north, _uplands;

    public FreeHand(WorldPlan plan)
    {
        _plan = plan;
        var (sums, weights) = (new Vector2[ChartField.Side * ChartField.Side], new float[ChartField.Side * ChartField.Side]);
        foreach (var (place, shift) in Smoothed())
            Spread(place, shift, sums, weights);

        var shifts = sums.Select((sum, index) => sum / (weights[index] + 0.2f)).ToArray();
        _east = Drawn(shift => shift.X, seed: 3);
        _north = Drawn(shift => shift.Y, seed: 8);

        // A mountain that is enlarged for the far view would hide the lake from which a river runs, so there it is never drawn.
        _uplands = new((x, y) => plan[TileAt(x, y)].Shape.Name is var shape && Array.Exists(s_mountainous, shape.StartsWith) ? 1
            : shape.StartsWith("river_spring", StringComparison.Ordinal) ? 0
            : Math.Max(Lowlands, Noise.Step(0.5f, 0.53f, Raster.Swell(x / 95f, y / 95f, 2, 47))));

        ChartField Drawn(Func<Vector2, float> part, int seed) =>
            new ChartField((x, y) => Calm(x, y) * (part(shifts[x + (y * ChartField.Side)]) + Meander(x, y, seed))).Blurred(Softness);
    }

    /// <summary>What the land's shader and the far scenery read: the shift to the east and north, and where lone mountains are drawn.</summary>
    public SKBitmap Picture() => Raster.Opaque(ChartField.Side / Texel, (x, y) =>
    {
        (x, y) = (x * Texel, ChartField.Side - Texel - (y * Texel));
        return new(Shift(_east), Shift(_north), _uplands[x, y]);

        // A byte counts whole units from its middle, 128.
        float Shift(ChartField field) => (128 + field[x, y]) / 255;
    });

    /// <summary>The point of the chart that is drawn at another one.</summary>
    public (int X, int Y) DrawnAt(int x, int y)
    {
        var (fromX, fromY) = (x, y);
        for (var round = 0; round < 3; round++)
        {
            (fromX, fromY) = (x - (int)MathF.Round(_east[fromX, fromY] / ChartField.Step),
                y - (int)MathF.Round(_north[fromX, fromY] / ChartField.Step));
        }

        return (Math.Clamp(fromX, 0, ChartField.Side - 1), Math.Clamp(fromY, 0, ChartField.Side - 1));
    }

    private static Spot TileAt(int x, int y) => new(x / ChartField.InTile, y / ChartField.InTile);

    private static float Meander(int x, int y, int seed) =>
        (190 * (Raster.Swell(x / 97f, y / 97f, 1, seed) - 0.5f)) + (130 * (Raster.Swell(x / 39f, y / 39f, 1, seed + 1) - 0.5f))
            + (46 * (Raster.Swell(x / 15f, y / 15f, 1, seed + 2) - 0.5f));

    private static void Spread(Vector2 place, Vector2 shift, Vector2[] sums, float[] weights)
    {
        const int Points = (int)(Reach / ChartField.Step);
        var middle = place / ChartField.Step;
        for (var y = Math.Max(0, (int)middle.Y - Points); y <= Math.Min(ChartField.Side - 1, middle.Y + Points); y++)
        {
            for (var x = Math.Max(0, (int)middle.X - Points); x <= Math.Min(ChartField.Side - 1, middle.X + Points); x++)
            {
                var weight = Math.Max(0, 1 - (Vector2.DistanceSquared(new Vector2(x, y), middle) / (Points * Points)));
                weight *= weight * weight;
                sums[x + (y * ChartField.Side)] += weight * shift;
                weights[x + (y * ChartField.Side)] += weight;
            }
        }
    }

    private float Calm(int x, int y)
    {
        var (place, tile) = (new Vector2(x, y) / ChartField.InTile, Math.Min(Math.Min(x, y), ChartField.Side - 1 - Math.Max(x, y)));
        var pass = _plan.Passes.Min(pass => Vector2.Distance(pass.Point + new Vector2(0.5f), place));
        return Noise.Step(0, 1.6f, (float)tile / ChartField.InTile) * Noise.Step(0.25f, 1.6f, pass);
    }

    /// <summary>The points at which lines cross the sides of tiles, and how far each moves as the lines are smoothed.</summary>
    private IEnumerable<(Vector2 Place, Vector2 Shift)> Smoothed()
    {
        var neighbours = Links().SelectMany(link => ((Crossing, Crossing)[])[link, (link.To, link.From)])
            .ToLookup(link => link.Item1, link => link.Item2);
        var drawn = neighbours.ToDictionary(point => point.Key, point => point.Key.Place);
        for (var round = 0; round < Rounds; round++)
        {
            drawn = drawn.ToDictionary(point => point.Key, point => neighbours[point.Key].Count() < 2 ? point.Value
                : (0.3f * point.Value) + (0.12f * point.Key.Place)
                + (0.58f * neighbours[point.Key].Aggregate(Vector2.Zero, (sum, other) => sum + drawn[other]) / neighbours[point.Key].Count()));
        }

        return drawn.Select(point => (point.Key.Place, Shift: point.Value - point.Key.Place))
            .Select(point => (point.Place, point.Shift * Math.Min(1, Furthest / Math.Max(1, point.Shift.Length()))));
    }

    /// <summary>A line runs from side to side; where one ends or forks, through the tile's middle.</summary>
    private IEnumerable<(Crossing From, Crossing To)> Links()
    {
        var fits = Spot.Square(WorldPlan.Side).Select(tile => _plan[tile]).Distinct().ToDictionary(tile => tile, TileFit.Of);
        foreach (var tile in Spot.Square(WorldPlan.Side))
        {
            var fit = fits[_plan[tile]];
            var coast = TileFit.Bits(side => ((fit.Sea >> side) & 1) != ((fit.Sea >> ((side + 1) % 4)) & 1));
            foreach (var (kind, sides) in ((int, int)[])[(0, fit.Rivers), (1, fit.Ridges), (2, coast)])
            {
                var middle = new Spot((2 * tile.X) + 1, (2 * tile.Y) + 1);
                var crossed = Spot.Sides.Where((_, side) => ((sides >> side) & 1) != 0).Select(step => new Crossing(kind, middle + step)).ToList();
                if (crossed is [var from, var to])
                    yield return (from, to);
                else
                    foreach (var end in crossed)
                        yield return (end, new Crossing(kind, middle));
            }
        }
    }

    /// <param name="HalfTile">Counts half tiles.</param>
    private readonly record struct Crossing(int Kind, Spot HalfTile)
    {
        public Vector2 Place => HalfTile.Point * TileShape.Half;
    }
}
