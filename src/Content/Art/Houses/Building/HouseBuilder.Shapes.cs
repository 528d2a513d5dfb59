/*
 * Builds the simple shapes that a part can name directly, such as boxes, rods, rocks and trees.
 * TryAddShape picks a builder by the part's name, opens a scope at its first point and then runs
 * the builder with the surface. Crowns and firs are put together from several lumps or sheets with
 * some chance in size, turn or colour. Lumps use up the shared counter _draws, so their order
 * affects the numbers they get.
 */
namespace Content;

// The plain shapes of which props are written: the name, a surface, a place, then measures.
public sealed partial class HouseBuilder
{
    private bool TryAddShape(HousePart part)
    {
        var origin = Vector3.Zero;
        // The builders only run once the scope is open, hence the origin of zero. End points are
        // written in the same frame as the start, so rods, beams and limbs subtract point 0 to get
        // their direction.
        Action<Surface>? add = part.Line.Name switch
        {
            "box" => surface => model.Box(surface, origin, part.Point(3), part.Or(6, 1)),
            "drum" => surface => model.Cylinder(surface, origin, part[3], part[4], part.Or(5, part[3]), SidesFor(part[3])),
            "rod" => surface => model.Rod(surface, origin, part.Point(3) - part.Point(0), part[6], part.Or(7, part[6]), SidesFor(part[6])),
            "beam" => surface => model.Beam(surface, origin, part.Point(3) - part.Point(0), part[6]),
            "limb" => surface => model.Capsule(surface, origin, part.Point(3) - part.Point(0), part[6], part.Or(7, part[6])),
            "ball" => surface => model.Ellipsoid(surface, origin, part.Radii(3)),
            "lump" => surface => model.Lump(surface, origin, part.Radii(3), _draws++),
            "rock" => surface => model.Lump(surface, origin, part.Radii(3), _draws++, 0.3f, facets: true),
            "lathe" => surface => model.Lathe(surface, origin, part.Pairs(3), SidesFor(part.Pairs(3).Max(point => point.X))),
            "slab" => surface => model.Slab(surface, part.Pairs(4), 0, part[3]),
            "crown" => surface => AddCrown(surface, part.Radii(3)),
            "fir" => surface => AddFir(surface, part[3], part[4]),
            "lamp" => _ => model.Lamp(origin, part[3]),
            _ => null,
        };
        // Tells the caller that the name is no plain shape; nothing has been added by then.
        if (add == null)
            return false;

        using (Placed(part, part.Point(0)))
            add(Named(part.Line.Name == "lamp" ? "paint" : style.Pick(part.Line.Word(1))));
        return true;
    }

    private static int SidesFor(float radius) => radius switch
    {
        < 0.06f => 6,
        < 0.3f => 12,
        < 3 => 22,
        _ => 72,
    };

    /// <summary>Tufts of leaves around a core, lighter towards the top.</summary>
    private void AddCrown(Surface leaves, Vector3 radii)
    {
        var tufts = radii.X < 0.25f ? 9 : 26;
        model.Lump(leaves with { Colour = leaves.Colour.Lit(-0.3f) }, Vector3.Zero, radii * 0.8f, _draws++);
        for (var tuft = 0; tuft < tufts; tuft++)
        {
            // Runs from near 1 down to about -0.4, so the underside stays free of tufts and the
            // root below never gets a negative number.
            var height = 1 - 1.45f * (tuft + 0.5f) / tufts;
            // Steps of about 137.5 degrees, the golden angle, keep tufts from lining up above each
            // other.
            var (sin, cos) = MathF.SinCos(tuft * 2.39996f);
            var ring = MathF.Sqrt(1 - height * height);
            var surface = leaves with { Colour = leaves.Colour.Lit(height * 0.24f + Chance(-0.16f, 0)) };
            var size = radii.X * Chance(0.3f, 0.42f) * (tufts < 10 ? 1.35f : 1);
            model.Lump(surface, new Vector3(ring * sin, height, ring * cos) * radii * 0.72f, new(size, size * 0.72f, size), _draws++, 0.3f);
        }
    }

    private void AddFir(Surface needles, float radius, float height)
    {
        const int tiers = 5;
        for (var tier = 0; tier < tiers; tier++)
        {
            var (share, twist) = ((float)tier / tiers, Chance(0, 6));
            var surface = needles with { Colour = needles.Colour.Lit(share * 0.35f - 0.12f) };
            model.Sheet(surface, 20, 2, (u, v) =>
            {
                var (sin, cos) = MathF.SinCos(u * MathF.Tau + twist);
                var tip = MathF.Cos(u * MathF.Tau * 10) * (1 - v);
                var reach = radius * (1 - share * 0.85f) * MathF.Pow(1 - v, 1.2f) * (1 + 0.13f * tip);
                // Tiers start 0.17 of the height apart but are 0.34 high, so each covers half of
                // the next. The last ends at 0.68 + 0.34 = 1.02 of the height.
                return new(reach * sin, height * (share * 0.85f + v * 0.34f - 0.02f * tip), reach * cos);
            });
        }
    }
}
