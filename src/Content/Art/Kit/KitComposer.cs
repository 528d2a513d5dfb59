/*
 * Resolves recipes into a flat list of layers in pixels, which LayerPainter then paints. The
 * constructor registers and verifies the library's parts; Compose verifies a sprite, settles its
 * size and scale, and sends its lines through Add. Add turns a line into layers or insets, or
 * passes it to Use, which calls Add again for the lines of a part, with transforms and values
 * handed down. Later lines are appended, so the list runs in recipe order except for outlines,
 * which go in front of their part's layers. Painting waits until the function from Compose is
 * called.
 */
using SkiaSharp;

namespace Content;

/// <summary>Turns a sprite's recipe, with the parts that it uses, into layers and paints them. docs/art.md describes the recipes.</summary>
internal sealed class KitComposer
{
    /// <summary>
    /// Stops parts that use each other in a circle, which would else recurse without end.
    /// </summary>
    private const int DeepestUse = 12;
    /// <summary>
    /// Pixels for one unit of a recipe at zoom 1: a size of 100 becomes 200 pixels.
    /// </summary>
    private const float Density = 2;

    /// <summary>The most pixels of a side that an atlas has room for.</summary>
    private const float LongestSide = AtlasWriter.PageSize - 8;

    // "zoom" is the sprite's, but a section hands it to every line.
    private static readonly string[] s_layerKeys =
    [
        .. KitShapes.Keys, .. KitPlacement.Keys,
        "to", "fade", "bevel", "burn", "line", "ink", "shadow", "blur", "grain", "gloss", "sweep", "zoom",
    ];

    /// <summary>Of the first line of a sprite or part. As it can be a single line that uses another part, it can place that too.</summary>
    private static readonly string[] s_headKeys =
        ["size", "zoom", "slice", "pivot", "alias", "brush", "melt", "outline", "tone", "air", .. KitPlacement.Keys];

    private readonly Dictionary<string, KitRecipe> _parts = [];
    private readonly HashSet<string> _names;
    private readonly KitPalette _palette;
    private readonly KitShapes _shapes;
    private readonly SceneModels? _models;

    /// <param name="workspace">Where the icon and font packages are.</param>
    /// <param name="library">The lines of the sections <c>[colours]</c> and <c>[parts]</c>.</param>
    /// <param name="models">The people and buildings that recipes may show.</param>
    public KitComposer(Workspace workspace, List<RecipeLine> library, SceneModels? models = null)
    {
        _models = models;
        _shapes = new KitShapes(workspace);
        _palette = new KitPalette(library.Where(line => line.Section == "colours"));
        foreach (var part in KitRecipe.Group(library.Where(line => line.Section == "parts")))
        {
            // A part may not share a material's name, because Add looks for materials first and
            // would not reach the part.
            if (Finish.ByName.ContainsKey(part.Head.Name) || !_parts.TryAdd(part.Head.Name, part))
                throw part.Head.Error($"'{part.Head.Name}' exists already");
        }

        // Collected before the first Verify, which needs the names of all parts. The parts are
        // also checked only after all are registered, so that one can use another that comes
        // later.
        _names = [.. _parts.Values.SelectMany(part => part.Names)];
        foreach (var part in _parts.Values)
            Verify(part, _names);
    }

    public DrawnSprite Draw(KitRecipe sprite) => Compose(sprite)();

    /// <summary>Reads a recipe, in which all faults of it show, and gives what paints the sprite.</summary>
    public Func<DrawnSprite> Compose(KitRecipe sprite)
    {
        Verify(sprite, [.. _names, .. sprite.Names]);
        var head = new KitStep(sprite.Head, KitValues.None);
        // A second word on the first line names a part that the sprite is based on. The part then
        // supplies the values, and also the size and slice where the sprite sets none itself.
        var basis = sprite.Head.Words.Count > 1 ? PartOf(head, 1) : null;
        var values = head.ValuesFor((basis ?? sprite).Head);
        var size = SizeOf(head.Has("size") ? sprite : basis ?? sprite);
        var measures = new KitStep((basis == null || head.Has("slice") ? sprite : basis).Head, values);
        var scale = Density * (values.Find("zoom") is { } zoom ? zoom.Giver.Convert(zoom.Text, RecipeLine.ToNumber) : 1);
        var (width, height) = (MathF.Round(size.Width * scale), MathF.Round(size.Height * scale));
        if (Math.Min(width, height) < 1 || Math.Max(width, height) > LongestSide)
            throw sprite.Head.Error($"the picture would have {width} × {height} pixels, and can have 1 to {LongestSide} a side");

        var layers = new List<Layer>();
        var toPixels = SKMatrix.CreateScale(scale, scale);
        // The basis goes in before the sprite's own lines, so these lie on top of it.
        if (basis != null)
            Use(layers, head, basis, toPixels, size, 0);
        foreach (var step in sprite.Steps)
            Add(layers, new KitStep(step, values), toPixels, size, 0);

        // Read here and not in the function below, so that a bad number shows while the recipe is
        // read.
        var (brush, melt, border) = (head.Number("brush", 0) * scale, head.Number("melt", 0) * scale, BorderOf(measures, scale));
        var pivot = head.Has("pivot") ? new Vector2(head.Numbers("pivot", 2)) : new Vector2(0.5f);
        return () =>
        {
            var picture = LayerPainter.Paint(layers, (int)width, (int)height);
            // The brush must come before the melt: Brushwork expects an opaque picture, and
            // melting makes the top transparent.
            if (brush > 0)
                Brushwork.Apply(picture, brush);
            if (melt > 0)
                Melt(picture, melt);
            return new DrawnSprite(sprite.Head.Name, picture)
            {
                Density = Density, Border = border, Pivot = pivot, Aliases = sprite.Head.List("alias"),
            };
        };
    }

    /// <summary>Refuses settings and words that mean nothing, which would else be passed over.</summary>
    private void Verify(KitRecipe recipe, IReadOnlyCollection<string> names)
    {
        recipe.Head.Allow([.. s_headKeys, .. names]);
        recipe.Head.AllowWords(2);
        foreach (var step in recipe.Steps)
        {
            var (isLayer, isModel) = (Finish.ByName.ContainsKey(step.Name), step.Words.Count > 1 && SceneModels.Shows(step.Name));
            // A name with a dollar sign stands for a value that the user of the part supplies.
            // What it will be is unknown here, so it passes, and below it may have the settings of
            // both layers and parts.
            if (!isLayer && !isModel && step.Name[0] != '$' && !_parts.ContainsKey(step.Name))
                throw step.Error($"'{step.Name}' is no material and no part");

            string[] partKeys = [.. KitPlacement.Keys, "outline", "zoom", .. names];
            var (keys, words) = isLayer ? (s_layerKeys, 2)
                : isModel ? (SceneModels.Keys, 2)
                : step.Name[0] == '$' ? ([.. s_layerKeys, .. partKeys], 2)
                : (partKeys, 1);
            step.Allow(keys);
            step.AllowWords(words, "within");
        }
    }

    /// <summary>Lets the top of a picture fade into what lies behind it.</summary>
    private static void Melt(SKBitmap picture, float height)
    {
        using var canvas = new SKCanvas(picture);
        using var strip = Paints.Box(0, 0, picture.Width, height);
        using var fade = Paints.Linear(SKPoint.Empty, new(0, height), SKColors.Black, SKColors.Transparent);
        // DstOut removes as much of the picture as the strip is opaque: all at the top edge, half
        // at half the height, nothing at the end.
        canvas.Fill(strip, fade, SKBlendMode.DstOut);
    }

    /// <summary>
    /// One number makes a square, as its first and last are the same. Without the setting a recipe
    /// is 100 by 100; any other count of numbers is refused.
    /// </summary>
    private static SKSize SizeOf(KitRecipe recipe) =>
        recipe.Head.Numbers("size") is { Length: 1 or 2 } size ? new SKSize(size[0], size[^1])
        : recipe.Head.Has("size") ? throw recipe.Head.Error("'size' needs one or two numbers") : new SKSize(100, 100);

    private static SliceBorder BorderOf(KitStep step, float scale)
    {
        if (!step.Has("slice"))
            return default;
        // Margins are scaled to whole pixels, so 10 at scale 2 becomes 20. Four numbers are read
        // as left, top, right, bottom, but SliceBorder takes the bottom before the top.
        return Array.ConvertAll(step.Numbers("slice", 1, 4), margin => (int)MathF.Round(margin * scale)) switch
        {
            [var all] => new SliceBorder(all),
            [var sides, var ends] => new SliceBorder(sides, ends, sides, ends),
            [var left, var top, var right, var bottom] => new SliceBorder(left, bottom, right, top),
            _ => throw step.Line.Error("'slice' needs one, two or four numbers"),
        };
    }

    private KitRecipe PartOf(KitStep step, int word) =>
        _parts.GetValueOrDefault(step.Word(word)) ?? throw step.Error(word, $"'{step.Word(word)}' is no material and no part");

    private void Add(List<Layer> layers, KitStep step, SKMatrix outer, SKSize room, int depth)
    {
        // Takes the latest layer that is neither clipped nor an inset, so several "within" lines
        // in a row share one shape. With no such layer there is no clip.
        var clip = step.Is("within") ? layers.FindLast(layer => layer is { Clip: null, Inset: null })?.Shape : null;
        if (_models?.Find(step, outer, room, _palette) is { } insets)
        {
            // An inset travels as a layer with an empty shape, which keeps its place in the order
            // of painting.
            layers.AddRange(insets.Select(inset => new Layer(new SKPath(), Finish.Flat, default) { Inset = inset, Clip = clip }));
            return;
        }

        if (!Finish.ByName.TryGetValue(step.Word(0), out var finish))
        {
            Use(layers, step, PartOf(step, 0), outer, room, depth);
            return;
        }

        using var shape = _shapes.Make(step);
        // Placement applies first, within the room, and then the outer transform leads to pixels.
        foreach (var placement in KitPlacement.Copies(step, room, room))
            layers.Add(LayerOf(step, finish, shape, placement.PostConcat(outer)) with { Clip = clip });
    }

    /// <summary>
    /// Adds a part's lines once for each copy that the step asks for. The room of those lines is
    /// the part's own size, while the copies are placed in the room of the caller.
    /// </summary>
    private void Use(List<Layer> layers, KitStep step, KitRecipe part, SKMatrix outer, SKSize room, int depth)
    {
        if (depth > DeepestUse)
            throw step.Line.Error($"'{part.Head.Name}' uses itself");

        // The count is noted before anything is added, so that the outline can go beneath all
        // copies of the part but above what was there before.
        var (first, size, values) = (layers.Count, SizeOf(part), step.ValuesFor(part.Head));
        foreach (var placement in KitPlacement.Copies(step, size, room))
        {
            foreach (var line in part.Steps)
                Add(layers, new KitStep(line, values), placement.PostConcat(outer), size, depth + 1);
        }

        // An outline of 3 at scale 2 is 6 pixels wide, and its shadow 3.6.
        if (step.Has("outline"))
            layers.InsertRange(first, Silhouette(layers[first..], step.Number("outline", 0) * ScaleOf(outer)));
    }

    /// <summary>The heavier line around a whole part, and the shadow under it.</summary>
    private static List<Layer> Silhouette(List<Layer> layers, float width) =>
    [
        .. from layer in layers
        where layer.Line > 0 && layer.Clip == null
        select new Layer(layer.Shape, Finish.Flat, Colours.Ink) { Line = width, LineColour = Colours.Ink, Shadow = 0.6f * width },
    ];

    private Layer LayerOf(KitStep step, Finish finish, SKPath shape, SKMatrix toPixels)
    {
        // Transform changes a path in place, and the caller uses its shape for further copies and
        // then disposes it, so the layer needs a path of its own.
        var placed = new SKPath(shape);
        placed.Transform(toPixels);
        // Lengths in a recipe are in its units and need the same scale as the shape. Flat is
        // recognised by its instance, so it must be passed on as it is.
        var (scale, isFlat) = (ScaleOf(toPixels), ReferenceEquals(finish, Finish.Flat));
        var colour = step.Word(1, _palette.Parse);
        // The copy leaves the shared entry in Finish.ByName untouched.
        if (!isFlat)
            finish = finish with { Gloss = step.Number("gloss", finish.Gloss), Sweep = step.Number("sweep", finish.Sweep) };
        return new Layer(placed, finish, colour)
        {
            To = step.Has("to") ? step.Text("to", _palette.Parse) : colour,
            Fade = step.Choice<Fade>("fade"),
            Run = step.Choice<GrainRun>("grain"),
            Bevel = step.Number("bevel", 4) * scale,
            Burn = step.Number("burn", 0) * scale,
            Line = step.Number("line", isFlat ? 0 : 1.1f) * scale,
            LineColour = step.Has("ink") ? step.Text("ink", _palette.Parse) : InkFor(colour),
            Shadow = step.Number("shadow", 0) * scale,
            Blur = step.Number("blur", 0) * scale,
            Scale = scale,
        };
    }

    /// <summary>
    /// The ramp is taken from the opaque colour, so a transparent layer gets the same ink as a
    /// solid one.
    /// </summary>
    private static SKColor InkFor(SKColor colour) => Colours.Ink.Mix(ToneRamp.Of(colour.WithAlpha(255)).ColourAt(-1), 0.4f);

    /// <summary>
    /// The square root of the change in area, which rotation and mirroring leave alone. Uneven
    /// scales are averaged: 4 across and 1 down give 2.
    /// </summary>
    public static float ScaleOf(SKMatrix matrix) => MathF.Sqrt(Math.Abs(matrix.ScaleX * matrix.ScaleY - matrix.SkewX * matrix.SkewY));
}
