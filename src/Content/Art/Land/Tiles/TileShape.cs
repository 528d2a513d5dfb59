using SkiaSharp;

namespace Content;

/// <summary>A point of a tile: the units to water (negative in it) and to mountains, and how wooded it is (0 to 1).</summary>
public readonly record struct Terrain(float Shore, float Ridge, float Woods);

/// <summary>
/// The lie of the land on one tile. All chance fades out towards the sides, so two sides that carry the same thing are equal point for
/// point, however the tiles are turned.
/// </summary>
public sealed class TileShape
{
    public const string Source = "assets/art/land/tiles.txt";
    public const float Side = 180;
    public const float Half = Side / 2;

    /// <summary>Distances count up to here; the land's shader expects the same.</summary>
    private const float Reach = 16;
    private const float Far = 1000;
    private const float RiverHalfWidth = 3.2f;
    private const float RidgeHalfWidth = 7;
    private const int Texels = 256;

    private readonly List<Func<Vector2, float, float>> _waters = [];
    private readonly List<Func<Vector2, float, float>> _heights = [];
    private readonly RecipeLine _head;
    private readonly float _woods;
    private readonly int _seed;
    private bool _hasGap;

    private TileShape(RecipeLine head)
    {
        head.Allow("woods", "like", "afar");
        head.AllowWords(1);
        (_head, Name, Original, Afar) = (head, head.Name, head.Text("like", head.Name), head.Text("afar", head.Name));
        (_woods, _seed) = (head.Number("woods"), Noise.Seed(Original));
    }

    public string Name { get; }

    /// <summary>The shape of which this is another look; its own name if it is none.</summary>
    public string Original { get; }

    /// <summary>The shape whose ground is drawn from farthest away.</summary>
    public string Afar { get; }

    public string TextureName => $"land_tile_{Name}";

    public static List<TileShape> Read(IEnumerable<RecipeLine> lines)
    {
        var shapes = new List<TileShape>();
        foreach (var line in lines)
        {
            if (line.IsIndented)
                (shapes.LastOrDefault() ?? throw line.Error("a feature stands before any tile")).Add(line);
            else
                shapes.Add(new(line));
        }

        foreach (var shape in shapes)
        {
            if (new[] { shape.Original, shape.Afar }.FirstOrDefault(name => !shapes.Exists(other => other.Name == name)) is { } unknown)
                throw shape._head.Error($"'{unknown}' is none of {string.Join(", ", shapes.Select(other => other.Name))}");
        }

        return shapes;
    }

    /// <summary>A point counts from the tile's middle: x east, y north.</summary>
    public Terrain At(Vector2 point)
    {
        var inside = Half - Math.Max(Math.Abs(point.X), Math.Abs(point.Y));
        var drift = Drift(point, 70, 0) * (52 * Noise.Step(0, 50, inside)) + Drift(point, 24, 2) * (13 * Noise.Step(0, 14, inside));
        var bent = point + drift * (_hasGap ? Noise.Step(8, 45, point.Length()) : 1);
        var shore = Math.Clamp(_waters.Aggregate(Far, (sofar, water) => water(bent, sofar)), -Reach, Reach);
        var ridge = Math.Clamp(_heights.Aggregate(Far, (sofar, height) => height(bent, sofar)), -Reach, Reach);

        var alongSide = Math.Min(Math.Abs(bent.X), Math.Abs(bent.Y));
        var growth = float.Lerp(0.44f + 0.2f * MathF.Sin(alongSide * 0.13f + 1.4f),
            Raster.Swell(point.X / 34, point.Y / 34, 3, _seed + 9) + (_woods - 0.5f) * 0.5f, Noise.Step(0, 14, inside));
        growth += 0.1f * Noise.Step(Reach, 4, ridge);
        return new(shore, ridge, Noise.Step(0.5f, 0.6f, growth) * Noise.Step(3, 7, shore) * Noise.Step(1, 5, ridge));
    }

    /// <summary>Whether a wood opens here, so that a large one is not one dark mass. To cities the place counts as wooded.</summary>
    public bool IsClearing(Vector2 point) => Clearing(point) > 0.5f;

    /// <summary>The texture that the land's shader reads as <c>_Tile</c>; north is up.</summary>
    public SKBitmap Draw() => Raster.Opaque(Texels, (x, y) =>
    {
        var point = new Vector2(x, Texels - 1 - y) * Side / (Texels - 1) - new Vector2(Half);
        var (shore, ridge, woods) = At(point);
        return new(0.5f + Finely(shore / Reach) / 2, woods * (1 - Clearing(point)), Noise.Step(11, 0, ridge));
    });

    /// <summary>Small distances get most of the colour's 256 steps, or a shore would be a sawtooth from near. The shader turns it back.</summary>
    private static float Finely(float distance) => 5 * distance / (1 + 4 * Math.Abs(distance));

    /// <summary>The lesser of two distances, with the corner between them rounded; the rounding ends before the sides.</summary>
    private static float Merge(float first, float second, Vector2 point)
    {
        var rounding = 7 * Noise.Step(0, 30, Half - Math.Max(Math.Abs(point.X), Math.Abs(point.Y)));
        var overlap = Math.Max(0, rounding - Math.Abs(first - second));
        return Math.Min(first, second) - (overlap > 0 ? overlap * overlap / (4 * rounding) : 0);
    }

    private float Clearing(Vector2 point) => Noise.Step(0.6f, 0.68f, Raster.Swell(point.X / 15, point.Y / 15, 1, _seed + 17))
        * Noise.Step(4, 18, Half - Math.Max(Math.Abs(point.X), Math.Abs(point.Y)));

    private Vector2 Drift(Vector2 point, float size, int seed) => new(
        Raster.Swell(point.X / size + 0.3f, point.Y / size + 0.6f, 2, _seed + seed * 3) - 0.5f,
        Raster.Swell(point.X / size + 0.7f, point.Y / size + 0.2f, 2, _seed + seed * 3 + 3) - 0.5f);

    private void Add(RecipeLine line)
    {
        switch (line.Name)
        {
            case "sea" when line.Words.Count == 1:
                _waters.Add((_, _) => -Reach);
                break;
            case "sea" or "land" or "river" or "ridge":
                AddCourse(line.Name, Course.Read(line));
                break;
            case "gap":
                AddGap(Number(1));
                break;
            case "lake" or "island" or "massif":
                AddDisc(line.Name, new(Number(1), Number(2)), Number(3));
                break;
            default:
                throw line.Error($"'{line.Name}' is no feature of a tile");
        }

        line.Allow();
        line.AllowWords(line.Name is "lake" or "island" or "massif" ? 4 : line.Name == "gap" ? 2 : 3);

        float Number(int word) => line.Convert(line.Word(word), RecipeLine.ToNumber) is >= -Half and <= Half and var number
            ? number
            : throw line.Error($"{line.Word(word)} lies outside of the tile, which ends at {Half}");
    }

    /// <summary>Cuts a way from south to north through the middle, which then stays where it is for the pass to stand on.</summary>
    private void AddGap(float halfWidth)
    {
        _hasGap = true;
        _heights.Add((point, sofar) => Math.Max(sofar, 1.2f * (halfWidth - Math.Abs(point.X))));
    }

    private void AddCourse(string kind, Course course) => (kind == "ridge" ? _heights : _waters).Add((point, sofar) =>
        Merge(sofar, kind switch
        {
            "sea" => course.Outside(point),
            "land" => -course.Outside(point),
            "river" => course.Distance(point) - RiverHalfWidth,
            _ => course.Distance(point) - RidgeHalfWidth,
        }, point));

    private void AddDisc(string kind, Vector2 middle, float radius) => (kind == "massif" ? _heights : _waters).Add((point, sofar) =>
    {
        var outside = Vector2.Distance(point, middle) - radius;
        return kind == "island" ? Math.Max(sofar, -outside) : Merge(sofar, outside, point);
    });
}
