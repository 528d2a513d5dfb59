/*
 * Models the valley as one scene and renders it in one pass, so that ground, water, buildings and
 * trees share light and occlusion. The layout comes from distance functions: FromRiver, FromTown
 * and FromRoad tell how far a point is from each, and OnGround, GroundColour and PlantWoods all
 * ask them, so relief, colours and trees agree. Small z is near the viewer and large z far away.
 * Draw adds everything to the shared _model, so an instance serves for one picture.
 */
using SkiaSharp;

namespace Content;

/// <summary>
/// The near layer of the loading picture: the town, its river, fields and woods. The lens has no perspective, so things are built
/// smaller the farther away they stand. The town's middle is the origin.
/// </summary>
internal sealed class BackdropValley(HouseStyle style, bool isSettled)
{
    private const float Scale = 29;
    private const float TownReach = 16.5f;
    private const float WaterLevel = -0.55f;

    private static readonly SKPointI s_town = new(1240, 610);
    /// <summary>
    /// This is where the road meets the river: the road runs along x = z here, and the river's
    /// middle at z = -15.2 is near x = -15.8. If either course changes, this point has to follow.
    /// </summary>
    private static readonly Vector2 s_bridge = new(-15.2f, -15.2f);

    private readonly Model _model = new() { Sides = 9 };

    public SKBitmap Draw()
    {
        var builder = new HouseBuilder(_model, style);
        var ground = Surface.Of(0x6AA040) with { Outlined = false, Paint = GroundColour };
        // The sheet covers x from -46 to 28 and z from -42 to 22, and OnGround gives each point
        // its height.
        _model.Sheet(ground, 360, 300, (u, v) => OnGround(new(u * 74 - 46, v * 64 - 42)));
        var water = Surface.Of(0x4090C0) with { Outlined = false, CastsShadow = false, Glow = 0.55f, Paint = WaterColour };
        // The water is a single flat face under the whole valley. It shows only where OnGround
        // sinks below WaterLevel, so the ground shapes the banks.
        _model.Face(water, new(-46, WaterLevel, -42), new(28, WaterLevel, -42), new(28, WaterLevel, 21), new(-46, WaterLevel, 21));
        if (isSettled)
        {
            using (_model.At(Vector3.Zero, Lens.CityYaw))
                builder.Add("capital");
        }

        // The level is fixed, because the ground at this point is the river bed and the bridge
        // would otherwise stand in the water.
        Place(builder, "bridge", s_bridge, 1, Lens.CityYaw, level: 0);
        // A line of this recipe gives a name, then x and z, and optionally a scale and a turn that
        // is added to the city's yaw.
        foreach (var part in style.Book.Find("countryside")!.Parts.Select(line => new HousePart(line, style)))
            Place(builder, part.Line.Name, new(part[0], part[1]), part.Number("scale", 1), Lens.CityYaw + part.Number("turn", 0));
        PlantWoods(builder);

        // The frame starts at minus s_town, which puts the town's middle at column 1240 and row
        // 610 of the picture.
        var lens = new Lens(Scale)
        {
            Pitch = 21,
            Frame = SKRectI.Create(-s_town.X, -s_town.Y, BackdropMaker.Width, BackdropMaker.Height),
            GroundShadow = 0,
            Outline = 0,
            InnerLines = 0.28f,
            Occlusion = 9,
            Sun = Vector3.Normalize(new(-0.84f, 0.5f, -0.16f)),
            SunColour = new(0.74f, 0.54f, 0.18f),
            SkyColour = new(0.52f, 0.58f, 0.78f),
            Atmosphere = ThroughAir,
        };
        return lens.Draw(_model).Picture;
    }

    private static Vector3 ThroughAir(Vector3 at, Vector3 normal, Vector3 colour)
    {
        // The foreground darkens from z = -19 to -36, while the haze sets in at z = -6 and reaches
        // its full 0.62 at 28. The column is worked out from x so that the haze has the same tint
        // as the sky behind it.
        colour *= Vector3.Lerp(Vector3.One, new(0.42f, 0.55f, 0.66f), Noise.Step(-19, -36, at.Z));
        return Vector3.Lerp(colour, BackdropSky.Haze(at.X * Scale + s_town.X), 0.62f * Noise.Step(-6, 28, at.Z));
    }

    /// <summary>
    /// Stands in for perspective: 1 at the town's middle, about 2.7 at z = -26 and 0.37 at z = 26.
    /// </summary>
    private static float Nearness(float z) => MathF.Exp(-z / 26);

    /// <summary>How far a point lies from the river's bank; negative in the water.</summary>
    private static float FromRiver(Vector2 at)
    {
        // The middle of the river for a given z: -17.2 at z = -13, and about -8.1 at z = -25,
        // where the bend that starts beyond -15 adds 1.68. The winding in the next step fades in
        // only from z = -12 to 0, behind the bridge.
        var middle = -17.2f - 0.62f * (at.Y + 13) + 0.0042f * Math.Min(0, at.Y + 15) * Math.Min(0, at.Y + 15) * 4;
        middle += Noise.Step(-12, 0, at.Y) * (4.5f * MathF.Sin(at.Y * 0.27f + 0.6f) + 0.35f * (at.Y + 4));
        return Math.Abs(at.X - middle) * 0.8f - 1.35f * Nearness(at.Y) + 0.5f * Noise.Smooth(at.X * 0.5f, at.Y * 0.5f) - 0.25f;
    }

    /// <summary>
    /// Adding the two distances makes the town a diamond with its corners on the axes: (16.5, 0)
    /// and (8, 8.5) both give 0, and points inside are negative.
    /// </summary>
    private static float FromTown(Vector2 at) => Math.Abs(at.X) + Math.Abs(at.Y) - TownReach;

    /// <summary>
    /// There is a road only up to z = -7. Beyond that, 9 means far away, as it exceeds each limit
    /// the callers test against. The road is straight until z = -18 and winds from there towards
    /// the viewer.
    /// </summary>
    private static float FromRoad(Vector2 at) =>
        at.Y > -7
            ? 9
            : Math.Abs(at.X - at.Y + Noise.Step(-18, -30, at.Y) * 5 * MathF.Sin((at.Y + 18) * 0.25f)) * 0.7f - 0.5f * Nearness(at.Y);

    private static Vector3 OnGround(Vector2 at)
    {
        var river = FromRiver(at);
        var hills = (Noise.Fractal(at.X / 11 + 9, at.Y / 8 + 9, 2, 5) - 0.22f) * 4.2f;
        // Hills are held at zero near the town and the river, so buildings get level ground and
        // the banks stay low.
        var height = Math.Max(0, hills) * Noise.Step(1, 10, FromTown(at)) * Noise.Step(0.5f, 8, river);
        // The bed sinks by up to 1.1. Where FromRiver is 0 half of that applies, giving -0.02 -
        // 0.55 = -0.57, just under the water at -0.55, so the visible shore follows the zero line
        // of FromRiver.
        return new(at.X, height - 0.02f - Noise.Step(0.9f, -0.9f, river) * 1.1f, at.Y);
    }

    private static float Woodland(Vector2 at) =>
        Noise.Fractal(at.X / 7 + 3, at.Y / 7 + 20, 2, 2) + 0.2f * Noise.Step(6, 18, at.Y) + 0.25f * Noise.Step(12, 22, at.X)
        - 0.4f * Farmland(at) - Noise.Step(-9, -12, at.Y) * Noise.Step(22, 16, Math.Abs(at.X + 12));

    private static float Farmland(Vector2 at) =>
        Math.Max(Noise.Step(15, 11, Vector2.Distance(at, new(-32, -9))), Noise.Step(12, 9, Vector2.Distance(at, new(8, -20))));

    private Vector3 GroundColour(Vector3 position, Vector3 normal, Vector3 colour)
    {
        var at = new Vector2(position.X, position.Z);
        colour = Vector3.Lerp(new(0.3f, 0.54f, 0.26f), new(0.56f, 0.68f, 0.27f),
            Noise.Step(0.3f, 0.7f, Noise.Fractal(at.X / 5, at.Y / 5, 4)));
        colour *= 0.94f + 0.12f * Noise.Smooth(at.X * 7, at.Y * 3);
        // Plots are cells of a skewed grid. Adding the height shifts their edges on slopes, so
        // that the fields appear to follow the hills.
        var plot = new Vector2(at.X + at.Y * 0.7f, at.Y - at.X * 0.55f + position.Y) / 5.5f;
        var (column, row) = ((int)MathF.Floor(plot.X), (int)MathF.Floor(plot.Y));
        var within = Vector2.Abs(plot - new Vector2(column + 0.5f, row + 0.5f));
        var crop = Noise.Hash(column, row, 4) switch
        {
            < 0.5f => new Vector3(0.86f, 0.7f, 0.26f),
            < 0.7f => new Vector3(0.58f, 0.42f, 0.25f),
            _ => new Vector3(0.5f, 0.7f, 0.24f),
        };
        // A point is at most 0.5 from the middle of its plot on either axis, so fading out from
        // 0.45 to 0.47 leaves an unsown strip between neighbours. The minimum keeps crops off the
        // river, the town and the road.
        var sown = Noise.Step(0.47f, 0.45f, Math.Max(within.X, within.Y)) * Noise.Step(0.45f, 0.5f, Farmland(at))
            * Noise.Step(1.6f, 1.8f, Math.Min(FromRiver(at), Math.Min(FromTown(at), FromRoad(at) + 1)));
        // Furrows run along one axis in even cells and along the other in odd ones, so that
        // adjoining plots look ploughed separately.
        colour = Vector3.Lerp(colour, crop * (0.93f + 0.09f * MathF.Sin(((column + row) % 2 == 0 ? plot.X : plot.Y) * 64)), sown);
        // The smallest distance decides, so paths, banks and the town's ground merge into one bare
        // area. Without a town, 9 takes its place and leaves the meadow green.
        var bare = Math.Min(Math.Min(FromRoad(at), FromRiver(at) - 0.3f), isSettled ? FromTown(at) + 1.5f : 9)
            + 0.3f * Noise.Smooth(at.X * 2, at.Y * 2);
        return Vector3.Lerp(colour, new(0.76f, 0.66f, 0.47f), Noise.Step(0.25f, 0.05f, bare));
    }

    private static Vector3 WaterColour(Vector3 position, Vector3 normal, Vector3 colour)
    {
        var at = new Vector2(position.X, position.Z);
        colour = Vector3.Lerp(new(0.42f, 0.76f, 0.78f), new(0.2f, 0.5f, 0.76f), Noise.Step(0, -1.3f, FromRiver(at)));
        colour = Vector3.Lerp(colour, new(1, 0.92f, 0.72f), 0.7f * Noise.Step(-14, 12, at.Y));
        return Vector3.Lerp(colour, new(1, 0.97f, 0.86f), 0.6f * Noise.Step(0.7f, 0.85f, Noise.Smooth(at.X * 1.4f, at.Y * 4.5f)));
    }

    private void PlantWoods(HouseBuilder builder)
    {
        for (var attempt = 0; attempt < 3200; attempt++)
        {
            // The power crowds the attempts towards z = 21.5, the far end, where trees are smaller
            // and more of them are needed to look like a wood.
            var at = new Vector2(Noise.Hash(attempt, 0) * 70 - 44, 21.5f - MathF.Pow(Noise.Hash(attempt, 1), 2.4f) * 50);
            var alone = Noise.Hash(attempt, 2) < 0.035f;
            // A few attempts may stand alone, and these accept ground with much less woodland, 0.2
            // instead of 0.62. The limits for town, river and road hold for them as well.
            if (FromTown(at) < 2 || FromRiver(at) < 0.9f || FromRoad(at) < 1.5f || Woodland(at) < (alone ? 0.2f : 0.62f))
                continue;
            var kind = Noise.Hash(attempt, 3) switch
            {
                < 0.52f => "build_52",
                < 0.92f => "build_51",
                _ => "build_54",
            };
            Place(builder, kind, at, Nearness(at.Y) * (0.8f + 0.5f * Noise.Hash(attempt, 4)), attempt * 37);
        }
    }

    private void Place(HouseBuilder builder, string recipe, Vector2 at, float scale, float yaw, float? level = null)
    {
        var foot = OnGround(at);
        using (_model.At(foot with { Y = level ?? foot.Y }, yaw, scale: scale))
            builder.Add(recipe);
    }
}
