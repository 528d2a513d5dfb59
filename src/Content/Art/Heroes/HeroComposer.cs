/*
 * Builds the posed bones of a hero and fills them with patches, all while the constructor runs.
 * BoneOf makes the bones, parents before children, and then AddAll walks the lines of the recipe.
 * An "on" line makes one look of one bone the current one, a material adds patches to it, and a
 * part sends its own lines through AddAll again. These calls share the current bone and its list,
 * so the order of lines decides where a patch goes and what it covers. Matrices lead from a shape
 * through the parts around it to the bone's canvas, which ends in pixels.
 */
using SkiaSharp;

namespace Content;

/// <summary>Poses the rig for one hero and turns the hero's recipe into patches on its bones.</summary>
internal sealed class HeroComposer
{
    /// <summary>Pixels for each unit of the skeleton.</summary>
    public const float Density = 1.6f;

    /// <summary>
    /// Parts are not traced for loops; too many levels count as one. The hero's own lines are at
    /// depth 0, so 13 parts can nest (depths 0 to 12) and the next one throws.
    /// </summary>
    private const int DeepestUse = 12;

    private static readonly SKColor s_dark = Colours.Rgb(0x5A2848);

    private static readonly string[] s_placeKeys = ["at", "turn", "scale", "slant", "step"];
    private static readonly string[] s_patchKeys =
        [.. PatchShapes.Keys, .. s_placeKeys, "to", "line", "cast", "round", "blur", "pattern", "size", "trim", "rim"];

    private readonly HeroBook _book;
    private readonly Dictionary<string, HeroBone> _bones = [];
    private readonly KitValues _values;
    /// <summary>
    /// The bone and look that an "on" line chose last. They outlast the part in which that line
    /// stands, so an "on" inside a part also redirects the lines after its use. Null until the
    /// first "on", and a patch before it is an error.
    /// </summary>
    private HeroBone? _bone;
    private List<Patch> _patches = [];

    public HeroComposer(HeroBook book, KitRecipe hero)
    {
        (_book, Head) = (book, hero.Head);
        _values = KitValues.None.With(book.Rig.Head).With(hero.Head);
        Head.Allow([.. book.Names, "alias"]);
        Head.AllowWords(1, "villain", "speaker", "head-only");
        // Listed in the order of the rig, which is the order of painting, though BoneOf may have
        // built a parent before its own turn.
        Bones = [.. book.Rig.Steps.Select(line => BoneOf(line.Name, line))];
        AddAll(hero, _values, SKMatrix.Identity, 0);
    }

    public RecipeLine Head { get; }

    /// <summary>From back to front.</summary>
    public IReadOnlyList<HeroBone> Bones { get; }

    /// <summary>A value of the hero, or else of the rig.</summary>
    public string this[string name] => _values.Find(name)?.Text ?? throw Head.Error($"'{name}' is missing");

    /// <summary>
    /// Builds a bone once and then returns the same object, which matters because its Looks are
    /// filled later. A parent is built first, since the child's frame continues the parent's; a
    /// bone without one starts from the scale of 1.6 pixels a unit.
    /// </summary>
    private HeroBone BoneOf(string name, RecipeLine asker)
    {
        if (_bones.TryGetValue(name, out var known))
            return known;

        var step = new KitStep(_book.Rig.Steps.Find(line => line.Name == name) ?? throw asker.Error($"'{name}' is no bone"), _values);
        var parent = step.Has("parent") ? BoneOf(step.Text("parent"), step.Line) : null;
        var outer = parent?.Frame ?? SKMatrix.CreateScale(Density, Density);
        var pivot = PointOf(step, "pivot", 0);
        var frame = About(pivot, Placement(step)).PostConcat(outer);
        if (step.Has("aim"))
        {
            // An aim is a turn against the upright instead of against the parent.
            var slant = float.RadiansToDegrees(MathF.Atan2(-frame.SkewX, frame.ScaleY));
            // Negative where the frame is mirrored, since a turn then runs the other way. With a
            // slant of 30 and an aim of 10, a plain frame turns by -20 and ends at 10; a mirrored
            // one turns by 40 and ends at -10, the mirror image.
            var handedness = Math.Sign(frame.ScaleX * frame.ScaleY - frame.SkewX * frame.SkewY);
            frame = frame.PreConcat(SKMatrix.CreateRotationDegrees(step.Number("aim", 0) - slant * handedness));
        }

        // Goes into the canvas but not into the frame, so it widens what is painted on this bone
        // and leaves its children and its pivot where they were.
        var stretch = PointOf(step, "stretch", 1);
        var canvas = frame.PreConcat(About(pivot, SKMatrix.CreateScale(stretch.X, stretch.Y)));
        return _bones[name] = new HeroBone(name, parent, frame, canvas, frame.MapPoint(pivot))
        {
            CastsShadow = step.Line.Has("casts"),
            IsInPortrait = !step.Line.Has("aside") && parent?.IsInPortrait != false,
            IsInFigure = !step.Line.Has("only-portrait"),
            Contour = step.Number("contour", 2.7f) * Density,
            IsSeamless = step.Line.Has("seamless"),
            Glows = step.Line.Has("glows"),
        };
    }

    /// <summary>
    /// The first word of a line decides: "on", then a material, then a part. The matrix leads from
    /// this recipe's coordinates to those of the bone, and an "on" line does not change it.
    /// </summary>
    private void AddAll(KitRecipe recipe, KitValues values, SKMatrix outer, int depth)
    {
        foreach (var step in recipe.Steps.Select(line => new KitStep(line, values)))
        {
            if (step.Word(0) == "on")
                MoveTo(BoneOf(step.Word(1), step.Line), step.Text("as", HeroBone.Rest));
            else if (Stuff.ByName.TryGetValue(step.Word(0), out var stuff))
                AddPatches(step, stuff, outer);
            else
                AddPart(step, outer, depth);
        }
    }

    /// <summary>
    /// Coming back to a look goes on with its list, so the new patches lie over those already
    /// there.
    /// </summary>
    private void MoveTo(HeroBone bone, string look)
    {
        bone.Looks.TryAdd(look, []);
        (_bone, _patches) = (bone, bone.Looks[look]);
    }

    private void AddPart(KitStep step, SKMatrix outer, int depth)
    {
        var part = _book.Parts.GetValueOrDefault(step.Word(0)) ?? throw step.Error(0, $"'{step.Word(0)}' is no material and no part");
        if (depth > DeepestUse)
            throw step.Line.Error($"'{part.Head.Name}' uses itself");
        step.Line.Allow([.. s_placeKeys, .. _book.Names]);
        step.Line.AllowWords(1, "mirror", "flip");
        // Each copy runs the whole part again with the same values. The copy's own placement
        // applies first, then that of the parts around it.
        foreach (var copy in Copies(step))
            AddAll(part, step.ValuesFor(part.Head), copy.PostConcat(outer), depth + 1);
    }

    private void AddPatches(KitStep step, Stuff stuff, SKMatrix outer)
    {
        step.Line.Allow(s_patchKeys);
        step.Line.AllowWords(2, "within", "join", "mirror", "flip");
        var canvas = _bone?.Canvas ?? throw step.Line.Error("say first which bone this is 'on'");
        var isGlaze = stuff == Stuff.Dark || stuff == Stuff.Bright;
        // For a glaze the word after the material is a strength in percent, so 40 gives
        // Faded(0.4); for other materials it is a colour of the palette.
        var colour = isGlaze
            ? (stuff == Stuff.Dark ? s_dark : Colours.Sunlight).Faded(step.Word(1, RecipeLine.ToNumber) / 100)
            : step.Word(1, _book.Palette.Parse);
        // Glazes and "within" are confined to the latest patch of this look that has no clip
        // itself. Clipped patches are passed over, so several glazes in a row lie on the same
        // shape. With nothing painted yet there is no clip.
        var clip = isGlaze || step.Is("within") ? _patches.FindLast(patch => patch.Clip == null)?.Shape : null;
        var shapes = PatchShapes.Make(step);
        foreach (var toPixels in Copies(step).Select(copy => copy.PostConcat(outer).PostConcat(canvas)))
        {
            foreach (var shape in shapes)
            {
                var patch = new Patch(Placed(shape, toPixels), stuff, colour)
                {
                    To = step.Has("to") ? step.Text("to", _book.Palette.Parse) : colour,
                    Line = step.Number("line", stuff.IsSolid ? 1.15f : 0) * Density,
                    Cast = step.Number("cast", stuff.IsSolid ? 3 : 0) * Density,
                    Roundness = step.Number("round", 1),
                    Blur = step.Number("blur", 0) * Density,
                    Clip = clip,
                };
                _patches.Add(patch);
                // Adornments stay inside what is visible of the patch: its shape, or the part of
                // it within the clip. As they have a clip, a later glaze passes them over and
                // covers the patch together with its trim.
                Adorn(step, shape, toPixels, clip == null ? patch.Shape : patch.Shape.Op(clip, SKPathOp.Intersect) ?? clip);
            }
        }
    }

    /// <summary>
    /// Works from the shape before it is placed, so that pattern and rim are scaled and turned
    /// along with it.
    /// </summary>
    private void Adorn(KitStep step, SKPath shape, SKMatrix toPixels, SKPath clip)
    {
        if (step.Has("pattern"))
        {
            var (dark, light) = PatchShapes.Pattern(step, shape.Bounds);
            var ink = step.Text("pattern") == "ermine" ? Colours.Ink : s_dark.Faded(step.Text("pattern") == "fur" ? 0.4f : 0.7f);
            _patches.Add(new Patch(Placed(dark, toPixels), Stuff.Dark, ink) { Clip = clip });
            _patches.Add(new Patch(Placed(light, toPixels), Stuff.Bright, Colours.Sunlight.Faded(0.4f)) { Clip = clip });
        }

        if (!step.Has("trim"))
            return;
        // The pen is centred on the edge and the clip removes the outer half, so twice the width
        // leaves a rim of the width asked for, 4 unless set.
        using var pen = Paints.Pen(2 * step.Number("rim", 4));
        using var border = pen.GetFillPath(shape, 4);
        _patches.Add(new Patch(Placed(border, toPixels), Stuff.ByName["leather"], step.Text("trim", _book.Palette.Parse))
        {
            Line = 0.7f * Density,
            Roundness = 0.6f,
            Clip = clip,
        });
    }

    /// <summary>
    /// "step" holds the shift across, the shift down and the count. With "step" 10 5 3 and "mirror"
    /// there are six copies: shifted by (0, 0), (-10, 5), (-20, 10) on the mirrored side, then by
    /// (0, 0), (10, 5), (20, 10), which lie on top. The mirror applies after "at", so a shape at x
    /// = 12 has its twin at -12.
    /// </summary>
    private static IEnumerable<SKMatrix> Copies(KitStep step)
    {
        var stride = step.Has("step") ? step.Numbers("step", 3) : [0, 0, 1];
        return
            from side in step.Line.Has("mirror") ? new[] { -1, 1 } : [1]
            from index in Enumerable.Range(0, (int)stride[2])
            select Placement(step).PostConcat(SKMatrix.CreateScaleTranslation(side, 1, side * index * stride[0], index * stride[1]));
    }

    /// <summary>Scales, slants, turns clockwise, flips from left to right, then moves.</summary>
    private static SKMatrix Placement(KitStep step)
    {
        var (at, scale) = (PointOf(step, "at", 0, least: 2), PointOf(step, "scale", 1));
        return SKMatrix.CreateScale(scale.X, scale.Y)
            .PostConcat(SKMatrix.CreateSkew(step.Number("slant", 0), 0))
            .PostConcat(SKMatrix.CreateRotationDegrees(step.Number("turn", 0)))
            .PostConcat(SKMatrix.CreateScaleTranslation(step.Line.Has("flip") ? -1 : 1, 1, at.X, at.Y));
    }

    /// <summary>
    /// Moves the pivot to the origin, applies the change and moves back, so that scaling and
    /// turning leave the pivot in place and only a shift carries it along.
    /// </summary>
    private static SKMatrix About(SKPoint pivot, SKMatrix change) =>
        SKMatrix.CreateTranslation(-pivot.X, -pivot.Y).PostConcat(change).PostConcat(SKMatrix.CreateTranslation(pivot.X, pivot.Y));

    /// <summary>
    /// A single number counts for both axes: "scale" 2 gives (2, 2). "at" asks for two.
    /// </summary>
    private static SKPoint PointOf(KitStep step, string key, float fallback, int least = 1) =>
        step.Has(key) && step.Numbers(key, least, 2) is var numbers ? new SKPoint(numbers[0], numbers[^1]) : new SKPoint(fallback, fallback);

    /// <summary>
    /// Transforms a copy, because the same shape is placed again for the next copy and is still
    /// needed unplaced by Adorn.
    /// </summary>
    private static SKPath Placed(SKPath shape, SKMatrix toPixels)
    {
        var placed = new SKPath(shape);
        placed.Transform(toPixels);
        return placed;
    }
}
