/*
 * Draws square and round towers, timber lookouts, stretches of town wall and scaffolds. AddTower
 * picks one of three builds from Age, Manner and the words of the recipe line, and the square one
 * then gets battlements, a spire or stacked tiers. Everything is placed relative to the innermost
 * open model scope, so a scope has to stay open for as long as drawing code counts heights from
 * it. Random variation comes from one counter that the whole builder shares, so a Chance call
 * added, dropped or moved changes the look of whatever is drawn after it.
 */
namespace Content;

// Towers, town walls and scaffolds.
public sealed partial class HouseBuilder
{
    /// <summary><c>tower x z width height</c></summary>
    private void AddTower(HousePart part)
    {
        // The roof surface is looked up before any branch, so its name is resolved even when a
        // flat top or a lookout leaves it unused.
        var (width, height, roof) = (part[2], part[3], Named(part.Text("roof", "roof")));
        var (flat, size) = (part.Text("top", "roof") == "flat", new Vector2(width));
        // This test comes before Manner and before the flat top, so a lookout ignores both "roof"
        // and "top".
        if (Age == 1 || part.Has("timber"))
        {
            AddLookout(width, height, part.Has("flag"));
            return;
        }

        if (Manner == BuildingManner.Domed)
        {
            // The radius is a little over half the width: width 1 gives 0.54. The dome surface
            // falls back to "dome" here, not to "roof", and null is how a flat top is passed on.
            AddRoundTower(width * 0.54f, height, flat ? null : Named(part.Text("roof", "dome")), part.Has("flag"));
            return;
        }

        model.Box(style["base"], Vector3.Zero, new(width + 0.18f, 0.3f, width + 0.18f), 0.9f);
        Block(style["masonry"], 0, size, height);
        OnSeenSides(size, 0, (side, _) =>
        {
            // The banner takes the window's place on the left side. Up to height 1.75 its length
            // is height - 1, which keeps its tip 0.4 above the ground: height 1.6 hangs it from
            // 1.0 down to 0.4.
            if (side == "left" && Age > 2 && height > 1.5f)
                AddBanner(new(0, height - 0.6f, -0.03f), width * 0.42f, Math.Min(0.75f, height - 1));
            else if (height > 1.4f)
                AddWindow(height - 1.05f, 0.11f);
        });
        if (flat)
        {
            using var deck = model.At(new(0, height, 0));
            AddBattlements(size);
            if (part.Has("flag"))
                AddFlag(Vector3.Zero, 0.9f);
            return;
        }

        // The loft is 0.55 tall and starts 0.45 below the top of the masonry. It is wider than the
        // shaft, so it swallows the shaft's upper end and rises 0.1 above it.
        using var top = model.At(new(0, height - 0.45f, 0));
        // Both methods return the peak measured from the loft's floor, which is why the flag has
        // to be placed while this scope is still open.
        var peak = Manner == BuildingManner.Gabled ? AddSpire(width + 0.14f, roof) : AddTiers(width + 0.06f, roof);
        if (part.Has("flag"))
            AddFlag(new(0, peak, 0), 0.65f);
    }

    /// <summary>
    /// Returns where a flagpole should stand, 0.05 below the tip so that its foot is hidden in the
    /// roof. Width 1 at Age 2 gives a roof 0.93 high, with its tip at 1.48 and a result of 1.43.
    /// </summary>
    private float AddSpire(float width, Surface roof)
    {
        var height = width * (0.65f + 0.14f * Age);
        AddLoft(width, Age > 3 ? "lower" : "upper");
        using var scope = model.At(new(0, 0.55f, 0));
        var (eaves, waist) = (new Vector2(width + 0.26f), new Vector2(width * 0.72f));
        Block(style["verge"], -0.04f, eaves, 0.04f);
        // The waist is 0.72 of the loft's width at only 24% of the height, so the roof flares at
        // the eaves and is steep above.
        model.Loft(roof, Square(eaves.X, 0), Square(waist.X, height * 0.24f), Square(0.02f, height));
        AddFinial(new(0, height - 0.08f, 0), 1);
        return height + 0.5f;

        static Vector3[] Square(float side, float y) =>
            [new(-side / 2, y, -side / 2), new(side / 2, y, -side / 2), new(side / 2, y, side / 2), new(-side / 2, y, side / 2)];
    }

    private float AddTiers(float width, Surface roof)
    {
        var level = 0f;
        // Counting down makes tier 1 the last and topmost, the only one whose roof closes to a
        // point.
        for (var tier = Age > 3 ? 2 : 1; tier > 0; tier--)
        {
            using var scope = model.At(new(0, level, 0));
            AddLoft(width, "upper");
            using var eaves = model.At(new(0, 0.52f, 0));
            // With width 1 at Age 4, the lower tier rises 0.22 and puts the next floor at 0.72.
            // The upper one is 0.74 wide and rises 0.518, so the peak is 1.738. Each floor starts
            // 0.02 below the top of the roof under it, which leaves no gap, and the lower roof's
            // upper edge must shrink by the same 0.74 as the next loft.
            var rise = tier > 1 ? 0.22f : width * 0.7f;
            AddSweptRoof(roof, new(width + 0.45f), new(tier > 1 ? width * 0.74f : 0), rise);
            (level, width) = (level + 0.5f + rise, width * 0.74f);
        }

        AddFinial(new(0, level, 0), 1.2f);
        return level;
    }

    /// <summary>The room at the top of a square tower.</summary>
    private void AddLoft(float width, string wall)
    {
        Block(style[wall == "upper" ? "beam" : "trim"], -0.06f, new(width + 0.08f), 0.08f);
        Block(style[wall], 0, new(width), 0.55f);
        OnSeenSides(new(width), 0, (_, length) =>
        {
            // One window sits in the middle; two sit at 0.2125 of the length to either side of it,
            // so a wall of 1.2 has them at -0.255 and 0.255.
            var windows = length > 1.05f ? 2 : 1;
            for (var window = 0; window < windows; window++)
            {
                using (model.At(new(length * ((window + 0.5f) / windows - 0.5f) * 0.85f, 0, 0)))
                    AddWindow(0.11f, 0.17f, 0.24f);
            }

            foreach (var end in (ReadOnlySpan<float>)[-length / 2, length / 2])
                model.Box(style[wall == "upper" ? "frame" : "trim"], new(end, 0, 0), new(0.08f, 0.55f, 0.08f));
        });
    }

    private void AddRoundTower(float radius, float height, Surface? dome, bool flag)
    {
        model.Cylinder(style["base"], Vector3.Zero, radius * 1.22f, 0.25f, radius * 1.12f, 20);
        model.Cylinder(style["masonry"], Vector3.Zero, radius * 1.08f, height, radius * 0.92f, 20);
        model.Cylinder(style["band"], new(0, height - 0.32f, 0), radius * 0.99f, 0.1f, sides: 20);
        model.Lathe(style["trim"], new(0, height - 0.16f, 0),
            [new(radius * 0.9f, 0), new(radius * 1.18f, 0.14f), new(radius * 1.18f, 0.24f)], 20);
        model.Cylinder(style["terrace"], new(0, height, 0), radius * 1.17f, 0.07f, sides: 20);
        // A radius of 0.54 gives 14 merlons, each turned about 25.7 degrees from the last.
        var merlons = (int)(radius * 26);
        for (var merlon = 0; merlon < merlons; merlon++)
        {
            using (model.At(Vector3.Zero, merlon * 360f / merlons))
                AddMerlon(new(0, height + 0.07f, -radius * 1.1f), 0.18f);
        }

        for (var window = 0; window < 2 && height > 1.2f; window++)
        {
            // Window 0 is turned 85 degrees, close to the left side, and window 1 only 5 degrees,
            // close to the right. The turn has to be opened before the shift along −z, or both
            // would land on the same spot of the wall.
            using var turn = model.At(Vector3.Zero, 85 - window * 80);
            using var face = model.At(new(0, 0, -radius * 0.99f));
            if (window == 0 && Age > 2 && height > 1.7f)
                AddBanner(new(0, height - 0.42f, -0.06f), radius * 0.7f, 0.7f);
            else
                AddWindow(height - 0.8f, 0.13f);
        }

        if (dome != null)
            AddDome(new(0, height + 0.07f, 0), radius * 0.84f, dome);
        if (flag)
            AddFlag(new(0, height + (dome == null ? 0 : radius * 1.5f), 0), 0.8f);
    }

    /// <summary>A platform on braced legs, under a small roof.</summary>
    private void AddLookout(float width, float height, bool flag)
    {
        var (foot, head, deck) = (width * 0.52f, width * 0.4f, height - 0.2f);
        // Each quarter turn draws one leg, one roof post, one pair of crossed braces and one
        // parapet board, so no corner is built twice.
        for (var side = 0; side < 4; side++)
        {
            using var scope = model.At(Vector3.Zero, side * 90);
            model.Rod(style["post"], new(-foot, 0, -foot), new(-head, deck, -head), 0.065f, sides: 8);
            // The posts end 0.7 above the deck, where the roof's scope begins; change both
            // together.
            model.Rod(style["post"], new(-head, deck, -head), new(-head, deck + 0.7f, -head), 0.04f, sides: 6);
            model.Beam(style["beam"], new(-foot, 0.15f, -foot), new(head, deck - 0.1f, -head), 0.05f);
            model.Beam(style["beam"], new(foot, 0.15f, -foot), new(-head, deck - 0.1f, -head), 0.05f);
            model.Box(style["planks"], new(0, deck, -width / 2), new(width + 0.05f, 0.26f, 0.05f));
        }

        Block(style["deck"], deck - 0.04f, new(width + 0.12f), 0.08f);
        model.Lamp(new(0, deck + 0.45f, 0), 1.2f);
        using var top = model.At(new(0, deck + 0.7f, 0));
        if (Manner == BuildingManner.Domed)
            AddCanopy(style["canopy"], new(width + 0.15f));
        else
            AddSweptRoof(style["roof"], new(width + 0.22f), Vector2.Zero, width * 0.55f);
        if (flag)
            AddFlag(new(0, width * 0.3f, 0), 0.8f);
    }

    /// <summary><c>rampart x z length height</c>: a stretch of town wall along x.</summary>
    private void AddRampart(HousePart part)
    {
        var (length, height) = (part[2], part[3]);
        // The walk anchor lies on the ground in front of a palisade but on top of a wall. Mark
        // converts it through the open scope, so it must be called before that scope closes.
        if (Age == 1 && Manner != BuildingManner.Domed)
        {
            AddPalisade(length, height);
            Mark(HouseAnchorKind.Walk, new(0, 0, -0.55f));
            return;
        }

        var depth = 0.36f + 0.07f * Age;
        model.Frustum(style["base"], Vector3.Zero, new(length, depth + 0.2f), new(length, depth + 0.04f), 0.25f);
        Block(style["masonry"], 0, new(length, depth), height);
        Block(style["trim"], height - 0.1f, new(length, depth + 0.1f), 0.08f);
        Block(style["deck"], height - 0.03f, new(length, depth - 0.05f), 0.04f);
        Mark(HouseAnchorKind.Walk, new(0, height, 0));
        // Age 2 sets a low palisade on the −z edge of the masonry and stops, so it gets neither
        // parapet nor merlons.
        if (Age == 2 && Manner != BuildingManner.Domed)
        {
            using (model.At(new(0, height - 0.3f, -depth / 2 - 0.03f)))
                AddPalisade(length, 0.6f);
            return;
        }

        // Three merlons per unit, with half a gap left at both ends so that the rhythm carries on
        // into an adjoining stretch. Length 2 gives six, from -0.833 to 0.833.
        var merlons = (int)MathF.Round(length * 3);
        foreach (var z in (ReadOnlySpan<float>)[-depth / 2, depth / 2])
        {
            model.Box(style["parapet"], new(0, height - 0.02f, z), new(length, 0.1f, 0.1f));
            for (var merlon = 0; merlon < merlons && Manner != BuildingManner.Tiered; merlon++)
                AddMerlon(new(length * ((merlon + 0.5f) / merlons - 0.5f), height + 0.08f, z), 0.2f);
            if (Manner == BuildingManner.Tiered)
                model.Frustum(style["roof"], new(0, height + 0.08f, z), new(length, 0.28f), new(length, 0.03f), 0.12f);
            if (Age > 3)
                model.Box(style["band"], new(0, height - 0.26f, z), new(length, 0.07f, 0.03f));
        }

        // Buttresses start flush with the −x end, since 0.16 is half their width, and follow every
        // 2 units: length 3 has them at -1.34 and 0.66.
        for (var x = 0.16f - length / 2; x < length / 2 && Age > 2; x += 2)
            model.Frustum(style["base"], new(x, 0, 0), new(0.32f, depth + 0.42f), new(0.28f, depth + 0.14f), height - 0.12f);
    }

    private void AddPalisade(float length, float height)
    {
        // A length of 1 gives 6 stakes. Each takes three draws, in the order offset, height,
        // shade.
        var stakes = (int)MathF.Round(length / 0.167f);
        for (var stake = 0; stake < stakes; stake++)
        {
            var foot = new Vector3(length * ((stake + 0.5f) / stakes - 0.5f), 0, Chance(-0.02f, 0.02f));
            var top = height * Chance(0.88f, 1.05f);
            model.Cylinder(style["stake"] with { Colour = style["stake"].Colour.Lit(Chance(-0.12f, 0.1f)) }, foot, 0.09f, top, sides: 8);
            model.Cylinder(style["cut"], foot + new Vector3(0, top, 0), 0.088f, 0.17f, 0, 8);
        }

        // Stakes reach at most 0.11 from the middle line and the beam 0.125, so it shows on both
        // faces.
        model.Box(style["beam"], new(0, height * 0.55f, 0), new(length, 0.07f, 0.25f));
    }

    /// <summary><c>scaffold x z side height</c>: poles and walkways along the two sides that are seen.</summary>
    private void AddScaffold(HousePart part)
    {
        var height = part[3];
        OnSeenSides(new(part[2]), 0, (_, length) =>
        {
            var bays = (int)MathF.Round(length / 0.9f);
            for (var pole = 0; pole <= bays; pole++)
            {
                var x = length * ((float)pole / bays - 0.5f);
                model.Rod(style["pole"], new(x, 0, 0), new(x, height + Chance(0.15f, 0.35f), 0), 0.04f, sides: 6);
                // Within a seen side +z points inward, so the second row of poles stands inside
                // the square.
                model.Rod(style["pole"], new(x, 0, 0.3f), new(x, height + 0.1f, 0.3f), 0.035f, sides: 6);
                // Braces zigzag: even bays climb from 0 to 0.65 and odd bays come down again, so
                // neighbours meet at a shared pole.
                if (pole < bays)
                    model.Rod(style["pole"], new(x, pole % 2 * 0.65f, 0),
                        new(x + length / bays, (1 - pole % 2) * 0.65f, 0), 0.028f, sides: 6);
            }

            // The 0.01 absorbs rounding from the repeated addition, so a height of 2.1 still gets
            // its third walkway.
            for (var level = 0.7f; level <= height + 0.01f; level += 0.7f)
            {
                model.Rod(style["pole"], new(-length / 2 - 0.1f, level - 0.03f, 0),
                    new(length / 2 + 0.1f, level - 0.03f, 0), 0.03f, sides: 6);
                // The boards cover 0.34 of the length to either side and shift by up to 0.15, so
                // they stay between the end poles.
                model.Box(style["boards"], new(Chance(-0.15f, 0.15f) * length, level, 0.15f), new(length * 0.68f, 0.03f, 0.28f));
            }
        });
    }
}
