/*
 * Samples the terrain of a plan's tiles onto one square grid and paints three bitmaps from it. The
 * constructor turns the distances to shore and ridge into fields of water and ridge, blurs these
 * into depth, foothills and banks, and mixes in noise for the height and the woods. Fields,
 * Picture and Zones read what the constructor left and look provinces up in the plan. In the
 * fields y grows northwards, and Draw turns that over for the image.
 */
using SkiaSharp;
using Tables;

namespace Content;

/// <summary>The kingdom as a whole, which no tile knows: its forests, the roll of its land and the depth of its seas.</summary>
internal sealed class WorldChart
{
    /// <summary>In the chart's red, a copse counts for less than a forest: it is not seen from afar.</summary>
    private const float Copse = 0.6f;

    private static readonly Vector3 s_rock = new(0.56f, 0.53f, 0.52f), s_snow = new(0.97f, 0.97f, 1);
    private static readonly SKColor[] s_zoneColours = [Colours.Rgb(0x5CC8FF), Colours.Rgb(0xFFD040), Colours.Rgb(0xF0584C)];

    private readonly WorldPlan _plan;
    private readonly List<RecipeLine> _countries;
    private readonly ChartField _water, _ridge, _depth, _height, _woods;

    public WorldChart(Workspace workspace, WorldPlan plan)
    {
        // Keeps the order of plan.Countries, so that a province's number is its index here. A name
        // without a country throws.
        var countries = Province.Read(workspace).ToDictionary(country => country.Name, country => country.Head);
        (_plan, _countries) = (plan, plan.Countries.ConvertAll(name => countries[name]));
        // Tiles with the same shape and turn share one array of samples, so each such pair is
        // measured once.
        var shapes = Spot.Square(WorldPlan.Side).Select(tile => plan[tile]).Distinct().ToDictionary(shape => shape, Sample);
        _water = new((x, y) => Noise.Step(7, -1, TerrainAt(x, y).Shore));
        _ridge = new((x, y) => Noise.Step(9, -3, TerrainAt(x, y).Ridge));
        _depth = _water.Blurred(14);
        Hand = new FreeHand(plan);

        var (foothills, banks) = (_ridge.Blurred(16), new ChartField((x, y) => _water[x, y] + _ridge[x, y]).Blurred(3));
        var lushness = _countries.ConvertAll(country => country.Number("forests"));
        var forests = new ChartField((x, y) => lushness[ProvinceAt(x, y)]).Blurred(10);
        // The roll fades out under deep water. Foothills are multiplied by 2 where the swell is
        // 0.5 and by only 0.9 where it is 0 or 1, which draws crests along the middle values.
        _height = new((x, y) => (Swell(x, y, 430, 4, 1) * (1 - _depth[x, y]))
            + (foothills[x, y] * (0.9f + (2.2f * (0.5f - Math.Abs(Swell(x, y, 110, 2, 5) - 0.5f))))));
        _woods = new((x, y) =>
        {
            var home = Noise.Step(170, 60, Vector2.Distance(new Vector2(x, y) * ChartField.Step, new Vector2(BirthPlots.First)));
            // A lushness of 0.5 changes nothing, while 1 adds 0.225, far more than the 0.05
            // between no forest and full forest below.
            var growth = Swell(x, y, 520, 4, 11) + ((forests[x, y] - 0.5f) * 0.45f) + (0.2f * foothills[x, y]);
            var forest = Noise.Step(0.5f, 0.55f, growth) * float.Lerp(1, Copse, Noise.Step(0.02f, 0.12f, banks[x, y]));
            // The larger of the two counts, so a copse inside a forest adds nothing. Near the
            // first birth plot, home adds up to 0.14, more than the whole width of this step, and
            // so copses come more easily.
            return Math.Max(forest, Copse * Noise.Step(0.93f, 1.01f, Swell(x, y, 62, 2, 21) + (0.75f * growth) + (0.14f * home)));
        });

        // The quotient finds the tile and the remainder the sample in it, row by row as Sample
        // lays them out.
        Terrain TerrainAt(int x, int y) => shapes[plan[new Spot(x / ChartField.InTile, y / ChartField.InTile)]]
            [(x % ChartField.InTile) + (y % ChartField.InTile * ChartField.InTile)];
    }

    public FreeHand Hand { get; }

    /// <summary>What the land's shader and the terrain read: woods, light and water in red, green and blue.</summary>
    public SKBitmap Fields() => Draw((x, y) => new(_woods[x, y], 0.5f + Light(x, y), _depth[x, y], 1));

    /// <summary>The kingdom from above, north up, as it looks from afar.</summary>
    public SKBitmap Picture()
    {
        var palettes = _countries.ConvertAll(country => (Open: Surface.ToVector(Colours.Parse(country.List("base")[0])),
            Floor: Surface.ToVector(country.Colour("floor")), Shallows: Surface.ToVector(country.Colour("shallows")),
            Depths: Surface.ToVector(country.Colour("depths"))));
        var (ranges, coast) = (_ridge.Blurred(7), _water.Blurred(1));
        var peaks = new ChartField((x, y) => ranges[x, y] * (0.5f + (1.7f * Swell(x, y, 60, 2, 31))));
        // The point is moved before anything is read, so colours, woods, peaks and coast shift
        // together. Woods up to Copse leave the open colour as it is, and water is laid on last,
        // over land and mountains.
        return Draw((x, y) =>
        {
            (x, y) = Hand.DrawnAt(x, y);
            var palette = palettes[ProvinceAt(x, y)];
            var land = Vector3.Lerp(palette.Open, palette.Floor, 0.8f * Noise.Step(Copse, 1, _woods[x, y])) * (1 + Light(x, y));
            var mountain = Vector3.Lerp(s_rock, s_snow, Noise.Step(0.45f, 0.7f, peaks[x, y])) * (1 + (2.6f * peaks.Light(x, y)));
            land = Vector3.Lerp(land, mountain, Noise.Step(0.08f, 0.2f, peaks[x, y]));
            var water = Vector3.Lerp(palette.Shallows, palette.Depths, 0.6f + (0.4f * _depth[x, y])) * (1.1f - (0.3f * _depth[x, y]));
            return new(Vector3.Lerp(land, water, Noise.Step(0.2f, 0.5f, coast[x, y])), 1);
        });
    }

    /// <summary>A wash over each ring of provinces, whose mines are richer the farther in they lie.</summary>
    public SKBitmap Zones()
    {
        var zones = new ChartField((x, y) => ProvinceAt(x, y) switch { < Provinces.Outer => 0, < Provinces.Centre => 1, _ => 2 })
            .Blurred(12);
        return Draw((x, y) =>
        {
            // The blur leaves values between whole numbers near a border of rings: 1.4 takes the
            // colour of zone 1 with a distance of 0.4. The wash thickens from 0.24 inside a ring
            // to 0.64 at 0.5, midway between two.
            var (zone, within) = ((int)MathF.Round(zones[x, y]), Math.Abs(zones[x, y] - MathF.Round(zones[x, y])));
            return new(Surface.ToVector(s_zoneColours[zone]), 0.24f + (0.4f * Noise.Step(0.1f, 0.5f, within)));
        });
    }

    private static Terrain[] Sample(TurnedShape shape) => [.. Spot.Square(ChartField.InTile)
        .Select(point => shape.At(((point.Point + new Vector2(0.5f)) * ChartField.Step) - new Vector2(TileShape.Half)))];

    private static float Swell(int x, int y, float size, int octaves, int seed) =>
        Raster.Swell(x * ChartField.Step / size, y * ChartField.Step / size, octaves, seed);

    /// <summary>
    /// Image rows run downwards, so the top row reads the northernmost y.
    /// </summary>
    private static SKBitmap Draw(Func<int, int, Vector4> colourAt) =>
        Raster.Of(ChartField.Side, ChartField.Side, (x, y) => colourAt(x, ChartField.Side - 1 - y));

    /// <summary>
    /// The clamp keeps the green of Fields between 0.2 and 0.8, and the land's brightness in
    /// Picture between 0.7 and 1.3.
    /// </summary>
    private float Light(int x, int y) => Math.Clamp(1.15f * _height.Light(x, y), -0.3f, 0.3f);

    /// <summary>
    /// Provinces belong to corners, so half a tile is added to round to the nearest one. The last
    /// half tile gives corner Side, which exists because there is one more corner than tiles in a
    /// row.
    /// </summary>
    private int ProvinceAt(int x, int y) =>
        _plan.Provinces[new Spot((x + (ChartField.InTile / 2)) / ChartField.InTile, (y + (ChartField.InTile / 2)) / ChartField.InTile)];
}
