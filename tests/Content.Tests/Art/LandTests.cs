/*
 * Checks the land's tile shapes, scenery and repeating textures. Shapes are read once from the
 * workspace's recipes; some tests draw them and compare texels, others ask At for the shore and
 * ridge values at a point. Connects searches for a path over such points, and Ring supplies the
 * border texels for comparing sides. The texture and sprite tests read the workspace's output, so
 * that has to be built first.
 */
using System.Numerics;
using SkiaSharp;
using Tables;

namespace Content.Tests;

public sealed class LandTests
{
    private const int Texels = 256;

    private static readonly Workspace s_workspace = Workspace.Find();
    /// <summary>
    /// Static fields are initialised in the order of the text, so this one must stay below
    /// s_workspace.
    /// </summary>
    private static readonly List<TileShape> s_shapes = TileShape.Read(RecipeLine.Read(s_workspace, TileShape.Source));

    /// <summary>
    /// Provinces can share a ground, and Distinct keeps such a ground from being tested twice.
    /// </summary>
    public static TheoryData<string> Grounds => [.. Province.Read(s_workspace).Select(province => province.Ground).Distinct()];

    [Fact]
    public void Any_two_sides_that_carry_the_same_thing_join_texel_for_texel()
    {
        // A neighbour walks along the common side the other way round, so each side is compared in both directions.
        var sides = s_shapes.SelectMany(SidesOf).SelectMany(side => new[] { side, (side.Name, [.. side.Texels.Reverse()]) });
        var kinds = sides.GroupBy(side => KindOf(side.Item2)).ToList();

        // The full list is compared, so the test also fails when a kind of side no longer occurs
        // or a side is taken for another kind.
        Assert.Equal(["coast left", "coast right", "open", "ridge", "river", "sea"], kinds.Select(kind => kind.Key).Order());
        foreach (var kind in kinds)
        {
            // Sides are compared only with the first of their kind. Each may differ from it by 1,
            // so two others can be up to 2 levels apart.
            var (firstName, first) = kind.First();
            foreach (var (name, texels) in kind)
                Assert.True(first.Zip(texels, Difference).Max() <= 1, $"{name} does not join {firstName}");
        }
    }

    [Fact]
    public void A_shore_does_not_jump_on_its_way_to_a_side()
    {
        foreach (var shape in s_shapes)
        {
            using var picture = shape.Draw();
            // Pairs each border texel with the one next to it further in, and allows the red
            // channel a step of 12 levels at most.
            var steps = Ring(picture, 0).Zip(Ring(picture, 1), (outer, inner) => Math.Abs(outer.Red - inner.Red));
            Assert.True(steps.Max() <= 12, shape.Name);
        }
    }

    [Theory]
    [InlineData("river_straight", 0, 90)]
    [InlineData("river_bend", 90, 0)]
    [InlineData("river_fork", 0, 90)]
    [InlineData("river_fork", 90, 0)]
    [InlineData("coast_mouth", 0, 90)]
    public void A_river_runs_unbroken_from_the_south(string name, int endX, int endZ)
    {
        var shape = Shape(name);

        // A point counts as river only below -1.2, not just below 0, so a path that merely touches
        // the waterline does not pass. The start at z = -90 is the south side.
        Assert.True(Connects((0, -90), (endX, endZ), point => shape.At(point).Shore < -1.2f));
    }

    [Theory]
    [InlineData("ridge_straight", false)]
    [InlineData("ridge_pass", true)]
    public void Only_a_pass_leads_through_a_ridge(string name, bool leads)
    {
        var shape = Shape(name);

        // Only the two ends are fixed at x = 40. The path between them may wander over the whole
        // tile, so a gap anywhere in the ridge would be found.
        Assert.Equal(leads, Connects((40, -90), (40, 90), point => shape.At(point).Ridge > 0));
    }

    [Fact]
    public void Another_look_of_a_shape_closes_no_more_ground_to_cities()
    {
        var looks = s_shapes.FindAll(shape => shape.Original != shape.Name);

        Assert.NotEmpty(looks);
        // Tests every whole coordinate from -90 to 90, which makes 181 × 181 = 32,761 points for
        // each look. The rule goes one way: a point closed in the look must be closed in its
        // original, but a look may open ground.
        foreach (var (look, x, z) in from look in looks from x in Enumerable.Range(-90, 181) from z in Enumerable.Range(-90, 181) select (look, x, z))
        {
            if (IsClosed(look))
                Assert.True(IsClosed(Shape(look.Original)), $"{look.Name} at {x}, {z}");

            bool IsClosed(TileShape shape) => shape.At(new(x, z)) is { Shore: < 0 } or { Ridge: < 0 };
        }
    }

    [Fact]
    public void Scenery_stands_on_dry_land_and_has_a_sprite_in_every_province()
    {
        var sprites = new BuiltSprites(s_workspace.Output);
        var things = s_shapes.SelectMany(TileThing.Scatter, (shape, thing) => (Shape: shape, Thing: thing)).ToList();

        Assert.DoesNotContain(things, item => item.Shape.At(item.Thing.At).Shore <= 0);
        // Each kind of scenery has to occur somewhere, or its sprites would go unchecked below.
        Assert.Equal(Enum.GetValues<SceneryKind>(), things.Select(item => item.Thing.Kind).Distinct().Order());
        // A look can have its own sprite in each province, so the names are gathered for every
        // pairing of province and thing, and repeated ones are looked up once.
        var wanted = Province.Read(s_workspace).SelectMany(province =>
            things.Select(item => item.Thing.Look.SpriteIn(province.Name)));
        Assert.DoesNotContain(wanted.Distinct(), name => sprites.Find(name) == null);
    }

    [Fact]
    public void Groves_from_which_cities_keep_away_stay_where_they_are()
    {
        var groves = s_shapes.SelectMany(TileThing.Scatter).Where(thing => thing.Kind == SceneryKind.Grove).ToList();

        // The count and the two sums act as a fingerprint of all groves. A change to the tile
        // recipes or to Scatter that adds, removes or shifts groves will normally alter them; the
        // casts drop fractions.
        Assert.Equal((18442, -12078, 91639), (groves.Count, (int)groves.Sum(grove => (double)grove.At.X), (int)groves.Sum(grove => (double)grove.At.Y)));
    }

    [Theory]
    [MemberData(nameof(Grounds))]
    public void A_ground_repeats_without_a_seam(string ground) => AssertRepeats($"ground_{ground}");

    [Theory]
    [InlineData("ground_patches")]
    [InlineData("ground_water")]
    [InlineData("fog_billows")]
    public void A_pattern_repeats_without_a_seam(string texture) => AssertRepeats(texture);

    [Theory]
    [InlineData("plain woods=0\n  river up", "'up' is no side")]
    [InlineData("plain woods=0\n  swamp 0 0 3", "'swamp' is no feature")]
    [InlineData("  river south", "before any tile")]
    public void A_faulty_tile_is_named(string source, string problem) =>
        Assert.Contains(problem, Assert.Throws<ContentException>(() => TileShape.Read(RecipeLine.Parse("tiles.txt", source))).Message);

    [Fact]
    public void The_sheet_runs_the_shaders_and_finds_its_sprites()
    {
        var views = LandSheet.Views(s_workspace, new BuiltSprites(s_workspace.Output));

        foreach (var (_, draw) in views.Where(view => view.Name is "land_near" or "land_far"))
        {
            // A corner of 16 × 16 pixels is enough to run the drawing, and a pixel that is not
            // opaque there means that the land left a gap.
            using var corner = Pictures.Draw(16, 16, 1, draw);
            Assert.DoesNotContain(corner.Pixels, pixel => pixel.Alpha < 255);
        }
    }

    /// <summary>The step over the picture's edge is no larger than the steps between its other rows and columns.</summary>
    private static void AssertRepeats(string texture)
    {
        using var picture = SKBitmap.Decode(Path.Combine(s_workspace.Output, "textures", $"{texture}.png"));
        var (pixels, side) = (picture.Pixels, picture.Width);
        // In the first round a line is a column, with index line + place × side, and in the second
        // a row. Both rely on the picture being square, as its width serves for either direction.
        foreach (var (across, along) in new[] { (1, side), (side, 1) })
        {
            var steps = Enumerable.Range(0, side).Select(line => Enumerable.Range(0, side).Sum(place =>
                Difference(pixels[line * across + place * along], pixels[(line + 1) % side * across + place * along]))).ToList();
            Assert.InRange(steps[^1], 0, steps.SkipLast(1).Max());
        }
    }

    private static TileShape Shape(string name) => s_shapes.Single(shape => shape.Name == name);

    private static IEnumerable<(string Name, SKColor[] Texels)> SidesOf(TileShape shape)
    {
        using var picture = shape.Draw();
        // Ring reads pixels only as it is enumerated, so the list must be filled before the
        // picture is disposed of.
        return [.. Ring(picture, 0).Chunk(Texels).Select((texels, side) => ($"{shape.Name} side {side}", texels))];
    }

    /// <summary>
    /// Yields the top row, bottom row, left column and right column, in this order, each from left
    /// to right or from top to bottom. An inset of 1 reads rows and columns 1 and 254.
    /// </summary>
    private static IEnumerable<SKColor> Ring(SKBitmap picture, int inset) =>
        from side in Enumerable.Range(0, 4)
        from along in Enumerable.Range(0, Texels)
        let across = side % 2 == 0 ? inset : Texels - 1 - inset
        select side < 2 ? picture.GetPixel(along, across) : picture.GetPixel(across, along);

    /// <summary>
    /// Judges a side by its first, middle and last texel, where low red means water. The order of
    /// the cases matters: the river case is reached only when both ends are dry, and the middle of
    /// a sea side is ignored.
    /// </summary>
    private static string KindOf(SKColor[] side) => (side[0].Red < 128, side[Texels / 2].Red < 128, side[^1].Red < 128) switch
    {
        (true, _, true) => "sea",
        (true, _, false) => "coast left",
        (false, _, true) => "coast right",
        (_, true, _) => "river",
        _ => side[Texels / 2].Blue > 128 ? "ridge" : "open",
    };

    /// <summary>
    /// The largest difference in one colour channel; alpha is left out.
    /// </summary>
    private static int Difference(SKColor a, SKColor b) =>
        Math.Max(Math.Abs(a.Red - b.Red), Math.Max(Math.Abs(a.Green - b.Green), Math.Abs(a.Blue - b.Blue)));

    /// <summary>
    /// Searches in steps of one unit to the four neighbours, depth first, and tells whether the end
    /// can be reached over open points.
    /// </summary>
    private static bool Connects((int X, int Z) from, (int X, int Z) to, Func<Vector2, bool> isOpen)
    {
        var seen = new HashSet<(int, int)>();
        var waiting = new Stack<(int X, int Z)>([from]);
        while (waiting.TryPop(out var at))
        {
            // Adding to the set both checks and marks a point, so none is expanded twice and the
            // search ends. The start and the end must be open too, since this test comes before
            // the comparison with the end.
            if (Math.Max(Math.Abs(at.X), Math.Abs(at.Z)) > TileShape.Half || !seen.Add(at) || !isOpen(new(at.X, at.Z)))
                continue;
            if (at == to)
                return true;
            foreach (var next in new[] { (at.X + 1, at.Z), (at.X - 1, at.Z), (at.X, at.Z - 1), (at.X, at.Z + 1) })
                waiting.Push(next);
        }

        return false;
    }
}
