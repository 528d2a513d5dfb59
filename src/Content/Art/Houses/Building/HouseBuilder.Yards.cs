/*
 * Draws yards, fields, fences and awnings, and supplies the cloth pieces that other parts of the
 * builder use: door canopies, tent roofs, flags and banners. Yard outlines come from Plot, which
 * roughens the smooth curve that Rim computes. Cloth is either a sheet bent by a formula over u
 * and v or a few flat solids.
 */
namespace Content;

// Ground, crops, fences and everything of cloth.
public sealed partial class HouseBuilder
{
    /// <summary><c>yard x z width depth</c>: trodden ground with a frayed edge, or paving with a kerb.</summary>
    private void AddYard(HousePart part)
    {
        // A missing depth falls back to the width, and both are halved because Rim measures from
        // the centre.
        var (ground, half) = (Named(part.Text("of", "yard")), new Vector2(part[2], part.Or(3, part[2])) / 2);
        if (ground.Pattern is Pattern.Stone or Pattern.Rubble)
        {
            // The kerb reaches 0.08 further out on each side and lies 0.004 lower, so it shows as
            // a border. Even without fraying, each Plot call uses up 64 draws.
            model.Prism(style["kerb"], Plot(half, 14, 0), 0, 0.02f);
            model.Prism(ground, Plot(half - new Vector2(0.08f), 14, 0), 0, 0.024f);
            return;
        }

        // The wider, lower patch is tinted towards the lawn and softens the edge of the trodden
        // ground above it.
        model.Prism(ground with { Colour = ground.Colour.Mix(style["lawn"].Colour, 0.45f),
            Second = null }, Plot(half, 6, 0.07f), 0, 0.004f);
        model.Prism(ground, Plot(half - new Vector2(0.08f), 5, 0.09f), 0, 0.01f);
        // Only the width sets the number of tufts: a width of 2 gives 7. They lie at 85 to 97% of
        // the way to the rim.
        for (var tuft = 0; tuft < half.X * 7; tuft++)
        {
            var at = Rim(half, Chance(0, MathF.Tau), 6) * Chance(0.85f, 0.97f);
            model.Lump(style[tuft % 3 == 0 ? "pebble" : "tuft"], new(at.X, 0.01f, at.Y),
                new Vector3(1, 0.7f, 1) * Chance(0.04f, 0.08f), _draws++);
        }
    }

    private Vector2[] Plot(Vector2 half, float squareness, float fraying) =>
        [.. Enumerable.Range(0, 64).Select(step => Rim(half - new Vector2(Chance(0, fraying)), step * MathF.Tau / 64, squareness))];

    /// <summary>
    /// Finds a point on a superellipse. A squareness of 2 gives an ellipse, and higher values push
    /// the corners out towards the rectangle: at 45 degrees the point lies at 0.71 of the half size
    /// for 2, 0.87 for 5 and 0.95 for 14.
    /// </summary>
    private static Vector2 Rim(Vector2 half, float angle, float squareness)
    {
        var (sin, cos) = MathF.SinCos(angle);
        return half * new Vector2(cos, sin)
            / MathF.Pow(MathF.Pow(Math.Abs(cos), squareness) + MathF.Pow(Math.Abs(sin), squareness), 1 / squareness);
    }

    /// <summary><c>field x z width depth of=wheat</c>: rows of ears if the crop is straw, else of heads.</summary>
    private void AddField(HousePart part)
    {
        var (size, crop) = (new Vector2(part[2], part[3]), Named(part.Text("of", "wheat")));
        var ears = crop.Pattern == Pattern.Thatch;
        model.Box(style["soil"], Vector3.Zero, new(size.X, 0.05f, size.Y), 0.96f);
        // Fractions are cut off: 2 by 1 gives 4 rows of 44 ears or 9 heads, and a depth under 0.25
        // leaves bare soil.
        var (rows, plants) = ((int)(size.Y / 0.25f), (int)(size.X / (ears ? 0.045f : 0.22f)));
        for (var row = 0; row < rows; row++)
        {
            // At with a zero shift changes nothing; it gives both cases a scope to close.
            using var joined = ears ? model.Joined() : model.At(Vector3.Zero);
            var surface = crop with { Colour = crop.Colour.Lit(Chance(-0.05f, 0.1f)) };
            for (var plant = 0; plant < plants; plant++)
            {
                var foot = new Vector3((size.X - 0.12f) * ((plant + 0.5f) / plants - 0.5f),
                    0.05f, (size.Y - 0.06f) * ((row + 0.5f) / rows - 0.5f));
                if (ears)
                    model.Capsule(surface, foot,
                        foot + new Vector3(Chance(0, 0.06f), Chance(0.16f, 0.27f), Chance(-0.07f, 0.07f)), 0.02f, 0.036f);
                else
                    model.Lump(surface, foot + new Vector3(0, 0.04f, 0), new Vector3(1, 0.8f, 1) * Chance(0.08f, 0.105f), _draws++);
            }
        }
    }

    /// <summary><c>fence x z x z …</c>: posts and rails through the points.</summary>
    private void AddFence(HousePart part)
    {
        // The points share the recipe's coordinates, but the scope already stands on the first
        // one, so that is subtracted: 2 3 5 3 becomes a run from 0 to 3 along x.
        var points = Array.ConvertAll(part.Pairs(0), point => new Vector3(point.X - part[0], 0, point.Y - part[1]));
        var wood = Named(part.Text("of", "rail"));
        for (var index = 1; index < points.Length; index++)
        {
            var (from, to) = (points[index - 1], points[index]);
            // The minimum of one keeps two equal points from causing a division by zero.
            var posts = Math.Max(1, (int)MathF.Round(Vector3.Distance(from, to) / 0.45f));
            for (var post = 0; post <= posts; post++)
                model.Box(wood, Vector3.Lerp(from, to, (float)post / posts), new(0.07f, 0.31f, 0.07f));
            foreach (var height in (ReadOnlySpan<float>)[0.11f, 0.23f])
                model.Beam(wood, from + new Vector3(0, height, 0), to + new Vector3(0, height, 0), 0.04f);
        }
    }

    /// <summary><c>awning x z width depth height</c>: cloth on four poles that slopes down to −z.</summary>
    private void AddAwning(HousePart part)
    {
        var (width, depth, height) = (part[2], part[3], part.Or(4, 0.8f));
        foreach (var x in (ReadOnlySpan<float>)[0.03f - width / 2, width / 2 - 0.03f])
        {
            model.Box(style["post"], new(x, 0, depth / 2), new(0.05f, height, 0.05f));
            // The front poles are shorter by the 0.33 slope that AddCloth uses; change both
            // together. Depth 1 and height 0.8 leave them 0.47 tall.
            model.Box(style["post"], new(x, 0, 0.03f - depth / 2), new(0.05f, height - depth * 0.33f, 0.05f));
        }

        using (model.At(new(0, height + 0.02f, depth / 2)))
            AddCloth(Named(part.Text("paint", "canopy")), width, depth);
    }

    private void AddCloth(Surface cloth, float width, float depth) => model.Sheet(cloth, 16, 6, (u, v) =>
    {
        // The slope is finished at v = 5/6, and the cloth beyond hangs straight down as a hem with
        // four scallops.
        var run = Math.Min(1, v * 1.2f);
        var hem = v > 0.9f ? 0.06f + 0.04f * Math.Abs(MathF.Sin(u * MathF.PI * 4)) : 0;
        return new((u - 0.5f) * width, -depth * (0.33f * run + 0.05f * MathF.Sin(run * MathF.PI)) - hem, -depth * run);
    });

    /// <summary>A low tent roof with a hem.</summary>
    private void AddCanopy(Surface cloth, Vector2 size)
    {
        var least = Math.Min(size.X, size.Y);
        // The shorter side shrinks to 0.02 and the longer loses as much, which leaves a ridge: 2
        // by 1 ends in 1.02 by 0.02.
        model.Frustum(cloth, Vector3.Zero, size, size - new Vector2(least - 0.02f), least * 0.32f);
        Block(cloth with { Pattern = Pattern.Plain }, -0.07f, size, 0.07f);
    }

    /// <summary>A pennant in the owner's colour. It always flies to the right of the picture.</summary>
    private void AddFlag(Vector3 foot, float height)
    {
        // Measures where local x points in the model, so that the new scope can cancel the turns
        // around it. It must be read before that scope opens.
        var wind = Vector3.Normalize(model.Place(Vector3.UnitX) - model.Place(Vector3.Zero));
        using var scope = model.At(foot, float.RadiansToDegrees(MathF.Atan2(wind.Z, wind.X)));
        model.Cylinder(style["beam"], Vector3.Zero, 0.022f, height, sides: 6);
        model.Ball(style["finial"], new(0, height + 0.02f, 0), 0.04f);
        // A random phase makes flags wave differently. The wave is scaled by the root of u, so it
        // is zero at the pole and the cloth stays attached.
        var phase = Chance(0, 6);
        model.Sheet(style["pennant"], 10, 2, (u, v) =>
            new(u * 0.55f, height - 0.16f + (v - 0.5f) * 0.28f * (1 - u * 0.6f), 0.09f * MathF.Sqrt(u) * MathF.Sin(u * 7 + phase)));
    }

    /// <summary>The civilisation's colours, hanging on a wall that faces −z.</summary>
    private void AddBanner(Vector3 top, float width, float length)
    {
        using var scope = model.At(top);
        var half = width / 2;
        // The sides stop half a width above the tip, so the length must be greater than half the
        // width.
        model.Slab(style["cloth"], [new(-half, 0), new(-half, half - length), new(0, -length), new(half, half - length), new(half, 0)],
            -0.02f, 0);
        // The diamond is drawn in units of its own half width and scaled to 0.62 of the banner's
        // half, thickness included.
        using (model.At(new(0, -length * 0.42f, -0.03f), scale: half * 0.62f))
            model.Slab(style["gilt"], [new(-1, 0), new(0, -1.3f), new(1, 0), new(0, 1.3f)], 0, 0.05f);
        model.Rod(style["finial"], new(-half - 0.04f, 0, -0.02f), new(half + 0.04f, 0, -0.02f), 0.022f, sides: 6);
    }
}
