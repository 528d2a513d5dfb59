/*
 * Builds the roof of a house part, from the eaves up, in a form chosen by the part's settings, the
 * people's manner and the age. AddRoof is the entry: it marks the roof, then hands over to
 * battlements, a terrace, a gable roof or a hipped roof. The helpers place everything relative to
 * the model's current scope, so a piece must be added while the right scope is open. Heights grow
 * along y, and the front of a piece faces negative z.
 */
namespace Content;

// Roofs. Each is built in a scope whose origin is the middle of the eaves.
public sealed partial class HouseBuilder
{
    private const float Overhang = 0.11f;

    private void AddRoof(HousePart part, Vector2 size, Surface roof, Surface gable, bool plain = false)
    {
        // The default leaves the form to the manner; flat, gable and hip force one on any people.
        var top = part.Text("top", "roof");
        if (top is not ("roof" or "flat" or "gable" or "hip"))
            throw part.Line.Error($"'{top}' is none of roof, flat, gable, hip");
        Mark(HouseAnchorKind.Roof, new(0, top == "flat" ? 0.1f : 0.25f, 0));
        // This chimney is placed before the ridge is turned, so its offsets follow the house's own
        // x and z. The gabled manner is left out because AddGableRoof sets a chimney on its slope.
        if (part.Has("chimney") && Manner != BuildingManner.Gabled)
            AddChimney(new(size.X * 0.27f, 0, size.Y * -0.3f), Manner == BuildingManner.Domed ? 0.45f : 0.7f);
        if (top == "flat")
        {
            AddBattlements(size);
            return;
        }

        if (top == "roof" && Manner == BuildingManner.Domed)
        {
            AddTerrace(size, part);
            return;
        }

        // From here on the ridge runs along z.
        var turned = part.Text("ridge", size.X > size.Y ? "x" : "z") == "x";
        // The scope turns the roof and the swapped size follows it, so x is now the span and z the
        // ridge. A house of 3 by 2 is turned and becomes 2 by 3; a square one stays as it is.
        using var scope = model.At(Vector3.Zero, turned ? 90 : 0);
        size = turned ? new(size.Y, size.X) : size;
        // The rise is a share of the span, not of the length: a span of 2 gives a height of 1.12,
        // or 0.8 when plain.
        var height = size.X * part.Number("rise", plain ? 0.4f : 0.56f);
        if (top == "gable" || top == "roof" && Manner == BuildingManner.Gabled)
            AddGableRoof(roof, gable, size, height, plain ? 0 : turned ? 1 : -1, part.Has("chimney"));
        else
            AddHippedRoof(roof, size, height * 0.9f, tiers: Age > 3 && !plain && size.X > 1.25f ? 2 : 1);
    }

    /// <summary><paramref name="seen"/> is the side of x whose slope is seen; 0 leaves the roof without dormers and windows.</summary>
    private void AddGableRoof(Surface roof, Surface gable, Vector2 size, float height, int seen, bool chimney)
    {
        var (half, end) = (size.X / 2, size.Y / 2 + Overhang * 0.8f);
        var thickness = roof.Pattern == Pattern.Thatch ? 0.12f : 0.06f;
        // The gable bends at 0.6 of its half width and the slopes at 0.62, at the same height, so
        // the wall stays just under the roof.
        model.Slab(gable,
            [new(-half, 0), new(half, 0), new(half * 0.6f, height * 0.33f), new(0, height), new(-half * 0.6f, height * 0.33f)],
            -size.Y / 2, size.Y / 2);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            Vector2[] slope = [new(side * (half + Overhang), -0.04f), new(side * half * 0.62f, height * 0.33f), new(0, height)];
            // The slope's points, followed by the same points reversed and raised, close the
            // cross-section that is drawn out along the ridge.
            model.Slab(roof, [.. slope, .. slope.Reverse().Select(point => point + new Vector2(0, thickness))], -end, end);
            foreach (var z in (ReadOnlySpan<float>)[-end, end])
            {
                model.Beam(style["verge"], new(slope[0].X, slope[0].Y + 0.03f, z), new(slope[1].X, slope[1].Y + 0.04f, z), 0.075f, 0.06f);
                // Before age 3 the verges run on past the ridge and cross. The part above the bend
                // is 0.67 of the height, so 0.22 / height always adds about 0.15, however steep
                // the roof is.
                var tip = Vector2.Lerp(slope[1], slope[2], Age < 3 ? 1 + 0.22f / height : 1.02f);
                model.Beam(style["verge"], new(slope[1].X, slope[1].Y + 0.04f, z), new(tip.X, tip.Y + 0.04f, z), 0.075f, 0.06f);
            }
        }

        model.Rod(style["ridge"], new(0, height + thickness, -end), new(0, height + thickness, end), 0.05f, sides: 6);
        if (seen == 0)
            return;

        // Only the end at negative z gets a tie beam and a window.
        using (model.At(new(0, 0, -size.Y / 2)))
        {
            model.Box(style["frame"], Vector3.Zero, new(size.X, 0.05f, 0.06f));
            AddWindow(height * 0.16f, 0.17f, Math.Min(0.26f, height * 0.35f));
        }

        if (Age > 3)
            AddFinial(new(0, height + 0.05f, -end), 0.7f);
        if (Age > 2 && size.Y > 1.3f && size.X > 0.95f)
            AddDormers(roof, size, height, seen);
        // The foot is sunk into the roof at 0.4 of its height. The rest of the height plus 0.22
        // brings the top to 0.22 above the ridge for any rise.
        if (chimney)
            AddChimney(new(seen * half * 0.3f, height * 0.4f, size.Y * 0.32f), height * 0.6f + 0.22f);
    }

    private void AddDormers(Surface roof, Vector2 size, float height, int seen)
    {
        var count = Age > 3 && size.Y > 1.9f ? 2 : 1;
        for (var dormer = 0; dormer < count; dormer++)
        {
            // Two dormers stand at 0.225 of the length on either side of the middle, a single one
            // in the middle. The turn points their front down the seen slope. They start at 0.39
            // of the span and run 0.38 inwards, so they end just short of the ridge, inside the
            // roof.
            using var scope = model.At(new(seen * size.X * 0.39f, height * 0.2f, size.Y * ((dormer + 0.5f) / count - 0.5f) * 0.9f),
                -seen * 90);
            model.Slab(style["upper"], [new(-0.16f, 0), new(0.16f, 0), new(0.16f, 0.25f), new(0, 0.4f), new(-0.16f, 0.25f)],
                0, size.X * 0.38f);
            model.Slab(roof, [new(-0.24f, 0.18f), new(0, 0.39f), new(0.24f, 0.18f), new(0.24f, 0.24f), new(0, 0.46f), new(-0.24f, 0.24f)],
                -0.05f, size.X * 0.38f);
            AddWindow(0.08f, 0.13f, 0.16f);
        }
    }

    private void AddChimney(Vector3 foot, float height)
    {
        model.Box(style["masonry"], foot, new(0.22f, height, 0.22f));
        model.Box(style["trim"], foot + new Vector3(0, height, 0), new(0.28f, 0.06f, 0.28f));
        // This box is 0.005 higher than the cap around it, so its dark top shows as the opening.
        model.Box(style["dark"], foot + new Vector3(0, height, 0), new(0.15f, 0.065f, 0.15f));
        Mark(HouseAnchorKind.Smoke, foot + new Vector3(0, height + 0.06f, 0));
    }

    private void AddHippedRoof(Surface roof, Vector2 size, float height, int tiers)
    {
        var eaves = size + new Vector2(3.2f * Overhang);
        if (tiers > 1)
        {
            // The same length comes off both sides, which keeps the slopes equally wide all round:
            // 2 by 3 becomes 1.1 by 2.1.
            var neck = size - new Vector2(size.X * 0.45f);
            AddSweptRoof(roof, eaves, neck, height * 0.4f);
            // The block starts at the eaves and is hidden up to the top of the lower slope; 0.3 of
            // it stays visible and carries the windows.
            Block(style["upper"], 0, neck, height * 0.4f + 0.3f);
            OnSeenSides(neck, height * 0.4f, (_, length) => model.Box(style["window"], new(0, 0.06f, 0), new(length * 0.7f, 0.13f, 0.03f)));
            // The upper roof sits on that block and is built with one tier, which ends the
            // recursion.
            using (model.At(new(0, height * 0.4f + 0.3f, 0)))
                AddHippedRoof(roof, neck, height * 0.65f, 1);
            return;
        }

        // Half the length of the ridge: a size of 2 by 3 gives 0.7, so the ridge is 1.4 long. A
        // roof no deeper than wide runs to a point instead and gets a finial.
        var ridge = Math.Max(0, size.Y - size.X * 0.8f) / 2;
        AddSweptRoof(roof, eaves, new(0, size.Y > size.X ? ridge * 2 : 0), height);
        if (size.Y <= size.X)
        {
            AddFinial(new(0, height - 0.03f, 0), 1);
            return;
        }

        model.Rod(style["ridge"], new(0, height, -ridge), new(0, height, ridge), 0.055f, sides: 6);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
            model.Rod(style["finial"], new(0, height - 0.02f, side * ridge),
                new(0, height + 0.2f, side * (ridge + 0.12f)), 0.06f, 0.015f, 6);
    }

    /// <summary>Four hollow slopes from the eaves up to a smaller rectangle, with ribs and raised corners.</summary>
    private void AddSweptRoof(Surface roof, Vector2 eaves, Vector2 top, float height)
    {
        var lift = Manner == BuildingManner.Tiered ? 0.04f + 0.022f * Age : 0;
        var hollow = Manner == BuildingManner.Tiered && Age > 1 ? 0.55f : 0.2f;
        // Each side is built as if it were the front, turned by a further 90 degrees. Point reads
        // eaves and top when it is called, so everything on a side must be added before the two
        // are swapped for the next one.
        for (var side = 0; side < 4; side++)
        {
            using var scope = model.At(Vector3.Zero, side * 90);
            model.Sheet(roof, 8, 4, Point);
            // Only the rib at u = 0 is drawn, as the one at u = 1 belongs to the neighbouring
            // side.
            for (var step = 0f; step < 4; step++)
                model.Rod(style["ridge"], Point(0, step / 4), Point(0, (step + 1) / 4), 0.036f, sides: 6);
            using (model.Joined())
            {
                for (var step = 0f; step < 8; step++)
                    model.Rod(style["verge"], Point(step / 8, 0), Point((step + 1) / 8, 0), 0.028f, sides: 5);
            }

            if (Manner == BuildingManner.Tiered && Age > 2 && eaves.X > 1.1f && side != 2)
                model.Ellipsoid(style["lantern"], Point(0.02f, 0) - new Vector3(0, 0.17f, 0), new(0.06f, 0.07f, 0.06f));
            (eaves, top) = (new(eaves.Y, eaves.X), new(top.Y, top.X));
        }

        Vector3 Point(float u, float v)
        {
            var (half, across) = (Vector2.Lerp(eaves, top, v) / 2, 2 * u - 1);
            // The cube keeps the middle of the eaves level and lifts the corners: halfway to a
            // corner the lift is an eighth of the full one. It fades to nothing at the top.
            var corner = lift * MathF.Pow(Math.Abs(across), 3) * (1 - v) * (1 - v);
            // The more hollow, the lower the slope hangs between its ends: at v = 0.5 it reaches
            // 0.45 of the height with 0.2, and 0.36 with 0.55.
            return new(half.X * across, height * float.Lerp(v, v * v, hollow) + corner, -half.Y);
        }
    }

    /// <summary>A flat roof behind a parapet, with a dome on a house of rank and a sunshade or a rug on any other.</summary>
    private void AddTerrace(Vector2 size, HousePart part)
    {
        AddBalustrade(size);
        var (least, along) = (Math.Min(size.X, size.Y), size.X > size.Y ? Vector3.UnitX : Vector3.UnitZ);
        var spare = Math.Max(size.X, size.Y) - least;
        // Where the roof is long enough, the dome or sunshade moves to one end and leaves the
        // other for the rug. On 3 by 2 the dome's middle lies at x = 0.45 and the rug's at -0.92.
        var (back, front) = (along * spare * (spare > 0.5f ? 0.45f : 0) + new Vector3(0, 0.07f, 0), -along * (least / 2 - 0.08f));
        if (part.Text("roof", "roof") is "roof" or "accent")
            AddDome(back, least * 0.37f, Named(part.Has("roof") ? "accent" : "dome"));
        else
            AddSunshade(back, least * 0.7f, Named(part.Text("shade", "sunshade")));
        if (spare <= 0.5f)
            return;
        var rug = along * (spare - 0.2f) + (new Vector3(1, 0, 1) - along) * least * 0.55f;
        model.Box(style["gilt"], front + new Vector3(0, 0.07f, 0), rug + new Vector3(0, 0.012f, 0));
        // The rug is 0.04 narrower on each side than the gilt below it and 0.008 higher, so the
        // gilt shows as a border.
        model.Box(style["rug"], front + new Vector3(0, 0.07f, 0), rug + new Vector3(-0.08f, 0.02f, -0.08f));
    }

    private void AddSunshade(Vector3 foot, float width, Surface cloth)
    {
        using var scope = model.At(foot);
        foreach (var (x, z) in (ReadOnlySpan<(int, int)>)[(-1, -1), (-1, 1), (1, -1)])
            model.Box(style["post"], new Vector3(x, 0, z) * width * 0.42f, new(0.05f, 0.36f, 0.05f));
        using (model.At(new(0, 0.36f, 0)))
            AddCanopy(cloth, new(width));
    }

    private void AddBalustrade(Vector2 size)
    {
        Block(style["trim"], -0.02f, size + new Vector2(0.13f), 0.08f);
        Block(style["terrace"], 0, size - new Vector2(0.05f), 0.075f);
        AddParapet(size + new Vector2(0.06f), 0.05f, 0.1f, Age > 2 ? 0.26f : 0);
    }

    private void AddBattlements(Vector2 size)
    {
        Block(style["trim"], -0.06f, size + new Vector2(0.2f), 0.12f);
        Block(style["deck"], 0, size, 0.07f);
        AddParapet(size + new Vector2(0.16f), 0.05f, 0.1f, 0.28f);
    }

    private void AddParapet(Vector2 size, float level, float height, float spacing)
    {
        for (var side = 0; side < 4; side++)
        {
            using var scope = model.At(new(0, level, 0), side * 90);
            // Even sides run along the width and odd ones along the depth. The 0.05 is half the
            // wall's thickness and keeps its outer face on the edge of the given size.
            var (length, z) = side % 2 == 0 ? (size.X, 0.05f - size.Y / 2) : (size.Y, 0.05f - size.X / 2);
            model.Box(style["parapet"], new(0, 0, z), new(length, height, 0.1f));
            // A spacing of 0 means a plain wall. Otherwise the count is rounded, so that merlons
            // divide the length evenly: 2 / 0.28 gives 7.
            var merlons = spacing > 0 ? Math.Max(2, (int)MathF.Round(length / spacing)) : 0;
            // The row stops one step before the far corner, where the first merlon of the
            // neighbouring side stands.
            for (var merlon = 0; merlon < merlons; merlon++)
                AddMerlon(new((length - 0.1f) * ((float)merlon / merlons - 0.5f), height, z), spacing * 0.55f);
        }
    }

    private void AddMerlon(Vector3 foot, float width) =>
        model.Box(style["parapet"], foot, new(width, width * 0.8f, 0.11f), Manner == BuildingManner.Domed ? 0.45f : 1);

    private void AddDome(Vector3 foot, float radius, Surface surface)
    {
        using var scope = model.At(foot, scale: radius);
        // The scope shrinks or enlarges everything by the radius, so the surface's size is divided
        // by it to keep its pattern as large as elsewhere.
        surface = surface with { Size = surface.Size / radius };
        if (Age == 1)
        {
            model.Lathe(surface, Vector3.Zero, [new(1.1f, 0), new(1.08f, 0.3f), new(0.7f, 0.8f), new(0.15f, 1.1f), new(0, 1.1f)], 20);
            model.Cylinder(style["cloth"], new(0, 0.1f, 0), 1.12f, 0.16f, sides: 20);
            model.Cylinder(style["beam"], new(0, 1.05f, 0), 0.16f, 0.14f);
            return;
        }

        var drum = 0.1f + 0.09f * Age;
        var swell = Age > 3 ? 1.1f : 1;
        model.Cylinder(style["parapet"], Vector3.Zero, 0.95f, drum, sides: 20);
        for (var slit = 0; slit < 12 && Age > 2; slit++)
        {
            using (model.At(Vector3.Zero, slit * 30))
                model.Box(style["window"], new(0, drum * 0.25f, -0.93f), new(0.17f, drum * 0.5f, 0.08f));
        }

        model.Cylinder(style["band"], new(0, drum, 0), 1.03f, 0.1f, sides: 20);
        model.Lathe(surface, new(0, drum + 0.1f, 0),
        [
            new(0.94f, 0), new(swell * 0.98f, 0.22f), new(swell * 0.95f, 0.46f), new(swell * 0.78f, 0.72f), new(0.5f, 0.95f),
            new(0.2f, 1.1f * swell), new(0, 1.25f * swell),
        ], 24);
        // Within the scaled scope this comes to 0.8 times the root of the radius, so small domes
        // get relatively large finials. The foot lies 0.1 below the dome's top, which hides the
        // joint.
        AddFinial(new(0, drum + 1.25f * swell, 0), 0.8f / MathF.Sqrt(radius));
    }

    private void AddFinial(Vector3 foot, float scale)
    {
        using var scope = model.At(foot, scale: scale);
        model.Lathe(style["finial"], Vector3.Zero, [new(0.04f, 0), new(0.07f, 0.08f), new(0.025f, 0.15f), new(0, 0.36f)], 8);
    }
}
