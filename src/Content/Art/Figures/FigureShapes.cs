/*
 * Translates a recipe line into a delegate that adds one solid to a model. Read takes the numbers
 * out of the step at once and the delegate keeps them, so a faulty line fails while the figure is
 * built and posing parses nothing. Vector, Ends and Points do the parsing, and Figure borrows
 * Vector for its own keys.
 */
namespace Content;

/// <summary>Reads the solid that a line of a figure's recipe describes, once, for any number of frames.</summary>
internal static class FigureShapes
{
    public static readonly string[] Keys = ["r", "from", "to", "size", "w", "taper", "points", "arc"];

    /// <summary>What adds the solid to a model; null if the line's first word is no solid.</summary>
    public static Action<Model, Surface>? Read(KitStep step) => step.Word(0) switch
    {
        "ball" when Vector(step, "r") is var radii => (model, surface) => model.Ellipsoid(surface, default, radii),
        "lump" when Vector(step, "r") is var radii => (model, surface) => model.Lump(surface, default, radii, step.Line.Place.Line, 0.22f),
        "rock" when Vector(step, "r") is var radii =>
            (model, surface) => model.Lump(surface, default, radii, step.Line.Place.Line, 0.2f, facets: true),
        "limb" when (Ends(step), step.Numbers("r", 1, 2)) is var ((from, to), r) =>
            (model, surface) => model.Capsule(surface, from, to, r[0], r[^1]),
        "rod" when (Ends(step), step.Numbers("r", 1, 2)) is var ((from, to), r) =>
            (model, surface) => model.Rod(surface, from, to, r[0], r[^1]),
        "beam" when (Ends(step), step.Number("w", 0.1f)) is var ((from, to), width) =>
            (model, surface) => model.Beam(surface, from, to, width),
        "box" when (Vector(step, "size"), step.Number("taper", 1)) is var (size, taper) =>
            (model, surface) => model.Box(surface, new(0, -size.Y / 2, 0), size, taper),
        "slab" when (Points(step), step.Number("w", 0.04f)) is var (outline, width) =>
            (model, surface) => model.Slab(surface, outline, -width / 2, width / 2),
        "lathe" when Points(step) is var profile => (model, surface) => model.Lathe(surface, default, profile),
        "drape" => Drape(Points(step), step.Number("arc", 180)),
        _ => null,
    };

    /// <summary>Three numbers, or one for all.</summary>
    public static Vector3 Vector(KitStep step, string key, float? fallback = null) => (step.Has(key), fallback) switch
    {
        (false, { } value) => new Vector3(value),
        _ => step.Numbers(key, 1, 3) is [var all] ? new Vector3(all) : new Vector3(step.Numbers(key, 3)),
    };

    /// <summary>The back of a turned profile, so many degrees wide: a cloak, a hood, hair.</summary>
    private static Action<Model, Surface> Drape(Vector2[] profile, float arc) => (model, surface) =>
        model.Sheet(surface, model.Sides, 2 * (profile.Length - 1), (u, v) =>
        {
            // Finds the place between two points of the profile: with three points, v = 0.75 gives
            // 1.5, halfway from the second to the third. At v = 1 the next index would lie past
            // the end, hence the Min.
            var place = v * (profile.Length - 1);
            var point = Vector2.Lerp(profile[(int)place], profile[Math.Min((int)place + 1, profile.Length - 1)], place % 1);
            // The middle, u = 0.5, has angle 0 and lies straight behind at -z. An arc of 180 runs
            // from -90 to 90 degrees.
            var (sin, cos) = MathF.SinCos(float.DegreesToRadians((u - 0.5f) * arc));
            return new Vector3(point.X * sin, point.Y, -point.X * cos);
        });

    /// <summary>
    /// A missing 'from' means the origin, while 'to' has no fallback.
    /// </summary>
    private static (Vector3 From, Vector3 To) Ends(KitStep step) => (Vector(step, "from", 0), Vector(step, "to"));

    private static Vector2[] Points(KitStep step) =>
        step.Text("points", text => Array.ConvertAll(text.Split(' ', StringSplitOptions.RemoveEmptyEntries), Point));

    private static Vector2 Point(string text) => text.Split(',') is [var x, var y]
        ? new Vector2(RecipeLine.ToNumber(x), RecipeLine.ToNumber(y))
        : throw new FormatException($"'{text}' is no point");
}
