/*
 * Draws the scenery sprites and packs them into atlases, with one picture for all pieces that
 * would be made alike. Make reads the recipe, lets Verify reject bad lines, then groups every
 * kind, province and variant by the making that SceneryBuilder reports. For each group LensFor
 * chooses the camera, the builder shapes the first piece, InkSkyline may edge it, and Named gives
 * the sprite the names of the whole group. Pieces seen from afar also go into a second atlas,
 * shrunk by Halve. The atlases are written once every group is done.
 */
using SkiaSharp;
using Tables;

namespace Content;

/// <summary>Draws the trees, groves, rocks, hills and mountains of every province.</summary>
internal sealed class SceneryMaker : IMaker
{
    private const string Source = "assets/art/land/scenery.txt";

    public string Name => "scenery";

    public IEnumerable<string> Inputs =>
    [
        Source, "src/Content/Art/Land/Scenery", "src/Content/Art/Land/Sites/LandBook.cs", "src/Content/Art/Land/Ground/Chance.cs",
        "src/Tables/Map/Scenery.cs", .. HouseBook.Inputs,
    ];

    public void Make(Workspace workspace, string output)
    {
        var book = LandBook.Read(workspace, Source);
        // One style, that of the first civilisation, serves all provinces. Verify looks materials
        // up in this same style, so what passes there is what the builder draws with.
        var style = book.Style(book.Civilisations[0], 1);
        var atlas = new AtlasWriter(Name) { Padding = 4 };
        var outlines = book.Section("mountains").Select(outline => outline.Head).ToList();
        Verify(book, style, outlines);
        // The key holds the kind as well as the making, because LensFor needs the kind and must
        // give one answer for a whole group.
        var pieces =
            from kind in Enum.GetValues<SceneryKind>()
            from province in book.Section("scenery")
            from variant in Enumerable.Range(1, Scenery.VariantsOf(kind))
            let look = new Scenery(kind, variant)
            group (Province: province.Head, Look: look) by (kind, SceneryBuilder.MakingOf(province.Head, look));
        Work.Each(pieces, alike =>
        {
            // The first piece stands for its group: its province and look are built, and its name
            // also feeds Chance. Reordering the provinces in the recipe can therefore change a
            // shared picture.
            var ((province, look), lens) = (alike.First(), LensFor(alike.Key.kind));
            var name = look.NameIn(province.Name);
            var drawn = lens.Draw(new SceneryBuilder(style, province, outlines, new Chance(name)).Build(look));
            // Relies on the order of SceneryKind: the kinds up to Hill get a skyline. The ink goes
            // straight into the picture, so this must come before the sprite is made and halved.
            if (look.Kind <= SceneryKind.Hill)
                InkSkyline(drawn.Picture);
            // Density 1 means 100 pixels for a unit, so a lens with 72 pixels for a unit gives
            // 0.72.
            var sprite = drawn.ToSprite(name, lens.PixelsPerUnit / 100) with { Trim = true };
            atlas.Add(Scenery.AtlasOf(look.Kind), Named(sprite, alike));
            // Only the pieces seen from afar lend their names here, so the far sprite can have
            // fewer aliases than the near one, or another first name.
            if (alike.Where(piece => piece.Look.IsSeenFromAfar).ToList() is { Count: > 0 } afar)
                atlas.Add(Scenery.FarAtlas, Named(Halve(sprite), afar));
        });
        atlas.Write(output);
    }

    /// <summary>What a province names must be there before the first of a hundred pictures is drawn.</summary>
    private static void Verify(HouseBook book, HouseStyle style, List<RecipeLine> outlines)
    {
        var stands = book.Section("stands").Select(stand => stand.Head).ToList();
        foreach (var stand in stands)
        {
            stand.Allow("trees", "edge", "spacing");
            stand.Positive("spacing", 1);
            VerifyRecipes(stand, "trees", "edge");
        }

        foreach (var outline in outlines)
        {
            outline.Allow("summits");
            // An empty list fails as well as a broken triple: 6 numbers pass, 0 and 4 do not.
            if (outline.Numbers("summits") is not { Length: > 0 and var count } || count % 3 != 0)
                throw outline.Error("'summits' needs three numbers for each");
        }

        foreach (var province in book.Section("scenery").Select(province => province.Head))
        {
            province.Allow(
                "trees", "groves", "plants", "drifts", "shore", "sign", "foot", "rock", "cap", "turf", "capline", "height", "profile");
            province.AllowWords(1);
            VerifyRecipes(province, "trees", "plants", "drifts", "shore", "sign", "foot");
            // A province may name several groves. The first without a stand of that name is
            // reported, and null means that all were found.
            if (province.List("groves").FirstOrDefault(grove => !stands.Exists(stand => stand.Name == grove)) is { } unknown)
                throw province.Error($"there is no stand '{unknown}'");
            // The material found is thrown away. The lookup runs here only so that a bad name
            // shows up before drawing, against the line that gave the value.
            foreach (var surface in new[] { "rock", "cap" })
                province.GiverOf(surface).Convert(province.Text(surface), name => style[name]);
            province.Colour("turf");
            province.Positive("height");
            province.Positive("capline");
            // An empty profile passes, since zero is even. The error goes to the line that gave
            // the profile, which need not be the province's own.
            if (province.Numbers("profile").Length % 2 == 1)
                throw province.GiverOf("profile").Error("'profile' needs pairs of numbers");
        }

        void VerifyRecipes(RecipeLine line, params IEnumerable<string> keys)
        {
            foreach (var key in keys)
                HouseBuilder.Verify(style, line, key);
        }
    }

    private static DrawnSprite Named(DrawnSprite sprite, IEnumerable<(RecipeLine Province, Scenery Look)> pieces) =>
        pieces.Select(piece => piece.Look.NameIn(piece.Province.Name)).ToList() is [var first, .. var others]
            ? sprite with { Name = first, Aliases = others }
            : sprite;

    private static DrawnSprite Halve(DrawnSprite whole)
    {
        // Whole division drops the last pixel of an odd side, so 101 becomes 50. Halving the
        // density too keeps the size on the ground: 200 pixels at density 2 and 100 at density 1
        // both cover one unit.
        var half = Pictures.Blank(whole.Bitmap.Width / 2, whole.Bitmap.Height / 2);
        whole.Bitmap.ScalePixels(half, new SKSamplingOptions(SKFilterMode.Linear));
        return whole with { Bitmap = half, Density = whole.Density / 2 };
    }

    /// <summary>Darkens the depths of a grove and turns some crowns warm and others cool, so that a forest is not one flat green.</summary>
    private static Vector3 Dapple(Vector3 position, Vector3 normal, Vector3 colour)
    {
        // Taken from the place on the ground alone, so a crown has one tint from top to bottom. A
        // warmth of 0.5 multiplies red by 1.17, green by 1.08 and blue by 0.95, and -0.5 does the
        // reverse.
        var warmth = Noise.Smooth(position.X * 0.9f + 7, position.Z * 0.9f + 7) - 0.5f;
        return colour * (Vector3.One + new Vector3(0.34f, 0.16f, -0.1f) * warmth) * (0.8f + 0.3f * Noise.Step(0.2f, 1.4f, position.Y));
    }

    /// <summary>Outlines only the upper edges, so that a mountain grows out of the ground.</summary>
    private static void InkSkyline(SKBitmap picture)
    {
        var ink = Surface.ToVector(Colours.Ink);
        // Replaces every colour by ink and sharpens the alpha to 1.3a - 0.6: full cover becomes
        // 0.7, and anything below about 0.46 vanishes, so faint edges and soft shadows leave no
        // line.
        using var solid = SKColorFilter.CreateColorMatrix([0, 0, 0, 0, ink.X, 0, 0, 0, 0, ink.Y, 0, 0, 0, 0, ink.Z, 0, 0, 0, 1.3f, -0.6f]);
        // DstOver paints behind what is there, so ink shows only where the picture is not opaque.
        using var paint = new SKPaint { ColorFilter = solid, BlendMode = SKBlendMode.DstOver };
        // The canvas writes into the same bitmap, so the ink has to be read from a copy.
        using var copy = picture.Copy();
        using var canvas = new SKCanvas(picture);
        // Both copies are moved up by 1.4 pixels, one to each side. They peep out above the
        // slopes, while at the foot they stay hidden behind the picture.
        canvas.Put(copy, SKRect.Create(-0.7f, -1.4f, copy.Width, copy.Height), paint);
        canvas.Put(copy, SKRect.Create(0.7f, -1.4f, copy.Width, copy.Height), paint);
    }

    private static Lens LensFor(SceneryKind kind)
    {
        // The shared settings, from which each case departs. Hills fall into the last case, whose
        // outline is 0 because Make inks their skyline instead.
        var lens = HouseLens.Daylight with { Mask = false, GroundShadow = 0.3f, InnerLines = 0.4f, Outline = 1.1f };
        return kind switch
        {
            SceneryKind.Tree or SceneryKind.Rocks => lens with { PixelsPerUnit = 140, Outline = 1.5f },
            SceneryKind.Thicket => lens with { PixelsPerUnit = 90, Outline = 0.8f, InnerLines = 0.3f, Occlusion = 5 },
            SceneryKind.Drift or SceneryKind.Reeds => lens with { PixelsPerUnit = 64, Outline = 0, InnerLines = 0, Occlusion = 0, GroundShadow = 0.2f },
            SceneryKind.Sign => lens with { PixelsPerUnit = 90 },
            SceneryKind.Grove => lens with { PixelsPerUnit = 72, Occlusion = 7, Atmosphere = Dapple },
            _ => lens with
            {
                PixelsPerUnit = 50,
                Outline = 0,
                GroundShadow = 0.24f,
                Softness = 2.6f,
                SkyColour = new(0.6f, 0.63f, 0.8f),
                SunColour = new(0.6f, 0.5f, 0.26f),
            },
        };
    }
}
