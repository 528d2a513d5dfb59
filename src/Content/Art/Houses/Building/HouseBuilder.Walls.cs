/*
 * Builds houses and sheds up to the eaves and hands the top to AddRoof. AddHouse stacks storeys
 * while carrying two values upward, the footprint and the level of the next floor, and BeginStorey
 * may change both between floors. Only the two walls that the viewer sees get details: OnSeenSides
 * opens a scope for each, and the facade, door and window code works in that scope with x along
 * the wall, y up and −z outward.
 */
namespace Content;

// Houses and sheds up to the eaves, with their doors and windows.
public sealed partial class HouseBuilder
{
    /// <summary>
    /// Height of a storey as recipes count it; Add stretches it to 0.936 in the model.
    /// </summary>
    private const float Storey = 0.78f;
    private const float Plinth = 0.1f;

    /// <summary><c>house x z width depth</c></summary>
    private void AddHouse(HousePart part)
    {
        var (size, floors, level) = (new Vector2(part[2], part[3]), (int)part.Number("floors", 1), Plinth);
        var roof = Named(part.Text("roof", "roof"));
        Block(style["base"], 0, size + new Vector2(0.1f), Plinth);
        for (var floor = 0; floor < floors; floor++)
        {
            // Without a "wall" setting, the ground floor of a taller house is solid, while a
            // single storey counts as an upper one.
            var solid = part.Has("wall") || floor == 0 && floors > 1;
            var wall = Named(solid ? part.Text("wall", "lower") : "upper");
            // This has to run before the storey's block is drawn, because it sets the size and
            // level that the block uses.
            if (floor > 0)
                size = BeginStorey(size, ref level, roof, part.Has("wall"));
            Block(wall, level, size, Storey);
            var door = floor == 0 ? part.Text("door", "left") : "";
            var framed = wall.Pattern == Pattern.Plaster && Manner != BuildingManner.Domed;
            // Upper floors pass an empty door name, which matches neither side. On the ground
            // floor "both" gives each seen side a door, and a word that is not a side gives none.
            OnSeenSides(size, level, (side, length) => AddFacade(length, framed, door == side || door == "both"));
            level += Storey;
        }

        using (model.At(new(0, level, 0)))
            AddRoof(part, size, roof, Named(part.Text("wall", "upper")));
    }

    /// <summary>Draws what lies between two floors, and gives the size of the upper one.</summary>
    private Vector2 BeginStorey(Vector2 size, ref float level, Surface roof, bool solid)
    {
        // Every upper storey steps in by 0.12 on each side behind a skirt of roof, and a beam
        // course lifts it by 0.16. A side of 2 becomes 1.76, under eaves of 2.4.
        if (Manner == BuildingManner.Tiered)
        {
            var upper = size - new Vector2(0.24f);
            using (model.At(new(0, level - 0.04f, 0)))
                AddSweptRoof(roof, size + new Vector2(0.4f), upper, 0.24f);
            Block(style["beam"], level, upper, 0.16f);
            level += 0.16f;
            return upper;
        }

        // Floors begin at 0.88, then 1.66, and the limit is 1.56, so the setback starts with the
        // third storey. The size test keeps the upper side above 0.8.
        if (Manner == BuildingManner.Domed && level > 2 * Storey && Math.Min(size.X, size.Y) > 1.2f)
        {
            using (model.At(new(0, level, 0)))
                AddBalustrade(size);
            return size - new Vector2(0.4f);
        }

        // The same limit lets only the second storey jut out, by 0.06 on each side, and a "wall"
        // setting prevents it.
        var jetty = Manner == BuildingManner.Gabled && !solid && Age > 1 && level < 2 * Storey ? 0.12f : 0;
        Block(style[jetty > 0 ? "beam" : "trim"], level - 0.04f, size + new Vector2(jetty + 0.07f), 0.08f);
        return size + new Vector2(jetty);
    }

    /// <summary><c>shed x z width depth</c>: a roof on posts.</summary>
    private void AddShed(HousePart part)
    {
        var (size, height) = (new Vector2(part[2], part[3]), part.Or(4, 0.85f));
        OnSeenSides(size, 0, (_, length) =>
        {
            // At least one bay is needed, since the post positions divide by this count: a side of
            // 0.4 would otherwise round to zero.
            var bays = Math.Max(1, (int)MathF.Round(length / 0.85f));
            model.Box(style["beam"], new(0, height - 0.09f, 0.04f), new(length, 0.09f, 0.09f));
            for (var post = 0; post <= bays; post++)
                model.Box(style["post"], new((length - 0.08f) * ((float)post / bays - 0.5f), 0, 0.04f), new(0.1f, height, 0.1f));
        });
        // The side facing +x is closed with planks, which show through the open posts.
        model.Box(style["planks"], new(size.X / 2 - 0.03f, 0, 0), new(0.06f, height, size.Y - 0.1f));
        using var top = model.At(new(0, height, 0));
        if (Manner == BuildingManner.Domed && !part.Has("top"))
            AddCanopy(Named(part.Text("paint", "canopy")), size + new Vector2(0.2f));
        else
            AddRoof(part, size, Named(part.Text("roof", "roof2")), style["planks"], plain: true);
    }

    /// <summary>
    /// The level is the underside of the block, which is centred on the scope's origin.
    /// </summary>
    private void Block(Surface surface, float level, Vector2 size, float height) =>
        model.Box(surface, new(0, level, 0), new(size.X, height, size.Y));

    /// <summary>Runs an action for both sides that are seen, in a scope where the wall lies along x and faces −z.</summary>
    private void OnSeenSides(Vector2 size, float level, Action<string, float> draw)
    {
        // The right side is drawn first. Callbacks may take random draws, so swapping the sides
        // would change the numbers each of them gets.
        using (model.At(new(0, level, -size.Y / 2)))
            draw("right", size.X);
        using (model.At(new(-size.X / 2, level, 0), yaw: 90))
            draw("left", size.Y);
    }

    private void AddFacade(float length, bool framed, bool door)
    {
        var bays = Math.Max(1, (int)MathF.Round(length / 0.6f));
        var bay = length / bays;
        for (var index = 0; index < bays; index++)
        {
            using var scope = model.At(new((index + 0.5f) * bay - length / 2, 0, 0));
            // The door takes the middle bay, or the one right of the middle when the count is
            // even. Up to Age 2 the windows fill only even bays, except that a front of two bays
            // may have both; a framed wall braces the rest. Five bays without a door give window,
            // brace, window, brace, window.
            if (door && index == bays / 2)
                AddDoor(Math.Min(0.4f, bay * 0.75f));
            else if (Age > 2 || index % 2 == 0 || bays == 2)
                AddWindow(0.27f);
            else if (framed)
                model.Beam(style["frame"], new(-bay / 2, 0.03f, 0), new(bay / 2, Storey - 0.1f, 0), 0.05f);
        }

        if (framed)
        {
            // The remainder is zero only for the first and last post, which makes the corners
            // thicker.
            for (var post = 0; post <= bays; post++)
                model.Box(style["frame"], new(post * bay - length / 2, 0, 0), new(post % bays == 0 ? 0.075f : 0.04f, Storey, 0.04f));
            model.Box(style["frame"], new(0, 0.15f, 0), new(length, 0.035f, 0.02f));
            model.Box(style["frame"], new(0, Storey - 0.07f, 0), new(length, 0.07f, 0.05f));
            return;
        }

        foreach (var end in (ReadOnlySpan<float>)[-length / 2, length / 2])
            model.Box(style[Age == 1 && Manner != BuildingManner.Domed ? "post" : "trim"], new(end, 0, 0), new(0.11f, Storey, 0.11f));
        // Only Domed walls up to Age 3 go on to the row of beam ends that stick out below the top.
        if (Manner != BuildingManner.Domed || Age > 3)
            return;
        for (var x = 0.2f - length / 2; x < length / 2 - 0.1f; x += 0.26f)
            model.Rod(style["beam"], new(x, Storey - 0.08f, 0), new(x, Storey - 0.08f, -0.13f), 0.03f, sides: 6);
    }

    private void AddDoor(float width)
    {
        // The frame is a full slab, not a ring. The door shows because it stands 0.01 further out,
        // and AddWindow layers its pane in the same way.
        model.Slab(style["doorframe"], Opening(width + 0.13f, 0.65f, 0, arched: Age > 1), -0.05f, 0);
        model.Slab(style["door"], Opening(width, 0.58f, 0, arched: Age > 1), -0.06f, 0);
        // The facade starts at the top of the plinth, so the step goes down by Plinth to rest on
        // the ground.
        model.Box(style["base"], new(0, -Plinth, -0.1f), new(width + 0.16f, Plinth * 0.8f, 0.22f));
        model.Lamp(new(0, 0.5f, -0.35f), 1.25f);
        if (Manner == BuildingManner.Domed && Age > 1)
        {
            using (model.At(new(0, 0.74f, 0)))
                AddCloth(style["canopy"], width + 0.22f, 0.24f);
        }

        if (Manner == BuildingManner.Tiered || Age > 2)
            model.Ellipsoid(style["lantern"], new(width / 2 + 0.14f, 0.46f, -0.14f), new(0.06f, 0.07f, 0.06f));
    }

    private void AddWindow(float sill, float width = 0.17f, float height = 0.25f)
    {
        var arched = Manner == BuildingManner.Domed ? Age > 1 : Age == 5;
        model.Slab(style["doorframe"], Opening(width + 0.05f, height + 0.05f, sill - 0.025f, arched), -0.015f, 0);
        model.Slab(style["window"], Opening(width, height, sill, arched), -0.02f, 0);
        model.Lamp(new(0, sill + 0.1f, -0.2f), 0.5f);
        if (Manner != BuildingManner.Domed && Age > 1)
            model.Box(style["frame"], new(0, sill, -0.02f), new(0.022f, height, 0.015f));
        // The draw is taken only when the first two tests pass, so other styles use up no number
        // here. The seed of the flowers advances the same counter.
        if (Manner == BuildingManner.Gabled && Age > 3 && Chance() < 0.35f)
            model.Lump(style["flowers"], new(0, sill - 0.04f, -0.07f), new(0.14f, 0.045f, 0.06f), _draws++);
    }

    /// <summary>
    /// Lists the outline from the lower left corner round by the right, for a wall seen from −z
    /// outward or in. Width 0.4 and height 0.58 put the shoulders at 0.42 and the crown at 0.58, or
    /// at 0.64 where Domed adds a point. Tiered stays rectangular whatever the caller asks.
    /// </summary>
    private Vector2[] Opening(float width, float height, float bottom, bool arched)
    {
        var (half, top) = (width / 2, bottom + height);
        if (!arched || Manner == BuildingManner.Tiered)
            return [new(-half, bottom), new(half, bottom), new(half, top), new(-half, top)];

        var point = Manner == BuildingManner.Domed ? half * 0.3f : 0;
        return
        [
            new(-half, bottom), new(half, bottom), new(half, top - half * 0.8f), new(half * 0.65f, top - half * 0.25f),
            new(0, top + point), new(-half * 0.65f, top - half * 0.25f), new(-half, top - half * 0.8f),
        ];
    }
}
